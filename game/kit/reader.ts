import { sounds, timers } from '../../engine';
import { SoundManager } from './SoundManager';

/** Milliseconds for which a text is shown if it can't be heard, for example because the sound is off. */
const READ = 1500;
/** Pause in milliseconds between two texts, so that two equal numbers don't look like one. */
const DARK = 80;
/** Interval in milliseconds at which the reader checks whether sound is still on and the clip has loaded. */
const WATCH = 200;
/** How many times a clip is requested, with a pause in between. */
const TRIES = 2;
const AGAIN = 400;
/** Number of clips that are loaded in advance, for moments without a network. */
export const AHEAD = 10;

export interface Spoken {
  /** Text that is shown if the clip can't be heard. Empty if the pupil can do without it. */
  text: string;
  /** Address of the speech clip. */
  clip?: string;
  /** Pause after this part, in milliseconds. */
  pause?: number;
}

export interface Listener {
  /** Called when reading starts or stops. `text` is set if it must be shown because it can't be heard. */
  says(isOn: boolean, text?: string): void;
  /** Called when the reader starts or stops waiting for a clip. The pupil's time shouldn't run meanwhile. */
  waits?(isWaiting: boolean): void;
  /** Called when a clip didn't load and is requested again. */
  triesAgain?(): void;
}

/**
 * Reads questions aloud, part by part. A clip that doesn't load is requested again; if that fails too, its text is
 * shown instead. The listener shows the texts, and should let the pupil hear the question again.
 */
export class Reader {
  private current?: Spoken;
  private isWaiting = false;
  /** Whether the audio output stayed closed for a whole clip. After a touch it would have opened in that time. */
  private isShut = false;

  constructor(private readonly listener: Listener) {}

  get isReading(): boolean {
    return this.current !== undefined;
  }

  read(parts: readonly Spoken[], done: () => void): void {
    const [part, ...rest] = parts;
    this.current = part;
    if (!part) return done();
    const { listener } = this;
    const next = (least = 0, text?: '') => {
      timers.clear(this);
      listener.says(false, text);
      const pause = Math.max(least, part.pause ?? 0);
      if (pause) timers.seen(pause, this, this.read, rest, done);
      else this.read(rest, done);
    };
    const write = () => {
      timers.clear(this);
      if (!part.text) return next();
      listener.says(true, part.text);
      timers.once(READ, this, next, DARK, '');
    };
    sounds.wake();
    this.isShut &&= sounds.silent;
    if (!part.clip || this.isShut || SoundManager.muted) return write();
    listener.says(true);
    timers.loop(WATCH, this, this.watch, parts, done);
    this.play(part.clip, TRIES, (isPlayed) => {
      this.isShut = sounds.silent;
      if (isPlayed && !this.isShut) next();
      else write();
    });
    SoundManager.load(rest.slice(0, AHEAD).map(({ clip = '' }) => clip));
  }

  private play(clip: string, tries: number, done: (isPlayed: boolean) => void): void {
    // The end is also reported if nothing could be heard.
    const sound = SoundManager.playSound(clip, 1, () => {
      const isLost = !sound.loaded;
      if (isLost && tries > 1) {
        this.listener.triesAgain?.();
        return timers.once(AGAIN, this, this.play, clip, tries - 1, done);
      }
      this.wait(false);
      done(!isLost);
    });
  }

  private wait(isWaiting: boolean): void {
    if (isWaiting !== this.isWaiting) this.listener.waits?.(isWaiting);
    this.isWaiting = isWaiting;
  }

  /** Shows the remaining parts as text if the pupil switches the sound off. */
  private watch(parts: readonly Spoken[], done: () => void): void {
    if (!SoundManager.muted) return this.wait(!SoundManager.getSound(parts[0]!.clip!)?.loaded);
    this.stop();
    this.read(parts, done);
  }

  stop(): void {
    const { current } = this;
    this.current = undefined;
    this.isShut = false;
    timers.clear(this);
    if (current?.clip) SoundManager.stopSound(current.clip);
    this.wait(false);
    this.listener.says(false);
  }
}
