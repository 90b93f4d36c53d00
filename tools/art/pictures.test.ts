/*
 * Builds small drawn pictures with the real `buildPictures`, then checks both the returned index
 * and the pixels of the files that it wrote to the public folder. Successful builds go through
 * `build`, which notes each new file in `made`, so that one hook can delete them after the last
 * test. The error cases expect a rejection and bypass it.
 */
import { rmSync } from 'node:fs';
import path from 'node:path';
import sharp from 'sharp';
import { afterAll, expect, test } from 'vitest';
import { picture, rect, svg } from '../../art/draw';
import { publicFolder } from './files';
import { buildPictures, type Pictures } from './pictures';
import type { Atlas } from '../../art/types';

const box = (width: number, height: number, fill: string) => svg(width, height, rect(0, 0, width, height, 0, fill));

/**
 * `rmSync` without `force` throws if a file is already gone, so two tests must not build the same
 * file.
 */
const made: string[] = [];
afterAll(() => made.forEach((file) => rmSync(path.join(publicFolder, file))));

async function build(groups: Record<string, Pictures>) {
  const index = await buildPictures(groups);
  made.push(...Object.values(index.groups).flatMap((atlases) => atlases.map(({ image }) => image)));
  made.push(...Object.values(index.singles).map(({ file }) => file));
  return index;
}

/**
 * `ensureAlpha` guarantees four channels, so the result has the form `#rrggbbaa` and opaque
 * colours end in `ff`.
 */
async function colorAt(file: string, x: number, y: number) {
  const one = { left: x, top: y, width: 1, height: 1 };
  const pixel = await sharp(path.join(publicFolder, file)).ensureAlpha().extract(one).raw().toBuffer();
  return `#${pixel.toString('hex')}`;
}

test('each frame of an atlas contains exactly its own picture', async () => {
  const fills = { red: '#c42a1b', green: '#12805c', ink: '#1b3350', half: '#ffffff' };
  const sizes: Record<string, [number, number]> = { red: [300, 40], green: [41, 201], ink: [7, 7], half: [120, 90] };
  const drawn = Object.entries(fills).map(([name, fill]) => [name, box(...sizes[name]!, fill)]);
  const { groups } = await build({ test: Object.fromEntries(drawn) });
  const [{ image, frames }] = groups.test as [Atlas];
  for (const [name, [x, y, width, height]] of Object.entries(frames)) {
    expect([width, height]).toEqual(sizes[name]);
    const fill = `${fills[name as keyof typeof fills]}ff`;
    expect(await colorAt(image, x, y)).toBe(fill);
    expect(await colorAt(image, x + width - 1, y + height - 1)).toBe(fill);
    // The packer keeps two pixels between pictures and one at the border, so the column right of a
    // frame must be empty. Only the alpha is compared, because the colour of an invisible pixel
    // doesn't matter.
    expect(await colorAt(image, x + width, y + height - 1)).toMatch(/00$/);
  }
});

test('a picture with more than 256 colours still looks the same', async () => {
  const fade =
    '<linearGradient id="fade"><stop stop-color="#f02010"/><stop offset="1" stop-color="#10c0f0"/></linearGradient>';
  const { groups } = await build({ test: { fade: svg(600, 200, fade + rect(0, 0, 600, 200, 0, 'url(#fade)')) } });
  const [{ image, frames }] = groups.test as [Atlas];
  const [left, top] = frames.fade!;
  for (const x of [0, 150, 299, 450, 599]) {
    const color = await colorAt(image, left + x, top + 100);
    [0xf0, 0x20, 0x10].forEach((from, i) => {
      const shown = parseInt(color.slice(1 + 2 * i, 3 + 2 * i), 16);
      // The colour changes evenly from the first column to the last. At x = 299, red should be 240
      // - 224 * 299 / 599, which is about 128, so 125 to 132 pass.
      const right = from + (([0x10, 0xc0, 0xf0][i]! - from) * x) / 599;
      expect(Math.abs(shown - right)).toBeLessThan(4);
    });
  }
});

test('a large group of pictures is split into several atlases', async () => {
  // Each picture has 483,000 pixels, just below the limit for a separate file. Only two fit side
  // by side and two on top of each other in 2048 pixels, so twelve need at least three atlases.
  const many = Object.fromEntries(Array.from({ length: 12 }, (_, i) => [`n${i}`, box(690, 700, '#fff')]));
  const { groups } = await build({ test: many, 'test/medals': { gold: box(9, 9, '#fff') } });
  expect(groups.test!.flatMap(({ frames }) => Object.keys(frames)).sort()).toEqual(Object.keys(many).sort());
  expect(groups.test!.length).toBeGreaterThan(1);
  expect(new Set(groups.test!.map(({ image }) => image)).size).toBe(groups.test!.length);
  // An inner folder gets its own atlas under its full name. The border of one pixel puts its first
  // picture at 1, 1.
  expect(groups['test/medals']).toMatchObject([{ frames: { gold: [1, 1, 9, 9] } }]);
});

test('very large pictures, backgrounds and the shell’s pictures get separate files', async () => {
  // `huge` has 600,000 pixels, which is over the limit of 500,000, although both sides would fit
  // into an atlas.
  const groups = {
    test: { huge: box(1000, 600, '#fff'), small: box(10, 10, '#fff') },
    bg: { sky: box(20, 20, '#fff') },
  };
  const { groups: atlases, singles } = await build({ ...groups, shell: { logo: box(20, 20, '#fff') } });
  // `bg` and `shell` have nothing left to pack, so they must not appear here even as empty groups.
  expect(Object.keys(atlases)).toEqual(['test']);
  expect(singles).toMatchObject({ 'test/huge': { width: 1000, height: 600 }, 'bg/sky': { width: 20 } });
  expect(singles['shell/logo']!.file).toMatch(/\.svg$/);
});

// The first picture already fails when its size is read. The second has a size and only fails when
// it is drawn, where the address is put before the message of the library.
test.each([
  ['without a size', { odd: '<svg xmlns="http://www.w3.org/2000/svg"/>' }, /test\/odd needs a width/],
  ['that is broken', { odd: svg(10, 10, '<path d="M0 0') }, /test\/odd: /],
])('a picture %s fails the build with an error that names it', async (_, pictures, message) => {
  await expect(buildPictures({ test: pictures })).rejects.toThrow(message);
});

test('the error for an unknown icon suggests similar names', () => {
  // The wanted text isn't part of the misspelt name, so an error that only repeats the input would
  // not pass.
  expect(() => picture('racoon')).toThrow('raccoon');
});
