// The large tank of an aquarium. A diver who cleans the glass waves to the visitors.
import { circle, line, path, rect } from '../../../draw';
import { ball, dark, fish, hats, head, ink, light, oval, person, poly, put, row, type Point } from './kit';
import type { Pick } from './types';

/**
 * The order of the parts gives the depth: far flippers and head first, then the shell over their
 * ends, and the near flipper last. The plates take their colour from `shell`, so one value
 * recolours them too. A plate is a hexagon around x, y with its outer corners at x ± r: [0, -32,
 * 21] reaches from -21 to 21 and, with r * 0.8, from -48.8 to -15.2.
 */
const turtle = (shell: string) =>
  path('M-60 6Q-120 44 -132 88Q-92 78 -40 34Z', '#7DB26B') +
  path('M44 18Q60 60 100 74Q96 40 70 10Z', '#7DB26B') +
  path('M70 -8L118 -2L72 12Z', '#7DB26B') +
  path('M-70 -22Q-112 -48 -134 -30Q-146 -8 -122 2Q-96 8 -66 0Z', '#93C77D') +
  circle(-122, -20, 5, ink) +
  line('M-136 -8Q-128 -2 -120 -6', dark('#7DB26B', 0.4), 3) +
  path('M-84 10Q-76 -62 4 -64Q74 -56 86 8Q0 34 -84 10Z', shell) +
  path('M-84 10Q0 34 86 8Q88 18 76 20Q0 42 -74 22Q-86 20 -84 10Z', '#F3E2B0') +
  [
    [-44, -18, 18],
    [0, -32, 21],
    [44, -16, 18],
    [-20, 6, 14],
    [24, 6, 14],
  ]
    .map(([x, y, r]) =>
      poly(
        `${x! - r!} ${y}L${x! - r! / 2} ${y! - r! * 0.8}H${x! + r! / 2}L${x! + r!} ${y}L${x! + r! / 2} ${y! + r! * 0.8}H${x! - r! / 2}`,
        dark(shell, 0.22),
      ),
    )
    .join('') +
  path('M-34 24Q-52 74 -30 104Q-2 84 2 30Z', '#93C77D');

/**
 * The tail comes first, so that the body covers its root. The spots zigzag: x is 10, 28, 46, 64
 * while y alternates between -34 and -18.
 */
const ray =
  line('M96 -6Q160 -14 196 -44', '#54657C', 6) +
  path('M-70 -8Q-50 -30 -20 -34Q30 -92 72 -110Q66 -40 104 -6Q70 28 78 92Q30 70 -18 24Q-52 16 -70 -8Z', '#6E86A6') +
  path('M-70 -8Q-52 16 -18 24Q30 70 78 92Q72 40 90 8Q20 14 -70 -8Z', '#A9BDD3') +
  circle(-40, -16, 5, ink) +
  line('M-50 3Q-38 12 -28 7', ink, 3) +
  row(4, (i) => circle(10 + i * 18, -34 + (i % 2) * 16, 6, '#8FA6C2'));

/**
 * The tentacles are drawn before the bell, which hides their upper ends. They start at x = -32 to
 * 32 in steps of 16, and their tips alternate between y = 98 and 120, so that they don't end in a
 * straight line.
 */
const jellyfish = (color: string) =>
  row(5, (i) =>
    line(
      `M${-32 + i * 16} 0Q${-48 + i * 18} 34 ${-30 + i * 15} 58T${-34 + i * 17} ${98 + (i % 2) * 22}`,
      light(color, 0.25),
      6,
    ),
  ) +
  path('M-52 6Q-54 -64 0 -66Q54 -64 52 6Q40 -6 26 6Q14 -6 0 6Q-14 -6 -26 6Q-40 -6 -52 6Z', color) +
  path('M-34 -18Q-32 -50 -4 -52', 'none', `stroke="${light(color, 0.6)}" stroke-width="9" stroke-linecap="round"`) +
  circle(-13, -14, 4.5, ink) +
  circle(13, -14, 4.5, ink) +
  line('M-6 -4Q0 2 6 -4', ink, 3);

/**
 * The five arms start below the head and are drawn first, so the head covers where they join. The
 * first control point has twice the x of the start (-72 for -36), which bends the outer arms
 * outwards. This is a fixed string, so the scene can add a cap to it without changing the animal
 * itself.
 */
