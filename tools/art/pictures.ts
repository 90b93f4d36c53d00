// Reads the sources of all pictures and builds an atlas for each folder. Very large pictures and those of the shell get
// their own files.
import { readdirSync, readFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { MaxRectsPacker } from 'maxrects-packer';
import sharp from 'sharp';
import type { ArtIndex, Atlas } from '../../art/types';
import { calm, firstPictures } from '../../art/first';
import { Turns } from '../../server/turns';
import { slashed } from '../run';
import type { Pixels } from './compress';
import { hash, hashed, named, root } from './files';
import { threads } from './threads';

export type Pictures = Record<string, string>;

const folder = path.join(root, 'art/pictures');
/** Increase this number to make all files again, for example after a change in how pictures are drawn. */
const version = '6';
/** Pixels from which a picture gets its own file, so that pages that don't show it needn't load it. */
const LARGEST = 500_000;
const ATLAS_SIDE = 2048;
/** Largest width or height in pixels that older phones can draw. */
const WIDEST = 4096;

// Several files are drawn at the same time, so more threads for each of them would only cost time.
sharp.concurrency(1);
/** Limits how many files are drawn at the same time. All of them together would need gigabytes of memory. */
const drawing = new Turns<'art'>(Infinity, Math.min(8, availableParallelism() + 4));

export const isShell = (address: string) => address.startsWith('shell/');
export const groupOf = (part: string) => part.split('/')[0]!;

/** Reads one folder. Each SVG file is a picture; the default export of a TypeScript file contains several by name. */
async function readPart(part: string): Promise<Pictures> {
  const pictures: Pictures = {};
  const add = (name: string, svg: string) => {
    if (name in pictures) throw new Error(`two pictures are called ${groupOf(part)}/${name}`);
    pictures[name] = svg;
  };
  for (const file of readdirSync(path.join(folder, part)).sort()) {
    const whole = path.join(folder, part, file);
    if (file.endsWith('.svg')) add(file.slice(0, -4), readFileSync(whole, 'utf8'));
    else if (file.endsWith('.ts')) {
      const made = (await import(pathToFileURL(whole).href)) as { default: Pictures };
      for (const [name, svg] of Object.entries(made.default)) add(name, svg);
    }
  }
  return pictures;
}

/** Returns the pictures of every group and of its inner folders, by name. */
export async function readPictures(): Promise<Record<string, Pictures>> {
  const parts = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((one) => one.isDirectory())
    .map((one) => slashed(path.relative(folder, path.join(one.parentPath, one.name))));
  const all = await Promise.all(parts.sort().map(async (part) => [part, await readPart(part)] as const));
  return Object.fromEntries(
    all.flatMap(([part, pictures]) => {
      const isFirst = firstPictures[part] ?? (/^game\d/.test(part) ? calm : undefined);
      if (!isFirst || Object.keys(pictures).every((name) => isFirst.test(name))) return [[part, pictures]];
      const pick = (first: boolean) =>
        Object.fromEntries(Object.entries(pictures).filter(([name]) => isFirst.test(name) === first));
      return [
        [part, pick(true)],
        [`${part}/later`, pick(false)],
      ];
    }),
  );
}

/**
 * Returns the addresses of pictures. Pictures in a group's inner folders have the same form of address as the others.
 */
export function addressesOf(parts: Record<string, Pictures>): string[] {
  const all = Object.entries(parts).flatMap(([part, pictures]) =>
    Object.keys(pictures).map((name) => `${groupOf(part)}/${name}`),
  );
  const twice = all.find((address, i) => all.indexOf(address) < i);
  if (twice) throw new Error(`two pictures are called ${twice}`);
  return all;
}

export function sizeOf(svg: string, address: string) {
  const head = /<svg[^>]*>/.exec(svg)?.[0] ?? '';
  const [width, height] = ['width', 'height'].map((side) =>
    Number(new RegExp(` ${side}="([\\d.]+)(px)?"`).exec(head)?.[1]),
  );
  if (!width || !height) throw new Error(`${address} needs a width and a height in stage pixels`);
  if (Math.max(width, height) > WIDEST)
    throw new Error(`${address} is larger than ${WIDEST} pixels: repeat a smaller one (\`tiled\`) or cut it up`);
  return { width: Math.ceil(width), height: Math.ceil(height) };
}

/** Adds the picture's name to the error, which only quotes a line of the SVG. */
const render = (svg: string, address: string) => {
  const { width, height } = sizeOf(svg, address);
  return sharp(Buffer.from(svg))
    .resize(width, height, { fit: 'fill' })
    .ensureAlpha()
    .raw()
    .toBuffer()
    .catch((error: Error) => Promise.reject(new Error(`${address}: ${error.message}`)));
};

const atlases = (part: string, pictures: Pictures): Promise<Atlas[]> => {
  const packer = new MaxRectsPacker(ATLAS_SIDE, ATLAS_SIDE, 2, { smart: true, pot: false, square: false, border: 1 });
  for (const name of Object.keys(pictures).sort()) {
    const { width, height } = sizeOf(pictures[name]!, `${groupOf(part)}/${name}`);
    packer.add(width, height, name);
  }
  return Promise.all(
    packer.bins.map(async ({ width, height, rects }) => {
      const frames: Atlas['frames'] = {};
      for (const { x, y, width, height, data } of rects) frames[data as string] = [x, y, width, height];
      const names = Object.keys(frames).sort();
      const sources = hash(version, ...names.flatMap((name) => [name, pictures[name]!]));
      const draw = async () => {
        const pixels = Buffer.alloc(width * height * 4);
        await Promise.all(
          names.map(async (name) => {
            const [x, y, wide, high] = frames[name]!;
            const own = await render(pictures[name]!, `${groupOf(part)}/${name}`);
            for (let row = 0; row < high; row++)
              own.copy(pixels, ((y + row) * width + x) * 4, row * wide * 4, (row + 1) * wide * 4);
          }),
        );
        return webp(pixels, width, height);
      };
      const image = await hashed(`/art/${part}.webp`, sources, () => drawing.take('art', draw));
      return { image, frames: Object.fromEntries(names.map((name) => [name, frames[name]!])) };
    }),
  );
};

const compressors = threads(path.join(import.meta.dirname, 'compress.ts'), Math.min(4, availableParallelism() + 1));

const webp = async (data: Pixels['data'], width: number, height: number): Promise<Buffer> =>
  Buffer.from((await compressors.run<{ file: Uint8Array }>({ data, width, height } satisfies Pixels)).file);

const sourcesOf = (address: string, svg: string): [address: string, sources: string] => [
  `/art/${address}.${isShell(address) ? 'svg' : 'webp'}`,
  hash(version, svg),
];

async function single(address: string, svg: string): Promise<ArtIndex['singles'][string]> {
  const size = sizeOf(svg, address);
  const draw = async () => webp(await render(svg, address), size.width, size.height);
  const file = await hashed(...sourcesOf(address, svg), async () =>
    isShell(address) ? svg : drawing.take('art', draw),
  );
  return { file, ...size };
}

/** Returns the files of the shell's pictures by address. They may not exist yet. */
export const shellFiles = ({ shell = {} }: Record<string, Pictures>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(shell).map(([name, svg]) => [`shell/${name}`, named(...sourcesOf(`shell/${name}`, svg))]),
  );

export async function buildPictures(parts: Record<string, Pictures>): Promise<Pick<ArtIndex, 'groups' | 'singles'>> {
  const groups: ArtIndex['groups'] = {};
  const singles: ArtIndex['singles'] = {};
  await Promise.all(
    Object.entries(parts).map(async ([part, pictures]) => {
      const group = groupOf(part);
      const packed: Pictures = {};
      await Promise.all(
        Object.entries(pictures).map(async ([name, svg]) => {
          const address = `${group}/${name}`;
          const { width, height } = sizeOf(svg, address);
          const alone = width * height > LARGEST || Math.max(width, height) > ATLAS_SIDE - 2;
          if (group === 'bg' || group === 'shell' || alone) singles[address] = await single(address, svg);
          else packed[name] = svg;
        }),
      );
      if (Object.keys(packed).length) groups[part] = await atlases(part, packed);
    }),
  ).finally(compressors.close);
  return { groups: sorted(groups), singles: sorted(singles) };
}

export const sorted = <T>(record: Record<string, T>): Record<string, T> =>
  Object.fromEntries(Object.entries(record).sort(([a], [b]) => (a < b ? -1 : 1)));
