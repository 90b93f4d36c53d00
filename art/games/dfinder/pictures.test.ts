/*
 * Renders a scene once as the left picture and once more per listed difference, then compares the
 * raw pixels. The number of variants in the scene must match the list, a change must be big enough
 * to notice, and it must stay inside its listed rectangle, because `patches` cuts out just that
 * rectangle. Moving or resizing a varied thing in a scene can therefore call for new numbers in
 * `differences`.
 */
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { countShown, whole } from './pictures';
import { differences, PICTURE } from '.';

const { width } = PICTURE;
/**
 * Without alpha there are three bytes per pixel, which the steps of 3 in `compare` rely on.
 */
const drawn = (set: number, patch?: number, shows = 0) =>
  sharp(Buffer.from(whole(set, (one) => (one === patch ? shows : 0))))
    .removeAlpha()
    .raw()
    .toBuffer();

/**
 * Returns the number of pixels that differ clearly, and the number of different pixels outside the area of the
 * difference.
 */
async function compare(set: number, left: Buffer, one: (typeof differences)[number][number]) {
  const right = await drawn(set, one.patch, one.shows);
  let [strong, outside] = [0, 0];
  for (let i = 0; i < left.length; i += 3) {
    const [red, green, blue] = [0, 1, 2].map((at) => Math.abs(left[i + at]! - right[i + at]!)) as [
      number,
      number,
      number,
    ];
    if (!red && !green && !blue) continue;
    // Pixels lie row by row, so with i = 3 * (width + 2) this gives x = 2 and y = 1.
    const [x, y] = [(i / 3) % width, Math.floor(i / 3 / width)];
    if (x < one.x || y < one.y || x >= one.x + one.width || y >= one.y + one.height) outside++;
    if (Math.max(red, green, blue) > 48) strong++;
  }
  return { strong, outside };
}

test.each(differences.map((all, i) => [i + 1, all] as const))(
  'picture %i: each difference can be seen, and nothing else differs',
  async (set, all) => {
    const left = await drawn(set);
    const shown = (patch: number) => all.filter((one) => one.patch === patch).length;
    // Catches a variant that was added on one side only. A listed patch that the scene doesn't use
    // passes here, but fails below with 0 strong pixels.
    expect([...countShown(set)].filter(([patch, count]) => shown(patch) !== count)).toEqual([]);
    const found = await Promise.all(
      all.map(async (one) => [`${one.patch}-${one.shows}`, await compare(set, left, one)] as const),
    );
    expect(found.filter(([, { outside }]) => outside)).toEqual([]);
    // 900 pixels are 30 x 30, which is 3 mm on a phone.
    expect(found.filter(([, { strong }]) => strong < 900)).toEqual([]);
  },
);
