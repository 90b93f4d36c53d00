/*
 * Draws the pictures of the mountain game as SVG text: number cells in three states, the mountain
 * with its trail, two goats, a pair of letters and a cloud. The trail is computed from the points
 * that the game exports as `climb`, so a change there moves the painted path too. Everything is
 * built once, when the module loads, and the default export gives each result its name.
 */
import { climb } from '../../games/schulte';
import { cloud, group, line, path, picture, stickerBody, sticker, svg, text, tile } from '../../draw';
import { tokens } from '../../tokens';

const { sky, skyBright } = tokens.color;
/**
 * A larger `sink` goes with a cell that is held down. The pressed and disabled cells both use 8 of
 * the 12 units of depth.
 */
const cell = (face: string, edge: string, sink = 0) =>
  tile({ width: 192, height: 192, radius: 34, face, edge, border: face, depth: 12, sink });

/**
 * Joins the points into one path: (10, 20) and (30, 40) become `M10 20L30 40`. Their coordinates
 * must fit the 480 by 880 picture.
 */
const trail = `M${climb.map(({ x, y }) => `${x} ${y}`).join('L')}`;
const lower = (d: string, by: number) => `<g transform="translate(0 ${by})">${d}</g>`;

/**
 * Later shapes cover earlier ones: rock, its shaded right side, cracks, trail, snow cap, ground.
 * The trail is drawn twice, first dark and 12 units lower, which gives it an edge. The shaded side
 * repeats the right edge of the rock from `H476` on, so both must change together.
 */
const rock =
  path(
    'M118 200L96 330L72 360L64 520L40 545L34 690L16 730L4 880H476L464 760L452 700L436 560L420 520L402 400L384 330L362 200Z',
    '#8EA6C4',
  ) +
  path(
    'M300 200L322 330L300 420L340 560L318 690L372 880H476L464 760L452 700L436 560L420 520L402 400L384 330L362 200Z',
    '#768FB0',
  ) +
  path(
    'M150 250l40 60l-30 50M210 420l-30 70l36 40M130 620l46 40l-20 60M260 690l-30 60l30 50',
    'none',
    'stroke="#768FB0" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"',
  ) +
  lower(line(trail, '#5F7897', 24), 12) +
  line(trail, '#E3EDF8', 24) +
  path(
    'M104 196Q104 168 136 166H344Q376 168 376 196L366 250Q344 270 330 238Q312 216 296 250Q276 292 252 244Q236 218 214 248Q192 280 174 240Q156 216 140 252Q122 274 112 240Z',
    '#fff',
  ) +
  path('M0 880Q6 856 60 866T200 862T360 866T480 880Z', '#F4FAFF');

/** The goat as a grandmother, with small round glasses and a long scarf that she is knitting. */
const granny =
  `<g>${picture('goat')}` +
  '<path d="M14 15.5H26Q28 15.5 28 18V23Q25 25 22 23.4T16 23.6Q13.6 24 13.6 21Z" fill="#F4523F"/>' +
  '<path d="M14 18.4H28M13.8 21H28" fill="none" stroke="#FFE28F" stroke-width="1.1"/>' +
  '<circle cx="5.4" cy="9.9" r="2.3" fill="#E3F4FF" stroke="#5B3A24" stroke-width=".8"/><path d="M7.6 9.4L11 8.6" fill="none" stroke="#5B3A24" stroke-width=".8"/>' +
  `<circle cx="5.2" cy="9.9" r=".9" fill="#1B3350"/>${group(picture('yarn'), -3.4, 18, 0.42)}</g>`;

export default {
  'cell-normal': cell(sky, '#174E80'),
  'cell-pressed': cell(skyBright, '#174E80', 8),
  'cell-disabled': cell('#D5E1ED', '#B4C6D8', 8),
  mountain: svg(480, 880, rock),
  goat: sticker('goat', { size: 112 }),
  granny: svg(190, 180, stickerBody(granny, { rim: 1.7 }), '-6.4 -2 39 37'),
  letters: svg(64, 64, text('A', 18, 30, 46, '#C4502A') + text('B', 46, 36, 46, sky)),
  cloud: svg(300, 170, cloud(8, 8, 1.45)),
};
