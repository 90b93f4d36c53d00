import { Box, Drawing, Image, type Node } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { TitleScene } from '../../ui';

/** Colours of the patches. Neighbouring ones also look different to red-green colour-blind children. */
const patches = ['#BFE0F6', '#FFD2BC', '#C3E39C', '#D9CCF8', '#A9DFCB', '#FFEBA8'] as const;

/** A hollow in the sand, which is one cell. */
export class Cell extends Drawing {
  constructor(size: number, patch: number) {
    super();
    const pen = { radius: 26 };
    this.rect(4, 4, size - 8, size - 8, { ...pen, fill: '#D9B878' });
    this.rect(4, 14, size - 8, size - 18, { ...pen, fill: patches[patch]! });
    this.set({ width: size, height: size });
  }
}

export const thingPicture = (thing: number) => `gongge/${thing as 1 | 2 | 3 | 4 | 5 | 6}` as const;

/** The title picture: a row with a gap, and the thing that belongs there. */
export function titleScene(): Node {
  const box = new TitleScene();
  const size = 190;
  const tray = new Drawing();
  tray.rect(82, 106, 838, 232, { fill: '#C9A264', radius: 48 });
  tray.rect(82, 94, 838, 232, { fill: '#EFD49A', radius: 48 });
  box.add(tray);
  const thing = (id: number, x: number, y: number, scale = 1) =>
    new Image().set({ skin: thingPicture(id), anchorX: 0.5, anchorY: 0.5, x, y, scale });
  [1, 2, 0, 4].forEach((id, i) => {
    const x = 110 + i * 198;
    box.add(new Cell(size, i < 2 ? 0 : 1).set({ x, y: 120 }));
    if (id) box.add(thing(id, x + size / 2, 120 + size / 2, 0.9));
  });
  const sheet = new Drawing();
  sheet.rect(0, 10, 170, 160, { fill: tokens.color.paperEdge, radius: 34 });
  sheet.rect(0, 0, 170, 160, { fill: tokens.color.white, radius: 34 });
  const held = new Box().set({ width: 170, height: 170, x: 560, y: -10, rotation: 6 });
  return box.add(held.add(sheet, thing(3, 85, 80, 0.9)));
}
