import { Box, Drawing, nth, type Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';

const FLOORS = 12;
const FLOOR = 112;
const GROUND = 268;
const X = 250;
/** Number of storeys above which the picture moves up with the tower. */
const SEEN = 3;
const BEAM = -270;
/** The other houses of the town: storeys of the lowest one, positions, and width. */
const TOWN = { lowest: 3, places: [-190, -480, -335, -45], width: 138, foot: 10 } as const;
const NEIGHBOURS = 10;
const SHADES = ['#A9CBE2', '#BBD8EA', '#CBE2F0'] as const;

/** A crane adds storey after storey, and an animal moves into each. The roof doesn't fit at the end. */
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
    // Each neighbour sits on a higher roof than the one before.
    this.folk = Array.from({ length: NEIGHBOURS }, (_, i) => {
      const { x, y } = this.roof(i);
      return this.place(nth('game2001/neighbour', i + 1), x, y - 54);
    });
    this.world.add(air.set({ mouseEnabled: false }), ...this.landscape('bg/game2001'), this.paintTown(), ...this.folk);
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
    this.cast = this.guests;
    this.hero = this.rope;
  }

  private roof(i: number) {
    const { places, lowest } = TOWN;
    return { x: places[i % places.length]!, y: GROUND - (lowest + i) * FLOOR + 70 };
  }

  /** Higher houses are farther away. */
  private paintTown(): Drawing {
    const town = new Drawing();
    const { width, foot, places } = TOWN;
    for (let i = NEIGHBOURS - 1; i >= 0; i--) {
      const { x, y } = this.roof(i);
      const left = x - width / 2;
      const fill = SHADES[Math.floor(i / places.length)]!;
      town.rect(left, y, width, foot - y, { fill });
      town.rect(left - 8, y, width + 16, 16, { fill, radius: 6 });
      for (let row = 0; y + 40 + row * 56 < foot - 30; row++)
        for (let column = 0; column < 3; column++)
          town.rect(left + 17 + column * 40, y + 36 + row * 56, 24, 30, {
            fill: (row * 5 + column * 3 + i) % 7 ? '#E4F1FA' : '#FFE08A',
            radius: 4,
          });
    }
    return town.set({ mouseEnabled: false });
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
      // The neighbour whose roof the tower has reached jumps for joy.
      const neighbour = this.folk[this.built - TOWN.lowest];
      if (coming && neighbour) this.hop(neighbour, 50, 2, 200);
    });
  }

  private get sunk(): number {
    return Math.max(0, this.built - SEEN) * FLOOR;
  }

  /** The crane's rope moves down to the tower and up again. */
  private lower(): void {
    const free = GROUND - (Math.min(this.built, SEEN) + 1) * FLOOR - BEAM - 20;
    this.slide(this.rope, { height: Math.max(60, free) }, 380, () => this.slide(this.rope, { height: 50 }, 300));
  }

  /** The storey hangs at an angle, swings, and is then set down straight. */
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

  /** A giraffe lives on the top floor and needs more space. */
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
