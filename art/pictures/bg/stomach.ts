/*
 * Draws a pond with a swan and a lotus, framed by two large trees in front and a string of
 * coloured flags across the top. The curve of the string and the heights of the flags are computed
 * separately and have to match.
 */
import { group, line, path, picture } from '../../draw';
import { landscape, plants, strokes } from '../../draw/landscape';

/** Flags on a string between the trees. */
const flagged = Array.from({ length: 13 }, (_, i) => {
  const x = 60 + i * 150;
  // Follows the curve of the string in flags, 4 lower: at x 960 the string is at 371 and the flag
  // at 375. A change to the string needs the same change here.
  const y = 300 + Math.round(75 * (1 - ((x - 960) / 1000) ** 2));
  return path(`M${x - 26} ${y}H${x + 26}L${x} ${y + 54}Z`, ['#F4745F', '#FFC533', '#5B7FD6', '#6DBB4B'][i % 4]!);
}).join('');

const flags = line('M-40 296Q960 446 1960 296', '#9A6230', 6) + flagged;

export default {
  stomach: landscape('pond', {
    shapes: {
      far: [
        [-240, 430],
        [200, 380],
        [700, 440],
        [1200, 390],
        [1700, 430],
        [2160, 380],
      ],
      middle: [
        [-240, 520],
        [600, 506],
        [1300, 526],
        [2160, 508],
      ],
      near: [
        [-240, 660],
        [300, 640],
        [900, 672],
        [1500, 644],
        [2160, 666],
      ],
    },
    middle:
      strokes('#C4E8F7', [
        [60, 590],
        [760, 570],
        [1320, 600],
        [1880, 580],
      ]) +
      group(picture('swan'), 1010, 500, 2.6) +
      group(picture('lotus'), 760, 580, 2),
    front:
      flags +
      plants([
        { name: 'deciduous-tree', x: -60, y: 740, size: 480 },
        { name: 'deciduous-tree', x: 1980, y: 740, size: 480 },
        { name: 'tulip', x: 260, y: 700, size: 70 },
        { name: 'basket', x: 1640, y: 740, size: 150 },
        { name: 'blossom', x: 1760, y: 720, size: 56 },
      ]),
  }),
};
