/*
 * Exports numbered animal stickers and lollipops, alone or in a row. The single lollipop and the
 * rows use the same turned drawing and view box.
 */
import { sticker, stickerBody, svg } from '../../draw';

/**
 * The order gives the keys: the rabbit is friend-1 and the cat friend-8.
 */
const heads = ['rabbit-face', 'fox', 'panda', 'bear', 'koala', 'pig-face', 'frog', 'cat-face'] as const;

/**
 * The factor 1.58 follows the view box, 39.6 / 25.
 */
const sweet = (size: number) =>
  svg(
    size,
    size * 1.58,
    `<g transform="rotate(45 12 12)">${stickerBody('lollipop', { rim: 1.8 })}</g>`,
    '-0.5 -0.5 25 39.6',
  );

/**
 * Lollipops in a row start 46 apart but are 74 wide, so neighbours overlap by 28. With three, the
 * last runs from 92 to 166 in a width of 188.
 */
export default {
  ...Object.fromEntries(heads.map((name, i) => [`friend-${i + 1}`, sticker(name, { size: 84, rim: 1.8 })])),
  /** The lollipop that each animal wants. */
  sweet: sweet(46),
  monkey: sticker('monkey-face', { size: 200, rim: 1.6 }),
  /** One, two or three lollipops for the difficulty. */
  'table-1': sweet(74),
  ...Object.fromEntries(
    [2, 3].map((count) => [
      `table-${count}`,
      svg(
        50 + count * 46,
        118,
        Array.from(
          { length: count },
          (_, i) =>
            `<svg x="${i * 46}" y="0" width="74" height="117" viewBox="-0.5 -0.5 25 39.6" overflow="visible"><g transform="rotate(45 12 12)">${stickerBody('lollipop', { rim: 1.8 })}</g></svg>`,
        ).join(''),
      ),
    ]),
  ),
};
