import { animate, call, Drawing, nth, Path, to, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const STONES = 36;
/**
 * The track of the dominoes, from the first stone to the bell. Its curves are so narrow that each stone hits the next.
 */
const way = new Path(
  [
    { x: -420, y: 6 },
    { x: -240, y: -20 },
    { x: 0, y: 6 },
    { x: 240, y: -20 },
    { x: 410, y: 0 },
    { x: 486, y: 96 },
    { x: 400, y: 186 },
    { x: 220, y: 204 },
    { x: 0, y: 180 },
    { x: -220, y: 204 },
    { x: -330, y: 194 },
  ],
  { round: true },
);
const GAP = way.length / (STONES + 0.4);
/** Milliseconds between two falling stones. */
const FALL = 31;

/** A hamster sets up dominoes in a long line. At the end one push makes them all fall, and they play a tune. */
export class DominoStory extends Story {
  private stones: Image[] = [];
  private standing = 0;
  private bell!: Image;

  protected start(): void {
    this.standing = 0;
    this.add(this.paintTrack());
    this.bell = this.place('game2002/bell', -440, 110, { anchorY: 0.1 });
    // Stones in front are drawn over those behind.
    const places = Array.from({ length: STONES }, (_, i) => ({ i, ...way.at(i * GAP) }));
    this.stones = [];
    for (const { i, x, y } of [...places].sort((a, b) => a.y - b.y))
      this.stones[i] = this.place(nth('game2002/stone', (i % 6) + 1), x, y + 12, {
        anchorY: 0.92,
        scaleX: this.side(i),
      });
    this.keep(this.stones);
    const hamster = this.place('game2002/hamster', 0, 0, { anchorY: 0.95 });
    this.hero = hamster;
    this.cast = [hamster];
    this.hero.set(this.next);
  }

  /** Draws a ribbon of felt with a mark for each stone. */
  private paintTrack(): Drawing {
    const track = new Drawing();
    const line = Array.from({ length: 121 }, (_, i) => way.at((i * way.length) / 120)).flatMap(({ x, y }) => [x, y]);
    for (const [color, width] of [
      ['#4F9F97', 64],
      ['#FBEBD0', 50],
    ] as const) {
      track.poly(line, { open: true, line: color, lineWidth: width });
      for (const at of [0, way.length]) {
        const { x, y } = way.at(at);
        track.circle(x, y, width / 2, { fill: color });
      }
    }
    for (let i = 0; i < STONES; i++) {
      const { x, y } = way.at(i * GAP);
      track.circle(x, y, 7, { fill: '#E0C08E' });
    }
    return track.set({ mouseEnabled: false });
  }

  /** The hamster's position at the end of the line. */
  private get next() {
    const { x, y } = way.at(Math.min(this.standing + 0.9, STONES) * GAP);
    return { x, y: y + 18 };
  }

  /** Returns the direction in which stone `i` falls: 1 is right, -1 is left. */
  private side(i: number): 1 | -1 {
    return Math.abs(way.at(i * GAP).angle) > 90 ? -1 : 1;
  }

  goOn(p: number): void {
    const before = this.standing;
    this.standing += this.show(p, (stone, i) => {
      const { y } = stone;
      stone.y = y - 70;
      this.slide(stone, { y }, 130);
      if (i < before + 3) this.later(110, () => this.sound(nth('game2002/set', (i % 12) + 1)));
    });
    const hero = this.hero!;
    const { x, y } = this.next;
    if (this.standing === before) this.hop(hero, 40, 2, 300);
    else this.fly(hero, x, y, 60, 420, () => this.standing < STONES && this.hop(hero, 16, 1, 200));
  }

  /** The last stones fall against the hamster, who pushes them up again. */
  mishap(): void {
    const last = this.stones.slice(Math.max(0, this.standing - 4), this.standing);
    const first = this.standing - last.length;
    this.sound('game2002/tip');
    last.forEach((stone, i) => {
      const lean = this.side(first + i) * (46 - i * 5);
      animate(
        stone,
        wait(i * 70),
        to(stone, { rotation: lean }, 120, 'cubicIn'),
        wait(330 - i * 70),
        to(stone, { rotation: 0 }, 220, 'backOut'),
      );
    });
    const hero = this.hero!;
    const lean = this.side(Math.max(0, this.standing - 1)) * 16;
    animate(
      hero,
      wait(230),
      to(hero, { rotation: lean }, 90),
      wait(180),
      call(() => this.sound('comic/oops')),
      to(hero, { rotation: 0 }, 220, 'backOut'),
    );
  }

  won(): void {
    const hero = this.hero!;
    const { x, y } = way.at(0);
    this.show(1, () => {});
    this.fly(hero, x - 70, y + 14, 150, 220, () => {
      this.slide(hero, { rotation: 14 }, 60, () => this.slide(hero, { rotation: 0 }, 200));
      this.sound('game2002/fall');
      // Each stone ends up leaning on the next one.
      this.stones.forEach((stone, i) => {
        animate(stone, wait(i * FALL), to(stone, { rotation: this.side(i) * 58 }, 150, 'cubicIn'));
      });
      this.later(STONES * FALL + 40, () => {
        const { bell } = this;
        this.sound('game2002/bell');
        const swing = [28, -24, 18, -12, 6, 0].map((rotation) => to(bell, { rotation }, 130, 'sineInOut'));
        animate(bell, ...swing);
        this.hop(hero, 60, 4, 320);
      });
    });
  }
}
