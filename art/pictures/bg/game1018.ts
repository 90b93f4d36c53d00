import { landscape, plants } from '../../landscape';

export default {
  game1018: landscape('meadow', {
    behind: plants([
      { name: 'house-with-garden', x: 300, y: 430, size: 210 },
      { name: 'deciduous-tree', x: 1640, y: 430, size: 230 },
      { name: 'deciduous-tree', x: 1950, y: 430, size: 200 },
    ]),
    shapes: {
      near: [
        [-240, 800],
        [200, 790],
        [960, 806],
        [1740, 790],
        [2160, 800],
      ],
    },
  }),
};
