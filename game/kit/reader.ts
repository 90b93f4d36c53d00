import { timers } from '../../engine';
import { SoundManager } from './SoundManager';

/** What can't be heard, also because the sound is off, stands there in writing for so long. */
const READ = 1500;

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
      listener.says(false, clip ? undefined : '');
      this.read(rest, done);
    };
    this.current = part;
    listener.says(true, clip ? undefined : part.text);
    if (clip) SoundManager.playSound(clip, 1, next);
    else timers.once(READ, this, next);
  }

  stop(): void {
    const { current } = this;
    this.current = undefined;
    timers.clear(this);
    if (current?.clip) SoundManager.stopSound(current.clip);
    this.listener.says(false);
  }
}
