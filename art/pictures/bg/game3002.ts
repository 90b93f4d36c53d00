/*
 * Sets trees behind a meadow with a nearly flat near edge, and lays grass over the ground in
 * front.
 */
import { line } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/**
 * After the first blade, m4 24 brings the pen back to the ground for the second. For i = 3, 291 %
 * 200 is 91, so the tuft stands at (-14, 941).
 */
const grass = Array.from(
  { length: 34 },
  (_, i) => `M${i * 72 - 230} ${850 + ((i * 97) % 200)}q4 -20 12 -24m4 24q0 -16 10 -18`,
).join('');

export default {
  /** A clearing where bees live. */
  game3002: landscape('meadow', {
    behind: plants([
      { name: 'deciduous-tree', x: -90, y: 470, size: 220 },
      { name: 'evergreen-tree', x: 80, y: 450, size: 170 },
      { name: 'evergreen-tree', x: 1560, y: 450, size: 190 },
      { name: 'deciduous-tree', x: 1800, y: 470, size: 230 },
      { name: 'evergreen-tree', x: 2050, y: 450, size: 180 },
    ]),
    shapes: {
      near: [
        [-240, 760],
        [300, 748],
        [960, 764],
        [1600, 746],
        [2160, 762],
      ],
    },
    front: line(grass, '#6FB04E', 7),
  }),
};
