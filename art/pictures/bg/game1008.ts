import { landscape, plants } from '../../landscape';

export default {
  /** A dry meadow: everybody is thirsty. */
  game1008: landscape('evening', {
    behind: plants([
      { name: 'cactus', x: 300, y: 440, size: 150 },
      { name: 'cactus', x: 1640, y: 430, size: 190 },
      { name: 'sun-with-face', x: 1700, y: 260, size: 150 },
    ]),
    shapes: {
      near: [
        [-240, 780],
        [200, 766],
        [700, 796],
        [1220, 776],
        [1740, 766],
        [2160, 786],
      ],
    },
  }),
};
