// A kitchen where children bake with their grandmother.
import { circle, line, path, rect } from '../../../draw';
import { ball, cat, dark, flower, hats, leaves, light, oval, person, poly, pot, put, row, shadow, smoke } from './kit';
import type { Pick } from './types';

const wood = '#D59A5B';

/**
 * The origin is the middle of the base, so a jar placed at a shelf's y stands on it and grows
 * upwards through negative values. The contents fill 72% of the height and stop 4 above the base:
 * at the default 58 they run from about -41.8 to -4. The gleam is high - 20 tall, so a jar has to
 * be taller than 20.
 */
const jar = (fill: string, lid: string, wide = 44, high = 58) =>
  rect(-wide / 2, -high, wide, high, 9, '#E6F3F8') +
  rect(-wide / 2 + 4, -high * 0.72, wide - 8, high * 0.72 - 4, 6, fill) +
  rect(-wide / 2 - 2, -high - 9, wide + 4, 13, 4, lid) +
  rect(-wide / 2 + 7, -high + 8, 6, high - 20, 3, '#FFFFFF', 'opacity=".6"');

/**
 * The handle comes first so that the body covers its open ends. The put at 0, 0 shifts nothing; it
 * is there to hand on flip, so a caller can turn the handle to the other side.
 */
const cup = (color: string, flip = false) =>
  put(
    line('M20 -34Q40 -34 38 -22Q36 -11 18 -12', dark(color, 0.12), 8) +
      path('M-22 -44H22L18 -6Q17 0 10 0H-10Q-17 0 -18 -6Z', color) +
      rect(-20, -32, 40, 7, 0, light(color, 0.6)),
    0,
    0,
    { flip },
  );

const plate = (color: string) =>
  circle(0, -34, 34, color) + circle(0, -34, 23, light(color, 0.55)) + circle(0, -34, 8, color);

/**
 * Tools for the rail hang from their origin, so y grows downwards here, unlike on the shelves. The
 * handle ends at 52 while the pan begins at 84 - 37 = 47, and this overlap hides the join.
 */
const pan =
  line('M0 0V52', '#3A4658', 10) +
  circle(0, 84, 37, '#4C5A6E') +
  circle(0, 84, 28, '#65748A') +
  line('M-14 74Q-6 62 8 64', '#93A2B5', 5);
const ladle =
  line('M0 0V78', '#9AA8B8', 8) +
  path('M-22 76H22Q22 104 0 104Q-22 104 -22 76Z', '#7F8EA1') +
  oval(0, 76, 22, 5, '#B8C4D0');
const whisk =
  line('M0 0V42', '#C0703C', 10) + line('M0 42Q-26 76 0 104Q26 76 0 42M0 42Q-10 76 0 104Q10 76 0 42', '#8E9CAF', 4);
const grater =
  poly('-18 18H18L24 96H-24', '#A9B6C4') +
  row(4, (i) => row(3, (j) => circle(-11 + j * 11, 34 + i * 15, 3, '#66758A'))) +
  line('M-10 18V4H10V18', '#66758A', 6);
/**
 * The lower end is the origin, where the tool joined to it begins. Placed at y 246, the hook
 * reaches up to 230, inside the rail that spans 226 to 235.
 */
const hook = line('M0 -16V0', '#7A5236', 5);

/**
 * The handle and spout are painted before the body, which hides where they join it. The darker
 * path follows the right edge of the body again, so a change to the outline has to be made in both
 * paths.
 */
const kettle = (handle: boolean) =>
  (handle ? line('M-36 -64Q-34 -112 0 -112Q34 -112 36 -64', '#2F3E54', 10) : '') +
  path('M40 -38L72 -72L82 -66L50 -14Z', '#C93A2B') +
  path('M-50 -6Q-56 -76 0 -78Q56 -76 50 -6Q50 0 42 0H-42Q-50 0 -50 -6Z', '#F4523F') +
  path('M14 -77Q56 -72 50 -6Q50 0 42 0H20Q38 -40 14 -77Z', '#C93A2B') +
  rect(-24, -84, 48, 11, 5, '#C93A2B') +
  circle(0, -89, 8, '#2F3E54');

/**
 * The origin is the upper left corner, so at y 568 the cloth starts on the oven rail and hangs
 * down over the door. In the checked pattern the rows have an opacity of 0.6 and lie over solid
 * columns, so the crossings get a mixed third colour.
 */
