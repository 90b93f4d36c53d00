import { timers, View, type Sound } from '../../../engine';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';

export type Level = 1 | 2 | 3 | 4;
export const levels = [1, 2, 3, 4] as const;
export const LAST = 4;

/** A screen that tells part of the story. It closes by itself or after a tap. */
export abstract class Telling extends View {
  private voice?: Sound;
  private isOver = false;

  /** Without `leave`, the back button also continues the story. The screen waits until the next one is `ready`. */
  constructor(
    private readonly done: () => void,
    private readonly leave = done,
    private readonly ready = Promise.resolve(),
  ) {
    super();
    this.on('click', this, this.goOn);
  }

  /**
   * Reads a text aloud in the pupil's language. The screen stays until the end of the text, and for at least `ms`
   * milliseconds.
   */
  protected narrate(what: `story-${Level}` | `end-${Level}`, ms: number, onSilence?: () => void): void {
    let waits = 2;
    const over = () => {
      if (!--waits && !this.destroyed) this.goOn();
    };
    timers.once(ms, this, over);
    this.voice = `virus/${what}-${FONT_TYPE}`;
    SoundManager.playSound(this.voice, 1, () => {
      if (!this.destroyed) onSilence?.();
      over();
    });
  }

  protected goOn(): void {
    void this.ready.then(() => this.end(this.done));
  }

  override onBack(): void {
    this.end(this.leave);
  }

  private end(then: () => void): void {
    if (this.isOver) return;
    this.isOver = true;
    if (this.voice) SoundManager.stopSound(this.voice);
    this.destroy();
    then();
  }
}
