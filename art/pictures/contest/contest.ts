import { bead, group, picture, plain, rect, svg } from '../../draw';
import { away, disc, flag, freeSeat, playerBody, seat, stair } from '../../players';
import { teamOrder, teams, titleColors } from '../../teams';
import { tokens } from '../../tokens';

const { color, night } = tokens;
const discs = ['#CBE6FB', '#FFD9C7', '#D9F4E8', '#FFE9A8', '#EAE5FA'];
/** A line of the ranking, to be stretched: 34 all round. */
const row = (fill: string, border = '') =>
  svg(88, 88, rect(border ? 3 : 0, border ? 3 : 0, border ? 82 : 88, border ? 82 : 88, 30, fill, border));

export default {
  ...Object.fromEntries(discs.map((fill, i) => [`disc-${i}`, disc(fill)])),
  ...Object.fromEntries(
    titleColors.map((fill, i) => [
      `title-${i}`,
      svg(206, 42, `<path d="M0 42V34A34 34 0 0 1 34 0H172A34 34 0 0 1 206 34V42Z" fill="${fill}"/>`),
    ]),
  ),
  ...Object.fromEntries(
    teamOrder.flatMap((team) => {
      const { face, edge, text } = teams[team];
      return [
        [`flag-${team}`, flag(team)],
        [`seat-${team}`, seat(edge)],
        [`free-${team}`, freeSeat(face)],
        [`strip-${team}`, svg(356, 59, rect(0, 5, 356, 54, 27, edge) + rect(0, 0, 356, 54, 27, text))],
        [`name-${team}`, svg(120, 93, rect(0, 9, 120, 84, 28, edge) + rect(0, 0, 120, 84, 28, face))],
        [`mark-${team}`, svg(8, 40, rect(0, 0, 8, 40, 4, face))],
        [`cheer-${team}`, playerBody(teams[team], 'cheer')],
        [`wave-${team}`, playerBody(teams[team], 'wave')],
      ];
    }),
  ),
  'disc-white': disc('#fff'),
  /** Between two teams. */
  versus: svg(300, 158, bead(300, 158, 'white', { light: false }) + group(picture('high-voltage'), 98, 18, 3.2)),
  seat: seat(color.paperEdge),
  'seat-own': seat(color.goldEdge, color.gold),
  free: freeSeat(color.wood),
  away: away(),
  /** Players without a picture, and those that the room brings itself. */
  child: plain('child', 100),
  robot: plain('robot', 100),
  row: row(night.panel),
  'row-own': row('#FFF6DC', `stroke="${color.gold}" stroke-width="6"`),
  'row-paper': row(color.paper),
  'row-paper-own': row('#FFF6DC', `stroke="${color.gold}" stroke-width="6"`),
  'stair-white': stair('white'),
  'stair-gold': stair('gold'),
  'joy-all': plain('fire', 46),
  'joy-fast': plain('high-voltage', 46),
  'joy-most': plain('flexed-biceps', 46),
  'joy-sure': plain('thumbs-up', 46),
  'joy-on': plain('seedling', 46),
  rocket: plain('rocket', 46),
};
