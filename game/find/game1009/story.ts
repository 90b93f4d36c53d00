import type { Image } from '../../../engine';
import { Story, tall } from '../../play/numbered/story';
import { doneOf } from '../../ui';

/** Twelve points on each animal's outline, in units of its picture. */
const outlines = {
  whale: [
    [22.8, 2.3],
    [28.8, 12],
    [29, 21.5],
    [27, 29.4],
    [15, 30],
    [3.6, 28.8],
    [2, 17],
    [6.6, 9.8],
    [15, 11.4],
    [21.3, 18],
    [23.4, 10.4],
    [17.3, 7.4],
  ],
  giraffe: [
    [9, 3.5],
    [11.8, 12],
    [17, 14],
    [23, 14.5],
    [26.5, 21.4],
    [26.3, 29.8],
    [20.5, 29.8],
    [18.6, 23],
    [13, 23.6],
    [10.6, 30],
    [8, 18],
    [5, 8.8],
  ],
  rabbit: [
    [14.3, 2],
    [22.8, 7.5],
    [21.3, 13],
    [26.4, 10],
    [30.3, 14],
    [29, 22],
    [26.6, 30],
    [15.6, 30.8],
    [6.5, 30.4],
    [8, 21.6],
    [1.8, 17],
    [4, 8.6],
  ],
} as const;
const animals = ['whale', 'giraffe', 'rabbit'] as const;
const UNIT = 12.4;
const AT = { x: 210, y: 16 };
const OWL = { x: -500, y: 130 };

/** An owl finds one star after another. Lines connect them, until they form an animal. */
export class StarStory extends Story {
  override readonly needs = tall;
  private round = 0;
  private animal: (typeof animals)[number] = 'whale';
  private stars: Image[] = [];
  private lines: Image[] = [];
  private lit = 0;

  protected start(): void {
    this.animal = animals[this.round++ % animals.length]!;
    this.lit = 0;
    const places = outlines[this.animal].map(([x, y]) => ({ x: AT.x + (x - 16) * UNIT, y: AT.y + (y - 16) * UNIT }));
    this.lines = places.map(({ x, y }, i) => {
      const next = places[(i + 1) % places.length]!;
      const rotation = (Math.atan2(next.y - y, next.x - x) * 180) / Math.PI - 90;
      const line = this.place('game1009/beam', x, y, { anchorY: 0, rotation, height: 1, visible: false });
      line.data.length = Math.hypot(next.x - x, next.y - y);
      return line;
    });
    this.stars = places.map(({ x, y }) => this.place('game1009/dim', x, y));
    this.place('game1009/telescope', OWL.x + 190, OWL.y + 10);
    const owl = this.place('game1009/owl', OWL.x, OWL.y);
    this.hero = owl;
    this.cast = [owl];
  }

  goOn(p: number): void {
    const due = doneOf(this.stars.length, p);
    this.rise('game1009/star', p);
    this.hop(this.hero!, 30, 1, 260);
    if (due === this.lit) for (const star of this.stars.slice(0, due)) this.hop(star, 16, 1, 300);
    for (let i = this.lit; i < due; i++) this.later((i - this.lit) * 90, () => this.light(i));
    this.lit = Math.max(this.lit, due);
  }

  /** Draws a line to a star and lights it up. */
  private light(i: number): void {
    if (i) this.draw(i - 1);
    this.later(i ? 300 : 0, () => {
      const star = this.stars[i]!;
      star.set({ skin: 'game1009/lit', scale: 0.2 });
      this.grow(star, 0.66, 320);
    });
  }

  private draw(i: number): void {
    const line = this.lines[i]!;
    line.visible = true;
    this.slide(line, { height: line.data.length }, 300);
  }

  /** A cloud covers the last star, and the owl fans it away. */
  mishap(): void {
    const star = this.stars[Math.max(0, this.lit - 1)]!;
    const cloud = this.place('game1009/cloud', star.x + 300, star.y - 20, { scale: 0.7, alpha: 0 });
    this.slide(cloud, { x: star.x, alpha: 1 }, 300);
    this.sound('game1009/fan');
    this.later(280, () => {
      const fan = this.place('game1009/fan', OWL.x + 110, OWL.y - 70, { rotation: -30 });
      this.slide(fan, { rotation: 20 }, 140, () =>
        this.slide(fan, { rotation: -30 }, 140, () => this.slide(fan, { rotation: 20 }, 140, () => fan.destroy())),
      );
      this.later(180, () => this.slide(cloud, { x: star.x + 420, alpha: 0 }, 380, () => cloud.destroy()));
    });
  }

  /** The animal comes alive and walks away. */
  won(): void {
    for (let i = this.lit; i < this.stars.length; i++) this.light(i);
    this.draw(this.lines.length - 1);
    this.later(420, () => {
      const animal = this.place(`game1009/${this.animal}`, AT.x, AT.y, { scale: 0.9, alpha: 0 });
      this.sound('game1009/alive');
      this.slide(animal, { alpha: 1 }, 200);
      this.grow(animal, 1, 300);
      this.later(320, () => {
        for (const one of [...this.lines, ...this.stars]) this.slide(one, { alpha: 0.35 }, 400);
        this.hop(animal, 50, 8, 380);
        this.slide(animal, { x: -1300 }, 3600);
      });
    });
  }
}
