/*
 * Paints hills with a road that comes in from the right edge and ends at x 600. The road narrows
 * from 130 units at the right to 54 at its end, so anything that should follow it has to fit these
 * coordinates. It belongs to the middle land and is drawn before the plants there, so that they
 * can overlap it.
 */
import { line, path } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/** The road from behind the hills to the gate. */
const road =
  path('M2160 640Q1700 690 1300 730Q980 756 760 752L600 770V824L820 830Q1300 846 2160 770Z', '#F3DFBB') +
  line('M1000 792h70M1240 776h90M1560 752h100M1860 706h110M1420 796h50M1760 750h60', '#E0C595', 8);

/**
 * The trees in `behind` have y values from 470 to 520, between the outlines of the far and the
 * middle hills. If either outline moves, they have to move along.
 */
export default {
  bubbles: landscape('meadow', {
    shapes: {
      far: [
        [-240, 520],
        [200, 470],
        [640, 540],
        [1100, 480],
        [1560, 380],
        [1900, 440],
        [2160, 400],
      ],
      middle: [
        [-240, 640],
        [400, 660],
        [1000, 640],
        [1600, 610],
        [2160, 590],
      ],
      near: [
        [-240, 850],
        [300, 836],
        [900, 862],
        [1500, 842],
        [2160, 856],
      ],
    },
    behind: plants([
      { name: 'evergreen-tree', x: 1300, y: 520, size: 110 },
      { name: 'evergreen-tree', x: 1380, y: 500, size: 130 },
      { name: 'deciduous-tree', x: 1780, y: 470, size: 130 },
      { name: 'evergreen-tree', x: 1960, y: 480, size: 120 },
    ]),
    middle:
      road +
      plants([
        { name: 'deciduous-tree', x: 60, y: 740, size: 230 },
        { name: 'tulip', x: 1180, y: 720, size: 60 },
        { name: 'blossom', x: 1500, y: 690, size: 48 },
        { name: 'sunflower', x: 1840, y: 830, size: 90 },
        { name: 'mushroom', x: 2060, y: 830, size: 74 },
        { name: 'deciduous-tree', x: -150, y: 800, size: 250 },
      ]),
  }),
};
