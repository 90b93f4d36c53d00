import { timers } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { RoundButton } from '../../ui';

interface Phrase {
  /** Address of the clip. Without one the phrase is only shown for a moment. */
  sound?: string;
  /** Called when the voice comes to this phrase. */
  begin?: () => void;
}

const PAUSE = 250;
const SILENT = 700;

/**
 * A button that says something again. It is golden while the voice speaks. When the button is destroyed, the voice
 * stops.
 */
export class Speaker extends RoundButton {
  private now?: string;

  constructor(private readonly phrases: () => readonly Phrase[]) {
    super({ name: 'speaker', icon: 'sound' });
    this.on('click', this, () => this.say());
  }

  /** Says all phrases, unless the voice is already speaking. */
  say(): void {
    if (this.now === undefined) this.next(this.phrases());
  }

  hush(): void {
    timers.clear(this, this.next);
    if (this.now) SoundManager.stopSound(this.now);
    this.now = undefined;
    if (!this.destroyed) this.selected = false;
  }

  override destroy(): void {
    this.hush();
    super.destroy();
  }

  private next([phrase, ...rest]: readonly Phrase[]): void {
    if (!phrase) return this.hush();
    const { sound = '', begin } = phrase;
    this.now = sound;
    this.selected = true;
    begin?.();
    if (!sound) return void timers.once(SILENT, this, this.next, rest);
    SoundManager.playSound(sound, 1, () => {
      if (this.now === sound) timers.once(PAUSE, this, this.next, rest);
    });
  }
}
