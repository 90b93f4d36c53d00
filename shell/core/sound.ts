import { soundUrl } from '../../art/shell';

type Name = Parameters<typeof soundUrl>[0];

let context: AudioContext | undefined;
const clips = new Map<Name, Promise<AudioBuffer | undefined>>();

const load = (context: AudioContext, name: Name) =>
  fetch(soundUrl(name))
    .then((answer) => answer.arrayBuffer())
    .then((data) => context.decodeAudioData(data))
    .catch(() => undefined);

/** Loads a sound in advance, so that it plays on time. */
export function loadSound(name: Name) {
  try {
    context ??= new AudioContext();
    if (!clips.has(name)) clips.set(name, load(context, name));
    return clips.get(name);
  } catch {
    // This device can't play sounds.
  }
}

/** Plays a short sound. It is skipped if it takes too long to load, because a late click is worse than none. */
export async function play(name: Name) {
  try {
    const asked = performance.now();
    const loading = loadSound(name);
    // A phone call or another app suspends the audio context. Only a touch can resume it.
    if (context && context.state !== 'running') await context.resume();
    const buffer = await loading;
    if (!context || !buffer || performance.now() - asked > 250) return;
    const source = context.createBufferSource();
    source.buffer = buffer;
    source.connect(context.destination);
    source.start();
  } catch {
    // This device can't play sounds.
  }
}

/** The click sound of everything that can be tapped. */
export const click = () => void play('common/click');
