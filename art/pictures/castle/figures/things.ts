/*
 * Draws the objects and effects of the castle scenes, such as weapons, missiles, explosions, spell
 * circles and skill buttons. Most solid objects go through paper, which takes the sheet size, the
 * position of the drawing's origin on it, a scale and a list of layers from back to front. The
 * origin is often a meaningful point, such as the foot of the flag or the lower tip of the bolt.
 * Flat effects and bars use svg directly. In the spell circles, eight beads stand 45 degrees apart
 * with their middles on the outer ring of radius 92.
 */
import { paper, shine } from '../../../figures/castle';
import { bead, circle, group, line, path, picture, rect, svg } from '../../../draw';
import { tokens } from '../../../tokens';

const { color, bead: beads } = tokens;
const { wood, woodEdge, woodLight, gold, goldLight, goldEdge } = color;

/**
 * Roughly centred on the origin, so the stone can be placed and scaled by its middle, both alone
 * and on the spoon of the catapult.
 */
const rock = 'M-24 -2Q-26 -18 -10 -22Q10 -28 20 -12Q26 6 12 16Q-10 24 -20 14Q-26 8 -24 -2Z';
/**
 * The lighter shape follows the upper left of the same outline, so the dark rock stays visible as
 * shade at the lower right. A change to the outline has to be made in both.
 */
const stone =
  path(rock, '#8A94A3') +
  path('M-24 -2Q-26 -18 -10 -22Q10 -28 20 -12Q0 -14 -6 0Q-10 8 -20 10Q-25 6 -24 -2Z', '#A9B6C6');

/**
 * Rim, wooden disc and hub are circles of 1, 0.66 and 0.24 times the radius, drawn from large to
 * small because each covers the middle of the one before.
 */
const wheel = (x: number, y: number, r: number) =>
  circle(x, y, r, '#27456A') + circle(x, y, r * 0.66, woodLight) + circle(x, y, r * 0.24, '#27456A');

/** The arm of the catapult. It rotates around the middle of the picture, and its spoon is on the left. */
const catapult = (isLoaded: boolean) =>
  paper([170, 170], [85, 85], 1, [
    { body: line('M-58 0H20', wood, 13) + circle(18, 0, 13, woodEdge) },
    { body: path('M-76 -8H-40Q-42 12 -58 12T-76 -8Z', woodEdge) },
    ...(isLoaded ? [{ body: stone, x: -58, y: -20, scale: 0.8 }] : []),
  ]);

/** An explosion of paper rays. Several layers are drawn over each other. */
const rays = (r: number, count: number, fill: string) => {
  // Two points for each ray, a tip and the notch after it, spread evenly over the full circle.
  // With 11 rays there are 22 points, about 16.4 degrees apart.
  const points = Array.from({ length: count * 2 }, (_, i) => {
    // Odd points are notches at 0.66 of the radius. Even points are tips that alternate between
    // full length and 0.9: a radius of 92 gives 92, 60.7, 82.8, 60.7 and then 92 again. With an
    // odd count such as 11, the last and the first ray both have full length.
    const [angle, far] = [(i * Math.PI) / count, i % 2 ? r * 0.66 : r * (i % 4 ? 0.9 : 1)];
    return `${(Math.cos(angle) * far).toFixed(1)} ${(Math.sin(angle) * far).toFixed(1)}`;
  });
  // The stroke has the colour of the fill, so it only rounds the tips and adds 3 all around. The
  // largest star thus reaches 95 and still fits the 100 from the middle to the edge.
  return path(`M${points.join('L')}Z`, fill, `stroke="${fill}" stroke-width="6" stroke-linejoin="round"`);
};
/**
 * All three stars have the same number of rays, so their tips point the same way. The white one is
 * 10 larger than the outer colour and remains visible as a rim.
 */
const boom = (outer: string, middle: string, inner: string) =>
  svg(
    200,
    200,
    group(rays(92, 11, '#fff') + rays(82, 11, outer) + rays(58, 11, middle) + circle(0, 0, 26, inner), 100, 100),
  );

