// A morning in the harbour. A cat has smelt the fresh fish.
import { circle, cloud, line, path, rect } from '../../../draw';
import {
  ball,
  barrel,
  bird,
  bunting,
  bush,
  cat,
  crate,
  dark,
  fish,
  gull,
  hats,
  ink,
  oval,
  pane,
  person,
  poly,
  put,
  row,
  shadow,
} from './kit';
import type { Pick } from './types';

/**
 * Windows come in two columns, with one row for every 34 units above the lowest 28. A height of 76
 * gives floor(48 / 34) = 1 row, and 104 gives 2. The lowest row thus ends at -27 or higher, just
 * above the door, whose top is at -25. A house lower than 62 gets no windows. The roof adds 34 to
 * `high` and sticks out 6 on both sides. The second column starts at x = 7 with panes 17 wide, so
 * `wide` has to be more than 48.
 */
const house = (wide: number, high: number, wall: string, roof: string) =>
  rect(-wide / 2, -high, wide, high, 0, wall) +
  rect(wide * 0.28, -high, wide * 0.22, high, 0, dark(wall, 0.1)) +
  poly(`${-wide / 2 - 6} ${-high}L${-wide * 0.3} ${-high - 34}H${wide * 0.3}L${wide / 2 + 6} ${-high}`, roof) +
  poly(`${wide * 0.12} ${-high}L${wide * 0.3} ${-high - 34}L${wide / 2 + 6} ${-high}`, dark(roof)) +
  row(2 * Math.floor((high - 28) / 34), (i) =>
    pane(-wide / 2 + 9 + (i % 2) * (wide / 2 - 2), -high + 12 + Math.floor(i / 2) * 34, 17, 23, {
      glass: '#5B89B0',
      across: 0,
    }),
  ) +
  rect(-8, -25, 17, 25, 2, '#7A4A24');

/** A sailing boat with two sails and its bow on the right. */
const sailing = (sail: string, flip = false, stripe?: string) =>
  put(
    rect(-3, -172, 7, 156, 3, '#7A4A24') +
      path('M8 -166Q70 -96 66 -34H8Z', sail) +
      path('M8 -96Q40 -88 66 -66Q68 -50 66 -34H8Z', stripe ?? dark(sail, 0.1)) +
      path('M-8 -150Q-24 -84 -52 -38H-8Z', '#FFFFFF') +
      path('M-8 -150Q-14 -84 -22 -38H-8Z', '#DCE6EE') +
      path('M-74 -24H82Q70 8 46 10H-50Q-66 6 -74 -24Z', '#9A5B32') +
      path('M-74 -24H82L78 -13H-71Z', '#FFF7E8') +
      poly('4 -172L34 -163L4 -154', '#F4523F'),
    0,
    0,
    { flip },
  );

/**
 * The shade on the right is a transparent layer over the tower and its stripes, so it has to come
 * after them and fits any `stripe` colour. `lamp` fills only the glass room above the gallery.
 */
const lighthouse = (stripe: string, lamp: string) =>
  poly('-38 0L-26 -230H26L38 0', '#FFFFFF') +
  row(3, (i) => {
    // Half the width of the tower at height `y`, which is negative. It gives 38 at the foot and 38
    // - 12 = 26 at y = -230, the same slope as the white shape above. If that shape changes, these
    // numbers must follow, or the stripes will stick out or leave gaps at the edges.
    const half = (y: number) => 38 + (y / 230) * 12;
    // The lower and upper edge of a stripe. Stripes are 38 high with 38 of white between them: -20
    // to -58, -96 to -134 and -172 to -210, which ends below the gallery.
    const [a, b] = [-20 - i * 76, -58 - i * 76];
    // The edges slope with the tower. The lowest stripe is about 37 wide on each side of the
    // middle at its foot and about 35 at its top.
    return poly(`${-half(a)} ${a}H${half(a)}L${half(b)} ${b}H${-half(b)}`, stripe);
  }) +
  poly('10 0L8 -230H26L38 0', ink, 'opacity=".13"') +
  rect(-36, -240, 72, 13, 4, '#3A4658') +
  rect(-18, -276, 36, 36, 2, lamp) +
  rect(-3, -276, 6, 36, 0, '#3A4658') +
  path('M-26 -274Q0 -318 26 -274Z', '#3A4658') +
  circle(0, -300, 6, '#3A4658') +
  rect(-8, -140, 16, 24, 8, '#5B89B0');

