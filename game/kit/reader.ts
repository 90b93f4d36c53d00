import { sounds, timers } from '../../engine';
import { SoundManager } from './SoundManager';

/** What can't be heard, also because the sound is off, stands there in writing for so long. */
const READ = 1500;
/** Two equal numbers in writing are seen as two. */
const DARK = 80;
/** So often it looks whether the sound is still on, and there. */
const WATCH = 200;
/** So often a clip is asked for, with a moment between. */
const TRIES = 2;
const AGAIN = 400;

export interface Spoken {
  /** Empty for what nobody misses. */
  text: string;
  /** Address of its sound. */
  clip?: string;
  /** Silence after it, in milliseconds. */
  pause?: number;
}

export interface Listener {
  /** Something is being heard, or not any more; what can't be heard has to be written. */
  says(isOn: boolean, text?: string): void;
  /** A clip is still on its way: nobody's time should run meanwhile. */
  waits?(isWaiting: boolean): void;
  /** A clip didn't come, and is asked for again. */
  triesAgain?(): void;
}

/**
 * Reads questions aloud, one thing after the other. A clip that doesn't come is asked for again; if it still doesn't, its
 * text stands there in writing. Who shows that lets the pupil hear the question again.
 */
export class Reader {
  private current?: Spoken;
  private isWaiting = false;
  /** The loudspeaker has stayed shut for a whole clip, in which it would have opened after a touch or a return. */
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
    if (rest[0]?.clip) SoundManager.load(rest[0].clip);
  }

  private play(clip: string, tries: number, done: (isPlayed: boolean) => void): void {
    let isLost = false;
    // The end comes also when there was nothing to be heard.
    const sound = SoundManager.playSound(clip, 1, () => {
      if (isLost && tries > 1) {
        this.listener.triesAgain?.();
        return timers.once(AGAIN, this, this.play, clip, tries - 1, done);
      }
      this.wait(false);
      done(!isLost);
    });
    sound.off('error').once('error', this, () => (isLost = true));
  }

  private wait(isWaiting: boolean): void {
    if (isWaiting !== this.isWaiting) this.listener.waits?.(isWaiting);
    this.isWaiting = isWaiting;
  }

  /** Whoever switches the sound off meanwhile reads the rest. */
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
