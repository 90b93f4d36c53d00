import { timers } from '../../engine';
import { SoundManager } from './SoundManager';

/** What can't be heard, also because the sound is off, stands there in writing for so long. */
const READ = 1500;
/** So often it looks whether the sound is still on. */
const WATCH = 200;

export interface Spoken {
  text: string;
  /** Address of its sound. */
  clip?: string;
}

export interface Listener {
  /** Something is being heard, or not any more; what can't be heard has to be written. */
  says(isOn: boolean, text?: string): void;
}

/** Says one thing after the other. */
export class Reader {
  private current?: Spoken;

  constructor(private readonly listener: Listener) {}

  get isReading(): boolean {
    return this.current !== undefined;
  }

  read(parts: readonly Spoken[], done: () => void): void {
    const [part, ...rest] = parts;
    if (!part) return done();
    const { listener } = this;
    const clip = SoundManager.muted ? undefined : part.clip;
    const next = () => {
      if (this.current !== part) return;
      this.current = undefined;
      timers.clear(this);
      listener.says(false, clip ? undefined : '');
      this.read(rest, done);
    };
    this.current = part;
    listener.says(true, clip ? undefined : part.text);
    if (!clip) return timers.once(READ, this, next);
    timers.loop(WATCH, this, this.watch, parts, done);
    SoundManager.playSound(clip, 1, next);
  }

  /** Whoever switches the sound off meanwhile reads the rest. */
  private watch(parts: readonly Spoken[], done: () => void): void {
    if (!SoundManager.muted) return;
    this.stop();
    this.read(parts, done);
  }

  stop(): void {
    const { current } = this;
    this.current = undefined;
    timers.clear(this);
    if (current?.clip) SoundManager.stopSound(current.clip);
    this.listener.says(false);
  }
}
