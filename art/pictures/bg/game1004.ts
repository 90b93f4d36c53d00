/*
 * Adapts the shared pond landscape with a low, distant shore, trees behind it, and reeds and
 * animals in front.
 */
import { group, line, picture, rect } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/**
 * The brown heads are drawn after the stems and cover their upper ends. The stems start about 200
 * below y, so a reed at y 800 is rooted near 1000.
 */
const reed = (x: number, y: number, scale: number) =>
  group(
    line(
      'M0 200Q10 80 0 -40M70 210Q60 130 74 40M0 200Q-40 120 -70 90M10 200Q50 130 90 100M70 210Q110 150 130 140',
      '#4FA53D',
      11,
    ) +
      rect(-16, -110, 32, 96, 16, '#8C5530') +
      rect(60, -26, 30, 84, 15, '#8C5530'),
    x,
    y,
    scale,
  );

/**
 * The reeds stand near the sides, and the duck and the turtle are drawn after them.
 */
export default {
  game1004: landscape('pond', {
    behind: plants([
      { name: 'evergreen-tree', x: 120, y: 330, size: 150 },
      { name: 'deciduous-tree', x: 1500, y: 330, size: 170 },
      { name: 'deciduous-tree', x: 1790, y: 340, size: 210 },
      { name: 'evergreen-tree', x: 2060, y: 330, size: 170 },
    ]),
    shapes: {
      middle: [
        [-240, 330],
        [240, 346],
        [760, 330],
        [1240, 350],
        [1720, 332],
        [2160, 346],
      ],
    },
    front:
      reed(40, 800, 1) +
      reed(1800, 790, 1.1) +
      reed(-170, 780, 1.1) +
      reed(2070, 800, 1) +
      group(picture('duck'), 440, 850, 4.2) +
      group(picture('turtle'), 1330, 890, 3.8),
  }),
};
