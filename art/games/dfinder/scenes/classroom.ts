// A lesson with paint, beads and a paper plane.
import { circle, line, path, rect, text } from '../../../draw';
import { books, clockFace, dark, ink, leaves, light, oval, person, poly, pot, put, row, shadow, tree } from './kit';
import type { Pick } from './types';

/**
 * Used for the top of the shelf and, darkened, for its body.
 */
const wood = '#D59A5B';
/**
 * Also the colour of the sum on the board, so that writing and drawings match.
 */
const chalk = '#F4F8EF';
/**
 * Chalk drawings are strokes without areas. A drawing with several colours joins several calls.
 */
const drawn = (d: string, color = chalk, thick = 5) => line(d, color, thick);

/**
 * House and tree both stand on y = 0 and are centred on x = 0, so patch 5 can swap them at one
 * position. The chimney starts and ends on the slope of the roof: at x = 22 the roof is at about y
 * = -61.
 */
const chalkHouse =
  drawn('M-32 0V-44H32V0ZM-42 -42L0 -82L42 -42M-8 0V-26H10V0') + drawn('M22 -62V-84H32V-54', '#F6A9A0');
/**
 * The fruits are strokes just 1 long but 9 thick, which makes them dots.
 */
const chalkTree =
  drawn('M-6 0V-34M8 0V-34M-12 -34Q-46 -38 -34 -60Q-36 -84 -6 -84Q26 -94 34 -66Q48 -42 14 -34Z', '#A9E29A') +
  drawn('M-14 -58v1M10 -66v1M14 -46v1', '#F6A9A0', 9);

/** A standing abacus with one bead above and four below on each rod. */
const abacus = (digits: readonly number[]) => {
  // Distance between the rods, and height of the frame. The vertical positions of bar and beads
  // below are fixed numbers that fit this height.
  const [gap, high] = [34, 150];
  // Leaves 30 from the outer rods to the edges: four digits give 162, with rods at 30, 64, 98 and
  // 132.
  const wide = digits.length * gap + 26;
  // A hexagon around x, y, 32 wide and 16 high, with its lower half painted again in a darker
  // shade. Being 32 wide, beads on neighbouring rods leave a gap of 2.
  const bead = (x: number, y: number, color: string) =>
    path(`M${x - 16} ${y}L${x - 7} ${y - 8}H${x + 7}L${x + 16} ${y}L${x + 7} ${y + 8}H${x - 7}Z`, color) +
    path(`M${x - 16} ${y}H${x + 16}L${x + 7} ${y + 8}H${x - 7}Z`, dark(color, 0.14));
  // The order matters: frame, light panel, rods with beads, and finally the bar, which has to
  // cross the rods.
  return (
    rect(0, 0, wide, high, 8, '#9A6230') +
    rect(9, 9, wide - 18, high - 18, 3, '#FFF3DC') +
    digits
      .map((digit, i) => {
        const x = 30 + i * gap;
        // The upper bead stands for 5, so the lower beads show the rest: 7 is the upper bead and
        // two lower ones. Digits must be from 0 to 9, as 10 would look like 5. The variants of
        // patch 8 change one digit by 5, such as 7 to 2 or 1 to 6, so this rest stays the same and
        // a single upper bead moves.
        const ones = digit % 5;
        // Beads that count touch the bar, which covers y = 46 to 52. The upper one moves from 19
        // down to 37 and then ends at 45. The lower ones start at 61, or 12 further down if they
        // don't count. For 7 they lie at 61, 78, 107 and 124, with the gap after the second.
        return (
          rect(x - 2, 9, 4, high - 18, 0, '#B08A5E') +
          bead(x, digit >= 5 ? 37 : 19, '#F4523F') +
          row(4, (j) => bead(x, (j < ones ? 61 : 73) + j * 17, '#FFC533'))
        );
      })
      .join('') +
    rect(5, 46, wide - 10, 6, 0, '#9A6230')
  );
};

/**
 * Stands on y = 0 like the cup that replaces it in patch 6. The holder is on the left only, and
 * the continents are uneven, so the mirrored variant looks different.
 */