const towel = (pattern: 'across' | 'checked' | 'down') =>
  rect(0, 0, 74, 104, 5, '#FFFFFF') +
  (pattern === 'checked'
    ? row(3, (i) => rect(8 + i * 23, 0, 12, 104, 0, '#8CC6EA')) +
      row(4, (i) => rect(0, 10 + i * 25, 74, 12, 0, '#4FA6D8', 'opacity=".6"'))
    : pattern === 'down'
      ? row(3, (i) => rect(7 + i * 25, 0, 12, 104, 0, '#F2795F'))
      : row(4, (i) => rect(0, 12 + i * 24, 74, 12, 0, '#F2795F')));

/**
 * One kite-shaped point is turned by 72 degrees, a fifth of a circle, for each arm. With r = 32
 * the tip is at -32 and the shoulders about 13.4 to each side, wide enough for neighbours to
 * overlap without gaps. The paint is currentColor, so the caller has to set color on an element
 * around the star.
 */
const star = (r: number) =>
  row(5, (i) =>
    path(
      `M0 0L${-r * 0.42} ${-r * 0.36}L0 ${-r}L${r * 0.42} ${-r * 0.36}Z`,
      'currentColor',
      `transform="rotate(${i * 72})"`,
    ),
  );
/**
 * Kind 0 is a star and 1 a heart; other numbers give a round cookie. The topping is chosen
 * separately: 2 gets three dark dots, the rest one red dot.
 */
const cookie = (kind: number) => {
  // The radius also decides the shade: above 27 it is the dark edge, otherwise the light top. The
  // two radii used below therefore have to stay on either side of 27.
  const shape = (r: number) =>
    kind === 0
      ? `<g color="${r > 27 ? '#B8743A' : '#E9B46C'}">${star(r)}</g>`
      : kind === 1
        ? path(
            `M0 ${r * 0.85}Q${-r * 1.25} ${-r * 0.1} ${-r * 0.62} ${-r * 0.7}Q${-r * 0.2} ${-r * 0.95} 0 ${-r * 0.42}Q${r * 0.2} ${-r * 0.95} ${r * 0.62} ${-r * 0.7}Q${r * 1.25} ${-r * 0.1} 0 ${r * 0.85}Z`,
            r > 27 ? '#B8743A' : '#E9B46C',
          )
        : circle(0, 0, r * 0.82, r > 27 ? '#B8743A' : '#E9B46C');
  // The small light shape is moved up by 3 over the large dark one, which leaves a thicker edge
  // below. For the round cookie the radii are 26.2 and 21.3, so about 7.9 of the edge shows at the
  // bottom and 1.9 at the top.
  return (
    shape(32) +
    put(shape(26), 0, -3) +
    (kind === 2
      ? circle(-9, -8, 4, '#6B3F24') + circle(9, -4, 4, '#6B3F24') + circle(-2, 8, 4, '#6B3F24')
      : circle(0, -4, 6, '#F4523F'))
  );
};

/**
 * The lighter oval is smaller by 3 and moved by 2 to the left and up, so the darker one shows as a
 * rim of 5 at the right and bottom but of 1 at the left and top.
 */
const egg = (shell: string) => oval(0, -10, 23, 28, dark(shell, 0.22)) + oval(-2, -12, 20, 25, shell);
/**
 * The order matters. The back row comes first so that the front eggs can overlap it, and eggs()
 * fills the first five places with plain eggs, then puts the changing one at 0, -40, a copy of the
 * sixth entry. If that entry moves, the copy has to move too. Hollows are drawn for all six, so an
 * empty last place still shows one.
 */
const nest: readonly (readonly [x: number, y: number])[] = [
  [-56, -66],
  [0, -66],
  [56, -66],
  [-62, -40],
  [62, -40],
  [0, -40],
];
/** A chick that has just hatched. */
const chick =
  circle(0, -20, 19, '#FFD447') +
  circle(-7, -24, 3, '#1B3350') +
  circle(7, -24, 3, '#1B3350') +
  poly('-5 -18H5L0 -11', '#F08A2B') +
  path('M-23 -10L-14 -18L-6 -9L2 -18L10 -9L17 -17L23 -10Q22 18 0 18Q-22 18 -23 -10Z', '#FBE3CB');
/** A box with six places for eggs. The last one varies. */
const eggs = (last: string) =>
  poly('-96 -26L-80 -82H80L96 -26', '#A9BBA4') +
  nest.map(([x, y]) => oval(x, y + 4, 25, 13, '#6F846B')).join('') +
  nest
    .slice(0, 5)
    .map(([x, y]) => put(egg('#FBE3CB'), x, y))
    .join('') +
  put(last, 0, -40) +
  poly('-96 -26H96L86 0H-86', '#BFD0B9') +
  row(3, (i) => poly(`${-84 + i * 60} 0L${-82 + i * 60} -17H${-38 + i * 60}L${-36 + i * 60} 0`, '#A9BBA4'));

