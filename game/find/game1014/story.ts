/*
 * Shows a ball rolling by keeping it at one place on the screen and moving the landscape to the
 * left instead. start() fixes the length of the way from its argument, and goOn() turns the share
 * p into the ball's size and the world's position. Things lying in the world are queued by share
 * and move over into the ball when it reaches them. won() completes the growth and the way before
 * it swaps the ball for a snowman.
 */
import { animate, Box, call, random, to, together, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

/** Distance that the landscape moves with each right answer. */
const STEP = 300;
const GROUND = 218;
/**
 * Radius of the ball's picture at scale 1, so radius / PICTURE gives the scale.
 */
const PICTURE = 160;
/**
 * Listed in the order in which the ball reaches them, because goOn() looks only at the front of
 * the queue.
 */
const finds = ['carrot', 'scarf', 'hat'] as const;
const sights = ['tree', 'house', 'tree', 'rabbit'] as const;
const HIGH = { tree: 240, house: 200, rabbit: 112 };

/** A penguin rolls a snowball through the winter. The ball grows, and things on its way stick to it. */
export class SnowballStory extends Story {
  private world!: Box;
  private ball!: Box;
  private shadow!: Image;
  /** Things in the snow, each with the share of the way at which the ball reaches it. */
  private finds: { image: Image; share: number }[] = [];
  private length = 0;

  protected start(n: number): void {
    this.length = n * STEP;
    this.world = new Box();
    this.add(this.world);
    // Scenery goes beyond both ends of the way. Adding 8 keeps the index from going negative: -3
    // gives 5 % 4, a house.
    for (let i = -3; i * STEP < this.length + 900; i++) {
      const name = sights[(i + 8) % sights.length]!;
      const far = name === 'rabbit' ? 50 : 78;
      this.world.add(this.place(`game1014/${name}`, i * STEP + 130, GROUND - far - HIGH[name] / 2));
    }
    this.world.add(this.place('game1014/hill', this.length + 520, GROUND - 145));
    this.finds = finds.map((name, i) => {
      // Shares are 1/4, 1/2 and 3/4. With a length of 2400 the scarf lies at 1250, and once the
      // world has moved to -1200 it appears at 50, beside the ball at 60.
      const share = (i + 1) / 4;
      const image = this.place(`game1014/${name}`, share * this.length + 50, GROUND - 34, { rotation: 20 });
      this.world.add(image);
      return { image, share };
    });
    this.shadow = this.place('game1014/shadow', 0, GROUND + 2);
    this.ball = new Box();
    this.ball.add(this.place('game1014/ball', 0, 0));
    const penguin = this.place('game1014/penguin', 0, GROUND - 88);
    this.hero = penguin;
    this.cast = [penguin];
    this.add(this.ball);
    // Puts ball, shadow and penguin in place almost at once. The hero must be set by now, as
    // size() moves it.
    this.size(0, 1);
  }

  /** Sets the size of the snowball. It stays on the ground, with the penguin behind it. */
  private size(p: number, ms: number): void {
    const radius = 40 + 110 * p;
    animate(
      this.ball,
      together(
        to(this.ball, { scale: radius / PICTURE, x: 60, y: GROUND - radius }, ms, 'sineInOut'),
        to(this.shadow, { scale: radius / PICTURE, x: 60 }, ms, 'sineInOut'),
        to(this.hero!, { x: 60 - radius - 62 }, ms, 'sineInOut'),
      ),
    );
  }

  goOn(p: number): void {
    const radius = 40 + 110 * p;
    // Rolling without slipping: the way divided by the radius is the turn in radians. At p = 0.5
    // the radius is 95, and 300 / 95 gives about 181 degrees.
    const turn = (STEP / radius / Math.PI) * 180;
    this.sound('game1014/crunch');
    this.size(p, 850);
    this.slide(this.world, { x: -p * this.length }, 850);
    this.slide(this.ball, { rotation: this.ball.rotation + turn }, 850);
    this.hop(this.hero!, 14, 4, 210);
    this.flakes();
    // The small margin catches a share that rounding puts just above p, and the loop takes several
    // things if one step passes them.
    while (this.finds[0] && this.finds[0].share <= p + 1e-6) {
      const { image } = this.finds.shift()!;
      this.later(450, () => this.take(image));
    }
  }

  /** Sticks a thing to the ball, so that it turns with it. */
  private take(image: Image): void {
    const { ball } = this;
    // Takes off the ball's own turn, so that the thing appears at 60 degrees, the lower right,
    // whatever the rotation. At a rotation of 90 it is placed at -30 inside the ball.
    const angle = (60 - ball.rotation) * (Math.PI / 180);
    ball.add(image);
    image.set({ x: Math.cos(angle) * 118, y: Math.sin(angle) * 118, scale: PICTURE / 110, rotation: -ball.rotation });
    this.sound('game1014/icicles');
  }

  private flakes(): void {
    for (let i = 0; i < 16; i++) {
      const x = -900 + i * 120 + random() * 60;
      const y = -420 + random() * 300;
      const flake = this.place('game1014/flake', x, y, { alpha: 0, scale: 0.6 + random() * 0.6 });
      animate(
        flake,
        together(to(flake, { x: x - 190, y: y + 330, rotation: 160 }, 900), to(flake, { alpha: 1 }, 200)),
        to(flake, { alpha: 0 }, 150),
        call(() => flake.destroy()),
      );
    }
  }

  /** The sun comes out, and the penguin quickly gets an umbrella. */
  mishap(): void {
    const { ball } = this;
    // The scale times PICTURE is the present radius again, so this is the ball's upper edge.
    const top = ball.y - ball.scaleX * PICTURE;
    const sun = this.place('game1014/sun', 420, -330);
    const drop = this.place('game1014/drop', 100, top + 20, { scale: 0 });
    const umbrella = this.place('game1014/umbrella', ball.x - 40, top - 40, { scale: 0, rotation: -8 });
    this.sound('comic/oops');
    animate(
      sun,
      to(sun, { y: -170 }, 260, 'backOut'),
      wait(420),
      to(sun, { y: -420 }, 220),
      call(() => sun.destroy()),
    );
    animate(
      drop,
      wait(160),
      to(drop, { scale: 1 }, 120),
      to(drop, { x: 130 + ball.scaleX * 80, y: GROUND }, 260, 'cubicIn'),
      call(() => drop.destroy()),
    );
    animate(
      umbrella,
      wait(300),
      to(umbrella, { scale: 1 }, 200, 'backOut'),
      wait(240),
      to(umbrella, { scale: 0 }, 160),
      call(() => umbrella.destroy()),
    );
    this.hop(this.hero!, 40, 1, 300);
  }

  /** The ball breaks at a hill, and a snowman comes out. */
  won(): void {
    const { ball, hero, shadow } = this;
    this.size(1, 320);
    this.slide(this.world, { x: -this.length - 130 }, 330);
    this.slide(ball, { rotation: ball.rotation + 70 }, 330);
    this.later(330, () => {
      this.sound('game1014/burst');
      shadow.visible = ball.visible = false;
      const snowman = this.place('game1014/snowman', 70, GROUND - 160, { scale: 0.7 });
      // A new hat, since the one picked up on the way is inside the hidden ball.
      const hat = this.place('game1014/hat', 50, GROUND - 318, { scale: 1.25, rotation: -14 });
      this.grow(snowman, 1, 300);
      for (let i = 0; i < 9; i++) {
        const lump = this.place('game1014/lump', 60, 80, { scale: 0.5 + (i % 3) * 0.25 });
        const side = (i - 4) * 105;
        this.fly(lump, 60 + side, GROUND + 10, 190 + (i % 3) * 60, 620, () => lump.destroy());
      }
      this.later(420, () => {
        this.sound('calls/bird');
        this.slide(hat, { x: 120, y: GROUND - 400, rotation: 16 }, 260, () =>
          this.later(250, () => this.slide(hat, { x: 50, y: GROUND - 318, rotation: -14 }, 260)),
        );
      });
      this.hop(hero!, 70, 3, 340);
    });
  }
}
