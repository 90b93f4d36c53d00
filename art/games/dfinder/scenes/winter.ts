// A village on a winter evening, with a frozen pond.
import { circle, line, path, rect } from '../../../draw';
import {
  bird,
  clockFace,
  dark,
  fir,
  hats,
  ink,
  light,
  oval,
  person,
  poly,
  put,
  row,
  shadow,
  smoke,
  type Point,
} from './kit';
import type { Pick } from './types';

/**
 * Shared by the window panes, the door's pane and knob and the head of the lamp, so a change here
 * alters all these lights together.
 */
const glow = '#FFD77A';
/**
 * Used as a fill and also inside the roof's `stroke` attribute, so it has to stay a plain colour
 * value.
 */
const snow = '#F4F8FF';

/**
 * `x` and `y` are the top left corner. The frame is painted as a full rectangle, the pane covers
 * it except for a border of 4, and the bars go on top. The snowy sill juts out 5 on both sides. A
 * window of 62 by 64 gets a pane of 54 by 56.
 */
const lit = (x: number, y: number, wide: number, high: number, frame = '#8A5A36') =>
  rect(x, y, wide, high, 3, frame) +
  rect(x + 4, y + 4, wide - 8, high - 8, 1, glow) +
  rect(x + wide / 2 - 2, y, 4, high, 0, frame) +
  rect(x, y + high * 0.42, wide, 4, 0, frame) +
  rect(x - 5, y + high - 2, wide + 10, 8, 4, snow);

/** A house seen from its gable end, with thick snow on the roof. */
const house = (wide: number, high: number, wall: string, more: string) => {
  // The origin is the middle of the house's foot, and heights are negative. The house that is 250
  // wide and placed at x 92 runs from -33 to 217, so the picture's left edge cuts it.
  const half = wide / 2;
  // The gable rises by half the width, so both slopes have 45 degrees. With 250 by 270 the tip is
  // at -270 - 125 = -395.
  const top = -high - wide * 0.5;
  // Later parts cover earlier ones. The roof comes last, so that it hides the upper edges of the
  // walls and of anything in `more` that reaches the slopes. Its blue line lies 10 lower than the
  // white one and shows below it as the shaded edge of the snow.
  return (
    rect(-half, -high, wide, high, 0, wall) +
    poly(`${-half} ${-high}L0 ${top}L${half} ${-high}`, wall) +
    poly(`${half * 0.56} 0V${-high - wide * 0.2}L${half} ${-high}V0`, dark(wall, 0.14)) +
    more +
    path(
      `M${-half - 20} ${-high + 14}L0 ${top - 16}L${half + 20} ${-high + 14}`,
      'none',
      'stroke="#8A9CC0" stroke-width="20" stroke-linejoin="round" stroke-linecap="round"',
    ) +
    path(
      `M${-half - 20} ${-high + 4}L0 ${top - 26}L${half + 20} ${-high + 4}`,
      'none',
      `stroke="${snow}" stroke-width="22" stroke-linejoin="round" stroke-linecap="round"`,
    )
  );
};

/**
 * The origin is the middle of the threshold. Knob and pane are measured from `high` and move with
 * it: at 86 the pane runs from -77 to -57. The surround is mixed from `color`, so a patch that
 * changes the colour changes both.
 */
const door = (color: string, high = 74) =>
  rect(-24, -high - 4, 48, high + 4, 4, light(color, 0.5)) +
  rect(-19, -high, 38, high, 3, color) +
  circle(11, -high * 0.46, 4, glow) +
  rect(-12, -high + 9, 24, 20, 2, glow);

/**
 * The ring's colour text closes its own attribute and adds a stroke, which relies on `circle`
 * putting the colour between double quotes. The berries are one circle at the top, turned around
 * the origin in steps of 60 degrees. `replace` changes only the first `/>`, so it has to get a
 * single element.
 */
const wreath =
  circle(0, 0, 22, 'none" stroke="#3F8F5A" stroke-width="13') +
  row(6, (i) => circle(0, -22, 4.5, '#F4523F').replace('/>', ` transform="rotate(${i * 60})"/>`)) +
  poly('0 20L-16 34V12L0 20L16 34V12', '#F4523F');
/**
 * The stroke in the fill's colour rounds the points and makes the star 3 larger all around. The
 * darker right half is laid over it. The star serves both as a variant of the wreath and as the
 * top of the fir, so a change shows in both places.
 */
