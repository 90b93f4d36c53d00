import { Box, timers, type Node } from '../../../engine';
import { flashAll } from '../../question';

/** Milliseconds between the start of the scene's movement and the first number. */
const START = 300;

/**
 * The moving picture of a round, below its top bar and dialogs. Emits 'mishap' when the pupil loses a heart in the
 * scene.
 */
export abstract class Scene extends Box {
  /** Called when a new round begins, before its questions are loaded. */
  clear(): void {}

  /** Called when the round is over. */
  finish(_isWon: boolean): void {}

  /** Returns the figures that the photo of a won round shows from close by. By default, it shows the whole round. */
  posing?(): readonly Node[];

  /** Called while a dialog asks whether to leave. Timers pause without this. */
  hold(): void {}
  goOn(): void {}
}

/** A scene that shows the numbers of a question. Emits 'asked' when all of them have been shown. */
export abstract class ArcadeScene extends Scene {
  /** Shows the numbers of a question, perhaps for a second time. Stops whatever is left of the previous one. */
  abstract ask(terms: readonly string[]): void;

  /**
   * Called after a right answer, while the keypad still shows it. `_share` is the answered share of all questions, 0 to
   * 1.
   */
  praise(_share: number): void {}
}

/** A scene that shows the numbers one after another in a moving place. */
export abstract class FlashScene extends ArcadeScene {
  protected terms: readonly string[] = [];
  /** How many numbers have been shown. One more than there are terms when the question is over. */
  protected count = 0;

  /** `seconds` is how long each number is shown. */
  constructor(private readonly seconds: number) {
    super();
  }

  ask(terms: readonly string[]): void {
    timers.clear(this);
    this.terms = terms;
    this.count = 0;
  }

  /** Shows a number, or clears the last one if `text` is empty. */
  protected abstract write(text: string): void;
  /** Called when all numbers have been shown. */
  protected abstract rest(): void;

  protected get isFlashing(): boolean {
    return this.count > 0 && this.count <= this.terms.length;
  }

  /** Starts the numbers. Scenes call this once they are moving. */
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
