/*
 * Builds the pictures of the contest as one object from names to SVG: seats, flags, players,
 * ranking rows, heads and signs. Anything that exists once per team, title colour, disc colour or
 * face is made by a loop over its list, and the rest is written out by name. Team pieces get their
 * colours from `teams`, while neutral seats and discs pass other colours to the same helpers.
 * Names with numbers come from positions in the lists, so reordering a list changes which picture
 * a name stands for.
 */
import { bead, group, picture, plain, rect, sticker, svg } from '../../draw';
import { away, disc, flag, freeSeat, playerBody, seat, stair } from '../../figures/players';
import { faces, teamOrder, teams, titleColors } from '../../games/contest';
import { tokens } from '../../tokens';

const { color, night } = tokens;
/**
 * The position becomes the name, from `disc-0` to `disc-4`. Add new colours at the end to keep the
 * existing names as they are.
 */
const discs = ['#CBE6FB', '#FFD9C7', '#D9F4E8', '#FFE9A8', '#EAE5FA'];
/** A row of the ranking, with borders of 34 pixels. */
const row = (fill: string, border = '') =>
  svg(88, 88, rect(border ? 3 : 0, border ? 3 : 0, border ? 82 : 88, border ? 82 : 88, 30, fill, border));

/** An elf that eats numbers. It faces to the right. */
const elf = (mouth: string) =>
  sticker(
    `<g transform="translate(2.500 5) scale(.84)"><path d="M5 15L-2 10L3 22ZM28 15L34 10L30 22Z" fill="#7DBE55"/><circle cx="16.5" cy="18" r="13" fill="#9BD66F"/>` +
      `<path d="M5 11Q9 -2 25 -3Q22 2 28 11Q16 6 5 11Z" fill="#F4523F"/><circle cx="25" cy="-2.5" r="2.6" fill="#FFC533"/>` +
      `<circle cx="13" cy="14.5" r="3.4" fill="#fff"/><circle cx="22" cy="14.5" r="3.4" fill="#fff"/>` +
      `<circle cx="14.2" cy="14.8" r="1.7" fill="#1B3350"/><circle cx="23.2" cy="14.8" r="1.7" fill="#1B3350"/>${mouth}</g>`,
    { size: 300, rim: 1.2 },
  );

/**
 * Later entries replace earlier ones of the same name, so a team called `own` would lose its seat
 * to `seat-own`. Rows with a border are inset by 3 and 82 wide, so that their stroke of 6 fills
 * the same 88 pixels as a row without one. In `versus`, the bead comes first, because the sign
 * must lie on top of it.
 */
export default {
  ...Object.fromEntries(discs.map((fill, i) => [`disc-${i}`, disc(fill)])),
  ...Object.fromEntries(
    titleColors.map((fill, i) => [
      `title-${i}`,
      svg(206, 42, `<path d="M0 42V30A30 30 0 0 1 30 0H176A30 30 0 0 1 206 30V42Z" fill="${fill}"/>`),
    ]),
  ),
  ...Object.fromEntries(
    teamOrder.flatMap((team) => {
      // The helpers want different things: `flag` takes the team's name, `seat` and `freeSeat` a
      // single colour, and `playerBody` the whole set of colours. `strip` and `name` are two
      // layers, with the edge colour lower down. For `name`, the edge runs from 9 to 93 and the
      // face from 0 to 84, so 9 pixels show below. `strip` uses the text colour as its upper
      // layer.
      const { face, edge, text } = teams[team];
      return [
        [`flag-${team}`, flag(team)],
        [`seat-${team}`, seat(edge)],
        [`free-${team}`, freeSeat(face)],
        [`strip-${team}`, svg(356, 59, rect(0, 5, 356, 54, 27, edge) + rect(0, 0, 356, 54, 27, text))],
        [`name-${team}`, svg(120, 93, rect(0, 9, 120, 84, 28, edge) + rect(0, 0, 120, 84, 28, face))],
        [`mark-${team}`, svg(8, 40, rect(0, 0, 8, 40, 4, face))],
        [`stand-${team}`, playerBody(teams[team], 'stand')],
        [`cheer-${team}`, playerBody(teams[team], 'cheer')],
        [`wave-${team}`, playerBody(teams[team], 'wave')],
      ];
    }),
  ),
  'disc-white': disc('#fff'),
  /** Sign between two teams. */
  versus: svg(300, 158, bead(300, 158, 'white', { light: false }) + group(picture('high-voltage'), 98, 18, 3.2)),
  seat: seat(color.paperEdge),
  'seat-own': seat(color.goldEdge, color.gold),
  free: freeSeat(color.wood),
  away: away(),
  /** Beads with the player's rank: one beside a head, and a larger one for the pupil's own rank. */
  place: svg(64, 42, bead(64, 42, 'white', { light: false })),
  'place-own': svg(130, 96, bead(130, 96, 'black')),
  crown: plain('crown', 52),
  'elf-1': elf(
    '<path d="M9 20Q18 17 29 19Q30 30 19 30.500Q9 30 9 20Z" fill="#7A1F2B"/><path d="M11 19.700L14 22.500L17 19L20 22L23 18.700L26 21.500L28 19Z" fill="#fff"/><path d="M13 28Q18 23 25 28Q20 31.500 13 28Z" fill="#FF9A76"/>',
  ),
  'elf-2': elf(
    '<path d="M10 22Q19 28 27 21" fill="none" stroke="#1B3350" stroke-width="1.600" stroke-linecap="round"/>',
  ),
  /** Heads of players without their own picture, and of robots. */
  ...Object.fromEntries(faces.map((name, i) => [`face-${i}`, plain(name, 100)])),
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
  'speed-1': plain('rocket', 64),
  'speed-2': plain('rabbit', 64),
  'speed-3': plain('dog', 64),
  'speed-4': plain('turtle', 64),
  'speed-5': plain('snail', 64),
};
