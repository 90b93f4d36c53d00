import { cloud } from '../../draw';
import { landscape, night, paper, plants, rays, type Plant } from '../../draw/landscape';

const tree = (name: string, x: number, y: number, size: number): Plant => ({ name, x, y, size });

export default {
  night: night(),
  paper: paper(),
  rays: rays(960, 520),
  /** A calm meadow for pages that bring their own things. */
  meadow: landscape('meadow', {
    // At the left and at the bottom the pages have their tiles: what stands there would peek out behind them.
    behind: plants([
      tree('evergreen-tree', 1640, 400, 150),
      tree('deciduous-tree', 1810, 430, 180),
      tree('deciduous-tree', 2060, 410, 150),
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
