import { Box, timers } from '../../../engine';
import { flashAll } from '../../question';

/** Numbers come so long after a scene has got going. */
const START = 300;

/** What happens in a round, below its bar and dialogs. It emits 'mishap' when the pupil has lost a heart in it. */
export abstract class Scene extends Box {
  /** A new round begins, but isn't loaded yet. */
  clear(): void {}

  /** The round is over. */
  finish(_isWon: boolean): void {}

  /** The pupil is asked something; all timers wait by themselves. */
  hold(): void {}
  goOn(): void {}
}

/** Where a question's numbers are seen. It emits 'asked' when all of them were there. */
export abstract class ArcadeScene extends Scene {
  /** Presents a question, perhaps once more; whatever is left of the last one ends. */
  abstract ask(terms: readonly string[]): void;

  /** A right answer, while the keypad still shows it: of all questions this share is done. */
  praise(_share: number): void {}
}

/** A scene that shows one number after the other in some place that moves. */
export abstract class FlashScene extends ArcadeScene {
  protected terms: readonly string[] = [];
  /** How many numbers have been shown. */
  protected count = 0;

  /** `seconds` is how long each number is seen. */
  constructor(private readonly seconds: number) {
    super();
  }

  ask(terms: readonly string[]): void {
    timers.clear(this);
    this.terms = terms;
    this.count = 0;
  }

  /** Shows a number, or nothing for ''. */
  protected abstract write(text: string): void;
  /** All numbers were seen. */
  protected abstract rest(): void;

  protected get isFlashing(): boolean {
    return this.count > 0 && this.count <= this.terms.length;
  }

  /** The scene has got going. */
  protected go(): void {
    timers.once(START, this, this.flash);
  }

  private flash(): void {
    const { show, hide, end: done } = this;
    flashAll(this, this.terms, { ms: this.seconds * 1000, show, hide, done });
  }

  private show(term: string): void {
    this.count++;
    this.write(term);
  }

  private hide(): void {
    this.write('');
  }

  private end(): void {
    this.count++;
    this.rest();
    this.emit('asked');
  }
}
