// Pictures for homework, level tests and results.
import { group, land, line, stickerBody, sticker, svg } from '../../draw';
import { lighter, palettes } from '../../draw/landscape';

type Point = readonly [x: number, y: number];

/**
 * The keys become the names of the pictures, such as `kind-flash`, and the values are the names of
 * the stickers.
 */
const kinds = {
  eyes: 'eyes',
  abacus: 'abacus',
  headphone: 'headphone',
  pencil: 'pencil',
  flash: 'high-voltage',
  memory: 'brain',
  table: 'input-numbers',
  game: 'joystick',
} as const;

/** Land whose ends match, so that copies can be laid side by side. */
function strip(points: readonly Point[], fill: string): string {
  // Must equal the width of the picture that uses the strip, or the ends of the copies won't meet.
  const width = 2400;
  const shifted = (by: number) => points.map(([x, y]): Point => [x + by, y]);
  // Repeats the points one width to the left and to the right, so the curve has the same
  // neighbours at both ends. For the grass, the left edge lies between -400 and 200 and the right
  // edge between 2000 and 2600, with the same heights. The points must run from left to right
  // within one width.
  const around = [...shifted(-width), ...points, ...shifted(width)];
  return land(around, fill, lighter(fill));
}

const near = palettes.meadow[3];

export default {
  ...Object.fromEntries(
    Object.entries(kinds).map(([name, icon]) => [`kind-${name}`, sticker(icon, { size: 96, rim: 1.8 })]),
  ),
  stopwatch: sticker('stopwatch', { size: 60, rim: 0.1, shadow: false }),
  teacher: sticker('teacher', { size: 120 }),
  medal: sticker('sports-medal', { size: 120 }),
  moon: sticker('crescent-moon', { size: 80, rim: 1.8 }),
  sun: sticker('sun', { size: 80, rim: 1.8 }),
  crown: sticker('crown', { size: 80, rim: 1.8 }),
  hand: svg(162, 150, group(stickerBody('backhand-index-pointing-up'), 3, 14, 3.875, -18), '-6 -6 162 150'),
  /** Grass in the foreground. */
  grass: svg(
    2400,
    260,
    strip(
      [
        [200, 50],
        [800, 90],
        [1400, 40],
        [2000, 80],
      ],
      near,
    ),
    '0 0 2400 260',
  ),
  'tape-blue': svg(
    232,
    56,
    `<path d="M4 0L229 3L232 12L227 20L232 29L227 38L232 47L227 56L3 53L0 44L5 35L0 26L5 17L0 9Z" fill="#8FCBF5" opacity=".9"/>${line('M18 18H214M18 38H214', '#fff', 5, 'opacity=".45" stroke-dasharray="16 14"')}`,
  ),
};
