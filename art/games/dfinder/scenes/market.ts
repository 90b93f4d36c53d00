// Market day in an old town, with washing above the street.
import { circle, cloud, line, path, rect } from '../../../draw';
import {
  ball,
  bird,
  crate,
  dark,
  flower,
  hats,
  ink,
  leaves,
  light,
  oval,
  pane,
  person,
  poly,
  put,
  row,
  shadow,
} from './kit';
import type { Pick } from './types';

interface House {
  wall: string;
  roof: string;
  shutters: string;
  /**
   * Rows start 26 below the top of the wall and follow every 92, with windows 50 high. Three
   * floors reach down to 26 + 184 + 50 = 260, so the wall has to be higher than that.
   */
  floors: number;
  across: number;
}
/** A tall house in the row, drawn from its lower left corner. Stalls hide its door. */
const house = (x: number, wide: number, high: number, { wall, roof, shutters, floors, across }: House) =>
  put(
    rect(0, -high, wide, high, 0, wall) +
      rect(wide - 16, -high, 16, high, 0, dark(wall, 0.1)) +
      poly(`-8 ${-high + 4}L${wide * 0.16} ${-high - 56}H${wide * 0.84}L${wide + 8} ${-high + 4}`, roof) +
      row(3, (i) =>
        line(`M${wide * (0.12 - i * 0.05)} ${-high - 40 + i * 16}H${wide * (0.88 + i * 0.05)}`, dark(roof), 4),
      ) +
      rect(wide * 0.66, -high - 84, 22, 48, 2, '#B5705E') +
      row(floors, (j) =>
        row(across, (i) => {
          // The wall is split into equal rooms with a window 28 wide in the middle of each. For a
          // width of 178 and two across, room is 89 and the left edges are at 30.5 and 119.5.
          const room = wide / across;
          return pane(room * (i + 0.5) - 14, -high + 26 + j * 92, 28, 50, {
            shutters,
            glass: '#8FC4E6',
            sill: '#FFF7E8',
          });
        }),
      ),
    x,
    520,
  );

const awning = (wide: number, high: number, color: string) => {
  // Rounding keeps the stripes near 44 wide while they still fill the whole width: 334 gives 7.59,
  // so 8 stripes of 41.75. The width has to be at least 22, or the count is 0 and the next line
  // divides by it.
  const count = Math.round(wide / 44);
  const each = wide / count;
  return (
    row(count, (i) => {
      const fill = i % 2 ? '#FFFFFF' : color;
      // The upper edge is 14 shorter at each end, so the cloth widens downwards. At a width of 334
      // the first stripe runs from 14 to 52.25 above and from 0 to 41.75 below.
      const [a, b] = [14 + (i * (wide - 28)) / count, 14 + ((i + 1) * (wide - 28)) / count];
      // The arc's horizontal radius is half the stripe, so it forms a half ellipse that hangs 15
      // below high. The second path darkens this scallop and the 4 units above it, and has to keep
      // the same arc.
      return (
        path(`M${a} 0H${b}L${(i + 1) * each} ${high}A${each / 2} 15 0 0 1 ${i * each} ${high}Z`, fill) +
        path(
          `M${i * each} ${high - 4}H${(i + 1) * each}V${high}A${each / 2} 15 0 0 1 ${i * each} ${high}Z`,
          dark(fill, 0.14),
        )
      );
    }) + rect(8, -8, wide - 16, 12, 5, '#9A6230')
  );
};

/**
 * The pile is drawn from the top row down, so lower fruit lies in front. The fruit function gets
 * its index within the row as third argument; oneLess uses it, together with the y of zero in the
 * bottom row, to leave out a melon above.
 */
const heap = (wide: number, rows: number, r: number, fruit: (x: number, y: number, i: number) => string) =>
  row(rows, (j) => {
    const at = rows - 1 - j;
    // Each higher row has one fruit less. A width of 96 with r = 16 gives floor(3.33) = 3 below
    // and 2 above.
    const count = Math.floor(wide / (r * 1.8)) - at;
    // Subtracting half of count - 1 centres the row on 0. Three fruits of radius 16 sit at -28.8,
    // 0 and 28.8, and the two above at -14.4 and 14.4, over the gaps.
    return row(count, (i) => fruit((i - (count - 1) / 2) * r * 1.8, -at * r * 1.25, i));
  });

