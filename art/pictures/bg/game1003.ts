/*
 * Adapts the shared pond landscape with trees, its own outlines for the middle and near land, and
 * light strokes on the water.
 */
import { landscape, ledge, plants, strokes } from '../../draw/landscape';

/**
 * The strokes start at y 560, below the lowest point of the middle outline at 540, so keep them
 * lower if that outline moves.
 */
export default {
  /** A river with a bank for the animals. */
  game1003: landscape('pond', {
    behind: plants([
      { name: 'palm-tree', x: 60, y: 500, size: 300 },
      { name: 'palm-tree', x: 330, y: 480, size: 190 },
      { name: 'palm-tree', x: 1830, y: 490, size: 320 },
      { name: 'deciduous-tree', x: 2080, y: 470, size: 260 },
    ]),
    shapes: {
      middle: [
        [-240, 500],
        [240, 530],
        [760, 510],
        [1240, 540],
        [1720, 505],
        [2160, 530],
      ],
      near: ledge,
    },
    middle: strokes('#C4E8F7', [
      [60, 610],
      [640, 640],
      [1480, 600],
      [1700, 700],
      [1980, 640],
      [560, 560],
    ]),
  }),
};
