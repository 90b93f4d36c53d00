import { download } from '../protocol/download';
import { testSetup } from './test-setup';
import { clock, onStandstill } from './clock';
import { isAnyAwake } from './hold';
import { Emitter } from './events';
import { art, fileOf, isOutside } from './manifest';
import { timers } from './timers';

/** How much later than computed an end may be before it is taken for lost. */
const END_GRACE = 500;

/** In tests whose time stands still, a sound takes its time on that clock. */
const byHand = testSetup?.handClock ?? false;

let output: { context: AudioContext; master: GainNode } | undefined;
let muted = false;
/** The browser gives the page no way to the loudspeaker, as when other pages hold them all. */
let isRefused = false;

function open(): typeof output {
  try {
    const context = new AudioContext();
    const master = context.createGain();
    master.gain.value = muted ? 0 : 1;
    master.connect(context.destination);
    isRefused = false;
    return { context, master };
  } catch (error) {
    // The next touch asks again.
    if (!isRefused) console.warn('[sounds] The page stays silent.', error);
    isRefused = true;
    return undefined;
  }
}

/** The page's way to the loudspeaker, which browsers keep shut until a touch. */
function speaker(): typeof output {
  if (!output && globalThis.AudioContext) output = open();
  if (output && output.context.state !== 'running') void output.context.resume().catch(() => {});
  return output;
}

// They stay: a phone call or another app can shut it again.
if (globalThis.AudioContext)
  for (const touch of ['pointerdown', 'touchend', 'click', 'keydown']) addEventListener(touch, speaker, true);

/** Decoded data and the seconds of silence that the codec put before it. */
interface Data {
  buffer: AudioBuffer;
  silence: number;
}

function silenceOf(buffer: AudioBuffer): number {
  const first = buffer.getChannelData(0).findIndex((sample) => Math.abs(sample) > 0.002);
  return Math.max(0, first) / buffer.sampleRate;
}

const buffers = new Map<string, Promise<Data>>();
/** Files whose data has come. */
const here = new Set<string>();

export const isSoundHere = (address: string): boolean => here.has(fileOf(address));

async function fetchData(file: string): Promise<Data> {
  if (!globalThis.OfflineAudioContext) throw new Error('No sound here.');
  // A spoken number is made when it is first asked for, and who wants to hear it asks again.
  const response = await (file.startsWith('/art/') ? download(file) : download(file, 8000, 1));
  if (!response.ok) throw new Error(`${file}: ${response.status}`);
  // An offline context decodes before the first touch without a warning in the console.
  const buffer = await new OfflineAudioContext(1, 1, 44100).decodeAudioData(await response.arrayBuffer());
  return { buffer, silence: silenceOf(buffer) };
}

/** Fetches and decodes a sound; its plays start at once then. What failed is tried again the next time. */
export function loadSound(address: string): Promise<Data> {
  const file = fileOf(address);
  let data = buffers.get(file);
  if (!data) {
    data = fetchData(file);
    buffers.set(file, data);
    data.then(
      () => here.add(file),
      () => buffers.delete(file),
    );
  }
  return data;
}

/** What sounds have asked for while they are held back. */
let held: (() => void)[] | undefined;

/**
 * Until `release`, sounds that play don't load: before the first touch nobody hears them, and a first screen needs the
 * line.
 */
export const soundLoads = {
  hold: (): void => void (held ??= []),
  release(): void {
    const loads = held ?? [];
    held = undefined;
    for (const load of loads) load();
  },
};

const all: Sound[] = [];

export interface SoundOptions {
  loop?: boolean;
  volume?: number;
  muted?: boolean;
}

/**
 * One sound of the page. A play on top of a running one lets that one ring out: place, pause and end belong to the
 * latest. Each play that isn't stopped has its one 'end', also when there is nothing to be heard. 'load' and 'error' tell
 * how its data came.
 */
export class Sound extends Emitter {
  loop: boolean;
  /** The file's address: equal for all sounds of one file. */
  readonly file: string;

