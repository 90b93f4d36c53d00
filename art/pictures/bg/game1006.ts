/*
 * Adapts the shared meadow with a house, a fence and flowers, and reuses the grass in a front
 * layer.
 */
import { group, line, picture, rect } from '../../draw';
import { front, landscape, ledge, plants } from '../../draw/landscape';

/**
 * Each picket is drawn twice. The darker copy is 6 wider and 6 lower, which leaves a shadow on the
 * right and below.
 */
const fence = Array.from(
  { length: 26 },
  (_, i) => rect(i * 96 - 240, 510, 56, 190, 22, '#E8D9BC') + rect(i * 96 - 240, 504, 50, 190, 22, '#FFF6E4'),
).join('');
/**
 * Tufts 62 apart with scattered heights: tuft 5 is at x 80 and y 868 + 35 = 903.
 */
const grass = line(
  Array.from({ length: 40 }, (_, i) => `M${i * 62 - 230} ${868 + ((i * 37) % 150)}l10 -24l10 24`).join(''),
  '#6FB24F',
  7,
);

/**
 * The rail comes before the fence, so the pickets cover it.
 */
export default {
  game1006: landscape('meadow', {
    behind: group(picture('house-with-garden'), 60, 190, 11),
    middle:
      rect(-240, 560, 2400, 24, 0, '#D9C9A8') +
      fence +
      plants([
        { name: 'tulip', x: 110, y: 800, size: 150 },
        { name: 'tulip', x: 230, y: 812, size: 120 },
        { name: 'tulip', x: 1640, y: 806, size: 140 },
        { name: 'mushroom', x: 1790, y: 810, size: 120 },
        { name: 'tulip', x: 2000, y: 806, size: 150 },
      ]),
    shapes: { near: ledge },
    front: grass,
  }),
  'game1006-front': front('#8CCB68', grass),
};