const star =
  path(
    'M0 -32L9 -10L32 -8L14 6L20 30L0 17L-20 30L-14 6L-32 -8L-9 -10Z',
    '#FFC533',
    'stroke="#FFC533" stroke-width="6" stroke-linejoin="round"',
  ) + path('M0 -32L9 -10L32 -8L14 6L20 30L0 17Z', '#F0A51E');

/** The town hall with its clock tower. `out` is the number of the window that is missing, from 0. */
const townHall = (out?: number) =>
  rect(-58, -210, 116, 210, 0, '#E8DCCB') +
  rect(24, -210, 34, 210, 0, '#C9BFB8') +
  poly('-66 -206Q-40 -250 -14 -262L0 -350L14 -262Q40 -250 66 -206', '#6B7FB8') +
  poly('0 -350L14 -262Q40 -250 66 -206H26Q18 -250 0 -262', '#5568A0') +
  path('M-66 -206Q-46 -244 -14 -262L0 -350Q-2 -280 -22 -250Q-30 -226 -36 -206Z', snow) +
  line('M0 -350V-384', '#FFC533', 5) +
  poly('2 -386L32 -376L2 -366', '#FFC533') +
  circle(0, -352, 7, '#FFC533') +
  put(clockFace(40, 5, 0, '#8A5A36'), 0, -154) +
  path('M-18 0V-62Q-18 -84 0 -84Q18 -84 18 -62V0Z', '#7A4A24') +
  rect(58, -120, 130, 120, 0, '#E8DCCB') +
  poly('50 -112L74 -170H180L200 -112', snow) +
  row(3, (i) =>
    i === out
      ? ''
      : path(
          `M${70 + i * 41} -24V-68Q${70 + i * 41} -88 ${84 + i * 41} -88Q${98 + i * 41} -88 ${98 + i * 41} -68V-24Z`,
          glow,
          'stroke="#8A5A36" stroke-width="5"',
        ),
  );

/**
 * Drawn around the point between the feet. The scene joins the blades to the person before `put`,
 * so that they are scaled, turned and flipped together.
 */
const skates = line('M-34 2H2M0 2H34', '#54657C', 5);

/**
 * Each ball is a bluish circle under a smaller white one shifted up and to the left, which leaves
 * a shaded rim at the lower right. `right` mirrors only the nose, with its tip at x 60 or -60.
 * Flipping the whole figure would also move arms, scarf and shading, and so add differences.
 */
const snowman = (scarf: string, right: boolean) =>
  shadow(0, 0, 210) +
  circle(0, -64, 74, '#CCDAF0') +
  circle(-8, -70, 66, '#FFFFFF') +
  line('M-48 -170L-112 -214M-88 -198L-96 -228M-94 -202L-118 -196', '#6B4426', 8) +
  line('M48 -166L104 -196M84 -186L96 -212', '#6B4426', 8) +
  circle(0, -160, 56, '#CCDAF0') +
  circle(-6, -164, 50, '#FFFFFF') +
  circle(0, -240, 44, '#CCDAF0') +
  circle(-5, -243, 39, '#FFFFFF') +
  row(3, (i) => circle(0, -180 + i * 34, 7, ink)) +
  path('M-44 -218Q0 -188 44 -218L48 -196Q0 -166 -48 -196Z', scarf) +
  path('M14 -190L46 -196L54 -118L24 -112Z', dark(scarf, 0.12)) +
  line('M26 -112L28 -100M38 -114L40 -102M50 -117L52 -105', scarf, 6) +
  circle(-15, -252, 5.5, ink) +
  circle(15, -252, 5.5, ink) +
  (right ? poly('-4 -254L60 -236L-4 -226', '#F47B32') : poly('4 -254L-60 -236L4 -226', '#F47B32')) +
  line('M-14 -222Q0 -214 14 -222', ink, 4) +
  rect(-50, -284, 100, 12, 6, '#2F3E54') +
  rect(-32, -336, 64, 56, 6, '#2F3E54') +
  rect(-32, -298, 64, 13, 0, '#F6B32E');

/**
 * The top of the seat is at -44. The parcel is painted before the sled, so the seat hides its
 * lower edge.
 */
const sled = (wood: string) =>
  line('M-84 -2H66Q98 -4 96 -36', '#54657C', 8) +
  line('M-54 -4V-32M44 -4V-32', dark(wood, 0.3), 8) +
  rect(-80, -44, 160, 14, 6, wood) +
  rect(-80, -34, 160, 6, 3, dark(wood, 0.25));

/**
 * Already raised to its place on the sled: the bottom is at -104 + 62 = -42, which is 2 below the
 * top of the seat. If the seat's height changes, these numbers have to follow.
 */
