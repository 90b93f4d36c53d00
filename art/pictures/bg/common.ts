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
};