  private state: 'idle' | 'waiting' | 'playing' | 'paused' | 'unloaded' = 'idle';
  private coming = false;
  private data?: Data;
  private gain?: GainNode;
  private sources: AudioBufferSourceNode[] = [];
  private level: number;
  /** How it comes to its volume. */
  private way = { from: 0, since: 0, ms: 0 };
  private silent: boolean;
  /** Where in the sound it started, and when. */
  private place = 0;
  private startedAt = 0;
  private limit?: ReturnType<typeof setTimeout>;

  constructor(
    readonly address: string,
    { loop = false, volume = 1, muted = false }: SoundOptions = {},
  ) {
    super();
    this.file = fileOf(address);
    this.loop = loop;
    this.level = volume;
    this.silent = muted;
    all.push(this);
    this.fetch();
  }

  /** Milliseconds; 0 while it isn't known. */
  get duration(): number {
    return art.sounds[this.address]?.ms ?? (this.data ? (this.data.buffer.duration - this.data.silence) * 1000 : 0);
  }

  get loaded(): boolean {
    return !!this.data;
  }

  /** Also while it waits for its data. */
  get playing(): boolean {
    return this.state === 'playing' || this.state === 'waiting';
  }

  /** Paused: it can go on from its place. */
  get rests(): boolean {
    return this.state === 'paused';
  }

  /** Milliseconds from the sound's start. */
  get position(): number {
    if (this.state !== 'playing') return this.place;
    const at = this.place + clock.now() - this.startedAt;
    return this.loop && this.duration ? at % this.duration : Math.min(at, this.duration);
  }

  get volume(): number {
    return this.level;
  }

  set volume(volume: number) {
    this.level = volume;
    this.way = { from: volume, since: 0, ms: 0 };
    this.setGain(volume);
  }

  /** How loud it is at this moment, also on its way to its volume. */
  get heard(): number {
    const { from, since, ms } = this.way;
    const done = ms ? Math.min(1, (clock.always() - since) / ms) : 1;
    return from + (this.level - from) * done;
  }

  get muted(): boolean {
    return this.silent;
  }

  set muted(muted: boolean) {
    this.silent = muted;
    this.setGain(this.level);
  }

  /** Starts it, or goes on after a pause. Without its data yet, it starts when that arrives. */
  play(): void {
    if (this.state === 'unloaded') return;
    if (this.playing) this.place = 0;
    this.clearLimit();
    // What somebody was still waiting for comes when the page goes on; a dialog sounds at once.
    if (clock.stands && !this.loop && !isAnyAwake()) {
      this.state = 'paused';
      resting.add(this);
      return;
    }
    // Its length is known without its data, so tests needn't wait for the network.
    if (this.data || (byHand && this.duration)) this.start();
    else {
      this.state = 'waiting';
      this.fetch();
    }
  }

  /** Keeps its place. */
  pause(): void {
    if (!this.playing) return;
    this.place = this.position;
    this.halt('paused');
  }

  /** Silence, and back to the start; there is no 'end'. */
  stop(): void {
    if (this.state === 'unloaded') return;
    this.halt('idle');
    this.place = 0;
  }

  /** Goes to a place in milliseconds, now or with the next play. */
  seek(ms: number): void {
    const running = this.playing;
    if (running) this.halt('paused');
    this.place = ms;
    if (running) this.play();
  }

  /** Changes the volume evenly; it stays at `to`. */
  fade(from: number, to: number, ms: number): void {
    this.level = to;
    this.way = { from, since: clock.always(), ms };
    this.setGain(from, to, ms);
  }

  /** Stops it for good and frees its data. */
  unload(): void {
    if (this.state === 'unloaded') return;
    this.halt('unloaded');
    this.offAll();
    this.gain?.disconnect();
    this.data = undefined;
    all.splice(all.indexOf(this), 1);
    if (!all.some((other) => other.file === this.file)) {
      buffers.delete(this.file);
      here.delete(this.file);
    }
  }

  private fetch(): void {
    if (this.coming || this.state === 'unloaded') return;
    if (held) return void held.push(() => this.fetch());
    this.coming = true;
    const settled = () => (this.coming = false);
    void loadSound(this.file)
      .finally(settled)
      .then(
        (buffer) => {
          if (this.state === 'unloaded' || this.data) return;
          this.data = buffer;
          if (this.state === 'waiting') this.start();
          this.emit('load');
        },
        () => {
          if (this.state === 'unloaded') return;
          // What can't be heard takes as long as it would have, so that the page keeps its pace.
          if (this.state === 'waiting') this.start();
          this.emit('error');
        },
      );
  }

