import { timers } from '../../../engine';
import { Reader, type Listener } from '../../kit/reader';
import { loadClips, orderClips } from '../../kit/speech';
import { beadMoves, phrase } from '../../question/bead-moves';
import type { Asked } from '../../play/drill/round';
import { paceOf, stepsOf, type TranslateParams } from './rules';

/** Speaks numbers, digits or beads, one after another. */
export class Voice {
  private readonly spoken = new Map<Asked, string[][]>();
  private readonly clips = new Map<string, string>();
  private readonly reader: Reader;

  constructor(
    private readonly params: TranslateParams,
    listener: Listener,
  ) {
    this.reader = new Reader(listener);
  }

  /** Loads everything that will be spoken. Resolves when the first question is ready. */
  async prepare(questions: readonly Asked[]): Promise<void> {
    const isNumbers = this.params.mode === 'listen';
    for (const one of questions) {
      const steps = stepsOf(one, this.params, beadMoves);
      this.spoken.set(one, isNumbers ? steps : steps.map((step) => step.map(phrase)));
    }
    const parts = questions.map((one) => this.spoken.get(one)!.flat());
    const texts = [...new Set(parts.flat())];
    // Each text is a question of its own. Terms of one question could be read with plus signs.
    const urls = await orderClips(texts.join('|'), { spd: paceOf(this.params).voice, isNumbers });
    texts.forEach((text, i) => this.clips.set(text, urls[i] ?? ''));
    await loadClips(parts.map((part) => part.map((text) => this.clips.get(text)!)));
  }

  say(question: Asked, done: () => void): void {
    this.stop();
    this.playStep(this.spoken.get(question)!, 0, done);
  }

  private playStep(steps: readonly string[][], index: number, done: () => void): void {
    const step = steps[index];
    if (!step) return done();
    const next = () => this.playStep(steps, index + 1, done);
    const { interval } = paceOf(this.params);
    this.playSound1(step, () => {
      if (interval > 0 && index < steps.length - 1) timers.once(interval * 1000, this, next);
      else next();
    });
  }

  /** Plays the sounds of one step. */
  private playSound1(texts: readonly string[], done: () => void): void {
    this.reader.read(
      texts.map((text) => ({ text, clip: this.clips.get(text) })),
      done,
    );
  }

  /** Stops the current sound and all later ones. */
  stop(): void {
    timers.clear(this);
    this.reader.stop();
  }
}
