import { Box, Drawing, Label, type Node, type Picture, type Point, type Props } from '../../../engine';
import { guarded } from '../../../engine/clock';
import { seeded, shuffle, type Random } from '../../../protocol/random';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { Story, type Tapped } from '../numbered/story';

const { color } = tokens;
const FLIGHT = 250;
const SCENE = 1280;
/** Middle of an answer's upper edge, and the answer's width. */
export interface TilePlace extends Point {
  width: number;
}

const TAG = { height: 88, size: 64, side: 26, radius: 30 };

export type { Tapped };

/**
 * The scene above the four answers. The chosen number flies into it and sets something going. Right answers leave
 * something behind.
 *
 * Coordinates count from the centre of the stage, x -640 to 640 and y -290 to 250.
 */
export abstract class QuizScene extends Story {
  override readonly needs = { width: 1340, zoom: 1 };
  /** Milliseconds from the tap to the next question, unless `works` or `fails` returns another time. */
  protected abstract readonly times: { right: number; wrong: number };
  /** Number of right answers and of mistakes so far, including the newest. */
  protected rights = 0;
  protected wrongs = 0;
  /** How many of the things that right answers leave behind stay visible. */
  protected readonly kept = 10;
  /** Places of the answers. */
  protected tiles: readonly TilePlace[] = [];
  /** Numbers that were thrown into the scene. The next question removes them. */
  private readonly tags: Node[] = [];
  private readonly remains: Node[] = [];
  private readonly bags = new Map<string, unknown[]>();
  private readonly chances = new Map<string, Random>();
  /** Decides all random choices. A paper that is continued has the same seed, so that its scene looks the same. */
  seed = 0;

  /** Plays what a right answer sets going. */
  protected abstract works(tapped: Tapped): number | void;
  /** Plays how a wrong answer goes astray in a funny way. */
  protected abstract fails(tapped: Tapped): number | void;
  /** Makes everything as it was before the answer. */
  protected abstract rest(): void;
  /** Adds what a right answer leaves behind. */
  protected keepRight(): void {}
  /** Adds or removes what a mistake changes for good. `isLate` means that the time had run out. */
  protected keepWrong(_isLate: boolean): void {}
  /** Places everything that belongs beside the answers. */
  protected dress(): void {}
  /** Called when the time limit for a question starts. */
  timed(_ms: number): void {}

  override open(n: number): void {
    this.rights = this.wrongs = 0;
    this.tags.length = this.remains.length = 0;
    super.open(n);
  }

  settle(tiles: readonly TilePlace[]): void {
    this.tiles = tiles;
    if (this.children.length) this.dress();
  }

  override question(): void {
    for (const tag of this.tags.splice(0)) tag.destroy();
    this.rest();
  }

  goOn(_p: number, tapped: Tapped): number {
    this.rights++;
    return this.played(this.times.right, () => this.works(tapped));
  }

  mishap(_k: number, tapped: Tapped): number {
    this.wrongs++;
    return this.played(this.times.wrong, () => this.fails(tapped));
  }

  /** Shows what an answer has left behind that was given before the paper was interrupted. */
  recall(isRight: boolean, isLate: boolean): void {
    this.isInstant = true;
    guarded(() => {
      if (isRight) {
        this.rights++;
        this.keepRight();
      } else {
        this.wrongs++;
        this.keepWrong(isLate);
      }
      this.rest();
    });
    this.isInstant = false;
  }

  /** Called after the last question. */
  won(): number | void {}

  private played(planned: number, play: () => number | void): number {
    let ms = planned;
    guarded(() => (ms = play() ?? planned));
    return ms;
  }

  /** Groups parts that move and turn about one point. */
  protected figure(x: number, y: number, ...parts: Node[]): Box {
    const box = new Box();
    this.add(box.set({ x, y, mouseEnabled: false }).add(...parts));
    return box;
  }

  /** Lets small things fly apart and vanish. */
  protected scatter(skin: Picture, x: number, y: number, count = 8, far = 160, ms = 700): void {
    for (let i = 0; i < count; i++) {
      const angle = ((i + 0.3) * 2 * Math.PI) / count;
      const piece = this.place(skin, x, y, { scale: 0.6 + (i % 3) * 0.2 });
      const goal = { x: x + Math.cos(angle) * far, y: y + Math.sin(angle) * far + 40 };
      this.slide(piece, { ...goal, rotation: 120 - 60 * (i % 5), alpha: 0 }, ms, () => piece.destroy());
    }
  }

  /** Leaves a thing in the scene. If there are too many, the oldest one is removed. */
  protected leave(thing: Node): void {
    this.remains.push(thing);
    if (this.remains.length > this.kept) this.remains.shift()!.destroy();
  }

  /** Writes a number as on the question's board, centred at this place. */
  protected digits(value: string, x: number, y: number, fontSize: number, look: Props<Label> = {}): Label {
    const label = new Label();
    label.set({ text: thousandSeparator(value), font: 'tvhand', fontSize, color: color.ink });
    label.set({ align: 'center', valign: 'middle', ...look });
    // Keeps a very long number inside the scene.
    if (label.textWidth > SCENE) label.fontSize = (fontSize * SCENE) / label.textWidth;
    label.set({
      width: label.textWidth + 40,
      height: fontSize * 1.2,
      anchorX: 0.5,
      anchorY: 0.5,
      x,
      y,
      mouseEnabled: false,
    });
    this.add(label);
    return label;
  }

  /** Lets the chosen number fly from its option to this place. */
  protected fling({ value, x, y }: Tapped, toX: number, toY: number, done?: () => void): Box {
    const tag = this.tag(value, x, y);
    this.slide(tag, { x: toX, y: toY }, FLIGHT, done);
    return tag;
  }

  /** Adds a number on a paper tag. */
  protected tag(value: string, x: number, y: number): Box {
    const tag = new Box();
    const [sheet, digits] = [new Drawing(), new Label()];
    digits.set({
      text: thousandSeparator(value),
      font: 'tvhand',
      fontSize: TAG.size,
      color: color.ink,
      align: 'center',
      valign: 'middle',
    });
    const width = Math.max(TAG.height, digits.textWidth + 2 * TAG.side);
    digits.set({ width, height: TAG.height });
    sheet.rect(0, 6, width, TAG.height, { fill: color.paperEdge, radius: TAG.radius });
    sheet.rect(0, 0, width, TAG.height, { fill: color.white, radius: TAG.radius });
    tag.set({ width, height: TAG.height, anchorX: 0.5, anchorY: 0.5, x, y, mouseEnabled: false });
    tag.add(sheet, digits);
    this.add(tag);
    this.tags.push(tag);
    return tag;
  }

  /** Returns one of several surprises. Each comes once before any is repeated, and none comes twice in a row. */
  protected choose<T>(name: string, all: readonly T[]): T {
    const [last, ...rest] = (this.bags.get(name) as T[] | undefined) ?? [];
    let bag = rest;
    if (!bag.length) {
      bag = this.mixed(name, all);
      if (bag[0] === last && bag.length > 1) bag.push(bag.shift()!);
    }
    this.bags.set(name, bag);
    return bag[0]!;
  }

  /** Returns the list in random order. `name` says what is chosen, because each choice has its own random numbers. */
  protected mixed<T>(name: string, all: readonly T[]): T[] {
    const random = this.chances.get(name) ?? seeded(this.seed);
    this.chances.set(name, random);
    return shuffle(random, all);
  }
}
