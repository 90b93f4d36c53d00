/*
 * Adapts the shared sea with its own colors, a sun, gulls and waves, and reuses the near waves in
 * a front layer.
 */
import { line } from '../../draw';
import { front, landscape, ledge, plants, strokes } from '../../draw/landscape';

/**
 * Used in both pictures, so the waves match.
 */
const swell = strokes('#7FC0E6', [
  [-180, 900],
  [360, 1040],
  [820, 880],
  [1330, 1040],
  [1900, 900],
]);

/**
 * Three birds, each made of two arcs.
 */
const gulls = line(
  'M1180 300q24 -26 44 0q20 -26 44 0M1330 250q16 -18 30 0q14 -18 30 0M640 330q18 -20 34 0q16 -20 34 0',
  '#fff',
  9,
);

/**
 * The front layer's color repeats the last of the four colors here, so change both together.
 */
export default {
  /** The open sea. */
  game1012: landscape('sea', {
    colors: ['#D5EEFA', '#9AD3EF', '#5FB2E0', '#3A8FC9'],
    behind: plants([{ name: 'sun', x: 300, y: 440, size: 200 }]) + gulls,
    shapes: {
      far: [
        [-240, 430],
        [480, 420],
        [1260, 434],
        [2160, 422],
      ],
      middle: [
        [-240, 590],
        [100, 614],
        [420, 590],
        [760, 616],
        [1100, 592],
        [1440, 618],
        [1800, 592],
        [2160, 612],
      ],
      near: ledge,
    },
    middle: strokes('#A8DBF4', [
      [80, 680],
      [420, 720],
      [900, 680],
      [1300, 730],
      [1760, 690],
    ]),
    front: swell,
  }),
  'game1012-front': front('#3A8FC9', swell),
};
