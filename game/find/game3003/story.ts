import { Box, Image, nth, Panel, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { Story, type Tapped } from '../../play/numbered/story';
import { isCalm, popIn } from '../../ui';
import { BigNumber } from '../../question';
import { totals } from './totals';

const { color } = tokens;
const SHEET = { x: -540, y: -404, width: 1080, height: 390, parcel: { width: 230, height: 200 } };
/** Smallest font size on parcels, and the one in a field that scrolls. Both in pixels of the stage. */
const DIGITS = { least: 24, scrolls: 30 };
/** Position of the lorry. With a keypad on the screen, it is lower. */
const LORRY = { x: 5, y: 126, low: 236 };
const WHEELS = [-196, 120, 226] as const;
const LOOK = 1500;
/** Milliseconds in which the lorry drives away. */
const DEPARTURE = 4000;
/** How far the full load presses down the springs, in pixels. */
const SPRINGS = 14;
/** Places on the lorry for one parcel of each load. The upper rows are shorter. */
const BED = { x: 76, y: -8, pitch: 76, row: 60, rows: [5, 4, 3] } as const;

/** A parcel with a number, which may be replaced by a total. */
class Parcel extends Box {
  private readonly label = new BigNumber();

  constructor(words: string) {
    super();
    const { width, height } = SHEET.parcel;
    this.label.color = color.ink;
    this.write(words);
    this.set({ width, height, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false });
    this.add(new Image().set({ skin: 'game3003/parcel' }), this.label);
  }

  private write(words: string): void {
    this.label.showLong(words, { x: 28, y: 54, width: SHEET.parcel.width - 56, height: 94 }, 76);
  }

  get fontSize(): number {
    return this.label.fontSize;
  }

  say(words: string, isLast: boolean): void {
    this.label.color = isLast ? color.rightText : color.sky;
    this.write(thousandSeparator(words));
    popIn(this);
  }
}

/** Parcels show the terms of a calculation. A right answer loads them onto a lorry. */
export class TruckStory extends Story {
  private parcels: Parcel[] = [];
  /** Contains the parcels of a very long sum. */
  private field?: Panel;
  private lorry!: Box;
  /** The part of the lorry above the springs. */
  private body!: Box;
  private wheels: Image[] = [];
  private loads: Image[] = [];
  private terms: readonly string[] = [];
  private road = LORRY.y;

  protected start(): void {
    this.parcels = [];
    this.field = undefined;
    this.road = LORRY.y;
    this.lorry = new Box().set({ x: LORRY.x, y: LORRY.y });
    this.body = new Box();
    const { x, y, pitch, row, rows } = BED;
    this.loads = rows.flatMap((count, high) =>
      Array.from({ length: count }, (_, i) =>
        this.place(nth('game3003/load', ((i + high) % 4) + 1), x + (i - (count - 1) / 2) * pitch, y - high * row),
      ),
    );
    this.body.add(...this.loads, this.place('game3003/lorry', 0, 0));
    this.wheels = WHEELS.map((at) => this.place('game3003/wheel', at, 78));
    this.add(this.lorry.add(this.body, ...this.wheels));
    this.keep(this.loads);
    const kangaroo = this.place('game3003/kangaroo', 424, 124);
    this.hero = kangaroo;
    this.cast = [kangaroo];
  }

  override question(_i: number, _n: number, terms: readonly string[] = []): void {
    this.terms = terms;
    const road = terms.length ? LORRY.low : LORRY.y;
    for (const one of [this.lorry, this.hero!]) one.y += road - this.road;
    this.road = road;
    for (const old of [...this.children]) if (old.name === 'place') old.destroy();
    for (const old of this.parcels) old.destroy();
    this.field?.destroy();
    this.field = undefined;
    // Questions with beads have only one parcel.
    this.parcels = (terms.length ? terms : ['']).map((term) => new Parcel(term));
    this.add(...this.parcels);
    if (!terms.length) return void this.parcels[0]!.set({ x: -418, y: 146, scale: 0.85 });
    const columns = Math.ceil(Math.sqrt(1.9 * terms.length));
    const rows = Math.ceil(terms.length / columns);
    const { x, y, width, height, parcel } = SHEET;
    // The fewer the parcels, the larger they are.
    const scale = Math.min(1.45, width / columns / (parcel.width + 20), height / rows / (parcel.height + 14));
    const onStage = Math.min(...this.parcels.map(({ fontSize }) => fontSize)) * this.parent!.scaleX;
    if (scale * onStage < DIGITS.least) return this.fillField(DIGITS.scrolls / onStage);
    const pitch = { x: (parcel.width + 20) * scale, y: (parcel.height + 14) * scale };
    for (let i = 0; i < columns * rows; i++) {
      const place = {
        x: x + width / 2 + ((i % columns) - (columns - 1) / 2) * pitch.x,
        y: y + height - (rows - Math.floor(i / columns) - 0.5) * pitch.y,
      };
      this.parcels[i]?.set({ ...place, scale });
      if (i >= terms.length) this.insert(this.place('game3003/empty', place.x, place.y, { scale, name: 'place' }), 0);
    }
  }

  /** Puts the parcels into a field that scrolls, because they would be too small to read otherwise. */
  private fillField(scale: number): void {
    const { x, y, width, height, parcel } = SHEET;
    const pitch = { x: (parcel.width + 20) * scale, y: (parcel.height + 14) * scale };
    const columns = Math.max(1, Math.floor(width / pitch.x));
    // The last visible row is cut in half, so that nobody thinks these are all parcels.
    const seen = (Math.max(1, Math.floor(height / pitch.y - 0.5)) + 0.5) * pitch.y;
    this.parcels.forEach((one, i) =>
      one.set({
        x: width / 2 + ((i % columns) - (columns - 1) / 2) * pitch.x,
        y: (Math.floor(i / columns) + 0.5) * pitch.y,
        scale,
      }),
    );
    this.field = new Panel();
    this.add(this.field.set({ x, y: y + height - seen, width, height: seen }).add(...this.parcels));
    this.mouseEnabled = true;
  }

  /** Takes the parcels out of their field, at whose edge they would disappear. Only the visible ones stay visible. */
  private emptyField(): void {
    const { field } = this;
    if (!field) return;
    for (const parcel of this.parcels) {
      const y = parcel.y - field.offset;
      this.add(parcel.set({ x: field.x + parcel.x, y: field.y + y, visible: y > 0 && y < field.height }));
    }
  }

  /** The parcels jump onto the lorry one after another, and its springs are pressed down. */
  goOn(p: number): void {
    this.emptyField();
    const { lorry, body, loads, parcels } = this;
    const gap = Math.min(60, 420 / parcels.length);
    const next = loads.find(({ visible }) => !visible) ?? loads.at(-1)!;
    parcels.forEach((parcel, i) =>
      this.later(i * gap, () => {
        this.grow(parcel, 0.36, 380);
        this.fly(parcel, lorry.x + next.x, lorry.y + next.y, 90, 380, () => (parcel.visible = false));
      }),
    );
    this.later(400, () => {
      this.sound('game3003/load');
      this.show(p);
      this.slide(body, { y: 18 + SPRINGS * p }, 140, () => this.slide(body, { y: SPRINGS * p }, 160));
    });
    this.hop(this.hero!, 40);
  }

  /** Shows the totals on the way to the result, parcel by parcel. */
  mishap(_k: number, { answer }: Tapped): number {
    this.shake(this.hero!);
    if (!this.terms.length) {
      this.sound('comic/oops');
      return 0;
    }
    const each = Math.min(400, 3000 / this.terms.length);
    this.field?.scrollTo(this.field.reach, this.terms.length * each);
    totals(this.terms, answer).forEach((total, i, all) => {
      if (total)
        this.later((i + 1) * each, () => {
          this.parcels[i]!.say(total, i === all.length - 1);
          this.sound('common/bead');
        });
    });
    return (this.terms.length + 1) * each + LOOK;
  }

  /** A young kangaroo jumps out of the last parcel into the front of the lorry, which then drives away. */
  won(): void {
    const { lorry, wheels } = this;
    const parcel = new Parcel('');
    parcel.set({ x: -418, y: this.road + 20, scale: 0.85 });
    const joey = this.place('game3003/joey', -418, this.road, { scale: 0.5 });
    // Inserted behind the lorry, which drives past.
    for (const one of [joey, parcel]) this.insert(one, this.children.indexOf(lorry));
    this.sound('comic/giggle');
    this.slide(joey, { y: this.road - 130 }, 200, () => {
      this.add(joey);
      this.grow(joey, 1, 200);
      this.fly(joey, lorry.x - 200, lorry.y - 118, 120, 350, () => {
        this.sound('game3003/horn');
        this.lorry.add(joey.set({ x: -200, y: -118 }));
        this.hop(this.hero!, 60, 3);
        if (isCalm()) return;
        // The lorry starts slowly, so that the last picture still shows it.
        tween(lorry, { x: lorry.x - 1700 }, DEPARTURE, 'quadIn');
        for (const wheel of wheels) tween(wheel, { rotation: -1900 }, DEPARTURE, 'quadIn');
      });
    });
  }
}
