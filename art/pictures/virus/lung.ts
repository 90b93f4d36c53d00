// The lung, which looks like a house made of pink clouds, and its guard with a broom.
import { circle, line, path, rect, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink } = tokens.color;

/** Clouds of the left half, from (60, 330). The right half mirrors it. */
const puffs = [
  [640, 190, 150],
  [470, 180, 170],
  [280, 250, 180],
  [170, 400, 150],
  [190, 560, 160],
  [360, 620, 170],
  [560, 610, 170],
  [720, 500, 150],
  [520, 400, 260],
  [760, 330, 130],
] as const;
/**
 * Mirrors each cloud at x = 900: 640 becomes 1160. `more` widens every circle for the rim, and
 * `down` moves them for the shadow. Without `more`, the halves end at 890 and 910, and the white
 * rim below shows as a seam between them.
 */
const both = (color: string, more: number, down = 0) =>
  puffs
    .flatMap(([x, y, r]) => [circle(x, y + down, r + more, color), circle(1800 - x, y + down, r + more, color)])
    .join('');
/**
 * The branches start at the ends of the two main pipes, (700, 440) and (1100, 440), so they look
 * joined. Drawn 62 wide in white and then 42 wide in pink, the pipes get an edge of 10 pixels.
 */
const pipes =
  'M900 60V330Q900 380 840 400L700 440M900 330Q900 380 960 400L1100 440' +
  'M700 440Q600 470 560 560M700 440Q560 420 440 470M1100 440Q1200 470 1240 560M1100 440Q1240 420 1360 470';

const feathers = (['#F4523F', '#FFC533', '#6DBBF2', '#A9D66B', '#F79ABA'] as const).map((color, i) => {
  // Spreads the feathers from -52 to 52 degrees. The 30 added below tilts the whole fan to the
  // right, like the handle.
  const turn = (i - 2) * 26;
  // The rotation is applied before the move, so each feather turns around its lower end, and all
  // of them meet at (232, 62).
  return `<ellipse cx="0" cy="-46" rx="17" ry="44" fill="${color}" transform="translate(232 62) rotate(${turn + 30})"/>`;
});
/**
 * The handle is a line without an area, so its own width of 12 is added to the stroke. With 22
 * this gives 34, and the rim is 11 wide around the handle, just as around the filled shapes.
 */
const guardShape = (color: string, thick: number) =>
  `<g fill="${color}" stroke="${color}" stroke-width="${thick}" stroke-linejoin="round" stroke-linecap="round">` +
  `<circle cx="120" cy="150" r="84"/><path d="M58 74Q120 30 182 74L188 92H52Z"/>` +
  `<path d="M190 160L232 66" fill="none" stroke-width="${thick + 12}"/><circle cx="246" cy="36" r="48"/></g>`;

/**
 * The lung nearly fills its picture: with a rim of 16 the leftmost cloud begins at x = 4. A rim of
 * more than 20 would be cut off.
 */
export default {
  lung: svg(
    1800,
    860,
    both('#B98AA8', 16, 14) +
      both('#fff', 16) +
      both('#FFBECB', 0) +
      line(pipes, '#fff', 62) +
      line(pipes, '#F79AB0', 42) +
      line('M878 110H922M878 160H922M878 210H922M878 260H922', '#FFBECB', 9),
    '0 -30 1800 860',
  ),
  guard: svg(
    340,
    300,
    `<g transform="translate(0 7)" opacity=".2">${guardShape(ink, 22)}</g>${guardShape('#fff', 22)}` +
      line('M190 160L232 66', '#9A6230', 12) +
      feathers.join('') +
      circle(120, 150, 84, '#BFD9EE') +
      circle(120, 144, 84, '#EAF5FF') +
      path('M58 74Q120 30 182 74L188 92Q120 72 52 92Z', '#2270B5') +
      path('M52 92Q120 72 188 92Q186 104 178 104Q120 88 62 104Q54 104 52 92Z', '#1B3350') +
      rect(112, 48, 16, 32, 3, '#fff') +
      rect(104, 56, 32, 16, 3, '#fff') +
      circle(92, 138, 11, ink) +
      circle(148, 138, 11, ink) +
      circle(96, 134, 4, '#fff') +
      circle(152, 134, 4, '#fff') +
      path('M98 164H142Q140 188 120 188T98 164Z', '#8E2418') +
      `<ellipse cx="72" cy="164" rx="12" ry="8" fill="#FF9E70" opacity=".6"/><ellipse cx="168" cy="164" rx="12" ry="8" fill="#FF9E70" opacity=".6"/>` +
      circle(188, 164, 17, '#EAF5FF') +
      circle(46, 186, 17, '#EAF5FF'),
    '0 -40 340 300',
  ),
  dust: svg(
    130,
    110,
    circle(44, 62, 34, '#C9B6DE') +
      circle(84, 44, 30, '#D9CBE9') +
      circle(92, 76, 26, '#C9B6DE') +
      circle(48, 36, 22, '#D9CBE9'),
  ),
};
