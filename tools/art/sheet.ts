// Puts all built pictures and animations on contact sheets in shots/art: `npx tsx tools/art/sheet.ts [group]`. Look at
// them after drawing.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import sharp, { type Sharp } from 'sharp';
import { runnerImport } from 'vite';
import { group as at, rect, svg, text } from '../../art/draw';
import { tokens } from '../../art/tokens';
import type { ArtIndex } from '../../art/types';
import { publicFolder, root } from './files';
import { groupOf } from './pictures';

/**
 * A picture or an animation strip as a PNG. The size is that of the image here, which can be
 * smaller than in the index.
 */
interface Shown {
  address: string;
  width: number;
  height: number;
  image: Buffer;
}

/**
 * The pictures must be built before this runs, because the index and the files that it names are
 * only read here.
 */
const index = JSON.parse(readFileSync(path.join(root, '.cache/art/index.json'), 'utf8')) as ArtIndex;
const folder = path.join(root, 'shots/art');
/**
 * Compared with the start of a group's name, so `game1` also selects `game1-animations` and
 * `game10`.
 */
const only = process.argv[2];
const [wide, high, gap, caption] = [1900, 1500, 24, 22];
/** Largest width in pixels. It only makes backgrounds smaller than on the stage. */
const WIDEST = 600;

async function pictures(): Promise<Shown[]> {
  const all: Promise<Shown>[] = [];
  const shown = async (address: string, source: Sharp, width: number): Promise<Shown> => {
    // The height shrinks in proportion: 1000 by 600 becomes 600 by 360. The real size is therefore
    // taken from the result.
    const image = await (width > WIDEST ? source.resize(WIDEST) : source).png().toBuffer({ resolveWithObject: true });
    return { address, width: image.info.width, height: image.info.height, image: image.data };
  };
  for (const [part, atlases] of Object.entries(index.groups)) {
    for (const { image, frames } of atlases) {
      const atlas = readFileSync(path.join(publicFolder, image));
      for (const [name, [left, top, width, height]] of Object.entries(frames))
        all.push(shown(`${groupOf(part)}/${name}`, sharp(atlas).extract({ left, top, width, height }), width));
    }
  }
  for (const [address, { file, width }] of Object.entries(index.singles))
    all.push(shown(address, sharp(path.join(publicFolder, file)), width));
  return Promise.all(all);
}

/** Returns the background colour for a picture. White pictures need the dark one that they are made for. */
const ground = (address: string) => (/night|white|touched|toast|rays/.test(address) ? tokens.night.ground : '#CFE0EA');

/** Returns an animation as a strip of frames. */
async function strip(address: string, all: ReadonlyMap<string, Shown>): Promise<Shown> {
  const { module } = await runnerImport<typeof import('../../engine/timeline')>(path.join(root, 'engine/timeline.ts'));
  const timeline = index.anis[address]!;
  const { width, height, ms } = timeline;
  // As many frames as fit on a sheet at half size, but at most ten. A width of 400 gives 1852 /
  // 400 / 0.5, so 9 frames. The minimum of two also prevents a division by zero in the time step
  // below.
  const count = Math.max(2, Math.min(10, Math.floor((wide - 2 * gap) / width / 0.5)));
  const frame = (time: number) =>
    module
      .tracksOf(timeline)
      .map((track) => module.poseAt(track, time))
      .filter(({ picture }) => picture)
      .map(({ x, y, scale, scaleX, scaleY, rotation, alpha, picture }) => {
        const shown = all.get(picture)!;
        // SVG applies the transforms from right to left: the image is centred on the origin,
        // scaled and rotated around its centre, and only then moved to its place.
        return (
          `<g transform="translate(${x} ${y}) rotate(${rotation}) scale(${scale * scaleX} ${scale * scaleY})" opacity="${alpha}">` +
          `<image x="${-shown.width / 2}" y="${-shown.height / 2}" width="${shown.width}" height="${shown.height}" ` +
          `href="data:image/png;base64,${shown.image.toString('base64')}"/></g>`
        );
      })
      .join('');
  // The first frame shows the start and the last one the very end: 9 frames of 800 ms are 100 ms
  // apart.
  const frames = Array.from({ length: count }, (_, i) => at(frame((ms / (count - 1)) * i), i * width)).join('');
  // The view box keeps the full size while the picture has half of it, so 9 frames of 400 become
  // 1800 pixels wide.
  const drawn = svg((count * width) / 2, height / 2, frames, `0 0 ${count * width} ${height}`);
  const { data, info } = await sharp(Buffer.from(drawn)).png().toBuffer({ resolveWithObject: true });
  // The changed address makes the strips a group of their own, with separate sheets.
  return { address: address.replace('/', '-animations/'), width: info.width, height: info.height, image: data };
}

const shown = await pictures();
/**
 * Made before the strips are added, because animations look up their pictures here by address.
 */
const known = new Map(shown.map((one) => [one.address, one]));
for (const address of Object.keys(index.anis)) shown.push(await strip(address, known));

const groups = new Map<string, Shown[]>();
for (const one of shown) {
  const group = one.address.split('/')[0]!;
  groups.set(group, [...(groups.get(group) ?? []), one]);
}
// Removes the sheets of earlier runs, also those of groups that this run leaves out.
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });
for (const [group, all] of groups) {
  if (only && !group.startsWith(only)) continue;
  const sheets: { x: number; y: number; picture: Shown; cell: number }[][] = [[]];
  // `row` is the height of the tallest cell in the current row, including its caption.
  let [x, y, row] = [gap, gap, 0];
  // Similar heights next to each other waste little space in a row. The address decides between
  // equal heights, which keeps the order stable.
  for (const picture of all.sort((a, b) => a.height - b.height || (a.address < b.address ? -1 : 1))) {
    // Leaves about 9 pixels per character for the caption. A picture 20 pixels wide called
    // `shell/logo` gets a cell of 90.
    const cell = Math.max(picture.width, picture.address.length * 9);
    if (x + cell + gap > wide) [x, y, row] = [gap, y + row + gap, 0];
    // Must follow the check of the width, because a new row moves `y` down and may no longer fit
    // on the sheet.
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
        // The card extends 8 pixels beyond the cell on both sides, which leaves 8 of the gap of 24
        // between neighbours.
        return at(rect(-8, -8, cell + 16, height + caption + 12, 8, ground(address)) + name, x, y);
      })
      .join('');
    const file = path.join(folder, `${group}-${number + 1}.png`);
    // The cards and captions are drawn first as one SVG, and the pictures are then laid on top at
    // the same positions.
    await sharp(Buffer.from(svg(wide, high, rect(0, 0, wide, high, 0, '#fff') + back)))
      .composite(sheet.map(({ x, y, picture }) => ({ input: picture.image, left: x, top: y })))
      .png()
      .toFile(file);
    console.log(path.relative(root, file));
  }
}
