import { animate, call, Path, to, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const STONES = 24;
/** The winding way over the rug, from the first stone to the bell. */
const way = new Path(
  [
    { x: -400, y: -56 },
    { x: -200, y: -74 },
    { x: 60, y: -50 },
    { x: 300, y: -74 },
    { x: 478, y: -14 },
    { x: 380, y: 68 },
    { x: 120, y: 58 },
    { x: -140, y: 76 },
    { x: -380, y: 62 },
    { x: -484, y: 136 },
    { x: -350, y: 206 },
    { x: -80, y: 190 },
    { x: 200, y: 208 },
    { x: 420, y: 200 },
  ],
  { round: true },
);
const GAP = way.length / (STONES + 1.6);
/** They fall so fast, one after another. */
const FALL = 45;

/** A hamster sets up stones in a long line. One push, and everything he has built plays a tune. */
export class DominoStory extends Story {
  private stones: Image[] = [];
  private standing = 0;
  private bell!: Image;

  protected start(): void {
    this.standing = 0;
    for (let i = 0; i < STONES; i++) {
      const { x, y } = way.at(i * GAP);
      this.place('game2002/place', x, y);
    }
    this.bell = this.place('game2002/bell', 440, 150, { anchorY: 0.1, y: 90 });
    this.stones = Array.from({ length: STONES }, (_, i) => {
      const { x, y } = way.at(i * GAP);
      return this.place(`game2002/stone-${((i % 6) + 1) as 1}`, x, y + 6, { anchorY: 0.95 });
    });
    this.keep(this.stones);
    this.hero = this.place('game2002/hamster', 0, 0, { anchorY: 0.95 });
    this.hero.set(this.next);
  }

  /** Where the hamster stands: at the end of his line. */
  private get next() {
    const { x, y } = way.at(Math.min(this.standing + 0.4, STONES - 0.6) * GAP);
    return { x, y: y + 12 };
  }

  /** Which way stone i falls: 1 to the right, -1 to the left. */
  private side(i: number): number {
    return Math.abs(way.at(i * GAP).angle) > 90 ? -1 : 1;
  }

  goOn(p: number): void {
    const before = this.standing;
    this.standing += this.show(p, (stone, i) => {
      const { y } = stone;
      stone.y = y - 70;
      this.slide(stone, { y }, 130);
      if (i < before + 3) this.later(110, () => this.sound(`game2002/set-${((i % 12) + 1) as 1}`));
    });
    const hero = this.hero!;
    const { x, y } = this.next;
    if (this.standing === before) this.hop(hero, 40, 2, 300);
    else this.fly(hero, x, y, 60, 420, () => this.standing < STONES && this.hop(hero, 16, 1, 200));
  }

  /** The last ones tip over, against his back. He pushes them up again. */
  mishap(): void {
    const last = this.stones.slice(Math.max(0, this.standing - 3), this.standing);
    const first = this.standing - last.length;
    this.sound('game2002/tip');
    last.forEach((stone, i) => {
      const lean = this.side(first + i) * (50 - i * 8);
      animate(
        stone,
        wait(i * 80),
        to(stone, { rotation: lean }, 120, 'cubicIn'),
        wait(330 - i * 80),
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
    this.show(1);
    this.fly(hero, x - 62, y + 14, 150, 220, () => {
      this.slide(hero, { rotation: 14 }, 60, () => this.slide(hero, { rotation: 0 }, 200));
      this.sound('game2002/fall');
      this.stones.forEach((stone, i) => {
        animate(stone, wait(i * FALL), to(stone, { rotation: this.side(i) * 64 }, 150, 'cubicIn'));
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