/**
 * Colour and size are fixed first, and the returned function takes the arguments that heap()
 * passes. Its r should match the r given to heap(), which sets the spacing; both stall piles use
 * 16.
 */
const apple =
  (color: string, r = 17) =>
  (x: number, y: number) =>
    ball(x, y, r, color) + line(`M${x} ${y - r + 3}q1 -8 6 -9`, '#6B4426', 3.5);
const melon = (x: number, y: number) =>
  ball(x, y, 27, '#4F9A4A') +
  path(
    `M${x - 14} ${y - 21}Q${x - 22} ${y} ${x - 14} ${y + 20}M${x} ${y - 25}V${y + 24}M${x + 13} ${y - 21}Q${x + 20} ${y} ${x + 13} ${y + 20}`,
    'none',
    'stroke="#2F6F3C" stroke-width="6" stroke-linecap="round"',
  );
/** Draws a melon, but leaves out the last one of the upper row. */
const oneLess = (x: number, y: number, i = 0) => (y && i ? '' : melon(x, y));
const cabbage = (x: number, y: number) =>
  ball(x, y, 27, '#B9DE84') +
  path(
    `M${x - 26} ${y + 4}Q${x - 20} ${y - 22} ${x + 2} ${y - 14}Q${x + 20} ${y - 8} ${x + 24} ${y + 10}Q${x + 2} ${y + 32} ${x - 26} ${y + 4}Z`,
    '#D3EDA6',
  ) +
  line(
    `M${x} ${y + 20}Q${x - 4} ${y} ${x + 2} ${y - 12}M${x - 2} ${y + 6}L${x - 14} ${y - 4}M${x - 1} ${y + 8}L${x + 13} ${y}`,
    '#8DBB5E',
    3.5,
  );
const carrot = (x: number, y: number) =>
  put(poly('-9 -26Q0 -32 9 -26L0 26', '#F4852F') + line('M0 -28L-8 -44M0 -28V-46M0 -28L8 -43', '#4F9A4A', 5), x, y, {
    turn: 12,
  });

/**
 * The flat base is at y 0, so the loaf rests on the counter at 588. The scene has five places, 62
 * apart, and a picked index names the one to leave out; -1 matches none and keeps all five.
 */
const loaf =
  path('M-24 0Q-34 -34 0 -36Q34 -34 24 0Z', '#C97F3A') +
  line('M-12 -26L-6 -14M0 -29L5 -17M13 -26L17 -15', '#F3CF96', 4.5);
const pretzel = line(
  'M-18 20Q0 -4 4 -12Q14 -30 26 -18Q38 4 0 14Q-38 4 -26 -18Q-14 -30 -4 -12Q0 -4 18 20',
  '#C97F3A',
  9,
);
const boot =
  path('M-16 -24H10V6Q30 8 30 22H-16Z', '#8A4A2C') +
  rect(-18, 20, 50, 7, 2, '#4A2A1A') +
  rect(-18, -28, 30, 9, 4, '#C97F3A');
/**
 * The picture has to be drawn around its own origin, as pretzel and boot are, because it is set at
 * 0, 4 and scaled by 0.9 to fit the pale panel.
 */
const sign = (what: string) =>
  line('M-64 -46H24', ink, 6) +
  line('M-60 -20L-30 -46M-14 -46V-34M14 -46V-34', ink, 4) +
  rect(-46, -34, 92, 74, 12, '#9A6230') +
  rect(-39, -27, 78, 60, 8, '#FFF3DC') +
  put(what, 0, 4, { scale: 0.9 });

/**
 * The fill text closes its own quote and adds stroke attributes, leaving the last quote to
 * circle(). This gives rings instead of discs, and relies on circle() writing the fill unchanged
 * between double quotes. The centres are at -38 with radius 38, so the wheels stand on y 0.
 */
