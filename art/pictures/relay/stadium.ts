import { beadOutline, circle, group, line, path, picture, rect, svg } from '../../draw';
import { playerBody } from '../../figures/players';
import { teamOrder, teams } from '../../games/contest';
import { tokens } from '../../tokens';

const { color } = tokens;
/** Additional resolution. The stadium is shown almost twice as large while the keys are hidden. */
const SHARP = 1.6;

const faces = {
  happy: 'M34 36Q42 45 50 36',
  wide: 'M32 35Q42 50 52 35Z',
  small: 'M38 38Q42 41 46 38',
} as const;

/** Returns a spectator: a bead with a face. */
const fan = (fill: string, edge: string, mouth: keyof typeof faces) =>
  path(beadOutline(84, 62), edge, 'transform="translate(0 5)"') +
  path(beadOutline(84, 62), fill) +
  [30, 54].map((x) => circle(x, 26, 4.4, color.ink)).join('') +
  (mouth === 'wide' ? path(faces.wide, '#7A1F2B') : line(faces[mouth], color.ink, 4));

const shirts = [
  ['#9CCB5B', '#6E9C37'],
  ['#FFD97A', '#D9A93B'],
  ['#F7A98F', '#CF7557'],
  ['#C3B2F2', '#8F7BCB'],
  ['#8FCBF5', '#5B9BCB'],
  ['#FDF8F2', '#CDBFA6'],
] as const;
const mouths = ['happy', 'small', 'wide', 'happy', 'wide'] as const;

/** Returns a row of spectators. Copies can be laid side by side. */
const row = (from: number, flags: readonly number[] = []) =>
  svg(
    600 * SHARP,
    74 * SHARP,
    Array.from({ length: 6 }, (_, i) => {
      const [fill, edge] = shirts[(i * 5 + from) % shirts.length]!;
      const waves = flags.includes(i) ? line('M88 40V-6', color.woodEdge, 4) + path('M88 -6L110 2L88 12Z', edge) : '';
      return group(fan(fill, edge, mouths[(i * 2 + from) % mouths.length]!) + waves, 8 + i * 100, 8);
    }).join(''),
    '0 0 600 74',
  );

const squares = (across: number, down: number, size: number) =>
  Array.from({ length: across * down }, (_, i) => {
    const [x, y] = [i % across, Math.floor(i / across)];
    return rect(x * size, y * size, size, size, 0, (x + y) % 2 ? color.ink : '#fff');
  }).join('');

export default {
  ...Object.fromEntries(
    teamOrder.flatMap((team) =>
      (['run-1', 'run-2', 'run-3', 'take', 'cheer'] as const).map((pose) => [
        `${pose}-${team}`,
        playerBody(teams[team], pose, SHARP, 20),
      ]),
    ),
  ),
  'fans-1': row(0, [2]),
  'fans-2': row(3, [0, 4]),
  'fans-3': row(1),
  /** A piece of the finish line. Copies can be laid below each other. */
  finish: svg(64, 64, squares(4, 4, 16)),
  flag: svg(72, 72, picture('chequered-flag'), '0 0 32 32'),
  ...Object.fromEntries(
    teamOrder.map((team) => [
      `pin-${team}`,
      svg(
        76,
        90,
        path('M38 88L22 68H54Z', teams[team].face) + circle(38, 38, 37, teams[team].face) + circle(38, 38, 30, '#fff'),
      ),
    ]),
  ),
  /** An arrow above the player whose turn it is. */
  arrow: svg(
    72,
    84,
    `<g stroke-linejoin="round">${path('M24 8H48V38H66L36 74L6 38H24Z', '#fff', 'stroke="#fff" stroke-width="12"')}` +
      `${path('M24 8H48V38H66L36 74L6 38H24Z', color.gold, `stroke="${color.gold}" stroke-width="4"`)}</g>`,
  ),
  dust: svg(76, 40, circle(58, 22, 15, '#FBD9C8') + circle(30, 27, 10, '#FBD9C8') + circle(10, 22, 6, '#FBD9C8')),
};