const globe =
  line('M-30 -16Q-46 -62 -4 -84', '#8A5A36', 6) +
  rect(-26, -8, 52, 8, 4, '#8A5A36') +
  rect(-4, -20, 8, 16, 0, '#8A5A36') +
  circle(0, -50, 33, '#4FA6D8') +
  path(
    'M-24 -66Q-8 -86 6 -76Q8 -62 -4 -56Q-2 -42 -14 -34Q-28 -44 -24 -66ZM12 -54Q28 -62 31 -48Q26 -30 14 -28Q8 -42 12 -54Z',
    '#8CCB68',
  );
/**
 * The handles come before the bowl, which covers their ends. The foot is 52 wide, as that of the
 * globe.
 */
const cup =
  path('M-20 -20H20V-8H-20Z', '#8A5A36') +
  rect(-5, -38, 10, 20, 0, '#E0A01E') +
  line('M-24 -78Q-44 -74 -22 -52M24 -78Q44 -74 22 -52', '#E0A01E', 7) +
  path('M-28 -86H28Q28 -38 0 -36Q-28 -38 -28 -86Z', '#FFC533') +
  path('M8 -86H28Q28 -38 0 -36Q14 -50 8 -86Z', '#E0A01E') +
  rect(-26, -8, 52, 8, 3, '#6B4426');

/**
 * Unlike the other parts, this uses coordinates of the whole picture and needs no `put`. For the
 * mirrored map the scene therefore moves it by 1660, twice the axis at x = 830: 774 becomes 886
 * and 890 becomes 770, which is still on the blue area from 764 onwards.
 */
const land = path(
  'M774 66Q800 44 820 62Q824 84 804 92Q806 122 792 128Q780 104 774 66ZM836 70Q862 46 890 58V104Q872 132 858 108Q840 98 836 70Z',
  '#8CCB68',
);

/**
 * The nose is at 44, -26, so the plane flies up to the right. In patch 10, variant 1 flips it on
 * the spot, and variant 2 moves it by 28 to the left and 12 up. The position for variant 1 repeats
 * the left one, because variants are found by their place in the call.
 */
const plane =
  poly('-44 4L44 -26L6 22L-4 6', '#F4523F') +
  poly('44 -26L-4 6L-8 28L8 20', '#B23A2C') +
  poly('44 -26L-4 6L-44 4', '#FF8C74');

/**
 * Handle, side, pocket and strap use shades derived from `color`, so patch 1 recolours the whole
 * bag apart from its white buckle. The pocket must follow the shaded side, which would otherwise
 * cover part of it.
 */
const bag = (color: string) =>
  line('M-20 -76Q0 -100 20 -76', dark(color, 0.3), 8) +
  rect(-42, -80, 84, 84, 18, color) +
  rect(14, -80, 28, 84, 14, dark(color, 0.14)) +
  rect(-32, -38, 64, 34, 8, light(color, 0.3)) +
  rect(-42, -58, 84, 8, 0, dark(color, 0.3)) +
  rect(-7, -62, 14, 16, 3, '#FFFFFF');

/**
 * The legs keep a distance of 12 from both ends at any width: for 190 the top reaches from -95 to
 * 95, and the legs stand at -83 and 71. The top is drawn after them and hides their upper ends.
 */
const desk = (wide: number) =>
  rect(-wide / 2 + 12, -70, 12, 76, 0, '#7E8EA3') +
  rect(wide / 2 - 24, -70, 12, 76, 0, '#7E8EA3') +
  rect(-wide / 2, -88, wide, 18, 5, '#EDBB7E') +
  rect(-wide / 2, -75, wide, 8, 4, '#B97F44');

/**
 * Seen from behind, so the scene draws it after the pupil, whose back it partly covers.
 */
const chair =
  rect(-40, -96, 80, 44, 10, '#4F8FC4') +
  rect(-40, -96, 80, 12, 6, '#7CB3DD') +
  line('M-30 -52V0M30 -52V0', '#66758A', 9) +
  rect(-38, -44, 76, 12, 5, '#3B76A8');

