import { animate, Animation, Box, call, Drawing, Image, nth, random, randomInt, timers, to } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Air, type Flyer } from '../../play/drill/air';
import type { Hero } from '../../play/drill/view';
import { shake } from '../../ui';

/** The juice colour of each fruit. */
const juices = ['red', 'orange', 'red', 'green', 'purple', 'red', 'orange', 'green'] as const;
const colors = { red: '#F4523F', orange: '#FF9F2E', green: '#7CC655', purple: '#A77BE0' } as const;
const SIZE = 130;
/** Share of the jump after which a fruit bursts, on its way down. */
const BURST = 0.72;

const fruitPicture = (fruit: number) => nth('fruit/fruit', fruit + 1);

/** Fruits jump up from behind the counter and burst. Where the number is shown, they stay below it. */
export class DisturbFire extends Air {
  readonly most = 8;

  protected launch(mayCross: boolean, isFirst: boolean): Flyer {
    const { number, width, height } = this;
    const fruit = randomInt(0, juices.length - 1);
    const node = new Image().set({ skin: fruitPicture(fruit), anchorX: 0.5, anchorY: 0.5 });
    this.add(node);
    const below = number.y + number.height + SIZE / 2;
    const crosses = mayCross && random() < 0.6;
    const top = crosses
      ? 150 + random() * (number.y + number.height - 150)
      : below + random() * (height - SIZE - below);
    const start = SIZE + random() * (width - 2 * SIZE);
    const far = (random() - 0.5) * 700;
    const end = Math.min(width - SIZE, Math.max(SIZE, start + far));
    const ms = 1100 + (height - top) * 0.9;
    const turn = (random() - 0.5) * 0.3;
    let age = isFirst ? random() * BURST * ms : -random() * 400;
    const move = (passed: number) => {
      age += passed;
      const share = Math.max(0, age / ms);
      const rise = 4 * share * (1 - share);
      node.set({ x: start + (end - start) * share, y: height + SIZE - (height + SIZE - top) * rise });
      node.rotation += turn * passed;
      if (share < BURST) return true;
      this.burst(node, juices[fruit]!);
      return false;
    };
    move(0);
    return { crosses, move };
  }

  private burst(node: Image, juice: keyof typeof colors): void {
    const splash = new Animation();
    splash.set({ source: `fruit/explode-${juice}`, anchorX: 0.5, anchorY: 0.5, scale: 0.7, x: node.x, y: node.y });
    splash.once('complete', splash, splash.destroy);
    this.add(splash);
    node.destroy();
    splash.play();
  }
}

/** Position and size of the jar's inside. */
const JAR = { x: 23, bottom: 264, width: 134, height: 206 };

/** A monkey that makes juice. Each right answer adds a layer to its jar. */
export class Monkey extends Box implements Hero {
  private readonly head = new Image().set({ skin: 'fruit/monkey', anchorX: 0.5, x: 210, y: 20 });
  private readonly jar = new Box();
  private readonly juice = new Drawing();
  private layers: number[] = [];
  private questions = 1;
  /** How much of the newest layer is already poured in, from 0 to 1. */
  private poured = 1;

  constructor() {
    super();
    const basket = new Image().set({ skin: 'fruit/basket', y: 180 });
    this.set({ name: 'hero', width: 620, height: 440 });
    this.jar.set({ x: 440, y: 166 });
    this.jar.add(this.juice, new Image().set({ skin: 'fruit/jar' }));
    this.add(this.head, basket, this.jar);
  }

  begin(questions: number): void {
    this.questions = questions;
    this.layers = [];
    this.draw();
  }

  rest(): void {
    this.head.skin = 'fruit/monkey';
  }

  answer(isRight: boolean): void {
    const { head } = this;
    if (!isRight) {
      head.skin = 'fruit/oops';
      return shake(head);
    }
    const fruit = randomInt(0, juices.length - 1);
    const node = new Image().set({ skin: fruitPicture(fruit), anchorX: 0.5, anchorY: 0.5, x: 210, y: 150 });
    this.insert(node, 1);
    animate(head, to(head, { y: -40 }, 160, 'cubicOut'), to(head, { y: 20 }, 260, 'bounceOut'));
    animate(
      node,
      to(node, { x: 370, y: -40, rotation: 140 }, 260, 'sineOut'),
      to(node, { x: 530, y: 150, rotation: 300 }, 240, 'cubicIn'),
      call(() => {
        node.destroy();
        this.pour(fruit);
      }),
    );
  }

  private pour(fruit: number): void {
    SoundManager.playSound('comic/splash');
    this.layers.push(fruit);
    this.poured = 0;
    timers.frame(this, this.rise);
  }

  private rise(passed: number): void {
    this.poured = Math.min(1, this.poured + passed / 400);
    if (this.poured === 1) timers.clear(this, this.rise);
    this.draw();
  }

  /** Shows a larger monkey, and a jar with some juice. */
  greet(): this {
    this.head.set({ scale: 1.3, y: -56 });
    this.begin(5);
    this.layers = [2, 1, 3];
    this.draw();
    return this;
  }

  private draw(): void {
    const { juice, layers, questions, poured } = this;
    const { x, bottom, width, height } = JAR;
    const each = height / questions;
    juice.clear();
    // Draws the layers from the top down, each over the previous one. Only the lowest shows the jar's round corners.
    for (let i = layers.length; i > 0; i--) {
      const high = (i - (i === layers.length ? 1 - poured : 0)) * each;
      const radius = Math.min(18, high / 2);
      juice.rect(x, bottom - high, width, high, { fill: colors[juices[layers[i - 1]!]!], radius });
    }
  }
}

/** Picture of the first screen: the monkey among its fruit, and more that falls from the sky. */
export function kitchen(): Box {
  const places = [
    [7, -80, 364, 1.4, 12],
    [6, -220, 376, 1.3, -8],
    [5, 710, 370, 1.4, 0],
    [2, 836, 386, 1.1, 0],
    [1, -90, 30, 1.1, -24],
    [2, -270, 130, 1.2, 20],
    [7, -430, 10, 1.2, -36],
    [1, 460, 40, 1.1, 16],
    [6, 660, 70, 1.2, 30],
    [5, 860, 0, 1.2, -14],
    [2, 1010, 170, 1.1, 0],
  ] as const;
  const fruit = places.map(([id, x, y, scale, rotation]) =>
    new Image().set({ skin: nth('fruit/fruit', id), anchorX: 0.5, anchorY: 0.5, x, y, scale, rotation }),
  );
  return new Box().add(...fruit, new Monkey().greet());
}
