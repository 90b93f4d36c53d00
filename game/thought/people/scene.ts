import {
  animate,
  Box,
  call,
  Image,
  inTurn,
  nth,
  repeat,
  to,
  wait,
  type Node,
  type Picture,
  type Step,
} from '../../../engine';
import { houseWindows } from '../../../art/games/people';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, popIn, Text, TitleScene } from '../../ui';

const image = (skin: Picture, props: object = {}) => new Image().set({ skin, mouseEnabled: false, ...props });

/** Size of the house, which stands on its lower edge. */
const SIZE = { width: 980, height: 884 };
const WALL = { x: 140, y: 320 };
const ROOF = 20;
/** Lifts the roof up and a little to the side, like a lid. */
const LIFT = { x: 110, y: 330 };
const LIFTING = 260;
const MIDDLE = SIZE.width / 2;
/** Number of sprites in the front row. The others stand behind them. */
const FRONT = 5;
const PITCH = 122;
/** Places between the heads of the front row, counted from its centre. */
const GAPS = [-0.5, 0.5, -1.5, 1.5] as const;
const FLUE = { x: 850, y: 60 };

/** A sprite of the mushroom house. Its position is that of its feet. */
export class Sprite extends Image {
  constructor(pose: 'stand' | 'walk' | 'cheer' | 'puzzled' = 'stand') {
    super();
    this.set({ skin: `people/${pose}`, anchorX: 0.5, anchorY: 1, mouseEnabled: false });
  }

  /** Moves the legs for this many milliseconds. */
  steps(ms: number): Step {
    const step = inTurn(
      call(() => (this.skin = 'people/step')),
      wait(110),
      call(() => (this.skin = 'people/walk')),
      wait(110),
    );
    return repeat(step, { times: Math.max(1, Math.round(ms / 220)) });
  }
}

/** The mushroom house. Its roof can be lifted to count the sprites inside. */
export class House extends Box {
  private readonly roof = new Box();
  private readonly people = new Box();
  private readonly flue = new Box();

  constructor() {
    super();
    const { roof, people, flue } = this;
    this.set({ name: 'house', ...SIZE });
    roof.add(flue, image('people/chimney', { x: FLUE.x - 75, y: FLUE.y - 10 }), image('people/roof'));
    this.add(image('people/room', { x: WALL.x, y: WALL.y - 40 }), people, image('people/wall', WALL), roof);
    roof.y = ROOF;
  }

  /** The opening of the chimney, relative to the house. */
  get chimney() {
    return { x: FLUE.x, y: ROOF + FLUE.y + 90 };
  }

  /** Fills the house with sprites, which are only visible under the lifted roof. */
  fill(count: number): readonly Sprite[] {
    const { people } = this;
    people.destroyChildren();
    const front = Math.min(FRONT, count);
    const gaps = GAPS.slice(0, count - front).sort((a, b) => a - b);
    const all = Array.from({ length: count }, (_, i) => {
      const isBehind = i >= front;
      const x = MIDDLE + (isBehind ? gaps[i - front]! : i - (front - 1) / 2) * PITCH;
      // The wall's upper edge is lower in the middle.
      const lip = 395 - 25 * ((x - MIDDLE) / 320) ** 2;
      return new Sprite().set({ x, y: isBehind ? 332 : lip + 26 });
    });
    people.add(...[...all].reverse());
    return all;
  }

  private move(x: number, y: number, rotation: number): Step {
    return to(this.roof, { x, y, rotation }, isCalm() ? 1 : LIFTING, 'cubicOut');
  }

  open(): void {
    SoundManager.playSound('comic/pop');
    animate(this.roof, this.move(LIFT.x, ROOF - LIFT.y, -3));
  }

  close(): void {
    animate(
      this.roof,
      this.move(0, ROOF, 0),
      call(() => SoundManager.playSound('common/click-2')),
    );
  }

  /** Counts the sprites one after another, within `ms` milliseconds. */
  count(all: readonly Sprite[], ms: number): void {
    const pitch = Math.min(320, ms / Math.max(1, all.length));
    all.forEach((sprite, i) => {
      const { y } = sprite;
      const number = new Text();
      number.set({ words: i + 1, font: 'tvhand', size: 66, align: 'center', stroke: 9, visible: false });
      number.set({ x: sprite.width / 2 - 50, y: -34, width: 100 });
      sprite.add(number);
      animate(
        sprite,
        wait(i * pitch),
        call(() => {
          number.visible = true;
          sprite.skin = 'people/cheer';
          SoundManager.playSound(nth('people/count', Math.min(8, i + 1)));
        }),
        to(sprite, { y: y - 22 }, 90, 'quadOut'),
        to(sprite, { y }, 110, 'cubicIn'),
      );
    });
  }

  /**
   * The sprites look out of the windows, and the last one is stuck in the chimney. If the house is empty, only a snail
   * appears.
   */
  greet(count: number): void {
    const places = houseWindows.slice(0, Math.max(0, count - 1));
    places.forEach(([x, y], i) => {
      const face = image('people/peek', { anchorX: 0.5, anchorY: 58 / 124, x: WALL.x + x, y: WALL.y + y });
      this.insert(face, this.children.indexOf(this.roof));
      popIn(face, i * 90);
    });
    if (!count) {
      const snail = image('people/snail', { anchorX: 0.5, anchorY: 1, x: MIDDLE, y: SIZE.height - 8 });
      this.add(snail);
      popIn(snail);
      SoundManager.playSound('comic/giggle');
      return;
    }
    const stuck = new Sprite('puzzled').set({ x: FLUE.x, y: FLUE.y + 170 });
    this.flue.add(stuck);
    const wiggle = inTurn(
      to(stuck, { rotation: 10 }, 120, 'sineInOut'),
      to(stuck, { rotation: -10 }, 120, 'sineInOut'),
    );
    animate(
      stuck,
      wait(350),
      to(stuck, { y: FLUE.y + 48 }, 260, 'backOut'),
      call(() => SoundManager.playSound('comic/boing')),
      repeat(wiggle, { times: 4 }),
      to(stuck, { rotation: 0 }, 90),
    );
  }
}

/** The title picture: the house and two of its sprites. */
export function titleScene(): Node {
  const box = new TitleScene();
  return box.add(
    new House().set({ x: 80, y: -40, scale: 0.43 }),
    new Sprite('walk').set({ x: 650, y: 344, scale: 1.3 }),
    new Sprite('cheer').set({ x: 870, y: 344, scale: 1.3 }),
  );
}
