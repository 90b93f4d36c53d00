/*
 * Draws a snowy landscape with evergreen trees behind and still flakes in the middle layer.
 */
import { circle } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/**
 * Remainders scatter the flakes without random numbers, so the picture stays the same: flake 6
 * lands at (-198, 386).
 */
const flakes = Array.from({ length: 46 }, (_, i) =>
  circle(-220 + ((i * 397) % 2360), 20 + ((i * 211) % 900), 5 + (i % 4) * 2, '#FFFFFF'),
).join('');

export default {
  snow: landscape('snow', {
    behind: plants([
      { name: 'evergreen-tree', x: 90, y: 420, size: 210 },
      { name: 'evergreen-tree', x: 250, y: 430, size: 140 },
      { name: 'evergreen-tree', x: 1700, y: 420, size: 150 },
      { name: 'evergreen-tree', x: 1860, y: 430, size: 220 },
      { name: 'evergreen-tree', x: -140, y: 430, size: 180 },
      { name: 'evergreen-tree', x: 2060, y: 430, size: 170 },
    ]),
    middle: flakes,
  }),
};
