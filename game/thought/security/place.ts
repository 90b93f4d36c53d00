import { Box, Drawing, Image, type Picture } from '../../../engine';
import type { Ground, Sign } from '../../../art/signs';
import { tokens } from '../../../art/tokens';

export const PLACE = { width: 1500, height: 500 };
const FLOOR = 396;
const RIM = 14;

const grounds: Record<Ground, readonly [air: string, land: string, floor: string]> = {
  street: ['#DDF0FB', '#AEDB90', '#B7C0CC'],
  water: ['#DDF0FB', '#8FD3EE', '#8CCB68'],
  room: ['#FBEBD0', '#F3DFBB', '#C98A4B'],
};

const image = (skin: Picture, x: number, y: number) =>
  new Image().set({ skin, x, y, anchorX: 0.5, anchorY: 1, mouseEnabled: false });

/** A sign where one meets it, with the dog beside it. */
export class SignPlace extends Box {
  readonly dog = image('security/dog', 360, FLOOR + 44);
  readonly sign: Image;

  constructor(level: number, { ground, things }: Sign) {
    super();
    const scene = new Drawing();
    const { width, height } = PLACE;
    const [air, land, floor] = grounds[ground];
    const inner = { x: RIM, width: width - 2 * RIM };
    scene.rect(0, 10, width, height, { fill: tokens.color.paperEdge, radius: 56 });
    scene.rect(0, 0, width, height, { fill: tokens.color.white, radius: 56 });
    scene.rect(inner.x, RIM, inner.width, height - 2 * RIM, { fill: floor, radius: 44 });
    scene.rect(inner.x, RIM, inner.width, 200, { fill: air, radius: 44 });
    scene.rect(inner.x, 90, inner.width, 180, { fill: air });
    scene.rect(inner.x, 262, inner.width, FLOOR - 262, { fill: land });
    scene.rect(inner.x, FLOOR, inner.width, 8, { fill: '#FFFFFF66' });
    if (ground === 'street')
      for (let x = 70; x < width - 120; x += 190) scene.rect(x, 446, 100, 12, { fill: '#FFFFFF', radius: 6 });
    // Indoors signs hang on the wall.
    if (ground !== 'room') scene.rect(width / 2 - 13, 200, 26, FLOOR - 170, { fill: '#8A94A3', radius: 8 });
    this.sign = image(`security/sign-${level}` as Picture, width / 2, 202).set({ anchorY: 0.5, scale: 0.98 }) as Image;
    this.set({ ...PLACE, mouseEnabled: false });
    this.add(scene, ...things.map((thing, i) => image(`security/at-${thing}` as Picture, 1080 + i * 240, FLOOR + 30)));
    this.add(this.sign, this.dog);
  }
}
