import { Drawing, type Node, type Picture } from '../../../engine';
import { TitleScene } from '../../ui';

export const fruitPicture = (fruit: number) => `lostfruit/${fruit}` as Picture;

const THICK = 44;
/** Position of the trunk's tip when it reaches for nothing. */
export const REST = { tipX: 58, tipY: 72 };

/** An elephant's trunk. It begins at (0, 0) and bends towards the thing that it reaches for. */
export class Trunk extends Drawing {
  /** Position of the trunk's tip. */
  tipX = 0;
  tipY = 0;
  private bent = '';

  constructor() {
    super();
    this.mouseEnabled = false;
    this.reach(REST.tipX, REST.tipY);
  }

  /** Moves the tip there immediately. */
  reach(tipX: number, tipY: number): this {
    this.tipX = tipX;
    this.tipY = tipY;
    return this.bend();
  }

  /** Draws the trunk again if its tip has moved. */
  bend(): this {
    const { tipX, tipY } = this;
    const key = `${Math.round(tipX)},${Math.round(tipY)}`;
    if (key === this.bent) return this;
    this.bent = key;
    const points: number[] = [];
    // The trunk first hangs down and then bends sideways.
    const [bendX, bendY] = [tipX * 0.08, Math.max(tipY, 120)];
    for (let i = 0; i <= 16; i++) {
      const t = i / 16;
      points.push(2 * t * (1 - t) * bendX + t * t * tipX, 2 * t * (1 - t) * bendY + t * t * tipY);
    }
    this.clear();
    for (const [line, lineWidth] of [
      ['#FFFFFF', THICK + 20],
      ['#9B9B9B', THICK],
    ] as const)
      this.poly(points, { line, lineWidth, open: true });
    this.poly(points.slice(6), { line: '#B4B4B4', lineWidth: 10, open: true });
    return this.circle(tipX, tipY, 9, { fill: '#636363' });
  }
}

const CHECK = 86;

/** A checked cloth of 860 x 688 pixels. */
export class Cloth extends Drawing {
  constructor() {
    super();
    const [width, height] = [10 * CHECK, 8 * CHECK];
    this.rect(0, 14, width, height, { fill: '#5E9A45', radius: 30 });
    this.rect(0, 0, width, height, { fill: '#FFFDF8', radius: 30 });
    for (let i = 0; i < 5; i++) this.rect((2 * i + 0.5) * CHECK, 0, CHECK, height, { fill: '#FFE3D6' });
    for (let i = 0; i < 4; i++) {
      this.rect(0, (2 * i + 0.5) * CHECK, width, CHECK, { fill: '#FFE3D6' });
      for (let j = 0; j < 5; j++)
        this.rect((2 * j + 0.5) * CHECK, (2 * i + 0.5) * CHECK, CHECK, CHECK, { fill: '#FFCDB8' });
    }
    this.set({ width, height });
  }
}

/** The title picture: the elephant has a banana, and a ring shows where it was. */
export function titleScene(): Node {
  const scene = new TitleScene();
  scene.hang('lostfruit/elephant', 230, 160, 1.05);
  [1, 0, 5, 10].forEach((fruit, i) => scene.hang(fruit ? fruitPicture(fruit) : 'lostfruit/ring', 470 + i * 158, 236));
  const trunk = new Trunk();
  scene.add(trunk.reach(270, -70).set({ x: 230, y: 180 }));
  scene.hang(fruitPicture(3), 520, 90, 0.95);
  return scene;
}
