import { circle, cloud } from '../../draw';
import { landscape, plants } from '../../landscape';

export default {
  /** A clearing in the evening. */
  clearing: landscape('evening', {
    sky:
      circle(330, 250, 120, '#FFD27A') +
      circle(330, 250, 92, '#FFE9AE') +
      cloud(520, 70, 1, '#FFF3E2', '#F7CFAE') +
      cloud(1380, 110, 1.1, '#FFF3E2', '#F7CFAE') +
      cloud(-190, 90, 0.9, '#FFF3E2', '#F7CFAE') +
      cloud(1940, 60, 0.9, '#FFF3E2', '#F7CFAE'),
    behind: plants([
      { name: 'evergreen-tree', x: -150, y: 440, size: 260 },
      { name: 'deciduous-tree', x: 60, y: 450, size: 230 },
      { name: 'evergreen-tree', x: 1700, y: 440, size: 220 },
      { name: 'deciduous-tree', x: 1870, y: 450, size: 260 },
      { name: 'evergreen-tree', x: 2070, y: 450, size: 280 },
    ]),
    middle: plants([
      { name: 'mushroom', x: 60, y: 760, size: 90 },
      { name: 'mushroom', x: 1840, y: 720, size: 110 },
      { name: 'tulip', x: -120, y: 830, size: 100 },
      { name: 'tulip', x: 2030, y: 840, size: 100 },
    ]),
    shapes: {
      near: [
        [-240, 900],
        [300, 888],
        [960, 904],
        [1620, 888],
        [2160, 900],
      ],
    },
  }),
};