const bicycle =
  [-62, 62]
    .map(
      (x) =>
        circle(x, -38, 38, 'none" stroke="#2F3E54" stroke-width="8') +
        line(
          `M${x} -70V-6M${x - 32} -38H${x + 32}M${x - 22} -60L${x + 22} -16M${x + 22} -60L${x - 22} -16`,
          '#A9B6C4',
          2.5,
        ),
    )
    .join('') +
  line('M-62 -38L-30 -92H38L-4 -38ZM-30 -92L-4 -38M38 -92L62 -38M34 -112L38 -92', '#3FA37C', 8) +
  line('M-34 -104L-30 -92', '#54657C', 7) +
  rect(-52, -114, 38, 11, 5, '#7A4A24') +
  line('M34 -112Q24 -124 12 -118', '#54657C', 7) +
  circle(-4, -38, 9, '#54657C') +
  rect(44, -108, 52, 36, 5, '#D59A5B') +
  line('M48 -96H92M48 -84H92', '#9A6230', 4) +
  put(leaves(3, 28, '#5DAF55', 70), 62, -106) +
  circle(80, -112, 11, '#F4523F');

const parked = shadow(0, 0, 220) + bicycle;

const dog =
  line('M-38 -24V-4M-22 -24V-4M20 -24V-4M34 -24V-4', '#C9B7A0', 11) +
  line('M40 -50Q58 -62 52 -78', '#F7EEDF', 10) +
  path('M-42 -56H36Q50 -48 42 -18H-38Q-50 -38 -42 -56Z', '#F7EEDF') +
  path('M2 -56H36Q46 -50 44 -36Q18 -30 2 -56Z', '#8A5A36') +
  circle(-44, -70, 25, '#F7EEDF') +
  oval(-66, -62, 14, 10, '#FFFFFF') +
  circle(-78, -66, 5, ink) +
  circle(-50, -76, 4, ink) +
  path('M-38 -94Q-14 -92 -20 -58Q-34 -56 -40 -76Z', '#8A5A36') +
  line('M-58 -46Q-42 -38 -26 -46', '#F4523F', 8);

/**
 * These are scene coordinates, with no put around the balloon, and the string ends at the point in
 * to. It leaves the balloon straight down because the control point has the same x. The scene
 * passes 476 576, which matches the right hand of the walker in the street: 432 + 44 and 704 -
 * 128. If that person moves, the point has to move too.
 */
const balloon = (x: number, y: number, color: string, to: string) =>
  line(`M${x} ${y + 40}Q${x} ${y + 90} ${to}`, '#54657C', 2.5) +
  poly(`${x - 6} ${y + 44}L${x} ${y + 34}L${x + 6} ${y + 44}`, dark(color)) +
  oval(x, y, 31, 38, color) +
  line(`M${x - 15} ${y - 12}Q${x - 12} ${y - 24} ${x - 2} ${y - 27}`, light(color, 0.6), 6);

/**
 * The flowers are spread evenly over 44 units and turned from -16 to 16, so four stand at about
 * -22, -7.3, 7.3 and 22. Both steps divide by the length minus one, so the list needs at least
 * two. The bucket is painted afterwards to cover the stems.
 */
const bucket = (color: string, flowers: readonly string[]) =>
  flowers
    .map((one, i) =>
      put(
        flower(62 + ((i * 17) % 24), one, i % 2 ? '#FFFFFF' : '#FFD45C', 12),
        -22 + (i * 44) / (flowers.length - 1),
        -40,
        { turn: -16 + (i * 32) / (flowers.length - 1) },
      ),
    )
    .join('') +
  path('M-34 -56H34L26 0H-26Z', color) +
  path('M12 -56H34L26 0H10Z', dark(color, 0.14)) +
  rect(-38, -60, 76, 10, 5, light(color));

/**
 * Washing has y 0 at its upper edge, because it is placed by the point where it hangs from the
 * line.
 */
const shirt =
  path('M-30 0L-44 16L-32 30L-22 22V62H22V22L32 30L44 16L30 0H12Q0 10 -12 0Z', '#7CC6EA') +
  row(3, (i) => rect(-22, 26 + i * 13, 44, 6, 0, '#FFFFFF'));
const trousers = path('M-24 0H24L28 74H6L0 28L-6 74H-28Z', '#5B7FB8') + rect(-24, 0, 48, 9, 0, '#3B5B8C');
const sock = (color: string) =>
  path('M-12 0H12V32Q34 34 34 48Q32 56 20 56H-2Q-12 54 -12 42Z', color) +
  rect(-12, 0, 24, 9, 2, '#FFFFFF') +
  path('M34 48Q32 56 20 56H14Q16 42 26 36Q34 40 34 48Z', dark(color, 0.25));