/**
 * The rotation has no centre of its own and so turns around (0, 0). The ring must therefore be
 * drawn there and moved afterwards with `put`. Its middle is a filled circle and not a hole, so
 * the wheelhouse does not show through.
 */
const ring =
  circle(0, 0, 28, '#FFFFFF') +
  row(4, (i) =>
    path('M-10 -26A28 28 0 0 1 10 -26L5 -12A13 13 0 0 0 -5 -12Z', '#F4523F', `transform="rotate(${i * 90 + 45})"`),
  ) +
  circle(0, 0, 13, '#CFE3EE');

/**
 * Drawn around (0, 0) and about as large as `ring`, because `trawler` puts either of them at the
 * same place on the wheelhouse. The eye at the top uses the fill text to add a stroke, as the hay
 * bale of the farmyard does.
 */
const anchor =
  line('M0 -14V24M-12 -6H12M-22 6Q-20 24 0 24Q20 24 22 6', ink, 7) +
  circle(0, -20, 6, 'none" stroke="#1B3350" stroke-width="5');

/** A large fishing boat with its bow on the left. */
const trawler = (hull: string, buoy: string, windows: number) =>
  // Mast and rigging behind the wheelhouse.
  rect(-6, -390, 13, 300, 5, '#8A5A36') +
  line('M0 -380L-196 -112M0 -380L214 -120', '#7A6A55', 4) +
  line('M4 -190L112 -300', '#8A5A36', 10) +
  line('M112 -300V-214', '#54657C', 4) +
  // Wheelhouse.
  rect(-78, -226, 150, 122, 8, '#FFF7E8') +
  rect(24, -226, 48, 122, 8, '#E3D6BC') +
  rect(-92, -240, 178, 20, 8, '#3D7CC9') +
  row(windows, (i) => pane(-64 + i * 48, -208, 40, 44, { across: 0, down: 0, frame: '#9A6230', glass: '#A9DCF5' })) +
  rect(34, -206, 30, 102, 4, '#9A6230') +
  circle(57, -152, 4, '#FFD447') +
  put(buoy, -22, -134) +
  put(
    person({
      top: '#F4523F',
      hat: hats.cap('#FFF7E8', -1),
      left: [-50, -166],
      right: [40, -62],
      mouth: 'open',
      look: -1,
    }),
    -146,
    -62,
    { scale: 0.74 },
  ) +
  // Hull.
  path('M-262 -146Q-190 -112 -120 -108H232L216 10H-150Q-230 -30 -262 -146Z', hull) +
  path('M-262 -146Q-190 -112 -120 -108H232L229 -88H-120Q-196 -92 -256 -124Z', '#FFF7E8') +
  path('M-196 -22Q-176 0 -150 10H216L220 -22Z', '#B23A2C') +
  row(4, (i) => circle(-84 + i * 74, -56, 17, '#FFD98A') + circle(-84 + i * 74, -56, 11, '#3A4658'));

/**
 * Uses the coordinates of the whole scene, so it is added without `put`. The string of flags runs
 * from (500, 46) to (872, 46), along the lower edge of the arm, and has to move with it. The
 * crossed bars come before the two posts, which cover their ends.
 */
const crane =
  row(7, (i) => line(`M822 ${62 + i * 50}L866 ${112 + i * 50}M866 ${62 + i * 50}L822 ${112 + i * 50}`, '#D98A2B', 6)) +
  rect(814, 30, 12, 376, 0, '#F6A623') +
  rect(862, 30, 12, 376, 0, '#D98A2B') +
  row(7, (i) => line(`M${484 + i * 58} 42L${513 + i * 58} 22L${542 + i * 58} 42`, '#D98A2B', 5)) +
  rect(476, 38, 420, 9, 2, '#F6A623') +
  rect(498, 16, 400, 7, 2, '#F6A623') +
  rect(796, 128, 60, 62, 6, '#3D7CC9') +
  rect(803, 136, 32, 28, 3, '#BFE6F7');

/**
 * Fixes the colours, so that the choices in the scene differ only in the direction of the bow.
 */
const small = (flip: boolean) => sailing('#FFFFFF', flip, '#F6A623');
/**
 * The same white bird for both directions; the scene's other choices are no bird and a grey one
 * with its own colours.
 */