const parcel =
  rect(-44, -104, 74, 62, 4, '#F4523F') +
  rect(6, -104, 24, 62, 4, '#C93A2B') +
  rect(-15, -104, 13, 62, 0, '#FFE28A') +
  path('M-9 -104Q-40 -132 -36 -112Q-30 -102 -9 -104Q20 -132 18 -112Q14 -102 -9 -104Z', '#FFE28A');

/**
 * The dog looks to the left, with its nose at x -92 and its tail at 74; the scene flips it. Tail
 * and legs come first, so that the body covers where they join it.
 */
const dog = (coat: string) =>
  line('M52 -62Q74 -74 74 -96', coat, 12) +
  line('M-30 -30V-4M-12 -30V-4M30 -30V-4M46 -30V-4', dark(coat, 0.12), 14) +
  path('M-48 -74Q-10 -84 44 -76Q66 -66 58 -28Q10 -16 -40 -28Q-56 -44 -48 -74Z', coat) +
  oval(-52, -90, 30, 27, coat) +
  oval(-76, -82, 18, 13, light(coat, 0.5)) +
  circle(-92, -86, 6, ink) +
  circle(-60, -98, 4.5, ink) +
  path('M-40 -112Q-18 -108 -22 -74Q-36 -72 -42 -90Z', dark(coat, 0.28)) +
  path('M-72 -66Q-50 -54 -26 -66L-26 -54Q-50 -42 -70 -54Z', '#F4523F');

/**
 * The fractions scatter the stars without a random generator, so both pictures get the same sky.
 * Star 1 is at 0.754878 * 890 = 672 and 0.56984 * 250 = 142.
 */
const stars: readonly Point[] = Array.from({ length: 34 }, (_, i) => [
  Math.round(((i * 0.754878) % 1) * 890),
  Math.round(((i * 0.56984) % 1) * 250),
]);

/**
 * The text is joined in painting order, from the sky to the falling snow. Anything that may differ
 * between the pictures has to go through `is`; everything else comes out the same in both. Patches
 * 6 and 7 are asked twice, so their variants must be read together: the first right one of patch 6
 * keeps the cap but flips the skater. In patch 7, -1 matches no sparrow, so the left picture shows
 * all four, while 2 or 1 leaves out the one with that index.
 */
