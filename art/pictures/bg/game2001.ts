import { landscape, plants } from '../../landscape';

export default {
  game2001: landscape('meadow', {
    behind: plants([
      { name: 'house', x: 240, y: 440, size: 170 },
      { name: 'school', x: 1620, y: 440, size: 230 },
      { name: 'deciduous-tree', x: 1900, y: 440, size: 190 },
    ]),
    shapes: {
      near: [
        [-240, 776],
        [200, 766],
        [960, 778],
        [1740, 766],
        [2160, 776],
      ],
    },
  }),
};
