import { cloud } from '../../draw';
import { landscape, night, paper, plants, rays, type Plant } from '../../landscape';

const tree = (name: string, x: number, y: number, size: number): Plant => ({ name, x, y, size });

export default {
  night: night(),
  paper: paper(),
  rays: rays(960, 520),
  /** A calm meadow for pages that bring their own things. */
  meadow: landscape('meadow', {
    behind: plants([
      tree('deciduous-tree', 130, 420, 170),
      tree('evergreen-tree', -70, 410, 150),
      tree('evergreen-tree', 1640, 400, 150),
      tree('deciduous-tree', 1810, 430, 180),
      tree('deciduous-tree', 2060, 410, 150),
    ]),
    front: plants([
      tree('tulip', 70, 1030, 90),
      tree('mushroom', 190, 1050, 70),
      tree('sunflower', 1840, 1030, 110),
      tree('tulip', 1700, 1050, 80),
      tree('sunflower', -130, 1020, 110),
      tree('tulip', 2050, 1040, 80),
    ]),
  }),
  pond: landscape('pond', {
    behind: plants([
      tree('evergreen-tree', 130, 330, 140),
      tree('deciduous-tree', 1500, 340, 150),
      tree('deciduous-tree', 2030, 330, 140),
    ]),
  }),
  evening: landscape('evening', {
    sky:
      cloud(240, 90, 1, '#FFF2E2', '#FFD3AE') +
      cloud(1380, 60, 1.1, '#FFF2E2', '#FFD3AE') +
      cloud(1900, 150, 0.8, '#FFF2E2', '#FFD3AE'),
  }),
};
