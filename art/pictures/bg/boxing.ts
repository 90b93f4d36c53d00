/*
 * Paints a beach whose sand takes up the lower part of the picture, with a narrow sea and a small
 * sailboat behind it.
 */
import { circle, line, rect } from '../../draw';
import { landscape, palettes, plants, strokes } from '../../draw/landscape';

const [, shallow] = palettes.sea;
const crumbs = Array.from({ length: 46 }, (_, i) => {
  // The sand's outline is never lower than 648, so crumbs from y 690 on always lie on it. Crumb 2
  // gets x 574 and y 690 + 422 % 370 = 742.
  const [x, y] = [-220 + ((i * 397) % 2360), 690 + ((i * 211) % 370)];
  return i % 3 ? circle(x, y, 4 + (i % 3), '#E5CC8F') : line(`M${x} ${y}q22 -9 44 0t44 0`, '#E9D39B', 7);
}).join('');

export default {
  /** A beach with much sand and a distant sea. */
  boxing: landscape('sea', {
    shapes: {
      far: [
        [-240, 420],
        [2160, 420],
      ],
      middle: [
        [-240, 480],
        [500, 472],
        [1300, 484],
        [2160, 476],
      ],
      near: [
        [-240, 640],
        [300, 616],
        [900, 648],
        [1500, 610],
        [2160, 640],
      ],
    },
    middle:
      strokes(shallow, [
        [60, 530],
        [700, 560],
        [1240, 530],
        [1700, 570],
      ]) + plants([{ name: 'sailboat', x: 1500, y: 500, size: 110 }]),
    front: rect(-240, 1070, 2400, 10, 0, '#F6E0AE') + crumbs,
  }),
};