const octopus =
  row(5, (i) =>
    line(
      `M${-36 + i * 18} -26Q${-72 + i * 36} 2 ${-60 + i * 30} 18Q${-50 + i * 28} 34 ${-76 + i * 34} ${34 + (i % 2) * 8}`,
      i % 2 ? '#E2649A' : '#F07FB0',
      17,
    ),
  ) +
  path('M-46 -28Q-66 -120 0 -122Q66 -120 46 -28Q0 -4 -46 -28Z', '#F07FB0') +
  path('M14 -121Q66 -110 46 -28Q30 -16 8 -15Q44 -50 14 -121Z', '#E2649A') +
  circle(-16, -62, 12, '#FFFFFF') +
  circle(18, -62, 12, '#FFFFFF') +
  circle(-18, -60, 6, ink) +
  circle(16, -60, 6, ink) +
  line('M-8 -38Q2 -30 12 -38', '#8C2F5C', 4);

/**
 * Lid and coins come before the box, whose front edge at y = -56 hides the lower part of the
 * coins. The coins are 14 apart and cycle through y = -58, -64 and -70 to look heaped. On the
 * closed lid the bands sit at x = ±40, in line with those on the box. The open lid is about 20
 * higher, so the area of this difference has to reach above the closed chest.
 */
const chest = (open: boolean) =>
  (open
    ? path('M-66 -56L-58 -106Q0 -130 58 -106L66 -56Z', '#7A4A24') +
      path('M-56 -60L-50 -98Q0 -116 50 -98L56 -60Z', '#5B3519') +
      row(7, (i) => ball(-42 + i * 14, -58 - (i % 3) * 6, 12, '#FFC533')) +
      circle(10, -72, 9, '#F4523F')
    : path('M-66 -50Q-66 -96 0 -98Q66 -96 66 -50Z', '#B0713A') + line('M-40 -88V-50M40 -88V-50', '#FFC533', 9)) +
  rect(-66, -56, 132, 56, 5, '#9A5B32') +
  rect(-66, -30, 132, 4, 0, '#7A4A24') +
  line('M-40 -52V-4M40 -52V-4', '#FFC533', 9) +
  rect(-12, -60, 24, 26, 5, '#FFC533') +
  circle(0, -48, 4, ink);

/**
 * The `put` at 0, 0 moves nothing and serves only to mirror the animal around its own origin. The
 * three stripes end at the same x = 6 but start at -10, -9 and -8, so they get shorter towards the
 * tail.
 */
const seahorse = (flip: boolean) =>
  put(
    line('M4 -34Q12 -8 -4 0Q-18 2 -14 -12', '#E58A1F', 9) +
      path('M8 -62L26 -50L10 -38Z', '#FFD98A') +
      path('M-8 -92Q22 -92 16 -58Q14 -34 2 -26Q-16 -40 -12 -64Z', '#F6A623') +
      path('M-46 -88L-18 -98Q-8 -114 8 -106Q20 -94 6 -80Q-8 -72 -18 -84L-46 -80Z', '#F6A623') +
      path('M0 -110L8 -122L14 -104Z', '#E58A1F') +
      row(3, (i) => line(`M${-10 + i} ${-66 + i * 11}H6`, '#E58A1F', 4)) +
      circle(-8, -96, 4.5, ink),
    0,
    0,
    { flip },
  );

/**
 * With i - 3 running from -3 to 3, the seven branches spread evenly to both sides: their tips lie
 * at x = -81 to 81, and at y = -118 in the middle but -76 at the edges. Two twigs leave each
 * branch, one to either side. Neighbours differ in shade, otherwise the fan would merge into one
 * area.
 */
const fan = (color: string) =>
  row(7, (i) =>
    line(
      `M0 0Q${(i - 3) * 10} -60 ${(i - 3) * 27} ${-118 + Math.abs(i - 3) * 14}M${(i - 3) * 12} -66L${(i - 3) * 12 + 18} -104M${(i - 3) * 12} -54L${(i - 3) * 12 - 16} -88`,
      i % 2 ? color : dark(color, 0.12),
      11,
    ),
  );

/**
 * Pairs of centre and height. The tubes stand on y = 0, and as y grows downwards, their tops are
 * at -high. At 27 wide and 26 to 28 apart they nearly touch; the shaded strip on the right keeps
 * them distinct.
 */
