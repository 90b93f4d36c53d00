import { Box, Drawing, nth, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const FLOORS = 12;
const FLOOR = 112;
const GROUND = 268;
const X = 250;
/** Above so many storeys the picture follows the tower upwards. */
const SEEN = 3;
const BEAM = -270;

/** A crane sets storey on storey, and somebody moves into each. The roof doesn't fit. */
export class TowerStory extends Story {
  override readonly needs = tall;
  private world!: Box;
  private tower!: Box;
  private floors: Image[] = [];
  private guests: Image[] = [];
  private rope!: Image;
  private built = 0;

  protected start(): void {
    this.built = 0;
    this.world = new Box();
    const air = new Drawing();
    air.rect(-1600, -3000, 3200, 2462, { fill: '#DDF0FB' });
    this.add(this.world);
    this.world.add(air.set({ mouseEnabled: false }), ...this.landscape('bg/game2001'));
    this.place('game2001/mast', 560, 140);
    this.place('game2001/beam', 270, BEAM);
    this.rope = this.place('game2001/rope', X, BEAM + 20, { anchorY: 0, height: 50 });
    this.place('game2001/cab', 560, BEAM);
    this.tower = new Box();
    this.add(this.tower);
    this.floors = [];
    this.guests = [];
    for (let i = 0; i < FLOORS; i++) {
      const y = GROUND - FLOOR * (i + 0.5);
      this.floors.push(this.place(nth('game2001/floor', (i % 4) + 1), X, y));
      this.guests.push(this.place(nth('game2001/guest', i + 1), X, y + 6, { visible: false }));
      this.tower.add(this.floors[i]!, this.guests[i]!);
    }
    this.keep(this.floors);
    this.hero = this.rope;
  }

  goOn(p: number): void {
    this.rise('game2001/floor', p);
    this.lower();
    const coming = this.show(p, (floor, i) => {
      const { y } = floor;
      floor.set({ y: BEAM + 110 - this.tower.y, rotation: -5 });
      this.slide(floor, { y, rotation: 0 }, 380, () => {
        const guest = this.guests[i]!;
        guest.set({ visible: true, scale: 0.2 });
        this.grow(guest, 1, 260);
      });
    });
    this.built += coming;
    if (!coming) for (const guest of this.guests.slice(0, this.built)) this.hop(guest, 12, 2, 240);
    const y = this.sunk;
    this.later(480, () => {
      for (const one of [this.tower, this.world]) this.slide(one, { y }, 340);
    });
  }

  private get sunk(): number {
    return Math.max(0, this.built - SEEN) * FLOOR;
  }

  /** The rope goes down to the tower and up again. */
  private lower(): void {
    const free = GROUND - (Math.min(this.built, SEEN) + 1) * FLOOR - BEAM - 20;
    this.slide(this.rope, { height: Math.max(60, free) }, 380, () => this.slide(this.rope, { height: 50 }, 300));
  }

  /** The storey hangs askew, sways and sets down straight. */
  mishap(): void {
    const i = this.built - 1;
    const [top, guest] = [this.floors[i], this.guests[i]];
    this.sound('game2001/creak');
    if (!top || !guest) return this.shake(this.rope, 20);
    for (const one of [top, guest]) {
      const { y } = one;
      this.slide(one, { y: y - 56, rotation: 12 }, 220, () =>
        this.slide(one, { rotation: -9 }, 260, () => this.slide(one, { y, rotation: 0 }, 240)),
      );
    }
  }

  /** On the top floor lives somebody who needs more room. */
  won(): void {
    const top = GROUND - Math.min(this.built, SEEN) * FLOOR;
    const giraffe = this.place('game2001/giraffe', X + 20, top + 190);
    this.insert(giraffe, this.children.indexOf(this.tower));
    this.slide(giraffe, { y: top - 110 }, 420);
    this.sound('comic/whoosh');
    const roof = this.place('game2001/roof', X - 70, BEAM - 200, { scale: 0.62 });
    this.later(420, () =>
      this.slide(roof, { y: top - 262 }, 300, () => {
        this.sound('comic/boing');
        this.hop(giraffe, 18, 3, 200);
        this.hop(roof, 30, 3, 200);
      }),
    );
  }
}
