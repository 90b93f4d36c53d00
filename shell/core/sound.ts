import { soundUrl } from '../../art/shell';

type Name = Parameters<typeof soundUrl>[0];

let context: AudioContext | undefined;
const clips = new Map<Name, Promise<AudioBuffer | undefined>>();

const load = (context: AudioContext, name: Name) =>
  fetch(soundUrl(name))
    .then((answer) => answer.arrayBuffer())
    .then((data) => context.decodeAudioData(data))
    .catch(() => undefined);

/** For a sound that must not be left out later. */
export function loadSound(name: Name) {
  try {
    context ??= new AudioContext();
    if (!clips.has(name)) clips.set(name, load(context, name));
    return clips.get(name);
  } catch {
    // No sound on this device.
  }
}

/** A short sound. One that is still loading when it should be heard is left out: late clicks are worse than none. */
export async function play(name: Name) {
  try {
    const asked = performance.now();
    const loading = loadSound(name);
    // A call or another app shuts it, and only a touch opens it again.
    if (context && context.state !== 'running') await context.resume();
    const buffer = await loading;
    if (!context || !buffer || performance.now() - asked > 250) return;
    const source = context.createBufferSource();
    source.buffer = buffer;
    source.connect(context.destination);
    source.start();
  } catch {
    // No sound on this device.
  }
}

/** The shared click of everything that is tapped. */
export const click = () => void play('common/click');
