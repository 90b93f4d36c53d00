/*
 * Makes the pictures of things that players throw, the marks these leave, and small parts such as
 * rings and counters. A thing and its mark are separate entries, the mark having the same key with
 * `-mark` added. Most marks are drawn in a square of 240 units that `mark` enlarges to 600 pixels,
 * so their coordinates stay small. Nothing here is random, so a stain looks the same each time.
 */
import { bead, circle, group, line, path, rect, sticker, svg } from '../../draw';
import { teamOrder, teams } from '../../games/contest';
import { tokens } from '../../tokens';

const { color } = tokens;
/**
 * The edge is the same disc 6 pixels lower, hence a height of 114 for a width of 108. The white
 * disc leaves 8 pixels of `face` as the ring.
 */
const ring = (face: string, edge: string) =>
  svg(108, 114, circle(54, 60, 54, edge) + circle(54, 54, 54, face) + circle(54, 54, 46, '#fff'));

/** Creates the mark of a thrown thing. Marks cover a large part of the screen. */
const mark = (body: string) => svg(600, 600, body, '0 0 240 240');

/** The stain of a thrown thing. */
const splash = (inner: string, outer: string, middle = '') => {
  // Small cycles of 3 and 4 make the arms uneven without chance. For i = 5 the angle is 2.856 +
  // 0.24 = 3.096 and the distance 95, so the arm ends near (25.1, 124.3), 14 wide with a drop of
  // radius 9.
  const arms = Array.from({ length: 11 }, (_, i) => {
    const turn = (i * 2 * Math.PI) / 11 + (i % 3) * 0.12;
    const far = 86 + (i % 4) * 9;
    const [x, y] = [120 + Math.cos(turn) * far, 120 + Math.sin(turn) * far];
    return (
      line(`M120 120L${x.toFixed(1)} ${y.toFixed(1)}`, outer, 26 - (i % 3) * 6) + circle(x, y, 15 - (i % 3) * 3, outer)
    );
  }).join('');
  // The disc of radius 70 has to follow the arms, as it hides where they meet in the middle.
  return mark(arms + circle(120, 120, 70, outer) + circle(120, 120, 46, inner) + middle);
};

const scribble = 'M36 70C90 10 190 20 200 70S60 110 50 150S170 180 206 130M40 200C90 150 130 220 190 190';
/** The sole of a slipper, with two rows of dots. */
const sole = (x: number, turn: number) =>
  group(
    rect(-34, -84, 68, 168, 34, '#8FA9C2') +
      [-56, -30, -4, 22, 48].map((y) => circle(-13, y, 7, '#DDEFFC') + circle(13, y, 7, '#DDEFFC')).join(''),
    x,
    120,
    1,
    turn,
  );

/** Six small keys in a mixed order. */
const keys = ['#24527C', '#2270B5', '#24527C', '#6C54B8', '#24527C', '#2270B5'];
const mixed = svg(
  240,
  240,
  keys
    .map((fill, i) => {
      // Three keys in a row: i = 4 gives column 1 and row 1, so (120, 164).
      const [x, y] = [52 + (i % 3) * 68, 80 + Math.floor(i / 3) * 84];
      // This list needs one angle for each entry of `keys`. The `!` silences the compiler, so a
      // seventh key without an angle would get `undefined`.
      const turn = [-12, 9, 16, 10, -14, 6][i]!;
      return group(rect(-30, -26, 60, 60, 14, color.ink) + rect(-30, -32, 60, 60, 14, fill), x, y, 1, turn);
    })
    .join('') + line('M76 28C110 6 150 6 176 26M176 26L152 30M176 26L170 4', color.goldEdge, 10),
);

/**
 * The rings of the teams come last, so a team named like an earlier ring, such as `own`, would
 * replace it.
 */
export default {
  rose: sticker('rose', { size: 200 }),
  egg: sticker('egg', { size: 200 }),
  draw: sticker('crayon', { size: 200 }),
  tomato: sticker('tomato', { size: 200 }),
  slippers: sticker('thong-sandal', { size: 200 }),
  keys: mixed,
  'rose-mark': sticker('rose', { size: 500 }),
  'egg-mark': splash('#FFB02E', '#FFF6DC', circle(106, 104, 12, '#FFE28F')),
  'tomato-mark': splash(
    '#DF3429',
    '#F4695C',
    [90, 126, 140].map((x, i) => circle(x, 104 + i * 14, 6, '#FFE28F')).join(''),
  ),
  'draw-mark': mark(line(scribble, '#8FD14F', 20) + line(scribble, '#C8F08F', 6)),
  'slippers-mark': mark(sole(76, -14) + sole(166, 10)),
  vase: svg(
    130,
    150,
    path('M34 6H96L88 40C126 66 122 138 96 144H34C8 138 4 66 42 40Z', '#3F86BD', 'transform="translate(0 6)"') +
      path('M34 6H96L88 40C126 66 122 138 96 144H34C8 138 4 66 42 40Z', '#6FB9F3') +
      line('M30 84Q65 104 100 84', '#DDEFFC', 8) +
      line('M40 24H90', '#DDEFFC', 6),
  ),
  stock: svg(68, 46, bead(68, 46, 'white', { light: false })),
  gain: svg(84, 52, rect(0, 0, 84, 52, 26, '#fff') + rect(5, 5, 74, 42, 21, color.right)),
  'ring-own': ring(color.gold, color.goldEdge),
  'ring-paper': ring('#fff', color.paperEdge),
  ...Object.fromEntries(teamOrder.map((team) => [`ring-${team}`, ring(teams[team].face, teams[team].edge)])),
};