const tubes = (color: string) =>
  [
    [-40, 62],
    [-14, 96],
    [14, 74],
    [40, 46],
  ]
    .map(
      ([x, high]) =>
        rect(x! - 13, -high!, 27, high!, 10, color) +
        rect(x! + 3, -high!, 11, high!, 5, dark(color, 0.14)) +
        oval(x!, -high! + 3, 13, 6, dark(color, 0.4)),
    )
    .join('');

/**
 * The stem is an S of two curves: `T` mirrors the first control point, so it bows left in the
 * lower half and right in the upper one. The number of leaves follows from the height, for example
 * 330 / 34 gives 10 and 220 / 34 gives 6.
 */
const kelp = (high: number, color: string) =>
  line(`M0 0Q-22 ${-high * 0.25} 0 ${-high * 0.5}T0 ${-high}`, dark(color), 7) +
  row(Math.round(high / 34), (i) => {
    // The tenth leaf of a stem of 330 starts at -328, just below the tip. Another spacing than 34
    // must also be used in the count above, or leaves will float beyond the stem.
    const y = -22 - i * 34;
    // Follows the bend of the stem, so that leaves start on it. A quadratic curve reaches half the
    // offset of its control point, here 11 of 22. At a quarter of the height the sine is 1 and x =
    // -11, which is where the stem is.
    const x = -Math.sin((-y / high) * Math.PI * 2) * 11;
    // Odd leaves point right and even ones left, 46 out and 36 up. Every third leaf is lighter,
    // beginning with the lowest.
    return path(
      `M${x} ${y}Q${x + (i % 2 ? 40 : -40)} ${y - 6} ${x + (i % 2 ? 46 : -46)} ${y - 36}Q${x + (i % 2 ? 10 : -10)} ${y - 34} ${x} ${y}Z`,
      i % 3 ? color : light(color, 0.2),
    );
  });

/**
 * Only one arm depends on `waves`: the hand is raised to y = -74, or stretched out at y = 10. The
 * arm with the sponge stays the same, so the difference is limited to the area around the other
 * arm. The eyes must come after the mask, because its filled glass would cover them.
 */
const diver = (waves: boolean) =>
  line('M34 34Q80 44 116 16', '#2F3E54', 24) +
  line('M30 48Q70 76 108 70', '#3A4B64', 24) +
  path('M104 6L170 -14L160 30L112 30Z', '#FFC533') +
  path('M100 58L166 58L150 98L104 84Z', '#E8A91C') +
  rect(-30, -30, 78, 30, 14, '#F6A623') +
  rect(-6, -30, 9, 30, 0, '#C9781A') +
  path('M-40 -4Q-34 -22 0 -16Q48 -6 48 40Q20 66 -14 48Q-44 32 -40 -4Z', '#2F3E54') +
  line('M-26 40Q-40 66 -74 66', '#3A4B64', 20) +
  put(rect(-17, -12, 34, 24, 5, '#FFD447') + rect(-17, 6, 34, 7, 3, '#8CCB68'), -92, 64) +
  (waves
    ? line('M-34 2Q-76 -16 -84 -64', '#3A4B64', 20) + circle(-85, -74, 12, '#FFD3AC')
    : line('M-34 8Q-66 26 -104 14', '#3A4B64', 20) + circle(-114, 10, 12, '#FFD3AC')) +
  put(
    head({ hair: '#2F3E54', style: 'none', look: -1 }) +
      path('M-37 2Q-40 -40 0 -40Q40 -40 37 2L26 -14H-28Z', '#2F3E54') +
      rect(-34, -13, 54, 31, 13, '#BFE6F7', 'stroke="#F4523F" stroke-width="7"') +
      circle(-19, 3, 4.5, ink) +
      circle(5, 3, 4.5, ink),
    -40,
    -36,
    { turn: -8, scale: 0.95 },
  );

/**
 * One spot on the upper arm is repeated with turns of 0, 72, 144, 216 and 288 degrees around the
 * origin, which is why the star is centred there. The turn is inserted by replacing the end of the
 * tag, so it depends on `circle` ending in '/>'; otherwise the five spots would lie on top of each
 * other.
 */
