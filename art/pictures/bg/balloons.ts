/*
 * Paints a wide meadow with a windmill, trees and a house under a cloudy sky. The nearest land
 * starts at y 1100, below the picture's edge at 1080, so the middle land serves as the foreground
 * and carries the grass and flowers. The windmill is drawn with its foot at the origin and then
 * moved into place, and its four sails are one shape turned in steps of 90 degrees around the hub.
 */
import { circle, cloud, group, line, path, rect } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/**
 * The tufts are joined to one path of three strokes each, so a single `line` call draws them all.
 * Tuft 6 starts at x -220 + 2586 % 2360 = 6 and y 850 + 402 % 190 = 872.
 */
const blades = Array.from({ length: 30 }, (_, i) => {
  const [x, y] = [-220 + ((i * 431) % 2360), 850 + ((i * 67) % 190)];
  return `M${x} ${y}l-7 -17M${x + 7} ${y}V${y - 22}M${x + 14} ${y}l7 -17`;
}).join('');
/**
 * Other multipliers than for the grass keep the flowers from following the tufts.
 */
const blossoms = Array.from({ length: 26 }, (_, i) => {
  const [x, y] = [-200 + ((i * 557) % 2330), 830 + ((i * 89) % 220)];
  return circle(x, y, 8, ['#fff', '#FFC533', '#FF9A9A'][i % 3]!);
}).join('');

/** A windmill. */
const mill =
  path('M-34 0L-22 -130H22L34 0Z', '#fff') +
  path('M-30 -128Q0 -186 30 -128Z', '#C4502A') +
  rect(-11, -38, 22, 38, 11, '#9A6230') +
  [20, 110, 200, 290]
    .map((turn) => group(line('M0 0V-96', '#9A6230', 6) + rect(4, -94, 24, 68, 4, '#F3DFBB'), 0, -134, 1, turn))
    .join('') +
  circle(0, -134, 9, '#9A6230');

/** The meadow where balloons take off. It is low, so that there is enough sky for both. */
export default {
  balloons: landscape('meadow', {
    sky:
      '<circle cx="300" cy="250" r="76" fill="#FFE28F"/>' +
      cloud(30, 420, 1.1) +
      cloud(640, 250, 1.2) +
      cloud(980, 480, 0.9) +
      cloud(1500, 190, 1.1) +
      cloud(-200, 200, 0.9) +
      cloud(1880, 380, 0.9),
    shapes: {
      far: [
        [-240, 700],
        [150, 640],
        [560, 700],
        [960, 650],
        [1400, 690],
        [1800, 630],
        [2160, 690],
      ],
      middle: [
        [-240, 790],
        [300, 770],
        [900, 795],
        [1500, 765],
        [2160, 790],
      ],
      near: [
        [-240, 1100],
        [960, 1100],
        [2160, 1100],
      ],
    },
    behind:
      group(mill, 560, 772) +
      plants([
        { name: 'deciduous-tree', x: 60, y: 770, size: 130 },
        { name: 'deciduous-tree', x: 160, y: 782, size: 100 },
        { name: 'house-with-garden', x: 930, y: 790, size: 130 },
        { name: 'evergreen-tree', x: 1040, y: 790, size: 120 },
        { name: 'deciduous-tree', x: 1500, y: 780, size: 150 },
        { name: 'evergreen-tree', x: 1960, y: 780, size: 150 },
      ]),
    middle: line(blades, '#93C873', 6) + blossoms,
  }),
};
