import { tokens } from '../../../art/tokens';
import { Image, NumberLabel, random, randomInt, stage, timers, View } from '../../../engine';

const skins = ['common/bead-small-gold', 'common/star-on', 'common/heart-on'] as const;
const SIDE = 12;

/** A scene for measuring the speed, as complex as a game may get: 1,000 moving pictures and 144 changing numbers. */
export class CrowdView extends View {
  private readonly flock = Array.from({ length: 1000 }, (_, i) => ({
    picture: new Image().set({
      skin: skins[i % skins.length],
      scale: 0.4,
      x: random() * stage.width,
      y: random() * stage.height,
    }),
    speed: random() - 0.5,
  }));

  private readonly numbers = Array.from({ length: SIDE * SIDE }, (_, i) =>
    new NumberLabel().set({
      text: i,
      color: tokens.night.text,
      x: (0.5 + (i % SIDE)) * (stage.width / SIDE),
      y: Math.floor(i / SIDE) * 88,
    }),
  );

  constructor() {
    super();
    this.add(...this.flock.map(({ picture }) => picture), ...this.numbers);
    timers.frame(this, this.fly);
    timers.loop(25, this, this.change);
  }

  private fly(passed: number): void {
    for (const one of this.flock) {
      one.picture.x += one.speed * passed;
      if (one.picture.x < 0 || one.picture.x > stage.width) one.speed = -one.speed;
    }
  }

  private change(): void {
    for (let i = 0; i < 25; i++) {
      this.numbers[randomInt(0, SIDE * SIDE - 1)]!.set({ text: randomInt(0, 999), fontSize: randomInt(20, 90) });
    }
  }
}
