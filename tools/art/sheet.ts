// Contact sheets of all built pictures into shots/art: `npx tsx tools/art/sheet.ts [group]`. Look at them after drawing.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import sharp, { type Sharp } from 'sharp';
import { group as at, rect, svg, text } from '../../art/draw';
import { tokens } from '../../art/tokens';
import type { ArtIndex } from '../../art/types';
import { publicFolder, root } from './files';

interface Shown {
  address: string;
  width: number;
  height: number;
  image: Buffer;
}

const index = JSON.parse(readFileSync(path.join(root, '.cache/art/index.json'), 'utf8')) as ArtIndex;
const folder = path.join(root, 'shots/art');
const only = process.argv[2];
const [wide, high, gap, caption] = [1900, 1500, 24, 22];
/** Backgrounds are shown small, everything else as large as on the stage. */
const widest = 600;

async function pictures(): Promise<Shown[]> {
  const all: Promise<Shown>[] = [];
  const shown = async (address: string, source: Sharp, width: number): Promise<Shown> => {
    const image = await (width > widest ? source.resize(widest) : source).png().toBuffer({ resolveWithObject: true });
    return { address, width: image.info.width, height: image.info.height, image: image.data };
  };
  for (const [group, { image, frames }] of Object.entries(index.groups)) {
    const atlas = readFileSync(path.join(publicFolder, image));
    for (const [name, [left, top, width, height]] of Object.entries(frames))
      all.push(shown(`${group}/${name}`, sharp(atlas).extract({ left, top, width, height }), width));
  }
  for (const [address, { file, width }] of Object.entries(index.singles))
    all.push(shown(address, sharp(path.join(publicFolder, file)), width));
  return Promise.all(all);
}

/** White pictures need the ground that they are made for. */
const ground = (address: string) => (/night|white|touched|toast|rays/.test(address) ? tokens.night.ground : '#CFE0EA');

const groups = new Map<string, Shown[]>();
for (const one of await pictures()) {
  const group = one.address.split('/')[0]!;
  groups.set(group, [...(groups.get(group) ?? []), one]);
}
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });
for (const [group, all] of groups) {
  if (only && group !== only) continue;
  const sheets: { x: number; y: number; picture: Shown; cell: number }[][] = [[]];
  let [x, y, row] = [gap, gap, 0];
  for (const picture of all.sort((a, b) => a.height - b.height || (a.address < b.address ? -1 : 1))) {
    const cell = Math.max(picture.width, picture.address.length * 9);
    if (x + cell + gap > wide) [x, y, row] = [gap, y + row + gap, 0];
    if (y + picture.height + caption + gap > high) {
      [x, y, row] = [gap, gap, 0];
      sheets.push([]);
    }
    sheets.at(-1)!.push({ x, y, picture, cell });
    x += cell + gap;
    row = Math.max(row, picture.height + caption);
  }
  for (const [number, sheet] of sheets.entries()) {
    const back = sheet
      .map(({ x, y, cell, picture: { address, height } }) => {
        const [start, night] = [address.indexOf('/') + 1, ground(address) === tokens.night.ground];
        const name = at(text(address.slice(start), 0, 0, 15, night ? '#fff' : tokens.color.ink), cell / 2, height + 12);
        return at(rect(-8, -8, cell + 16, height + caption + 12, 8, ground(address)) + name, x, y);
      })
      .join('');
    const file = path.join(folder, `${group}-${number + 1}.png`);
    await sharp(Buffer.from(svg(wide, high, rect(0, 0, wide, high, 0, '#fff') + back)))
      .composite(sheet.map(({ x, y, picture }) => ({ input: picture.image, left: x, top: y })))
      .png()
      .toFile(file);
    console.log(path.relative(root, file));
  }
}
