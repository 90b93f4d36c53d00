/*
 * The land slides to the left under a train that keeps its place, so the train seems to travel
 * through the year. start puts the guests on their seats and hands them to keep, and goOn lets
 * those that show passes on jump there from beside the track. The wagons and the engine only hop.
 * Extra pictures such as smoke and sheep are made when needed; the smoke and the sheep of mishap
 * destroy themselves.
 */
import { animate, Box, call, nth, to, together, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const SEASON = 1500;
const RAIL = 214;
/**
 * The second entry lies at x 0, where the journey starts. At p = 1 the land has moved by 4 * 1500
 * = 6000, which brings the second spring there. The first winter and last summer fill the sides.
 */
const year = ['winter', 'spring', 'summer', 'autumn', 'winter', 'spring', 'summer'] as const;
/** Positions of the wagons. They are all visible, even on narrow screens. */
const WAGONS = [-384, -114, 156] as const;
const SEATS = { x: -111, y: -190, pitch: 62 } as const;
const ENGINE = 430;

/** A little train travels through the year, from spring to spring. The animals on its way get in. */
export class TrainStory extends Story {
  private land!: Box;
  private guests: Image[] = [];
  private wagons: Image[] = [];

  protected start(): void {
    this.land = new Box();
    year.forEach((season, i) => {
      this.land.add(this.place(`game1021/${season}`, (i - 1) * SEASON, 0, { y: 62 }));
    });
    this.add(this.land);
    this.place('game1021/track', 0, RAIL + 8);
    this.guests = Array.from({ length: 12 }, (_, i) => {
      // The wagon next to the engine fills first. Guest 5 belongs to the middle wagon and takes
      // its second seat, at x -114 - 111 + 62 = -163.
      const wagon = WAGONS[2 - Math.floor(i / 4)]!;
      return this.place(nth('game1021/guest', i + 1), wagon + SEATS.x + (i % 4) * SEATS.pitch, RAIL + SEATS.y);
    });
    this.keep(this.guests);
    this.cast = this.guests;
    this.wagons = WAGONS.map((x, i) => this.place(nth('game1021/wagon', i + 1), x, RAIL - 84));
    this.hero = this.place('game1021/engine', ENGINE, RAIL - 126);
  }

  goOn(p: number): void {
    this.sound('game1021/puff');
    this.slide(this.land, { x: -p * 4 * SEASON }, 900);
    this.rattle();
    this.smoke(3);
    // The animals beside the track jump in.
    this.show(p, (guest) => {
      // The seat is stored only as the guest's own position, so it must be read before the guest
      // is moved ahead of the engine.
      const { x, y } = guest;
      guest.set({ x: ENGINE + 190, y: RAIL - 60 });
      this.fly(guest, x, y, 130, 620, () => this.hop(guest, 24, 1, 200));
    });
  }

  mishap(): void {
    const ewe = this.place('game1021/ewe', 500, RAIL - 16);
    const toot = this.place('game1021/toot', ENGINE + 30, -80, { scale: 0 });
    this.sound('game1021/toot');
    animate(
      toot,
      to(toot, { scale: 1 }, 160, 'backOut'),
      wait(420),
      to(toot, { alpha: 0 }, 120),
      call(() => toot.destroy()),
    );
    // The sheep starts at 350, while the toot is still visible, and is gone after 1050.
    animate(
      ewe,
      wait(350),
      call(() => this.sound('calls/sheep')),
      together(to(ewe, { x: 900, y: RAIL + 10 }, 500, 'sineInOut')),
      to(ewe, { alpha: 0 }, 200),
      call(() => ewe.destroy()),
    );
  }

  /** A sheep has been hidden in the last wagon all the time. */
  won(): void {
    this.smoke(4);
    // The first wagon in the list is the leftmost one, farthest from the engine.
    const [wagon] = this.wagons;
    const ewe = this.place('game1021/ewe', WAGONS[0], RAIL - 150, { scale: 0.4 });
    const luggage = this.place('game1021/luggage', WAGONS[0] - 70, RAIL - 150, { scale: 0 });
    this.hop(wagon!, 24);
    this.grow(ewe, 1, 300);
    this.fly(ewe, WAGONS[0] - 40, RAIL + 60, 200, 700, () => this.sound('calls/sheep'));
    this.grow(luggage, 1, 500);
    this.fly(luggage, WAGONS[0] + 80, RAIL + 84, 240, 900);
    for (const guest of this.guests) this.hop(guest, 30, 3);
  }

  private rattle(): void {
    for (const one of [...this.wagons, this.hero!]) this.hop(one, 8, 4, 220);
  }

  private smoke(count: number): void {
    for (let i = 0; i < count; i++) {
      const puff = this.place('game1021/smoke', ENGINE + 46, RAIL - 262, { scale: 0.3 });
      // Puffs start 160 apart, and each drifts 40 less far to the right than the one before, so
      // they form a trail.
      animate(
        puff,
        wait(i * 160),
        together(to(puff, { x: 360 - i * 40, y: -230 }, 900, 'sineOut'), to(puff, { scale: 1, alpha: 0.2 }, 900)),
        call(() => puff.destroy()),
      );
    }
  }
}
