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

/** Where the mascot's feet are, and its size. */
export interface Foot extends Point {
  size: number;
}

/** A round's progress with its mascot. */
export interface Guide extends Pick<Node, 'toStage'> {
  /** `isTall`: the question has gone or is spoken. Otherwise the mascot is small, beside a question that stays. */
  stand(mood: Mood, isTall: boolean): void;
  /** Nobody may move or stand beside numbers that come and go. */
  leave(): void;
  /** The end of a balloon's tail, in the guide's own pixels. */
  head(balloonX: number): Point;
  answered(isRight: boolean): void;
}

/** How the pictures of the mascot are drawn: pixels at size 1, and the feet as a share of the height. */
const PICTURE = { scale: 0.8, feet: 0.897 };
/** From the feet to the top of the head, where a balloon's tail ends, at size 1. */
const HEAD = { x: 46, y: 198 };
const HOP = { ms: 400, high: 60 };
const POP = 300;
/** The snippets' own beginning is empty. */
const BURST = 250;

/**
 * The mascot on a round's progress. It stands still while a question shows, and moves only after an answer; `stand` and
 * `leave` end every movement, so call one of them before a number shows.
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

  /** Where a balloon's tail ends when the mascot stands on `foot`: beside its head, on the side of the balloon. */
  static headOn({ x, y, size }: Foot, balloonX: number): Point {
    return { x: x + (balloonX < x ? -1 : 1) * HEAD.x * size, y: y - HEAD.y * size };
  }

  /** `pops`: the mascot comes up if it wasn't there. */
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

  /** Jumps from `from` to `foot`, where paper snippets fly unless the next question follows too soon. */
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

  /** The answer was wrong: looks to both sides, and stays. */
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

  /** A screen that changes sends the mascot away and calls it back in the same moment. */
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
