import {
  Animation,
  Box,
  finishTweens,
  Image,
  random,
  shuffle,
  timers,
  tween,
  type Ani,
  type Point,
} from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { BigNumber, widthOf } from '../../question';
import { planAway, planSwaps, type SwapPlan } from './plan';

const SIZE = 180;
const PITCH = 230;
/** Distance in pixels that a box covers in `mills` milliseconds. */
const WAY = 400;
const MOST_BEND = 130;
/** Steps of up to this many milliseconds are silent, because their sounds would only rattle. */
const SLOWEST_SILENT = 170;

export interface Shuffling {
  /** Number of boxes in a row, and number of rows. */
  columns: number;
  rows: number;
  steps: number;
  /** Milliseconds that a box needs for 400 pixels. */
  mills: number;
  /** How many pairs change places at the same time, 1 to 4. */
  lines: number;
  /**
   * If true, neighbours change places, one passing in front of the other, and box 0 never ends where it began.
   * Otherwise any two boxes change places in a straight line, however far apart they are.
   */
  isNear?: boolean;
}

/** Milliseconds in which the lollipop is shown before the boxes move. */
const HELLO = 1700;

/** Returns about how many milliseconds it takes to hide the lollipop and move the boxes. */
export function hidingTime({ columns, rows, steps, mills }: Shuffling): number {
  // In a single row, a box may change places with any other one. Otherwise only neighbours do, also diagonal ones.
  const distance = PITCH * (rows === 1 ? (columns + 1) / 3 : Math.SQRT2);
  return HELLO + (steps * mills * distance) / WAY;
}

/** Sizes of the text plate. Long numbers need the large one. */
const PLATES = {
  small: { width: 136, height: 60, y: 106 },
  large: { width: 216, height: 112, y: 62 },
} as const;

/** A closed gift box with a plate for its text. */
export class GiftBox extends Box {
  private readonly plate = new Image();
  private readonly label = new BigNumber();
  #text = '';
  private from: Point = { x: 0, y: 0 };
  private to: Point = { x: 0, y: 0 };
  private bend = 0;
  #way = 0;

  constructor(readonly number: number) {
    super();
    const face = new Image();
    face.set({ skin: 'boxes/gift', mouseEnabled: false });
    this.plate.set({ skin: 'boxes/plate', anchorX: 0.5, x: SIZE / 2, y: 106, mouseEnabled: false });
    this.label.color = tokens.color.ink;
    this.set({ name: `c${number}`, width: SIZE, height: SIZE, anchorX: 0.5, anchorY: 0.5, mouseEnabled: true });
    this.add(face, this.plate, this.label);
    this.text = '';
  }

  /** Text on the plate. Without a text the plate is hidden. */
  get text(): string {
    return this.#text;
  }
  set text(text: string) {
    this.#text = text;
    const written = thousandSeparator(text);
    const { small, large } = PLATES;
    const { width, height, y } = widthOf(written, 34) > small.width - 24 ? large : small;
    this.plate.set({ width, height, y });
    const room = { x: (SIZE - width) / 2 + 12, y: y + 2, width: width - 24, height: height - 8 };
    this.label.showLong(written, room, 46);
    this.plate.visible = this.label.visible = text !== '';
  }

  /** Moves the box to another place along a curve that bends `bend` pixels to the right, or to the left if negative. */
  go({ x, y }: Point, ms: number, bend: number): void {
    this.from = { x: this.x, y: this.y };
    this.to = { x, y };
    this.bend = bend;
    this.#way = 0;
    tween<GiftBox>(this, { way: 1 }, ms);
  }

  /** Share of the movement that is done, 0 to 1. */
  get way(): number {
    return this.#way;
  }
  set way(way: number) {
    const { from, to, bend } = this;
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    const aside = way < 1 ? (bend * Math.sin(Math.PI * way)) / (Math.hypot(dx, dy) || 1) : 0;
    this.#way = way;
    // A box that passes in front is nearer, so it is drawn larger.
    this.set({ x: from.x + dx * way - dy * aside, y: from.y + dy * way + dx * aside, scale: 1 + (dx * aside) / 900 });
  }

  /** Whether the plate marks this box as the right one. */
  set isRight(isRight: boolean) {
    this.plate.skin = isRight ? 'boxes/plate-right' : 'boxes/plate';
  }
}