const towel =
  rect(-32, 0, 64, 62, 2, '#FFFFFF') + rect(-32, 40, 64, 8, 0, '#F6A9C9') + rect(-32, 52, 64, 4, 0, '#F6A9C9');
/**
 * The points belong to the scene, not to a garment, so moving a garment means moving its pegs too.
 * The call comes after the washing to put the pegs on top, and it makes no choices: the peg at 657
 * stays even when no sock is picked there.
 */
const pegs = (...at: readonly (readonly [x: number, y: number])[]) =>
  at.map(([x, y]) => rect(x - 3, y - 8, 6, 17, 2, '#C98A4B')).join('');

const pigeon = (flip: boolean) => bird('#A9B3C9', { wing: '#7E8AA6', belly: '#C9D0E0', flip });

/**
 * Both stalls follow the same order of posts, seller, awning and counter, so that the counter
 * hides the seller's legs. Calls with one number belong to one detail: for 3, top and skirt list
 * the same two colours and have to change together to stay one dress.
 */
export default (is: Pick) =>
  rect(0, 0, 890, 300, 0, '#A9DCF5') +
  cloud(240, 14, 0.9) +
  cloud(560, 30, 0.7) +
  // The row of houses.
  house(-30, 178, 392, { wall: '#F6C98F', roof: '#C9563F', shutters: '#3E8E7A', floors: 3, across: 2 }) +
  house(306, 140, 330, { wall: '#A9D6C4', roof: '#8A5A4A', shutters: '#FFF7E8', floors: 2, across: 2 }) +
  house(446, 150, 378, { wall: '#FBE3A6', roof: '#C9563F', shutters: '#5B7FB8', floors: 3, across: 2 }) +
  house(148, 158, 360, { wall: '#F6B3A6', roof: '#6B7A94', shutters: '#FFF7E8', floors: 3, across: 2 }) +
  house(738, 170, 402, { wall: '#C9B8E0', roof: '#C9563F', shutters: '#FFF7E8', floors: 3, across: 2 }) +
  house(596, 142, 316, { wall: '#F7EEDF', roof: '#6B7A94', shutters: '#C9563F', floors: 2, across: 2 }) +
  // Washing over the street.
  line('M416 80V124', '#8A5A36', 8) +
  line('M416 84Q650 118 890 70', '#7A6A55', 4) +
  put(towel, 462, 92) +
  put(shirt, 560, 98) +
  is(
    12,
    put(sock('#FFC533'), 657, 101),
    '',
    put(sock('#FFC533'), 669, 101, { flip: true }),
    put(sock('#F4523F'), 657, 101),
  ) +
  put(sock('#FFC533'), 708, 100) +
  put(trousers, 796, 90) +
  pegs([438, 90], [486, 94], [540, 98], [580, 100], [657, 102], [708, 100], [778, 92], [814, 89]) +
  put(sign(is(5, pretzel, boot)), 382, 352) +
  // The street.
  rect(0, 516, 890, 384, 0, '#D9C9B4') +
  rect(0, 510, 890, 14, 0, '#B5A690') +
  row(9, (j) =>
    row(12, (i) => rect(((i * 83 + j * 37) % 960) - 50, 534 + j * 42, 58, 27, 12, (i + j) % 4 ? '#E3D6C4' : '#CDBCA5')),
  ) +
  // Fruit stall on the left.
  rect(12, 330, 12, 330, 3, '#9A6230') +
  rect(310, 330, 12, 330, 3, '#9A6230') +
  put(
    person({
      style: 'bob',
      hair: '#8A4A2C',
      top: '#F6C04D',
      apron: '#3FA37C',
      tall: 1.2,
      left: [-52, -104],
      right: [44, -62],
      mouth: 'open',
      look: 1,
    }),
    148,
    668,
    { scale: 1.22 },
  ) +
  put(awning(334, 74, is(1, '#F4523F', '#6FB8E0')), 0, 326) +
  rect(6, 580, 322, 130, 4, '#B97F44') +
  rect(6, 580, 322, 12, 3, '#E3AC6E') +
  row(5, (i) => rect(20 + i * 62, 600, 50, 104, 3, '#C98F55')) +
  put(heap(96, 2, 16, apple('#F6A623', 16)), 64, 562) +
  put(heap(96, 2, 16, apple('#8BC34A', 16)), 264, 562) +
  put(crate(98, 22), 64, 586) +
  put(crate(98, 22), 264, 586) +
  // Bread stall on the right.
  rect(572, 350, 12, 300, 3, '#9A6230') +
  rect(870, 350, 12, 300, 3, '#9A6230') +
  put(
    person({
      style: 'short',
      hair: '#4A3020',
      beard: '#4A3020',
      top: '#FFFFFF',
      apron: '#7CC6EA',
      tall: 1.2,
      hat: hats.chef(),
      left: [-44, -62],
      right: [52, -96],
    }),
    738,
    676,
    { scale: 1.16 },
  ) +
  put(awning(330, 70, '#FFC533'), 562, 342) +
  rect(568, 588, 322, 124, 4, '#B97F44') +
  rect(568, 588, 322, 12, 3, '#E3AC6E') +
  row(5, (i) => rect(582 + i * 62, 608, 50, 98, 3, '#C98F55')) +
  row(5, (i) => (i === is(8, -1, 3, 1, 4) ? '' : put(loaf, 608 + i * 62, 588))) +
  // People who take a walk.
  put(
    shadow(0, 0, 100) +
      person({
        style: 'tails',
        hair: '#E0A33C',
        top: '#F6A9C9',
        skirt: '#8E7CC3',
        left: [-42, -58],
        right: [44, -128],
        mouth: 'open',
        look: 1,
      }),
    432,
    704,
    { scale: 1 },
  ) +
  is(
    4,
    balloon(462, 424, '#F4523F', '476 576') +
      balloon(518, 446, '#FFC533', '476 576') +
      balloon(486, 398, '#4FA6D8', '476 576'),
    '',
    balloon(462, 424, '#F4523F', '476 576') + balloon(486, 398, '#4FA6D8', '476 576'),
  ) +
  put(
    shadow(0, 0, 140) +
      person({
        style: 'bun',
        hair: '#6B3F24',
        top: is(3, '#3D7CC9', '#F6C04D'),
        skirt: is(3, '#3D7CC9', '#F6C04D'),
        tall: 1.2,
        left: [-54, -92],
        right: [42, -62],
        look: -1,
      }),
    352,
    846,
    { scale: 1.22 },
  ) +
  put(
    line('M-24 -34Q0 -78 24 -34', '#9A6230', 6) +
      put(leaves(3, 34, '#5DAF55', 70), -8, -32) +
      line('M10 -34L24 -62', '#E0AC6A', 13) +
      path('M-34 -36H34L26 0H-26Z', '#D59A5B') +
      line('M-30 -24H30M-28 -12H28', '#9A6230', 4),
    404,
    808,
  ) +
  put(shadow(0, 0, 120) + dog, 530, 800, { flip: is(7, false, true) }) +
  // Things in front.
  put(heap(150, 2, 27, is(6, melon, cabbage, oneLess)), 94, 790) +
  put(shadow(0, 4, 190) + crate(176, 66), 94, 872) +
  put(
    row(5, (i) => carrot(-46 + i * 23, 0)),
    254,
    806,
  ) +
  put(shadow(0, 4, 140) + crate(130, 58), 254, 880) +
  put(is(11, pigeon(false), pigeon(true), ''), 466, 886, { scale: 1.15 }) +
  put(bird('#FFFFFF', { wing: '#A9B3C9' }), 560, 878, { scale: 1.05, flip: true }) +
  put(is(2, parked, '', put(parked, 0, 0, { flip: true })), 748, 792, { scale: 1.02 }) +
  put(shadow(0, 0, 80) + bucket('#4FA6D8', ['#F4523F', '#F6A9C9', '#F4523F', '#FFFFFF']), 646, 892, { scale: 0.86 }) +
  put(shadow(0, 0, 80) + bucket('#3FA37C', ['#8E7CC3', '#C9B8E8', '#8E7CC3']), 742, 896, { scale: 0.86 }) +
  put(shadow(0, 0, 80) + bucket('#F6C04D', ['#F08A3C', '#FFFFFF', '#F08A3C', '#F4523F']), 838, 892, { scale: 0.86 });
