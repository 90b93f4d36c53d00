import { download } from '../protocol/browser/download';
import { testSetup } from './test-setup';
import { clock, onStandstill } from './clock';
import { isAnyAwake } from './hold';
import { Emitter } from './events';
import { art, fileOf, isOutside } from './manifest';
import { timers } from './timers';

/** If a sound's end is this many milliseconds late, the browser's event is taken for lost. */
const END_GRACE = 500;

/** In tests with a manual clock, sounds last as long on that clock. */
const byHand = testSetup?.handClock ?? false;

let output: { context: AudioContext; master: GainNode } | undefined;
let muted = false;
/** Whether the browser refuses audio output, for example because other pages use all of it. */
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
    // The next touch tries again.
    if (!isRefused) console.warn('[sounds] The browser refuses audio output, so the page has no sound.', error);
    isRefused = true;
    return undefined;
  }
}

/** Returns the page's audio output. Browsers keep it closed until the first touch. */
function speaker(): typeof output {
  if (!output && globalThis.AudioContext) output = open();
  if (output && output.context.state !== 'running') void output.context.resume().catch(() => {});
  return output;
}

// These listeners are never removed, because a phone call or another app can close the output again.
if (globalThis.AudioContext)
  for (const touch of ['pointerdown', 'touchend', 'click', 'keydown']) addEventListener(touch, speaker, true);

/** Decoded data, and the seconds of silence that the codec has put before it. */
interface Data {
  buffer: AudioBuffer;
  silence: number;
}

function silenceOf(buffer: AudioBuffer): number {
  const first = buffer.getChannelData(0).findIndex((sample) => Math.abs(sample) > 0.002);
  return Math.max(0, first) / buffer.sampleRate;
}

const buffers = new Map<string, Promise<Data>>();
/** Files that have loaded. */
const here = new Set<string>();

export const isSoundHere = (address: string): boolean => here.has(fileOf(address));

/** For tests: whether a spoken clip is still loading. The length of other sounds is known before they have loaded. */
export const isClipComing = (): boolean =>
  [...buffers.keys()].some((file) => !file.startsWith('/art/') && !here.has(file));

async function fetchData(file: string): Promise<Data> {
  if (!globalThis.OfflineAudioContext) throw new Error('This browser has no `OfflineAudioContext`.');
  // Spoken numbers are only generated when first requested, which takes longer. The caller repeats a failed request.
  const response = await (file.startsWith('/art/') ? download(file) : download(file, 8000, 1));
  if (!response.ok) throw new Error(`${file}: ${response.status}`);
  // Decodes with an offline context, because it causes no console warning before the first touch.
  const buffer = await new OfflineAudioContext(1, 1, 44100).decodeAudioData(await response.arrayBuffer());
  return { buffer, silence: silenceOf(buffer) };
}

/** Loads and decodes a sound, so that it can start immediately when played. A failed sound is tried again next time. */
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

/** Loads that wait for `release`. */
let held: (() => void)[] | undefined;

/**
 * Delays the loading of sounds until `release`. Nobody can hear them before the first touch, and the first screen needs
 * the bandwidth.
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
 * A sound of the page. Playing it again lets the running play finish; position, pause and end then refer to the new
 * one. Each play that isn't stopped emits 'end' once, even if nothing could be heard. 'load' and 'error' report whether
 * its data has loaded.
 */
export class Sound extends Emitter {
  loop: boolean;
  /** The file's URL, which is the same for all sounds of one file. */
  readonly file: string;

  private state: 'idle' | 'waiting' | 'playing' | 'paused' | 'unloaded' = 'idle';
  private coming = false;
  private data?: Data;
  private gain?: GainNode;
  private sources: AudioBufferSourceNode[] = [];
  private level: number;
  /** The current fade: start volume, start time and duration. */
  private way = { from: 0, since: 0, ms: 0 };
  private silent: boolean;
  /** Start position within the sound, and the time of that start. */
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

  /** Length in milliseconds, or 0 while it isn't known. */
  get duration(): number {
    return art.sounds[this.address]?.ms ?? (this.data ? (this.data.buffer.duration - this.data.silence) * 1000 : 0);
  }

  get loaded(): boolean {
    return !!this.data;
  }

  /** Whether the sound plays, or will play as soon as it has loaded. */
  get playing(): boolean {
    return this.state === 'playing' || this.state === 'waiting';
  }

  /** Whether the sound is paused and can continue. */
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

  /** Current volume, also during a fade. */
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

  /** Starts the sound, or continues it after a pause. If it hasn't loaded yet, it starts as soon as it has. */
  play(): void {
    if (this.state === 'unloaded') return;
    if (this.playing) this.place = 0;
    this.clearLimit();
    // While the page is paused, a sound waits until the page continues. Sounds of a dialog play immediately.
    if (clock.stands && !this.loop && !isAnyAwake()) {
      this.state = 'paused';
      resting.add(this);
      return;
    }
    // In tests, a sound with a known length needn't load first.
    if (this.data || (byHand && this.duration)) this.start();
    else {
      this.state = 'waiting';
      this.fetch();
    }
  }

  /** Pauses the sound at its current position. */
  pause(): void {
    if (!this.playing) return;
    this.place = this.position;
    this.halt('paused');
  }

  /** Stops the sound and returns to its start, without emitting 'end'. */
  stop(): void {
    if (this.state === 'unloaded') return;
    this.halt('idle');
    this.place = 0;
  }

  /** Moves to a position in milliseconds. A stopped sound starts there when it is next played. */
  seek(ms: number): void {
    const running = this.playing;
    if (running) this.halt('paused');
    this.place = ms;
    if (running) this.play();
  }

  /** Changes the volume evenly. It stays at `to`. */
  fade(from: number, to: number, ms: number): void {
    this.level = to;
    this.way = { from, since: clock.always(), ms };
    this.setGain(from, to, ms);
  }

  /** Stops the sound for good and frees its data. */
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
          // A sound that failed to load still lasts its normal time, so that the page keeps its rhythm.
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
    // The file of a piece of music begins with a bit of its own end, and ends with a bit of its start. Any silence that
    // a decoder adds is therefore outside the loop.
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
    // If the output is still closed at the end, stops the sound, so that it isn't heard after the first touch.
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

/** Sounds that were paused with the page. Loops are music, which follows other rules. */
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
    // A spoken number starts again, because half of it would be another number.
    if (isOutside(sound.address)) sound.seek(0);
    resting.add(sound);
  }
});

export const sounds = {
  /** Creates a sound from an art address or a URL, and starts loading it. */
  create: (address: string, options?: SoundOptions): Sound => new Sound(address, options),

  /** All sounds that aren't unloaded, in order of creation. */
  all: all as readonly Sound[],

  get muted(): boolean {
    return muted;
  },

  /** Whether nothing can be heard: sound is switched off, or the browser keeps the output closed. */
  get silent(): boolean {
    // The output opens in real time, and tests don't wait for that.
    return muted || isRefused || (!byHand && !!output && output.context.state !== 'running');
  },

  /** Tries to open the audio output, as each touch does. Opening takes a moment. */
  wake: (): void => void speaker(),

  /** Silences the page. Sounds continue without being heard. */
  set muted(value: boolean) {
    muted = value;
    if (output) output.master.gain.value = value ? 0 : 1;
  },
};
