/*
 * Builds a meadow with tufts of grass, shading palms at the sides and a basket at the left. The
 * grass comes first in the middle layer, so the plants and the basket cover it.
 */
import { group, line, picture } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

const blades = Array.from({ length: 34 }, (_, i) => {
  // The remainders spread the tufts without randomness, within y 470 to 1029. Tuft 1 stands at
  // (211, 643), and its middle blade rises 26 from there.
  const [x, y] = [-220 + ((i * 431) % 2360), 470 + ((i * 173) % 560)];
  return `M${x} ${y}l-8 -20M${x + 8} ${y}V${y - 26}M${x + 16} ${y}l8 -20`;
}).join('');

export default {
  /** A meadow with space for a picnic cloth in the middle, and shade at the side. */
  picnic: landscape('meadow', {
    shapes: {
      far: [
        [-240, 250],
        [300, 205],
        [900, 250],
        [1500, 210],
        [2160, 245],
      ],
      middle: [
        [-240, 330],
        [400, 350],
        [1000, 325],
        [1600, 350],
        [2160, 330],
      ],
      near: [
        [-240, 1090],
        [960, 1090],
        [2160, 1090],
      ],
    },
    middle:
      line(blades, '#93C873', 6) +
      plants([
        { name: 'palm-tree', x: 60, y: 640, size: 430 },
        { name: 'palm-tree', x: 1960, y: 560, size: 330 },
        { name: 'tulip', x: -140, y: 900, size: 110 },
        { name: 'sunflower', x: 2070, y: 960, size: 130 },
        { name: 'tulip', x: 1740, y: 700, size: 100 },
      ]) +
      group(picture('basket'), 20, 880, 4.6),
  }),
};
