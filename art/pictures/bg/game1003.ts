import { landscape, plants, strokes } from '../../landscape';

export default {
  game1003: landscape('pond', {
    behind: plants([
      { name: 'palm-tree', x: 120, y: 440, size: 230 },
      { name: 'palm-tree', x: 1790, y: 430, size: 250 },
      { name: 'deciduous-tree', x: 2070, y: 420, size: 200 },
    ]),
    shapes: {
      middle: [
        [-240, 560],
        [240, 590],
        [760, 570],
        [1240, 600],
        [1720, 565],
        [2160, 590],
      ],
      near: [
        [-240, 800],
        [200, 786],
        [700, 820],
        [1220, 800],
        [1740, 784],
        [2160, 806],
      ],
    },
    middle: strokes('#C4E8F7', [
      [60, 660],
      [330, 720],
      [1450, 650],
      [1700, 730],
      [1980, 670],
    ]),
  }),
};
