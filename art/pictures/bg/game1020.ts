import { landscape, ledge, plants } from '../../draw/landscape';

export default {
  /** Where the journey begins. */
  game1020: landscape('meadow', {
    behind: plants([
      { name: 'house-with-garden', x: 130, y: 520, size: 240 },
      { name: 'deciduous-tree', x: 430, y: 500, size: 200 },
      { name: 'tent', x: 1750, y: 520, size: 220 },
      { name: 'deciduous-tree', x: 2030, y: 500, size: 240 },
    ]),
    shapes: {
      far: [
        [-240, 420],
        [200, 390],
        [700, 440],
        [1260, 400],
        [1780, 440],
        [2160, 400],
      ],
      middle: [
        [-240, 500],
        [240, 520],
        [760, 500],
        [1240, 530],
        [1720, 500],
        [2160, 520],
      ],
      near: ledge,
    },
  }),
};