const starfish = (color: string) =>
  path(
    'M0 -30Q8 -12 28 -12Q14 2 19 22Q2 14 -14 26Q-12 6 -28 -6Q-10 -10 0 -30Z',
    color,
    `stroke="${color}" stroke-width="8" stroke-linejoin="round"`,
  ) + row(5, (i) => circle(0, -15, 3, light(color, 0.6)).replace('/>', ` transform="rotate(${i * 72})"/>`));

/**
 * Fixes colours and stripes, so that a flipped variant differs in its direction and nothing else.
 */
const clown = (flip: boolean) => fish('#F47B32', { stripes: 2, fin: '#D95F1A', flip });

/**
 * Rising bubbles get smaller and swing sideways: from 388, 378 they lie at x = 388, 402, 388, 402
 * and y = 378, 348, 318, 288, with radii from 10 down to 5.2.
 */
const bubbles = (x: number, y: number) =>
  [0, 1, 2, 3].map((i) => circle(x + (i % 2) * 14, y - i * 30, 10 - i * 1.6, '#CDEFFB')).join('');

/**
 * The scene refers to these fish by index: patch 8 leaves out number 4, 2 or 6, while -1 matches
 * none and keeps the swarm complete. Changing the order would remove a fish outside the area
 * listed for the difference. The positions are shifted when drawn, so 700, 420 ends up at 708,
 * 324.
 */
const swarm: readonly Point[] = [
  [566, 448],
  [632, 428],
  [602, 484],
  [668, 470],
  [700, 420],
  [640, 522],
  [734, 458],
  [706, 510],
];

/**
 * Later parts cover earlier ones, so the hall with the visitors hides the lower edge of the tank.
 * `is` takes a patch number, the value for the left picture, and then the variants. An empty
 * string is a real variant that removes the thing, whereas a variant that isn't given falls back
 * to the left value. Patch 10 uses this: its second variant moves the seahorse to y = 384, and
 * since the call for `flip` has just one variant, the animal keeps its direction.
 */
