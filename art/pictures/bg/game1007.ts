/*
 * Adapts the shared sea with sailboats and a sandy near shore, and reuses the sand in a front
 * layer.
 */
import { line } from '../../draw';
import { front, landscape, ledge, plants, strokes } from '../../draw/landscape';

/**
 * Short dashes 80 apart, with heights that wrap within 190: dash 3 is at x 30 and y 860 + 23 =
 * 883. The shells lie on top.
 */
const sand =
  line(Array.from({ length: 30 }, (_, i) => `M${i * 80 - 210} ${860 + ((i * 71) % 190)}h16`).join(''), '#DFC083', 8) +
  plants([
    { name: 'spiral-shell', x: 480, y: 850, size: 70 },
    { name: 'spiral-shell', x: 1440, y: 1060, size: 70 },
  ]);

/**
 * Both entries use the same sand, so its marks are in the same places.
 */
export default {
  game1007: landscape('sea', {
    behind: plants([
      { name: 'sailboat', x: 330, y: 420, size: 170 },
      { name: 'sailboat', x: 1660, y: 390, size: 110 },
    ]),
    shapes: {
      middle: [
        [-240, 520],
        [240, 545],
        [760, 525],
        [1240, 550],
        [1720, 520],
        [2160, 540],
      ],
      near: ledge,
    },
    middle: strokes('#A8D8F2', [
      [80, 620],
      [420, 680],
      [820, 600],
      [1130, 700],
      [1760, 640],
    ]),
    front: sand,
  }),
  'game1007-front': front('#F6E0AE', sand),
};
