/*
 * Adds a sun or moon disc, trees and stones to the evening landscape through its named slots.
 */
import { circle } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/**
 * Entries are x, y and radius. They lie below the near edge, whose lowest points are at y 772: the
 * stone at 836 with radius 44 begins at 792.
 */
const stones = [
  [120, 830, 40],
  [180, 846, 26],
  [1720, 836, 44],
  [1800, 850, 26],
  [1010, 862, 22],
] as const;

export default {
  /** Mountains in the evening, with a path that ends at a cave. */
  game3008: landscape('evening', {
    sky: circle(1560, 190, 86, '#FFF3DA'),
    behind: plants([
      { name: 'evergreen-tree', x: 200, y: 470, size: 190 },
      { name: 'evergreen-tree', x: 330, y: 480, size: 130 },
      { name: 'evergreen-tree', x: 1640, y: 470, size: 200 },
      { name: 'evergreen-tree', x: 1790, y: 480, size: 140 },
    ]),
    shapes: {
      near: [
        [-240, 772],
        [300, 760],
        [960, 770],
        [1600, 758],
        [2160, 772],
      ],
    },
    front: stones.map(([x, y, r]) => circle(x, y, r, '#735A96')).join(''),
  }),
};