/** Gift boxes in rows that change places. The player has to follow box number 0. */
export class BoxField extends Box {
  boxes: GiftBox[] = [];
  /** Distance between two neighbouring boxes in pixels. */
  readonly pitch = PITCH;
  /** The box numbers in their first places, column by column. */
  private grid: number[][] = [];

  constructor(private readonly choose: (box: GiftBox) => void) {
    super();
    this.set({ name: 'boxes', mouseThrough: true });
  }

  /** Creates new boxes in random order. `texts` holds their texts by box number. */
  lay({ columns, rows }: Pick<Shuffling, 'columns' | 'rows'>, texts: readonly string[] = []): void {
    timers.clear(this);
    this.destroyChildren();
    const numbers = shuffle(Array.from({ length: columns * rows }, (_, i) => i));
    this.grid = Array.from({ length: columns }, (_, x) => numbers.slice(x * rows, (x + 1) * rows));
    this.boxes = numbers.map((_, number) => {
      const box = new GiftBox(number);
      box.text = texts[number] ?? '';
      const cell = numbers.indexOf(number);
      box.set({ x: SIZE / 2 + PITCH * Math.floor(cell / rows), y: SIZE / 2 + PITCH * (cell % rows) });
      return box.on('click', this, () => this.choose(box));
    });
    this.add(...this.boxes);
    this.set({ width: SIZE + PITCH * (columns - 1), height: SIZE + PITCH * (rows - 1) });
  }

  /** Shows a lollipop that hides in box 0. Then the boxes change places. */
  hide(how: Shuffling, done: () => void): void {
    const [box] = this.boxes as [GiftBox];
    SoundManager.playSound('boxes/hello');
    this.play('boxes/hide', box, () => {
      box.visible = true;
      this.shuffle(how, done);
    });
  }

  /**
   * Plays an animation in place of the box, then calls `done`. Without `done`, the animation's last picture stays
   * visible.
   */
  play(source: Ani, box: GiftBox, done?: () => void): void {
    const animation = new Animation();
    animation.set({ source, anchorX: 0.5, anchorY: 0.5, x: box.x, y: box.y, zOrder: 5, mouseEnabled: false });
    box.visible = false;
    if (done)
      animation.once('complete', this, () => {
        animation.destroy();
        done();
      });
    this.add(animation);
    animation.play();
  }

  private shuffle({ isNear, steps, lines, mills }: Shuffling, done: () => void): void {
    const numbers = shuffle(this.boxes.map(({ number }) => number));
    const plans = isNear
      ? planAway(this.grid, steps, lines)
      : planSwaps(
          this.grid.map((column) => column.map(() => numbers.pop()!)),
          steps,
          lines,
        );
    const bend = !isNear ? 0 : this.grid[0]!.length > 1 ? 0.2 : 0.36;
    this.step(plans, 0, { mills, bend }, done);
  }

  private step(
    plans: readonly SwapPlan[],
    index: number,
    pace: { mills: number; bend: number },
    done: () => void,
  ): void {
    if (index >= plans[0]!.length) return done();
    let longest = 0;
    plans.forEach((plan) => {
      const pair = plan[index]?.map((number) => this.boxes[number]!);
      if (!pair) return;
      const [a, b] = pair as [GiftBox, GiftBox];
      const distance = Math.hypot(a.x - b.x, a.y - b.y);
      const ms = Math.floor((distance / WAY) * pace.mills);
      longest = Math.max(longest, ms);
      const places = [a, b].map(({ x, y }) => ({ x, y }));
      // The side is random, so either box may pass in front.
      const bend = Math.min(MOST_BEND, distance * pace.bend) * (random() < 0.5 ? -1 : 1);
      [b, a].forEach((box, i) => {
        const { x } = places[i]!;
        box.zOrder = bend ? 2 * Math.sign((x - box.x) * bend) : Math.floor(random() * 5) - 2;
        box.go(places[i]!, ms, bend);
      });
    });
    if (longest > SLOWEST_SILENT) SoundManager.playSound('boxes/slide');
    timers.once(longest, this, () => {
      for (const box of this.boxes) {
        // The timer may fire one frame before the movement ends.
        finishTweens(box);
        box.zOrder = 0;
      }
      this.step(plans, index + 1, pace, done);
    });
  }
}