/** Beads on a wheel, for the mages' spells. */
const circleOfBeads = (style: 'gold' | 'blue', line1: string) =>
  svg(
    220,
    220,
    group(
      `<g fill="none" stroke="${line1}"><circle r="92" stroke-width="6"/><circle r="66" stroke-width="4" stroke-dasharray="14 10"/></g>` +
        line('M0 -66L57 33H-57ZM0 66L-57 -33H57Z', line1, 4) +
        Array.from(
          { length: 8 },
          (_, i) => `<g transform="rotate(${i * 45}) translate(-17 -104)">${bead(34, 24, style, { light: false })}</g>`,
        ).join(''),
      110,
      110,
    ),
  );

/**
 * The picture takes up 0.8 of the sheet. For 90 that is 72 wide, a scale of 2.25, and it starts at
 * 9 and 7.2, which leaves slightly more room below than above.
 */
const flame = (size: number) =>
  paper([size, size], [size * 0.1, size * 0.08], 1, [{ body: picture('fire'), scale: (size * 0.8) / 32 }], 5);
/**
 * The light facet shares the left edge and both tips with the diamond but ends at x 4 instead of
 * 13, so a darker strip remains on the right.
 */
const shard = path('M0 -34L13 0L0 34L-13 0Z', '#9EDCFB') + path('M0 -34L4 0L0 34L-13 0Z', '#DDF4FF');

/**
 * Some entries must keep matching sizes. The frame of the hit point bar is a ring: the evenodd
 * rule cuts its inner outline out, which leaves an opening 10 high, and its rounded ends cover the
 * square ends of the fill. The button sheets are 10 higher than their face to make room for the
 * lower edge, while the mask has just the 116 by 116 of the face. The giant bead is 190 by 130 and
 * is moved back by half of that, so its middle lies on the origin.
 */
