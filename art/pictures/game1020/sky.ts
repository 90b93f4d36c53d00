/*
 * Builds the pictures of a balloon ride: six balloons, a basket, the hedgehog, the things it
 * passes and the scenery. `balloon` takes an index and looks up a colour and its shade. The table
 * `others` gives each sticker its key, its icon and sometimes a size; a row without one gets 180.
 */
import { cloud, group, line, path, plain, rect, sticker, stickerBody, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/**
 * The length of this list sets the number of balloons, and `shades` needs an entry at each index.
 */
const colours = ['#F4523F', '#FFC533', '#2196F3', '#3FA35A', '#B9A6F2', '#FF9A3D'];
const shades = ['#C42A1B', '#D9A21C', '#1769B5', '#2C7A41', '#8B74CF', '#D9731A'];
/**
 * A closed outline, so more path data can follow it: the balloon appends its knot to this text and
 * fills both in one go.
 */
const skin = 'M64 10Q118 12 118 68Q116 122 64 142Q12 122 10 68Q10 12 64 10Z';
/** A balloon with a long string, which ends in the middle of the lower edge. */
const balloon = (i: number) =>
  svg(
    128,
    330,
    line('M64 150Q58 230 64 328', '#4F6178', 4) +
      path(skin, '#fff', 'stroke="#fff" stroke-width="14"') +
      path(`${skin}M54 140h20l6 16H48Z`, colours[i]!) +
      path('M64 142Q116 122 118 68Q118 40 104 26Q112 90 64 142Z', shades[i]!) +
      path('M30 62Q30 36 52 30', 'none', 'stroke="#fff" stroke-width="10" stroke-linecap="round" opacity=".75"'),
  );
/**
 * Short dashes in rows 24 apart. Odd rows move by 13, half of the 26-unit step, like bricks in a
 * wall: row 0 starts at x = 22 and row 1 at x = 35.
 */
const weave = Array.from({ length: 4 }, (_, row) =>
  Array.from({ length: 8 }, (_, i) => `M${22 + i * 26 + (row % 2) * 13} ${50 + row * 24}h14`).join(''),
).join('');

/** Animals and things that the hedgehog passes. */
const others: [name: string, picture: string, size?: number][] = [
  ['bird', 'bird'],
  ['kite', 'kite'],
  ['owl', 'owl'],
  ['airplane', 'small-airplane', 200],
  ['parachute', 'parachute', 200],
  ['rocket', 'rocket', 200],
  ['satellite', 'satellite'],
  ['planet', 'ringed-planet', 220],
  ['saucer', 'flying-saucer', 210],
  ['comet', 'comet'],
];

/**
 * In `sheep` the cloud is painted after the animal, so it covers the lower part and the sheep
 * seems to lie in it.
 */
export default {
  ...Object.fromEntries(colours.map((_, i) => [`balloon-${i + 1}`, balloon(i)])),
  basket: svg(
    250,
    160,
    path(
      'M14 26H236L212 144Q210 156 196 156H54Q40 156 38 144Z',
      '#fff',
      'stroke="#fff" stroke-width="14" stroke-linejoin="round"',
    ) +
      path('M14 26H236L212 144Q210 156 196 156H54Q40 156 38 144Z', '#C98A4B') +
      line(weave, '#9A6230', 9) +
      rect(6, 10, 238, 30, 15, '#E0AC72') +
      line('M26 20H120', '#F5DFB8', 7),
  ),
  ...feeling('hedgehog', 'hedgehog', { size: 200 }),
  moon: sticker('full-moon-face', { size: 560, rim: 1 }),
  /** A sleeping sheep on a cloud. */
  sheep: svg(300, 230, group(stickerBody('ewe'), 66, 10, 5.2) + cloud(6, 110, 1.45)),
  star: sticker('star', { size: 90 }),
  house: plain('house-with-garden', 240),
  tree: plain('deciduous-tree', 220),
  tent: plain('tent', 220),
  ...Object.fromEntries(others.map(([name, picture, size = 180]) => [name, sticker(picture, { size })])),
};
