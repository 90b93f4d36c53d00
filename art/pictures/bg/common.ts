import { landscape, night, paper, rays } from '../../draw/landscape';

export default {
  night: night(),
  paper: paper(),
  rays: rays(960, 520),
  /** A calm meadow for pages that bring their own things: what stood on it would peek out between their tiles. */
  meadow: landscape('meadow'),
};