/**
 * The apple arrives as finished markup in the bowl's own coordinates and is painted before the
 * other fruit, so they can overlap it; an empty string leaves its place free. The bowl then hides
 * the undersides. Its upright strips lean inwards because they are 18 apart at the top and 13.5 at
 * the bottom: the first goes from -72 to -54, the middle one stays at 0.
 */
const fruit = (apple: string) =>
  path('M-34 -104L0 -128L36 -106Z', '#3F8F45') +
  apple +
  ball(46, -76, 34, '#F6A623') +
  ball(0, -92, 36, '#8BC34A') +
  line('M0 -126Q2 -138 10 -142', '#6B3F24', 6) +
  ball(-14, -64, 30, '#F6A623') +
  path('M50 -118Q104 -104 92 -48Q84 -34 74 -42Q82 -86 44 -104Z', '#FFD447') +
  path('M-98 -60H98Q92 0 54 0H-54Q-92 0 -98 -60Z', '#C98A4B') +
  row(3, (i) => line(`M${-88 + i * 8} ${-44 + i * 16}H${88 - i * 8}`, '#9A6230', 4)) +
  row(9, (i) => line(`M${-72 + i * 18} -58L${-54 + i * 13.5} -2`, '#E3AC6E', 4)) +
  rect(-104, -68, 208, 15, 7, '#B0713A');

/**
 * Later shapes cover earlier ones, so the joined string runs from the wall to the things in front.
 * The table is painted over the bakers' lower bodies; the child's forearms and hands are therefore
 * drawn again above it, and the sleeves repeat the '#FFD447' of the child's top. Calls of is with
 * the same number describe one detail and keep their values in matching order: for 7, the first
 * values put the pan at 434 and the ladle at 504, the second put the ladle at 424 and the pan at
 * 492.
 */