export default {
  /** The three layers of a hit point bar: background, remaining points, and the frame over its ends. */
  'hp-back': svg(100, 18, rect(2, 2, 96, 14, 7, '#C8D2DE')),
  'hp-fill': svg(8, 8, rect(0, 0, 8, 8, 0, '#fff')),
  'hp-frame': svg(
    100,
    18,
    path(
      'M9 0H91A9 9 0 0 1 91 18H9A9 9 0 0 1 9 0ZM9 4A5 5 0 0 0 9 14H91A5 5 0 0 0 91 4Z',
      '#fff',
      'fill-rule="evenodd"',
    ),
  ),
  bubble: svg(
    170,
    170,
    `<g opacity=".35">${circle(85, 85, 80, '#DDF4FF')}</g>` +
      `<circle cx="85" cy="85" r="80" fill="none" stroke="#fff" stroke-width="6"/>` +
      line('M28 70Q36 34 70 24', '#fff', 10) +
      circle(126, 126, 8, '#fff') +
      line('M60 150Q120 150 146 96', color.grapeBright, 6, 'opacity=".5"'),
  ),
  'white-flag': paper([90, 130], [18, 120], 1, [
    { body: line('M0 0V-106', woodEdge, 8) },
    {
      body:
        path('M4 -104Q22 -114 38 -102T62 -100V-60Q46 -52 32 -62T4 -62Z', '#F4F6FA') +
        line('M16 -84Q28 -90 44 -80', '#C8D2DE', 4),
    },
  ]),

  stone: paper([70, 66], [35, 30], 1, [{ body: stone }], 5),
  catapult: paper([150, 110], [75, 96], 1, [
    { body: line('M-48 -24H48', woodEdge, 14) + line('M-26 -24L0 -62L26 -24', wood, 12) },
    { body: wheel(-40, -16, 17) + wheel(40, -16, 17) + circle(0, -62, 8, gold) },
  ]),
  'catapult-loaded': catapult(true),
  'catapult-empty': catapult(false),

  cannon: paper([170, 130], [76, 74], 0.86, [
    {
      body:
        path('M-52 -26H54Q66 -26 66 -34V34Q66 26 54 26H-52Q-78 26 -78 0T-52 -26Z', wood) +
        line('M-30 -26V26M26 -26V26', woodEdge, 10) +
        rect(52, -36, 20, 72, 9, woodEdge),
      turn: -14,
    },
    { body: wheel(-8, 30, 28) },
  ]),
  'cannon-ball': paper(
    [60, 60],
    [30, 28],
    1,
    [{ body: circle(0, 0, 20, '#27456A') + circle(-6, -7, 6, '#6F9CC6') }],
    5,
  ),
  puff: svg(
    90,
    76,
    path('M14 60Q-4 56 6 38Q2 18 24 18Q34 -2 54 10Q78 8 76 32Q94 48 72 60Z', '#fff') +
      path('M20 60Q10 46 26 44Q40 30 54 44Q76 40 72 60Z', '#E9EEF5'),
  ),
  boom: boom('#FF9A3D', '#FFD166', '#FFF6DC'),
  'boom-gold': boom(gold, goldLight, '#fff'),

  'fire-ball': paper(
    [84, 64],
    [46, 32],
    1,
    [
      {
        body:
          path('M-40 0Q-20 -8 -12 -18Q4 -30 20 -14Q30 0 20 14Q4 30 -12 18Q-20 8 -40 0Z', '#F4523F') +
          path('M-20 0Q-6 -4 0 -10Q14 -14 16 0Q14 14 0 10Q-6 4 -20 0Z', '#FFD166'),
      },
    ],
    5,
  ),
  'ice-ball': paper(
    [70, 70],
    [35, 33],
    0.9,
    [
      {
        body:
          path('M0 -30L26 -15V15L0 30L-26 15V-15Z', '#7CC6EA') +
          path('M0 -30L26 -15L0 0L-26 -15Z', '#DDF4FF') +
          path('M0 0V30L-26 15V-15Z', '#B5E2F7'),
      },
    ],
    5,
  ),
  flame: flame(90),
  shard: paper([50, 90], [25, 42], 1, [{ body: shard }], 4),
  snowflake: svg(80, 80, picture('snowflake'), '0 0 32 32'),
  'circle-fire': circleOfBeads('gold', '#FFB13D'),
  'circle-ice': circleOfBeads('blue', '#5AA9E6'),

  slash: svg(
    200,
    120,
    path('M6 100Q60 -30 194 20Q90 10 40 100Q20 116 6 100Z', '#fff') +
      path('M20 98Q70 0 170 20Q84 18 40 94Q28 106 20 98Z', goldLight),
  ),
  spark: svg(60, 60, shine(30, 30, 29, '#fff') + shine(30, 30, 20, gold)),
  bolt: paper(
    [90, 300],
    [45, 290],
    1,
    [{ body: path('M10 -280L-30 -150H-4L-22 -70H2L-8 0L34 -100H10L32 -176H6L28 -280Z', '#FFE04D') }],
    6,
  ),
  gust: svg(
    140,
    60,
    line('M10 40Q60 20 96 34Q126 40 122 20Q112 6 100 18M30 54H84', '#fff', 8) +
      line('M10 40Q60 20 96 34', '#B5EFCF', 4),
  ),

  /** The button of a skill: normal, ready, and the shade over the part that isn't loaded yet. */
  'skill-normal': svg(116, 126, rect(0, 10, 116, 116, 34, color.paperEdge) + rect(0, 0, 116, 116, 34, '#fff')),
  'skill-gold': svg(
    116,
    126,
    rect(0, 10, 116, 116, 34, goldEdge) + rect(0, 0, 116, 116, 34, gold) + rect(8, 8, 100, 100, 28, '#FFF6DC'),
  ),
  'skill-mask': svg(116, 116, rect(0, 0, 116, 116, 34, color.ink, 'opacity=".8"')),

  /** The giant bead that a skill drops on a monster. */
  giant: paper([230, 170], [115, 80], 1, [{ body: bead(190, 130, beads.gold), x: -95, y: -65 }], 8),
  'giant-shadow': svg(160, 44, `<ellipse cx="80" cy="22" rx="78" ry="20" fill="${goldEdge}" opacity=".3"/>`),
};
