import {
  animate,
  Animation,
  Box,
  call,
  clock,
  finishTweens,
  Image,
  to,
  tween,
  type Node,
  type Point,
} from '../../engine';
import { fadeIn, isCalm } from './motion';

export type Mood = 'happy' | 'think' | 'cheer' | 'oops';

/** Position of the mascot's feet, and its size. */
export interface Foot extends Point {
  size: number;
}

/** The progress of a round, with its mascot. */
export interface Guide extends Pick<Node, 'toStage'> {
  /**
   * Shows the mascot. It is large (`isTall`) if the question has disappeared or is read aloud, and small beside a
   * question that stays. With `isAlone`, nothing else is on the screen, so it may stand in the middle.
   */
  stand(mood: Mood, isTall: boolean, isAlone?: boolean): void;
  /** True while the mascot stands in the middle of the screen, and not on the progress. */
  readonly isAlone?: boolean;
  /** Hides the mascot, because nothing may move or stand beside numbers that come and go. */
  leave(): void;
  /** Returns the point where a balloon's tail ends, in the guide's own coordinates. */
  head(balloonX: number): Point;
  answered(isRight: boolean): void;
}

/** Scale of the mascot's pictures at size 1, and the position of its feet as a share of the height. */
const PICTURE = { scale: 0.8, feet: 0.897 };
/** Distance from the feet to the place beside the head where a balloon's tail ends, at size 1. */
const HEAD = { x: 46, y: 198 };
const HOP = { ms: 400, high: 60 };
const POP = 300;
/** Milliseconds to skip at the start of the snippets' animation, because it is empty there. */
const BURST = 250;

/**
 * The mascot on a round's progress. It stands still while a question is shown, and only moves after an answer.
 *
 * `stand` and `leave` end every movement, so call one of them before a number is shown.
 */
export class Walker extends Box {
  private readonly figure = new Image();
  private snippets?: Animation;
  private foot: Foot = { x: 0, y: 0, size: 1 };
  private leftAt = -Infinity;

  constructor() {
    super();
    this.figure.set({ anchorX: 0.5, anchorY: PICTURE.feet });
    this.add(this.figure);
    this.set({ name: 'walker', mouseEnabled: false, visible: false });
  }

  /**
   * Returns the point where a balloon's tail ends when the mascot stands on `foot`: beside its head, on the side of the
   * balloon.
   */
  static headOn({ x, y, size }: Foot, balloonX: number): Point {
    return { x: x + (balloonX < x ? -1 : 1) * HEAD.x * size, y: y - HEAD.y * size };
  }

  /** Shows the mascot on `foot`. With `pops`, it grows into view if it wasn't there. */
  stand(mood: Mood, foot: Foot, pops = false): void {
    const { figure, isGone } = this;
    this.settle();
    this.place(mood, foot);
    if (!pops || !isGone) return;
    if (isCalm()) return fadeIn(figure);
    const { scale } = figure;
    figure.scale = scale * 0.4;
    tween(figure, { scale }, POP, 'backOut');
  }

  /**
   * Jumps from `from` to `foot`. Paper snippets fly there, unless `isBrief` says that the next question follows too
   * soon.
   */
  hop(from: Foot, foot: Foot, isBrief = false, landed?: () => void): void {
    const { figure } = this;
    this.settle();
    this.place('cheer', from);
    this.foot = foot;
    const { x, y } = foot;
    if (isCalm()) {
      const move = call(() => {
        figure.set({ x, y });
        landed?.();
      });
      animate(figure, to(figure, { alpha: 0 }, HOP.ms / 2), move, to(figure, { alpha: 1 }, HOP.ms / 2));
      return;
    }
    tween(figure, { x }, HOP.ms);
    animate(
      figure,
      to(figure, { y: Math.min(from.y, y) - HOP.high }, HOP.ms / 2, 'quadOut'),
      to(figure, { y }, HOP.ms / 2, 'cubicIn'),
      call(() => {
        landed?.();
        if (!isBrief) this.celebrate();
      }),
    );
  }

  /** Reacts to a wrong answer. The mascot tilts to both sides, but stays where it is. */
  comfort(foot: Foot): void {
    const { figure } = this;
    this.stand('oops', foot, true);
    if (isCalm()) return;
    animate(figure, ...[-5, 5, 0].map((rotation) => to(figure, { rotation }, 250, 'sineOut')));
  }

  leave(): void {
    this.settle();
    if (this.visible) this.leftAt = clock.now();
    this.visible = false;
  }

  /**
   * Whether the mascot is really away. When a screen changes its size, the mascot leaves and returns in the same
   * moment.
   */
  private get isGone(): boolean {
    return !this.visible && this.leftAt !== clock.now();
  }

  private place(mood: Mood, foot: Foot): void {
    this.foot = foot;
    const { x, y, size } = foot;
    this.figure.set({ skin: `common/mascot-${mood}`, x, y, scale: size * PICTURE.scale, alpha: 1, rotation: 0 });
    this.visible = true;
  }

  private celebrate(): void {
    const { x, y, size } = this.foot;
    const snippets = new Animation();
    this.snippets = snippets;
    snippets.set({ source: 'common/snippets', anchorX: 0.5, anchorY: 0.5, x, y: y - 100 * size, scale: 0.8 * size });
    snippets.once('complete', this, this.settle);
    this.insert(snippets, 0);
    snippets.play(BURST);
  }

  private settle(): void {
    finishTweens(this.figure);
    this.snippets?.destroy();
    this.snippets = undefined;
  }
}
