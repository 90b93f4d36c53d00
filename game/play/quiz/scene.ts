import { Box, Drawing, Label, shuffle, type Node } from '../../../engine';
import { guarded } from '../../../engine/clock';
import { tokens } from '../../../art/tokens';
import { Story, type Tapped } from '../numbered/story';

const { color } = tokens;
const FLIGHT = 250;
const TAG = { height: 88, size: 64, side: 26, radius: 30 };

export type { Tapped };

/**
 * The scene above the four answers: the chosen number flies into it and sets something going. Right answers leave
 * something behind. Places count from the stage's middle, x -640 to 640, y -290 to 250.
 */
export abstract class QuizScene extends Story {
  override readonly needs = { width: 1340, zoom: 1 };
  /** Milliseconds from the tap to the next question, unless `works` or `fails` says otherwise. */
  protected abstract readonly times: { right: number; wrong: number };
  /** Right answers and mistakes so far, the newest included. */
  protected rights = 0;
  protected wrongs = 0;
  /** So many of the things that right answers leave behind stay in sight. */
  protected readonly kept = 10;
  /** What has been thrown into the scene; it is gone with the next question. */
  private readonly tags: Node[] = [];
  private readonly bags = new Map<string, unknown[]>();

  /** A right answer does what it should. */
  protected abstract works(tapped: Tapped): number | void;
  /** A wrong one goes astray in a funny way. */
  protected abstract fails(tapped: Tapped): number | void;
  /** Everything is as it was before the answer. */
  protected abstract rest(): void;
  /** The time for this question runs. */
  timed(_ms: number): void {}

  override open(n: number): void {
    this.rights = this.wrongs = 0;
    this.tags.length = 0;
    super.open(n);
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

  /** After the last question. */
  won(): number | void {}

  private played(planned: number, play: () => number | void): number {
    let ms = planned;
    guarded(() => (ms = play() ?? planned));
    return ms;
  }

  /** The chosen number on a paper tag flies from its tile to this place. */
  protected fling({ value, x, y }: Tapped, toX: number, toY: number, done?: () => void): Box {
    const tag = new Box();
    const [sheet, digits] = [new Drawing(), new Label()];
    digits.set({
      text: value,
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
    this.slide(tag, { x: toX, y: toY }, FLIGHT, done);
    return tag;
  }

  /** One of several surprises: each comes once before any comes again, and none twice running. */
  protected choose<T>(name: string, all: readonly T[]): T {
    const [last, ...rest] = (this.bags.get(name) as T[] | undefined) ?? [];
    let bag = rest;
    if (!bag.length) {
      bag = shuffle([...all]);
      if (bag[0] === last && bag.length > 1) bag.push(bag.shift()!);
    }
    this.bags.set(name, bag);
    return bag[0]!;
  }
}
