import { animate, call, to, wait, type Box, type Image } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const ROOF = 62;
const PANDA = { x: -130, y: ROOF - 98 };
const ROCKET = { x: 20, y: ROOF - 110 };
const BARREL = { x: 168, y: ROOF - 70 };
const FIRST = { x: -300, y: -150 };
const SECOND = { x: 270, y: -140 };
/**
 * Positions of the town's windows, relative to the stage's centre. Their order is mixed, so that they light up all over
 * the town.
 */
const WINDOWS = [
  [52, 175],
  [-410, 175],
  [616, 197],
  [-160, 175],
  [316, 183],
  [-528, 193],
  [160, 175],
  [410, 183],
  [-316, 175],
  [-52, 175],
  [528, 197],
  [-616, 193],
] as const;
const bursts = ['round', 'heart', 'flower', 'star'] as const;
const guests = ['lit', 'lit-cat', 'lit', 'lit-plant', 'lit-child'] as const;

/** A panda launches fireworks on its roof and wakes up the town, one window after another. */
export class FireworksScene extends QuizScene {
  protected readonly times = { right: 3000, wrong: 2500 };
  private town!: Image;
  private panda!: Image;
  private rocket!: Box;
  private barrel!: Image;

  protected start(): void {
    this.town = this.place('fireworks/town', 0, 125);
    this.rocket = this.figure(ROCKET.x, ROCKET.y);
    this.rocket.add(this.place('fireworks/rocket', 0, 0));
    this.barrel = this.place('fireworks/barrel', BARREL.x, BARREL.y);
    this.panda = this.place('fireworks/panda', PANDA.x, PANDA.y);
  }

  protected rest(): void {
    this.panda.skin = 'fireworks/panda';
    if (this.rocket.alpha < 1) this.rocket.scale = 0.3;
    this.rocket.set({ ...ROCKET, rotation: 0, alpha: 1 });
    this.grow(this.rocket, 1);
  }

  protected works(tapped: Tapped): void {
    this.load(tapped, () => {
      this.sound('comic/whoosh');
      this.slide(this.rocket, { ...FIRST, rotation: -46 }, 250);
    });
    this.later(500, () => {
      this.rocket.alpha = 0;
      this.sound('fireworks/burst');
      this.burst(FIRST, 1);
      this.panda.skin = 'fireworks/glad';
      this.hop(this.panda, 40, 2);
      // One spark flies on to the second explosion.
      const rest = this.place('fireworks/spark', FIRST.x, FIRST.y, { scale: 0.8 });
      this.later(500, () => this.fly(rest, SECOND.x, SECOND.y, 60, 860, () => rest.destroy()));
    });
    this.later(1875, () => {
      this.sound('fireworks/burst');
      this.burst(SECOND, 1.4);
      this.scatter('fireworks/spark', SECOND.x, SECOND.y, 9, 250, 1000);
      const result = this.digits(tapped.answer, SECOND.x, SECOND.y, 130, {
        color: '#FFF3BF',
        stroke: 9,
        strokeColor: '#0A1F34',
      });
      result.scale = 0.3;
      this.grow(result, 1, 260);
      this.later(1050, () => result.destroy());
      this.hop(this.panda, 70, 3);
    });
    this.later(2300, () => this.keepRight());
  }

  protected fails(tapped: Tapped): void {
    const { rocket } = this;
    this.load(tapped, () => {
      this.sound('comic/boing');
      // The rocket jumps around and then falls into the rain barrel.
      animate(
        rocket,
        to(rocket, { x: 90, y: -150, rotation: 30 }, 170, 'quadOut'),
        to(rocket, { x: 100, y: ROCKET.y, rotation: 8 }, 150, 'cubicIn'),
        to(rocket, { x: -10, y: -170, rotation: -40 }, 180, 'quadOut'),
        to(rocket, { x: -30, y: ROCKET.y, rotation: -10 }, 150, 'cubicIn'),
        to(rocket, { x: 120, y: -230, rotation: 120 }, 220, 'quadOut'),
        to(rocket, { x: BARREL.x, y: BARREL.y - 40, rotation: 180 }, 180, 'cubicIn'),
        call(() => (rocket.alpha = 0)),
      );
    });
    this.later(1300, () => {
      this.sound('fireworks/fizz');
      this.shake(this.barrel, 12);
      for (const side of [-1, 1]) {
        const steam = this.place('fireworks/steam', BARREL.x, BARREL.y - 80, { scale: 0.3 });
        this.grow(steam, 1.1, 400);
        this.slide(steam, { x: BARREL.x + side * 90 - 60, y: BARREL.y - 190, alpha: 0 }, 1000, () => steam.destroy());
      }
      this.panda.skin = 'fireworks/sooty';
      this.later(350, () => this.sound('comic/sneeze'));
      animate(
        this.panda,
        wait(350),
        call(() => this.shake(this.panda, 10)),
      );
    });
  }

  /** The number sticks to the rocket. */
  private load(tapped: Tapped, then: () => void): void {
    const tag = this.fling(tapped, ROCKET.x, ROCKET.y, () => {
      this.rocket.add(tag.set({ x: 0, y: 0 }));
      then();
    });
  }

  private burst({ x, y }: { x: number; y: number }, scale: number): void {
    const burst = this.place(`fireworks/${this.choose('burst', bursts)}`, x, y, { scale: 0.1 });
    // Drawn behind the roofs.
    this.insert(burst, 0);
    animate(
      burst,
      to(burst, { scale }, 420, 'cubicOut'),
      wait(300),
      to(burst, { y: y + 40, alpha: 0 }, 500),
      call(() => burst.destroy()),
    );
  }

  /** Somebody in the town wakes up. */
  protected override keepRight(): void {
    const [x, y] = WINDOWS[(this.rights - 1) % WINDOWS.length]!;
    const light = this.place(`fireworks/${guests[(this.rights - 1) % guests.length]!}`, x, y, { scale: 0.6 });
    this.insert(light, this.children.indexOf(this.town) + 1);
    this.leave(light);
    this.grow(light, 1);
    this.sound('comic/pop');
  }
}