const perched = (flip: boolean) => bird('#FFFFFF', { wing: '#8FA0B5', flip });

/**
 * Calls of `is` with the same number describe one change and have to stay in step: 1 sets the
 * stripes and the lamp of the lighthouse, 2 the fisherman's jacket and boots, 3 the wall and roof
 * of one house, 5 the sign and windows of the trawler, 7 how the cat sits.
 */
export default (is: Pick) => {
  // The choices for the bunting are made from this list without changing it. Two of them put
  // undefined in place of a colour, at index 4 or 1, which leaves a gap and keeps the other flags
  // where they are. The last one reads index 2 for 1 and 1 for 2, so the yellow and blue flags
  // change places, and other indices fall back to themselves.
  const flags = ['#F4523F', '#FFD447', '#3D7CC9', '#FFFFFF', '#F4523F', '#FFD447', '#3D7CC9'];
  // Kept in a constant because both the number of fish and the space between them depend on it.
  // The step is 226 / `fishes`: five fish are 45.2 apart, from x = 507.6 to 688.4, and four are
  // 56.5 apart. Any number is thus centred on the crate at 598.
  const fishes = is(10, 5, 4, 6);
  // The parts are joined from back to front. The fish lie between the dark back of their crate and
  // its front, which is drawn last and hides their lower ends. The trawler comes before the quay,
  // so the quay covers whatever reaches below y = 752. The fishing line ends at (330, 690), where
  // the float is, and both need the same change if the rod moves.
  return (
    rect(0, 0, 890, 460, 0, '#BFE6F7') +
    circle(320, 120, 52, '#FFF1C2') +
    circle(320, 120, 38, '#FFDF85') +
    cloud(356, 66, 0.9) +
    cloud(36, 24, 1.05) +
    cloud(206, 196, 0.6) +
    // Hills, with the town below them.
    path('M0 300Q140 214 300 286T620 246T890 290V430H0Z', '#B5DDC4') +
    path('M200 352Q420 268 640 316T890 300V430H200Z', '#93CB9C') +
    put(bush(90, '#6FB36E'), 262, 352) +
    put(bush(70, '#6FB36E'), 560, 330) +
    put(house(62, 76, '#FFF1D0', '#D9634A'), 248, 400) +
    put(house(70, 104, is(3, '#F6A9A0', '#FFFDF6'), is(3, '#8A5A36', '#8A5A36', '#4F7FB5')), 316, 402) +
    put(house(58, 72, '#FFD98A', '#4F7FB5'), 380, 402) +
    put(house(72, 96, '#A9DCD0', '#D9634A'), 448, 404) +
    put(house(60, 70, '#FFF1D0', '#8A5A36'), 516, 404) +
    put(house(66, 98, '#C9B8E8', '#4F7FB5'), 578, 404) +
    put(house(60, 74, '#FFD0A6', '#D9634A'), 650, 404) +
    // The crane, decorated with flags.
    crane +
    rect(196, 400, 700, 16, 0, '#C9B79B') +
    rect(196, 412, 700, 14, 0, '#A08D70') +
    // Water.
    rect(0, 424, 890, 380, 0, '#5DB5DF') +
    rect(0, 424, 890, 64, 0, '#7CC6EA') +
    path('M0 560Q220 540 440 562T890 556V804H0Z', '#429FD0') +
    row(7, (i) =>
      rect(286 + (i % 2) * 16 - i * 5, 440 + i * 20, 80 + i * 8 - (i % 3) * 18, 7, 3, '#FFE9AE', 'opacity=".75"'),
    ) +
    // The rock with the lighthouse.
    path('M0 372Q70 340 140 376Q196 400 212 452H0Z', '#8CCB68') +
    path('M0 424Q110 402 184 428L226 462Q110 482 0 470Z', '#8D98A8') +
    path('M60 424L96 476H180L150 420Z', '#75818F') +
    put(lighthouse(is(1, '#F4523F', '#F6B32E'), is(1, '#FFE28A', '#FFE28A', '#5B7186')), 96, 400, { scale: 1.08 }) +
    put(
      rect(-30, -40, 60, 40, 2, '#FFF7E8') +
        poly('-38 -38L0 -66L38 -38', '#8A5A36') +
        rect(-8, -24, 16, 24, 2, '#4F7FB5'),
      162,
      404,
    ) +
    // Boats.
    put(is(6, small(false), small(true), ''), 414, 486, { scale: 0.62 }) +
    put(is(4, sailing('#FFD447', false, '#F6A623'), '', sailing('#FFD447', true, '#F6A623')), 250, 606, {
      scale: 1.12,
    }) +
    row(6, (i) =>
      line(`M${[20, 330, 100, 470, 24, 350][i]} ${[530, 690, 640, 640, 700, 724][i]}q16 -9 32 0t32 0`, '#A9DDF3', 6),
    ) +
    // The fishing boat and its flags.
    put(trawler('#3FA37C', is(5, ring, anchor), is(5, 2, 2, 1)), 646, 706) +
    line('M420 744Q500 690 396 562', '#C9B79B', 6) +
    bunting(
      [500, 46],
      [872, 46],
      12,
      is(
        9,
        flags,
        flags.map((one, i) => (i === 4 ? undefined : one)),
        flags.map((one, i) => (i === 1 ? undefined : one)),
        flags.map((_, i) => flags[[0, 2, 1][i] ?? i]),
      ),
      46,
    ) +
    row(4, (i) => line(`M${440 + i * 110} ${728 + (i % 2) * 8}q18 -9 36 0t36 0`, '#A9DDF3', 6)) +
    put(gull(0.9), 236, 168) +
    put(gull(0.66), 176, 232) +
    // The quay.
    rect(0, 752, 890, 148, 0, '#C9935A') +
    rect(0, 752, 890, 10, 0, '#E6B77E') +
    row(10, (i) => rect(i * 96 + 40, 762, 4, 138, 0, '#A8743F')) +
    rect(0, 826, 890, 4, 0, '#A8743F') +
    put(
      path('M-22 0V-38H-32Q-36 -58 -22 -58H22Q36 -58 32 -38H22V0Z', '#3A4658') +
        rect(-20, -26, 40, 8, 0, '#E2CFA9') +
        rect(-20, -14, 40, 8, 0, '#E2CFA9'),
      424,
      786,
    ) +
    put(shadow(0, 0, 100) + barrel(), 838, 868, { scale: 1.1 }) +
    put(is(8, perched(false), perched(true), '', bird('#54657C', { belly: '#7A8799' })), 838, 766, { scale: 1.16 }) +
    // The fisherman, his bucket, and the cat.
    put(
      shadow(0, 0, 130) +
        person({
          top: is(2, '#FFD447', '#F4523F'),
          legs: '#3D7CC9',
          shoes: is(2, '#3FA37C', '#3FA37C', '#F4523F'),
          beard: '#E8EDF3',
          hair: '#E8EDF3',
          hat: hats.cap('#3D7CC9'),
          tall: 1.15,
          left: [-44, -80],
          right: [46, -96],
          look: 1,
        }),
      116,
      880,
      { scale: 1.34 },
    ) +
    line('M178 752Q250 640 330 600', '#8A5A36', 8) +
    line('M330 600V690', '#FFFFFF', 3) +
    ball(330, 694, 9, '#F4523F') +
    put(
      shadow(0, 0, 90) +
        line('M-34 -58Q0 -100 34 -58', '#54657C', 6) +
        path('M-38 -60H38L29 0H-29Z', '#8FA0B5') +
        path('M12 -60H38L29 0H10Z', '#74859B') +
        oval(0, -60, 38, 9, '#429FD0') +
        put(fish('#F6A623', { long: 0.7 }), 4, -70, { scale: 0.6, turn: 70 }),
      236,
      884,
    ) +
    put(shadow(0, 0, 110) + cat('#7A8799', { away: is(7, false, true) }), 372, 886, {
      scale: 1.04,
      flip: is(7, false, false, true),
    }) +
    put(shadow(0, 0, 270) + rect(-126, -84, 252, 50, 5, '#7A4A24'), 598, 886) +
    row(fishes, (i) =>
      put(
        fish(i % 2 ? '#F08A6A' : '#6FA8D6', { long: 0.66, stripes: i % 2 }),
        598 + (i - (fishes - 1) / 2) * (226 / fishes),
        818 + (i % 2) * 5,
        { turn: 74, scale: 0.86 },
      ),
    ) +
    put(crate(252, 50), 598, 886)
  );
};
