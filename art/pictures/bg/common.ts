import { group, rect } from '../../draw';
import { landscape, mild, night, paper, rays } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { coralBright, gold, grapeBright, rightBright, skyBright } = tokens.color;

/** Confetti in the air, for a won round. */
const air = (places: readonly (readonly [x: number, y: number, turn: number, fill: string])[]) =>
  places.map(([x, y, turn, fill]) => group(rect(-22, -11, 44, 22, 8, fill), x, y, 1, turn)).join('');

export default {
  night: night(),
  /** For the app "quarn". */
  'night-plum': night({
    ground: '#2A1230',
    hillFar: '#331739',
    rimFar: '#3D1D43',
    hill: '#3B1B41',
    rim: '#4A2450',
    star: '#7D4F83',
  }),
  paper: paper(),
  rays: rays(960, 520),
  /** Rays around the stars on the left, and around those on a card in the middle. */
  'round-won': rays(
    590,
    420,
    air([
      [212, 241, 20, coralBright],
      [132, 431, -30, skyBright],
      [62, 611, 15, gold],
      [1052, 181, -20, grapeBright],
      [1212, 101, -15, rightBright],
      [1712, 201, 40, skyBright],
      [1862, 520, -50, coralBright],
      [-110, 300, 50, grapeBright],
      [2060, 330, 15, gold],
    ]),
  ),
  'sums-won': rays(
    960,
    230,
    air([
      [322, 161, 20, coralBright],
      [152, 341, -30, skyBright],
      [442, 431, 50, rightBright],
      [1502, 141, -20, grapeBright],
      [1662, 431, 35, coralBright],
      [1782, 261, 70, skyBright],
      [1522, 631, -50, rightBright],
      [82, 571, 15, gold],
      [1842, 571, 40, gold],
      [-120, 250, 50, grapeBright],
      [2050, 200, 15, rightBright],
    ]),
  ),
  'round-lost': mild(),
  /** An empty meadow for pages with their own tiles. Details would be partly hidden behind these. */
  meadow: landscape('meadow'),
};