export default (is: Pick) => {
  // Picked once and kept, so that the shade, its darker half and its rim agree. The white dots
  // come from a separate call with the same number.
  const lamp = is(1, '#F4523F', '#FFD447');
  return (
    // Wall with sunlight from the window.
    rect(0, 0, 890, 520, 0, '#FCE9C4') +
    row(9, (i) => rect(i * 104, 0, 52, 420, 0, '#F9E1B4')) +
    poly('330 520L470 190H640L560 520', '#FFF4D6') +
    rect(0, 376, 890, 130, 0, '#CFE8EC') +
    row(12, (i) => row(2, (j) => rect(4 + i * 76, 381 + j * 60, 70, 54, 4, (i + j) % 3 ? '#E9F6F6' : '#DDF0F2'))) +
    // Window.
    rect(34, 52, 272, 292, 8, '#FFFFFF') +
    rect(48, 66, 244, 262, 4, '#A9DCF5') +
    circle(246, 112, 26, '#FFE28A') +
    path('M48 250Q110 196 180 232T292 218V328H48Z', '#AEDB90') +
    path('M48 290Q130 246 292 284V328H48Z', '#8CCB68') +
    put(
      `${rect(-30, -44, 60, 44, 2, '#FFF7E8')}${poly('-38 -42L0 -74L38 -42', '#E8694F')}${rect(-7, -24, 14, 24, 2, '#9A6230')}`,
      128,
      252,
    ) +
    rect(165, 66, 11, 262, 0, '#FFFFFF') +
    rect(48, 176, 244, 9, 0, '#FFFFFF') +
    path('M40 56H176Q150 170 40 216Z', '#F6A9A0') +
    path('M300 56H164Q190 170 300 216Z', '#F6A9A0') +
    path(
      'M40 56H76Q74 150 40 186ZM104 56H138Q120 150 84 186Q104 130 104 56ZM300 56H264Q266 150 300 186ZM236 56H202Q220 150 256 186Q236 130 236 56Z',
      '#FBCBC2',
    ) +
    rect(20, 42, 300, 16, 8, '#9A6230') +
    circle(20, 50, 12, '#7A4A24') +
    circle(320, 50, 12, '#7A4A24') +
    rect(20, 334, 300, 20, 5, '#E9D9BC') +
    rect(20, 348, 300, 8, 4, '#C9B48F') +
    put(leaves(7, 58, '#5DAF55', 150), 70, 288) +
    put(pot('#4FA6D8', 54), 70, 336) +
    is(
      2,
      put(cat('#F0973C'), 160, 336, { scale: 0.98 }),
      '',
      put(cat('#F0973C', { away: true }), 160, 336, { scale: 0.98 }),
    ) +
    put(flower(52, '#FF8FB1') + put(flower(40, '#FF8FB1'), 16, 0, { turn: 16 }), 272, 296) +
    put(pot('#F6C04D', 42), 274, 336, { scale: 0.9 }) +
    // A child's drawing of the cat.
    put(
      rect(0, 0, 66, 82, 3, '#FFFFFF') +
        rect(20, -8, 26, 16, 2, '#7CC6EA', 'opacity=".8"') +
        put(cat('#F6A623', { chest: '#F6A623' }), 33, 72, { scale: 0.5 }) +
        circle(56, 18, 6, '#FFD447'),
      346,
      84,
      { turn: -5 },
    ) +
    // Shelves.
    [150, 268]
      .map(
        (y) =>
          rect(628, y, 262, 16, 3, wood) +
          rect(628, y + 12, 262, 8, 3, dark(wood, 0.3)) +
          path(`M660 ${y + 18}V${y + 44}L684 ${y + 18}ZM850 ${y + 18}V${y + 44}L826 ${y + 18}Z`, dark(wood, 0.2)),
      )
      .join('') +
    put(jar('#F4523F', '#8A5A36'), 664, 150) +
    put(jar('#F6C04D', '#8A5A36', 50, 74), 718, 150) +
    put(jar('#8A5A36', '#4FA6D8', 46, 50), 772, 150) +
    put(plate('#7CC6EA'), 838, 150) +
    put(plate('#F9B4A6'), 872, 150) +
    put(cup('#4FA6D8'), 660, 268, { scale: 1.2 }) +
    put(cup(is(9, '#3FA37C', '#3FA37C', '#F6A623'), is(9, false, true)), 758, 268, { scale: 1.2 }) +
    put(cup(is(9, '#F6A623', '#F6A623', '#3FA37C')), 838, 268, { scale: 1.2 }) +
    // Things that hang on the rail.
    rect(344, 226, 268, 9, 4, '#7A5236') +
    put(hook + whisk, 372, 246) +
    put(hook + is(7, pan, ladle), is(7, 434, 424), 246) +
    put(hook + is(7, ladle, pan), is(7, 504, 492), 246) +
    put(hook + grater, 574, 246) +
    // Lamp.
    line('M506 0V80', '#3A4658', 6) +
    path(`M486 74H526L592 170H420Z`, lamp) +
    path('M506 74H526L592 170H536Z', dark(lamp)) +
    is(
      1,
      '',
      '',
      row(3, (i) => circle(462 + i * 42, 140, 12, '#FFFFFF')),
    ) +
    rect(418, 164, 176, 14, 7, dark(lamp, 0.3)) +
    path('M476 178H536Q532 200 506 200Q480 200 476 178Z', '#FFF7DC') +
    // Worktop, cupboards and stove.
    rect(0, 520, 890, 300, 0, '#7FB9A8') +
    row(4, (i) => rect(14 + i * 146, 534, 132, 170, 8, '#93CBBA') + rect(56 + i * 146, 552, 48, 9, 4, '#F9E6BE')) +
    rect(0, 494, 890, 26, 0, '#F7EEDF') +
    rect(0, 512, 890, 10, 0, '#D5C3A4') +
    line('M70 494V430Q70 404 96 404Q120 404 120 428', '#9AA8B8', 12) +
    rect(58, 484, 24, 12, 4, '#7F8EA1') +
    rect(602, 494, 272, 330, 8, '#E9EEF4') +
    rect(602, 494, 272, 46, 8, '#CBD5E0') +
    row(5, (i) => circle(634 + i * 52, 518, 12, '#3A4658') + rect(632 + i * 52, 508, 4, 11, 2, '#FFFFFF')) +
    rect(620, 556, 236, 160, 12, '#3A4658') +
    rect(640, 590, 196, 110, 8, '#F6A045') +
    rect(640, 664, 196, 6, 0, '#7A4A24') +
    path('M676 664Q672 616 738 612Q804 616 800 664Z', '#B8682E') +
    line('M708 628L698 646M738 622V642M768 628L778 646', '#F3C98C', 7) +
    rect(628, 566, 220, 11, 5, '#B8C4D0') +
    put(towel(is(6, 'across', 'checked', 'down')), 764, 568) +
    rect(612, 484, 250, 12, 4, '#3A4658') +
    put(smoke(92, 20), 664, 400) +
    put(
      rect(-76, -62, 20, 14, 5, '#3A4658') +
        rect(56, -62, 20, 14, 5, '#3A4658') +
        rect(-58, -78, 116, 78, 12, is(3, '#3D7CC9', '#F6C04D')) +
        rect(20, -78, 38, 78, 12, dark(is(3, '#3D7CC9', '#F6C04D'))) +
        rect(-64, -86, 128, 13, 6, light(is(3, '#3D7CC9', '#F6C04D'))) +
        line(is(3, 'M16 -84L44 -128', 'M16 -84L44 -128', 'M16 -84L-14 -128'), '#B0713A', 10),
      678,
      486,
    ) +
    put(kettle(is(5, true, false)), 796, 486, { scale: 0.92 }) +
    // The grandmother and the children who bake.
    put(
      person({
        style: 'bun',
        hair: '#D8DCE4',
        glasses: true,
        top: '#8E7CC3',
        apron: '#FFF7E8',
        tall: 1.4,
        left: [-60, -55],
        right: [38, -86],
        look: 1,
      }),
      226,
      748,
      { scale: 1.66 },
    ) +
    put(
      person({
        style: 'tails',
        hair: '#7A4A24',
        top: '#FFD447',
        apron: '#F4523F',
        left: [-46, -40],
        right: [46, -40],
        mouth: 'open',
        look: -1,
        hat: hats.chef(),
      }),
      446,
      764,
      { scale: 1.6 },
    ) +
    // The table.
    poly('0 672H890V900H0', '#E3AC6E') +
    rect(0, 672, 890, 8, 0, '#F3CB95') +
    line('M0 742H890M0 826H890', '#D59A5B', 4) +
    path('M150 690Q320 670 560 692Q610 712 560 742Q400 764 210 750Q120 732 150 690Z', '#FFFFFF', 'opacity=".55"') +
    path('M330 694Q460 682 560 698Q586 714 540 732Q440 744 340 730Q300 712 330 694Z', '#FBE3B6') +
    // Rolling pin and bowl in front of the bakers.
    put(
      rect(-98, -9, 196, 18, 9, '#9A6230') +
        rect(-66, -17, 132, 34, 14, '#D18B4A') +
        rect(-58, -13, 116, 9, 4, '#EDB477'),
      452,
      704,
      { turn: -3 },
    ) +
    line('M376 668Q366 684 366 700M520 665Q532 680 536 694', dark('#FFD447', 0.1), 27) +
    circle(366, 708, 16, '#FFD3AC') +
    circle(538, 699, 16, '#FFD3AC') +
    put(
      shadow(0, 0, 190) +
        path('M-92 -78H92Q86 0 30 0H-30Q-86 0 -92 -78Z', '#F7EEDF') +
        path('M40 -78H92Q86 0 30 0H4Q44 -30 40 -78Z', '#DCCBAE') +
        path('M-90 -52H90L87 -36H-87Z', '#4FA6D8') +
        oval(0, -78, 92, 16, '#FFFFFF') +
        oval(0, -77, 78, 11, '#FBE3B6') +
        line('M24 -80L70 -140', '#9A6230', 12),
      214,
      752,
    ) +
    // In front: tray, eggs, fruit and flour.
    put(shadow(0, 0, 200) + eggs(is(8, egg('#FBE3CB'), '', put(chick, 0, -8), egg('#B5794C'))), 122, 884, {
      scale: 1.1,
    }) +
    put(poly('-186 0L-162 -128H162L186 0', '#66758A') + poly('-172 -8L-152 -120H152L172 -8', '#8B9AAD'), 420, 896) +
    [
      [300, 802, 1],
      [379, 802, 2],
      [538, 802, 1],
      [286, 864, 2],
      [372, 864, 0],
      [460, 866, 1],
      [548, 864, 2],
    ]
      .map(([x, y, kind]) => put(cookie(kind!), x!, y!))
      .join('') +
    is(10, put(cookie(0), 459, 803), '', put(cookie(1), 459, 803), put(cookie(2), 459, 803)) +
    is(
      4,
      put(shadow(0, 0, 220) + fruit(ball(-48, -78, 33, '#F4523F')), 752, 880),
      '',
      put(shadow(0, 0, 220) + fruit(''), 752, 880),
    ) +
    put(
      shadow(0, 0, 90) +
        path('M-44 -104L-36 -114H36L44 -104L40 0H-40Z', '#FFFDF6') +
        path('M14 -114H36L44 -104L40 0H12Z', '#E2D8C4') +
        rect(-30, -74, 56, 40, 6, '#8CCB68') +
        line('M-2 -40V-66M-2 -46L-12 -54M-2 -46L8 -54M-2 -56L-10 -64M-2 -56L6 -64', '#FFF7DC', 5),
      634,
      776,
      { scale: 0.9 },
    ) +
    line('M40 700q20 -8 40 0M700 700q22 -8 44 0', '#F3CB95', 6)
  );
};