  private start(): void {
    const { duration } = this;
    if (this.place >= duration) this.place = 0;
    this.state = 'playing';
    this.startedAt = clock.now();
    if (this.data) this.sound(this.data);
    if (this.loop && (this.data || byHand)) return;
    const rest = duration - this.place;
    if (byHand) timers.once(rest, this, this.end);
    else this.limit = setTimeout(() => this.end(), rest + (this.data ? END_GRACE : 0));
  }

  private sound({ buffer, silence }: Data): void {
    const out = speaker();
    if (!out) return;
    const { context, master } = out;
    if (!this.gain) {
      this.gain = context.createGain();
      this.gain.connect(master);
      this.setGain(this.level);
    }
    const source = context.createBufferSource();
    source.buffer = buffer;
    source.connect(this.gain);
    // A tune's file holds a little of its own end before its start and the other way round: whatever silence a
    // decoder adds stays outside the loop.
    const lead = art.sounds[this.address]?.lead;
    const start = lead ? lead / 1000 : silence;
    source.loop = this.loop;
    source.loopStart = start;
    source.loopEnd = start + this.duration / 1000;
    source.onended = () => {
      source.disconnect();
      const latest = source === this.sources.at(-1);
      this.sources = this.sources.filter((one) => one !== source);
      if (latest && !byHand) this.end();
    };
    source.start(0, start + this.place / 1000, this.loop ? undefined : (this.duration - this.place) / 1000);
    this.sources.push(source);
  }

  private end(): void {
    if (this.state !== 'playing') return;
    // What waits for the first touch until after its end must not be heard then.
    if (byHand || output?.context.state !== 'running') this.halt('idle');
    this.clearLimit();
    this.state = 'idle';
    this.place = 0;
    this.emit('end');
  }

  private halt(state: Sound['state']): void {
    this.clearLimit();
    this.state = state;
    for (const source of this.sources) {
      source.onended = null;
      source.stop();
      source.disconnect();
    }
    this.sources = [];
  }

  private clearLimit(): void {
    if (byHand) timers.clear(this, this.end);
    clearTimeout(this.limit);
  }

  private setGain(from: number, to = from, ms = 0): void {
    if (!this.gain || !output) return;
    const { gain } = this.gain;
    const now = output.context.currentTime;
    gain.cancelScheduledValues(now);
    gain.setValueAtTime(this.silent ? 0 : from, now);
    if (ms && !this.silent) gain.linearRampToValueAtTime(to, now + ms / 1000);
  }
}

/** What the page's standstill has stopped. Loops are music, which has rules of its own. */
const resting = new Set<Sound>();

onStandstill((stands) => {
  const all = stands ? sounds.all.filter((sound) => sound.playing && !sound.loop) : [...resting];
  resting.clear();
  for (const sound of all) {
    if (!stands) {
      if (sound.rests) sound.play();
      continue;
    }
    sound.pause();
    // Half a spoken number is another one.
    if (isOutside(sound.address)) sound.seek(0);
    resting.add(sound);
  }
});

export const sounds = {
  /** A sound by its address, ours or any other; its data starts loading at once. */
  create: (address: string, options?: SoundOptions): Sound => new Sound(address, options),

  /** All that aren't unloaded, in order of creation. */
  all: all as readonly Sound[],

  get muted(): boolean {
    return muted;
  },

  /** Nothing can be heard now: it was switched off, or the browser keeps the loudspeaker shut. */
  get silent(): boolean {
    // It opens in real time, which tests don't wait for.
    return muted || isRefused || (!byHand && !!output && output.context.state !== 'running');
  },

  /** Asks for a loudspeaker that was shut, as each touch does. It takes a moment to open. */
  wake: (): void => void speaker(),

  /** Silences the page; sounds go on unheard. */
  set muted(value: boolean) {
    muted = value;
    if (output) output.master.gain.value = value ? 0 : 1;
  },
};
