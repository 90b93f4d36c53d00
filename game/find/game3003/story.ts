import { Box, Image } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { thousandSeparator } from '../../kit/format';
import { Story, type Tapped } from '../../play/numbered/story';
import { popIn } from '../../ui';
import { BigNumber } from '../../question';
import { totals } from './totals';

const { color } = tokens;
const SHEET = { x: -540, y: -404, width: 1080, height: 390, parcel: { width: 230, height: 200 } };
/** Beside a keypad there is room below it. */
const TRUCK = { x: 40, y: 116, low: 200 };
const LOOK = 1500;
/** One parcel of each load lies on the roof, in rows that get shorter. */
const ROOF = { x: 66, y: -112, scale: 0.17, rows: [5, 4, 3] } as const;

/** A parcel with its number; a total may stand in the number's place. */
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

  say(words: string, isLast: boolean): void {
    this.label.color = isLast ? color.rightText : color.sky;
    this.write(thousandSeparator(words));
    popIn(this);
  }
}

/** Parcels with the terms of a calculation: who adds them up may load them. */
export class TruckStory extends Story {
  private parcels: Parcel[] = [];
  private truck!: Box;
  private terms: readonly string[] = [];
  private road = TRUCK.y;

  protected start(): void {
    this.parcels = [];
    this.road = TRUCK.y;
    this.truck = new Box().set({ x: TRUCK.x, y: TRUCK.y });
    this.add(this.truck.add(this.place('game3003/truck', 0, 0)));
    const { x, y, scale, rows } = ROOF;
    const loads = rows.flatMap((count, row) =>
      Array.from({ length: count }, (_, i) =>
        this.place('game3003/parcel', x + (i - (count - 1) / 2) * 40, y - row * 33, { scale }),
      ),
    );
    this.truck.add(...loads);
    this.keep(loads);
    this.hero = this.place('game3003/kangaroo', 420, 140);
  }

  override question(_i: number, _n: number, terms: readonly string[] = []): void {
    this.terms = terms;
    const road = terms.length ? TRUCK.low : TRUCK.y;
    for (const one of [this.truck, this.hero!]) one.y += road - this.road;
    this.road = road;
    for (const old of [...this.children]) if (old.name === 'place') old.destroy();
    for (const old of this.parcels) old.destroy();
    // With beads there is one parcel for each question.
    this.parcels = (terms.length ? terms : ['']).map((term) => new Parcel(term));
    this.add(...this.parcels);
    if (!terms.length) return void this.parcels[0]!.set({ x: -350, y: 150 });
    const columns = Math.ceil(Math.sqrt(1.9 * terms.length));
    const rows = Math.ceil(terms.length / columns);
    const { x, y, width, height, parcel } = SHEET;
    // Few parcels are larger.
    const scale = Math.min(1.45, width / columns / (parcel.width + 20), height / rows / (parcel.height + 14));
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

  /** One after the other they hop onto the truck, whose springs give way. */
  goOn(p: number): void {
    const { truck, parcels } = this;
    const gap = Math.min(60, 420 / parcels.length);
    parcels.forEach((parcel, i) =>
      this.later(i * gap, () => {
        this.grow(parcel, 0.3, 380);
        this.fly(parcel, truck.x + 70, truck.y - 70, 90, 380, () => (parcel.visible = false));
      }),
    );
    this.later(400, () => {
      this.sound('game3003/load');
      this.show(p);
      this.slide(truck, { y: this.road + 14 + 22 * p }, 140, () => this.slide(truck, { y: this.road + 22 * p }, 160));
    });
    this.hop(this.hero!, 40);
  }

  /** The way to the result is shown, parcel by parcel. */
  mishap(_k: number, { answer }: Tapped): number {
    this.shake(this.hero!);
    if (!this.terms.length) {
      this.sound('comic/oops');
      return 0;
    }
    const each = Math.min(400, 3000 / this.terms.length);
    totals(this.terms, answer).forEach((total, i, all) => {
      if (total)
        this.later((i + 1) * each, () => {
          this.parcels[i]!.say(total, i === all.length - 1);
          this.sound('common/bead');
        });
    });
    return (this.terms.length + 1) * each + LOOK;
  }

  /** In the last parcel sat somebody who wants to ride in front. */
  won(): void {
    const { truck } = this;
    const parcel = new Parcel('');
    parcel.set({ x: -330, y: this.road + 34, scale: 0.9 });
    const joey = this.place('game3003/joey', -330, this.road + 14, { scale: 0.5 });
    this.add(parcel);
    this.sound('comic/giggle');
    this.slide(joey, { y: this.road - 96 }, 300, () => {
      this.add(joey);
      this.grow(joey, 1);
      this.fly(joey, truck.x - 150, truck.y - 90, 120, 500, () => {
        this.sound('game3003/horn');
        for (const one of [truck, joey]) this.slide(one, { x: one.x - 60 }, 500);
      });
    });
  }
}