/**
 * `missing` is the index of the pencil to leave out, and -1 keeps all five. The jar comes last and
 * covers the lowest 20 of the pencils.
 */
const pencils = (missing: number) =>
  row(5, (i) => {
    // Skipping the pencil here leaves a gap, and the others keep their places, colours and angles.
    // Removing it from the list would shift the rest and change pixels outside the area of the
    // difference.
    if (i === missing) return '';
    const color = ['#F4523F', '#4FA6D8', '#FFC533', '#3FA37C', '#8E7CC3'][i]!;
    // Fans out the pencils: x goes from -26 to 26, and the angle from -12 to 12 degrees.
    return put(
      rect(-7.5, -106, 15, 72, 0, color) + poly('-7.5 -106H7.5L0 -126', '#F3D7A8') + poly('-3 -117H3L0 -126', color),
      -26 + i * 13,
      0,
      { turn: (i - 2) * 6 },
    );
  }) +
  rect(-31, -54, 62, 54, 8, '#7CC6EA') +
  rect(10, -54, 21, 54, 8, '#5AA7D0') +
  circle(-8, -26, 11, '#FFFFFF');

/**
 * The cord ends at y = -34. At a scale of 0.84 and put at y = 208, that is about 179, so it
 * overlaps the cords from the ceiling, which reach 186. Their distance of 77 must match the
 * positions of the three kites.
 */
const fishKite = (color: string) =>
  line('M0 -34V-6', '#8A6A45', 3) +
  path('M-44 14Q-20 -14 18 -6L44 -22V40L18 26Q-20 40 -44 14Z', color) +
  circle(-22, 10, 6, '#FFFFFF') +
  circle(-23, 10, 3.5, ink) +
  line('M0 -2Q8 10 0 26M16 -2Q22 10 16 24', '#FFFFFF', 4);

/**
 * The table in front is drawn over the two children behind it, so their hands follow as separate
 * circles. They, and the pointer, have fixed positions: the teacher's right hand is at 300 + 62 *
 * 1.4, about 387, and 548 - 176 * 1.4, about 302, where the pointer starts. Whoever moves or
 * scales a person must adjust these too. In patch 7 both arms of a pupil change together: variant
 * 1 raises the left one instead of the right one, and variant 2 lowers both.
 */