export default (is: Pick) => {
  // Chosen before drawing, because the colour goes into the shell as well as its plates. Variant 1
  // changes both together.
  const shell = is(1, '#4F9A5A', '#E58A3C');
  return (
    rect(0, 0, 890, 760, 0, '#3D9BD1') +
    path('M0 0H890V210Q660 262 440 214T0 236Z', '#5DB5DF') +
    path('M0 0H890V90Q700 130 470 92T0 110Z', '#82CDEB') +
    path('M0 430Q240 380 460 440T890 410V760H0Z', '#2F84BC') +
    // Light from above.
    poly('90 0H200L120 620H-60', '#FFFFFF', 'opacity=".1"') +
    poly('330 0H420L430 640H270', '#FFFFFF', 'opacity=".1"') +
    poly('610 0H760L890 560V640H700', '#FFFFFF', 'opacity=".1"') +
    // Distant rocks, with a shark behind them.
    put(
      path('M-120 0Q-40 -44 50 -24L92 -46L84 -8L108 20L66 8Q-30 34 -120 0Z', '#2A76AC') +
        path('M-20 -32L14 -74L22 -28Z', '#2A76AC') +
        circle(-86, -5, 4, '#82CDEB'),
      440,
      316,
    ) +
    path('M0 470Q70 410 120 470Q180 420 220 530H0Z', '#25709F') +
    path('M560 560Q610 440 700 510Q760 380 890 420V660H560Z', '#25709F') +
    // The wreck.
    line('M212 600L250 318', '#6B4426', 15) +
    path('M252 340Q330 366 344 438Q292 452 238 432Z', '#D9CBA6') +
    path('M252 340Q280 390 262 442L238 432Z', '#BFAF87') +
    path('M16 478L60 490Q78 534 130 540L334 548L366 522L378 530Q366 640 300 672H96Q34 640 16 478Z', '#8A5A36') +
    path('M30 556Q150 592 364 578M46 606Q180 632 344 626', 'none', 'stroke="#6B4426" stroke-width="6"') +
    path('M196 588L232 574L260 592L288 580L296 626L262 640L226 632L200 640Z', '#3F2A1A') +
    circle(100, 576, 18, '#6B4426') +
    circle(100, 576, 11, '#3F2A1A') +
    is(2, put(octopus, 148, 524), '', put(octopus + put(hats.cap('#F4523F', -1), 0, -78, { scale: 1.1 }), 148, 524)) +
    put(fish('#FFD447', { fin: '#F6A623', flip: true }), 246, 612, { scale: 0.62 }) +
    // Reef on the right.
    path('M500 690Q520 610 600 604Q640 540 724 566Q790 500 890 520V700H500Z', '#7C6AA8') +
    path('M560 690Q600 640 690 640Q760 580 890 600V700H560Z', '#65548F') +
    put(fan(is(3, '#F4523F', '#FFD447')), 806, 566, { scale: 1.08 }) +
    put(tubes('#F6A623'), 688, 590, { scale: 0.9 }) +
    put(
      row(9, (i) =>
        line(
          `M${-34 + i * 8.5} 0Q${-46 + i * 12} -30 ${-52 + i * 13} ${-48 - (i % 2) * 10}`,
          i % 2 ? '#F6A9C9' : '#F9C4DA',
          10,
        ),
      ),
      590,
      622,
    ) +
    // The swimmers.
    put(turtle(shell), 196, 196, { turn: 8 }) +
    put(ray, 612, 130) +
    is(4, put(jellyfish('#B79BE8'), 408, 130, { scale: 1.06 }), '') +
    put(diver(is(7, true, false)), 420, 470, { scale: 1.04, turn: 0 }) +
    bubbles(388, 378) +
    bubbles(56, 360) +
    swarm
      .map(([x, y], i) =>
        i === is(8, -1, 4, 2, 6) ? '' : put(fish('#FFD447', { fin: '#F6A623' }), x + 8, y - 96, { scale: 0.56 }),
      )
      .join('') +
    put(clown(false), 552, 560, { scale: 0.72 }) +
    put(is(9, clown(false), clown(true), '', fish('#5B7FD6', { stripes: 2 })), 634, 522, { scale: 0.72 }) +
    // The ground.
    path('M0 660Q200 630 420 664T890 650V790H0Z', '#F1DBA4') +
    path('M0 704Q240 680 500 712T890 700V790H0Z', '#E2C482') +
    put(kelp(330, '#4FA35C'), 30, 700) +
    put(kelp(220, '#7DBB5A'), 78, 712) +
    put(kelp(250, '#4FA35C'), 862, 712) +
    put(seahorse(is(10, false, true)), 840, is(10, 420, 420, 384)) +
    put(chest(is(5, false, true)), 430, 700) +
    put(starfish('#F4523F'), 562, 696) +
    row(5, (i) => oval([200, 312, 330, 640, 720][i]!, [700, 688, 716, 700, 716][i]!, 16, 8, '#C9A968')) +
    // The hall with the visitors.
    rect(0, 752, 890, 148, 0, '#16304D') +
    rect(0, 748, 890, 18, 0, '#2B4A6E') +
    rect(0, 0, 890, 16, 0, '#16304D') +
    poly('120 766H780L890 900H0', '#234468') +
    put(
      person({
        away: true,
        style: 'tails',
        hair: '#6B3F24',
        top: '#D9475A',
        skirt: '#8C2F4F',
        left: [-30, -132],
        right: [44, -60],
        skin: '#E9B48E',
      }),
      150,
      936,
      { scale: 1.36 },
    ) +
    put(
      person({
        away: true,
        style: 'short',
        hair: '#2E2A33',
        top: '#3E8E7A',
        legs: '#2E4C78',
        left: [-44, -60],
        right: [34, -128],
        skin: '#E9B48E',
        hat: is(6, hats.cap('#F6A623', -1), '', hats.cap('#F6A623', 1)),
      }),
      292,
      950,
      { scale: 1.3 },
    ) +
    put(
      person({
        away: true,
        style: 'short',
        hair: '#4A3020',
        top: '#3B6AA8',
        legs: '#25354F',
        tall: 1.3,
        left: [-46, -76],
        right: [44, -80],
        skin: '#E9B48E',
      }),
      690,
      996,
      { scale: 1.6 },
    ) +
    put(
      person({
        away: true,
        style: 'bun',
        hair: '#B5672F',
        top: '#F0C04A',
        skirt: '#D98A2B',
        left: [-36, -122],
        right: [36, -122],
        skin: '#E9B48E',
      }),
      512,
      944,
      { scale: 1.18 },
    )
  );
};