export default (is: Pick) =>
  rect(0, 0, 890, 480, 0, '#3C5790') +
  path('M0 0H890V120Q600 190 330 110T0 140Z', '#2F477C') +
  stars.map(([x, y], i) => circle(x, y, 2 + (i % 3), '#DDE9FF')).join('') +
  circle(340, 92, 42, '#FFF3CF') +
  circle(328, 80, 8, '#F3DFA8') +
  circle(354, 104, 11, '#F3DFA8') +
  // Mountains and woods.
  poly('120 420L300 214L400 320L566 176L700 330L790 250L890 340V480H120', '#6F8CC4') +
  poly('300 214L352 269L334 284L312 262L290 288L256 264', '#E4EDFB') +
  poly('566 176L628 247L602 262L572 232L540 262L497 236', '#E4EDFB') +
  poly('790 250L834 290L806 304L784 284L762 302L745 290', '#E4EDFB') +
  path('M0 400Q240 340 480 392T890 372V560H0Z', '#A9BFE4') +
  [
    [250, 410, 96],
    [304, 404, 120],
    [360, 412, 90],
    [612, 400, 128],
    [654, 404, 160],
  ]
    .map(([x, y, high]) => put(fir(high!, '#3F6E7F', true), x!, y!))
    .join('') +
  put(townHall(is(8, undefined, 1, 0, 2)), 470, 480, { scale: 0.98 }) +
  path('M0 478Q220 440 470 476T890 462V760H0Z', '#D3E0F4') +
  // The houses on both sides.
  put(is(9, smoke(104, 50, '#C6D3EC', 1), smoke(104, -50, '#C6D3EC', 1), ''), 184, 186) +
  rect(164, 190, 42, 90, 0, '#A8553F') +
  rect(158, 178, 54, 18, 6, snow) +
  put(
    house(
      250,
      270,
      '#D98A5B',
      line('M-125 -262H125M-125 -128H125', '#8A5A36', 10) +
        line('M-62 -128L-112 -14M62 -128L112 -14', '#8A5A36', 8) +
        lit(-64, -212, 62, 64) +
        lit(30, -212, 62, 64) +
        lit(38, -104, 54, 64) +
        put(door('#3E8E7A', 86), -30, 0),
    ),
    92,
    560,
  ) +
  put(is(5, wreath, star, ''), 36, 303) +
  put(
    house(
      216,
      190,
      '#7FA3C9',
      line('M-108 -184H108', '#F4F8FF', 9) +
        lit(-84, -150, 52, 66, '#FFFFFF') +
        lit(-26, -242, 52, 52, '#FFFFFF') +
        lit(46, -150, 46, 66, '#FFFFFF') +
        put(door(is(2, '#C93A2B', '#8CCB68'), 90), 6, 0),
    ),
    786,
    566,
  ) +
  poly('760 566H824L858 624H752', '#FFE9AE', 'opacity=".65"') +
  poly('40 560H86L100 610H18', '#FFE9AE', 'opacity=".65"') +
  // The pond.
  path('M150 624Q210 540 430 546T724 618Q720 716 440 720T150 624Z', '#A9C3E6') +
  path('M164 626Q220 552 430 558T710 620Q700 704 440 708T164 626Z', '#8FC4E6') +
  path(
    'M230 640Q300 600 370 640M470 676Q540 640 620 664M330 580Q400 566 450 590M520 590Q570 584 610 604',
    'none',
    'stroke="#D7ECF9" stroke-width="6" stroke-linecap="round"',
  ) +
  put(
    skates +
      person({
        top: is(3, '#F4523F', '#FFD447'),
        skirt: '#6C54B8',
        style: 'tails',
        hair: '#7A4A24',
        hat: hats.woolly('#FFFFFF', '#F4523F'),
        scarf: '#3FA37C',
        left: [-62, -104],
        right: [62, -96],
        mouth: 'open',
      }),
    324,
    668,
    { scale: 0.94, turn: -5 },
  ) +
  put(
    person({
      top: '#3D7CC9',
      legs: '#2F3E54',
      hair: '#2E2A33',
      hat: is(6, hats.cap('#F6A623'), hats.cap('#F6A623'), ''),
      scarf: '#F4523F',
      left: [-58, -80],
      right: [56, -112],
      look: 1,
    }) + skates,
    570,
    664,
    { scale: 0.84, flip: is(6, false, true) },
  ) +
  // A fence with sparrows, a lamp.
  path('M0 690Q230 650 400 740T890 690V900H0Z', snow) +
  path('M0 770Q260 720 480 800T890 780V900H0Z', '#E3ECFA') +
  rect(704, 470, 12, 236, 4, '#2F3E54') +
  rect(694, 694, 32, 14, 4, '#2F3E54') +
  circle(710, 446, 58, '#FFE9AE').replace('/>', ' opacity=".28"/>') +
  poly('690 420H730L722 474H698', glow) +
  poly('682 422L710 398L738 422', '#2F3E54') +
  path('M684 420L710 396L736 420Q710 408 684 420Z', snow) +
  row(
    5,
    (i) =>
      rect(6 + i * 54, 690, 20, 84, 4, '#9A6A45') +
      path(`M${2 + i * 54} 694Q${16 + i * 54} 676 ${30 + i * 54} 694Z`, snow),
  ) +
  rect(0, 716, 250, 13, 3, '#B98457') +
  rect(0, 748, 250, 13, 3, '#B98457') +
  [0, 1, 2, 3]
    .map((i) =>
      i === is(7, -1, 2, 1)
        ? ''
        : put(bird('#C98A5B', { belly: '#F4523F' }), 32 + i * 58, 718, {
            scale: 0.92,
            flip: i === 1 || i === is(7, -1, -1, -1, 2),
          }),
    )
    .join('') +
  // Things in front.
  put(fir(280, '#2F7A63', true), 470, 902) +
  row(8, (i) =>
    circle(
      470 + [0, -26, 26, -44, 8, 50, -62, 66][i]!,
      [700, 742, 752, 800, 794, 806, 852, 856][i]!,
      8,
      ['#FFC533', '#F4523F', '#7CC6EA'][i % 3]!,
    ),
  ) +
  put(star, 470, 622, { scale: 0.8 }) +
  put(is(4, shadow(0, 0, 200) + parcel + sled('#F6A623'), '', shadow(0, 0, 200) + sled('#F6A623')), 300, 874, {
    scale: 1.1,
  }) +
  put(shadow(0, 0, 130) + dog('#C98A4B'), 130, 880, { scale: 1.06, flip: true }) +
  put(snowman(is(1, '#3D7CC9', '#FFC533'), is(10, false, true)), 754, 888, { scale: 0.96 }) +
  row(26, (i) => circle((i * 211) % 890, 130 + ((i * 157) % 740), 3 + (i % 3), '#FFFFFF'));
