/*
 * Makes two separate pictures: a meadow with houses and trees, and a fence that can be used as a
 * front layer of its own.
 */
import { path, rect } from '../../draw';
import { front, landscape, ledge, plants } from '../../draw/landscape';

/**
 * The slanted stripes rise from 852 to 808, inside the dark band from 800 to 860. The first starts
 * at -280, left of the backdrop, so that the slant leaves no empty corner at the edge.
 */
const stripes = Array.from({ length: 28 }, (_, i) => path(`M${i * 90 - 280} 852l44 -44h44l-44 44Z`, '#FFC533')).join(
  '',
);

export default {
  game2001: landscape('meadow', {
    behind: plants([
      { name: 'house', x: 130, y: 500, size: 250 },
      { name: 'deciduous-tree', x: 1820, y: 500, size: 260 },
      { name: 'deciduous-tree', x: 2060, y: 490, size: 220 },
    ]),
    shapes: {
      far: [
        [-240, 400],
        [200, 370],
        [700, 420],
        [1260, 380],
        [1780, 420],
        [2160, 380],
      ],
      middle: [
        [-240, 480],
        [240, 500],
        [760, 480],
        [1240, 510],
        [1720, 480],
        [2160, 500],
      ],
      near: ledge,
    },
  }),
  /** The fence of the building site. */
  'game2001-front': front(
    '',
    rect(-240, 800, 2400, 280, 0, '#E0AC72') +
      rect(-240, 800, 2400, 60, 0, '#41506A') +
      stripes +
      rect(-240, 860, 2400, 10, 0, '#C98A4B'),
  ),
};