export default (is: Pick) =>
  rect(0, 0, 890, 470, 0, '#FFF0D2') +
  rect(0, 350, 890, 120, 0, '#BFE0CF') +
  rect(0, 342, 890, 12, 0, '#FFFFFF') +
  // Windows to the schoolyard.
  rect(0, 40, 176, 290, 4, '#FFFFFF') +
  rect(0, 54, 162, 262, 0, '#A9DCF5') +
  circle(38, 96, 24, '#FFE28A') +
  path('M0 236Q90 210 162 240V316H0Z', '#8CCB68') +
  put(tree(150, '#5DAF55'), 104, 292) +
  rect(74, 54, 12, 262, 0, '#FFFFFF') +
  rect(0, 160, 162, 9, 0, '#FFFFFF') +
  rect(0, 326, 190, 18, 4, '#E7D6B6') +
  put(leaves(7, 46, '#4F9A4A', 150), 42, 292) +
  put(pot('#E8694F', 42), 42, 328, { scale: 0.86 }) +
  // The board.
  rect(206, 52, 424, 276, 8, '#9A6230') +
  rect(220, 66, 396, 248, 3, '#2F6F5B') +
  path('M220 250Q380 300 616 200V314H220Z', '#3A7D68') +
  text('3+4=7', 500, 112, 60, chalk) +
  put(is(5, chalkHouse, chalkTree), 500, 296) +
  put(
    drawn(
      'M0 -18a18 18 0 1 0 .1 0M0 -32V-42M24 0H34M-24 0H-34M17 -17L25 -25M-17 -17L-25 -25M0 32V42M17 17L25 25M-17 17L-25 25',
      '#FFE28A',
    ),
    576,
    200,
    { scale: 0.8 },
  ) +
  drawn('M276 152V118M276 146Q292 146 294 132M276 150Q260 150 258 136', '#A9E29A') +
  drawn('M276 116Q250 122 256 102Q258 82 276 96Q294 82 296 102Q302 122 276 116Z', '#F6A9C9') +
  drawn('M320 96q12 -14 22 0q10 -14 22 0', '#A9DCF5') +
  rect(196, 322, 444, 14, 4, '#B98457') +
  rect(566, 308, 44, 15, 4, '#F6A9A0') +
  rect(520, 316, 26, 7, 3, '#FFFFFF') +
  // Clock, world map and shelf.
  put(clockFace(42, 10, 10), 696, 84) +
  is(
    4,
    rect(756, 34, 150, 118, 4, '#FFFFFF') + rect(764, 42, 142, 102, 0, '#7CC6EA') + land,
    '',
    rect(756, 34, 150, 118, 4, '#FFFFFF') + rect(764, 42, 142, 102, 0, '#7CC6EA') + put(land, 1660, 0, { flip: true }),
  ) +
  row(3, (i) => line(`M${695 + i * 77} 168V186`, '#8A6A45', 3)) +
  rect(652, 166, 240, 6, 0, '#B98457') +
  put(fishKite('#F4523F'), 695, 208, { scale: 0.84 }) +
  put(fishKite('#FFC533'), 772, 208, { scale: 0.84 }) +
  put(fishKite('#4FA6D8'), 849, 208, { scale: 0.84 }) +
  rect(660, 344, 230, 190, 6, dark(wood, 0.3)) +
  rect(672, 356, 218, 78, 0, '#7A4A24') +
  rect(672, 446, 218, 76, 0, '#7A4A24') +
  put(
    books([
      [22, 62, '#F4523F'],
      [18, 54, '#4FA6D8'],
      [26, 66, '#FFC533'],
      [16, 58, '#3FA37C'],
      [22, 50, '#8E7CC3'],
      [18, 62, '#F6A9A0'],
      [24, 56, '#4FA6D8'],
    ]),
    682,
    434,
  ) +
  rect(652, 334, 240, 14, 4, wood) +
  put(is(6, globe, cup, put(globe, 0, 0, { flip: true })), 716, 334) +
  put(
    rect(-46, -16, 92, 16, 3, '#F4523F') +
      rect(-40, -32, 84, 16, 3, '#FFC533') +
      rect(-44, -46, 76, 14, 3, '#3FA37C') +
      circle(0, -62, 18, '#F4523F') +
      line('M0 -78Q2 -88 10 -90', '#6B4426', 4),
    826,
    334,
  ) +
  // Floor with sunlight.
  rect(0, 470, 890, 430, 0, '#E9BD84') +
  rect(0, 464, 890, 12, 0, '#FFFFFF') +
  row(5, (i) => rect(0, 520 + i * 66, 890, 3, 0, '#D3A268')) +
  row(9, (i) => rect((i * 167) % 880, 476 + (i % 5) * 66 - (i % 5 ? 22 : 0), 3, i % 5 ? 66 : 44, 0, '#D3A268')) +
  poly('30 476H180L330 700H110', '#FFE3B0', 'opacity=".75"') +
  is(
    2,
    put(shadow(0, 0, 110) + leaves(9, 150, '#4F9A4A', 120) + put(pot('#4FA6D8', 86), 0, 0, { scale: 1.1 }), 74, 560),
    '',
  ) +
  // The teacher.
  put(
    shadow(0, 0, 120) +
      person({
        style: 'bob',
        hair: '#3A2A2E',
        top: is(3, '#3FA37C', '#FFC533'),
        skirt: '#3B5B8C',
        tall: 1.4,
        glasses: true,
        left: [-42, -76],
        right: [62, -176],
        look: 1,
      }),
    300,
    548,
    { scale: 1.4 },
  ) +
  line('M386 302L436 222', '#8A5A36', 7) +
  // The pupils who look at the board.
  put(shadow(0, 0, 200) + desk(190), 530, 602) +
  put(
    put(
      person({
        away: true,
        style: 'short',
        hair: '#6B3F24',
        top: '#F6A623',
        left: is(7, [-40, -58], [-46, -206], [-40, -58]),
        right: is(7, [46, -206], [40, -58], [40, -58]),
      }),
      0,
      16,
    ) + put(chair, 0, 40),
    516,
    640,
    { scale: 1.08 },
  ) +
  put(shadow(0, 0, 200) + desk(190), 776, 618) +
  put(rect(-30, -12, 60, 12, 2, '#F4523F') + rect(-26, -20, 52, 8, 2, '#4FA6D8'), 836, 532) +
  put(
    put(person({ away: true, style: 'tails', hair: '#E0A33C', top: '#D9475A' }), 0, 16) + put(chair, 0, 40),
    772,
    660,
    { scale: 1.08 },
  ) +
  put(plane, is(10, 612, 612, 584), is(10, 384, 384, 372), { flip: is(10, false, true), scale: 1.02 }) +
  put(shadow(0, 4, 100) + bag(is(1, '#F4523F', '#7CC6EA')), 644, 690, { scale: 0.96 }) +
  // The table in front.
  put(
    person({
      style: 'curly',
      hair: '#2E2A33',
      skin: '#C98A5F',
      top: '#4FA6D8',
      left: [-50, -52],
      right: [44, -50],
      look: 1,
    }),
    126,
    874,
    { scale: 1.46 },
  ) +
  put(
    person({
      style: 'tails',
      hair: '#B5672F',
      top: '#F6A9C9',
      left: [-46, -50],
      right: [52, -58],
      mouth: 'open',
      look: -1,
    }),
    396,
    878,
    { scale: 1.46 },
  ) +
  rect(0, 780, 890, 120, 0, '#E3AC6E') +
  rect(0, 780, 890, 9, 0, '#F8D5A4') +
  rect(0, 880, 890, 20, 0, '#B97F44') +
  // An open book, a wet painting, pencils and the abacus.
  put(
    poly('-84 0L-72 -52Q-36 -62 0 -50Q36 -62 72 -52L84 0Q40 -12 0 2Q-40 -12 -84 0', '#F4523F') +
      poly('-78 -6L-67 -54Q-34 -62 0 -50Q34 -62 67 -54L78 -6Q38 -16 0 -4Q-38 -16 -78 -6', '#FFFFFF') +
      line('M0 -50V-4', '#C6D3E4', 4) +
      line('M-56 -44Q-34 -48 -14 -42M-58 -32Q-34 -36 -14 -30M-60 -20Q-34 -24 -14 -18', '#A9BDD3', 4) +
      circle(36, -32, 13, '#FFC533') +
      line('M20 -14Q40 -20 60 -16', '#3FA37C', 5),
    120,
    864,
  ) +
  circle(58, 802, 15, '#C98A5F') +
  circle(190, 803, 15, '#C98A5F') +
  put(
    poly('-86 0L-68 -62H68L86 0', '#FFFFFF') +
      poly('-80 -6L-72 -32Q0 -50 74 -26L80 -6', '#8CCB68') +
      circle(38, -50, 9, '#FFC533') +
      path('M-34 -14V-36L-14 -50L8 -36V-14Z', '#F4523F') +
      line('M-46 -54q12 -5 24 0', '#4FA6D8', 6),
    420,
    874,
  ) +
  line('M474 796L448 838', '#9A6230', 7) +
  circle(476, 793, 15, '#FFD3AC') +
  circle(330, 806, 15, '#FFD3AC') +
  put(shadow(0, 0, 80) + pencils(is(9, -1, 0, 4)), 262, 868) +
  put(
    rect(8, 142, 166, 14, 7, ink, 'opacity=".16"') +
      abacus(is(8, [1, 2, 7, 3], [1, 2, 2, 3], [6, 2, 7, 3], [1, 2, 7, 8])),
    614,
    696,
    {
      scale: 1.25,
    },
  ) +
  put(oval(0, 0, 34, 12, '#FFFFFF') + oval(0, -3, 27, 8, '#4FA6D8'), 566, 858) +
  put(oval(0, 0, 34, 12, '#FFFFFF') + oval(0, -3, 27, 8, '#FFC533'), 548, 828);
