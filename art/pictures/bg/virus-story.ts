// Pictures of the virus story, one before each scene. Its text is shown over the lower edge.
import { pangolinBall } from '../../figures/pangolin';
import { germBody } from '../../figures/germs';
import { circle, cloud, group, land, line, path, picture, place, rect, stickerBody } from '../../draw';
import { scene } from '../../draw/landscape';
import bats from '../virus/bats';

/** Returns an icon that is `size` pixels wide, with its middle at (x, y). Living things have a white rim. */
const icon = (name: string, x: number, y: number, size: number, turn = 0, lives = false) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size / 32}) translate(-16 -16)">${
    lives ? stickerBody(name, { rim: 1.4 }) : picture(name)
  }</g>`;
/**
 * Unlike icon, which takes a width in pixels, this takes a scale: 0.5 halves the body as germBody
 * returns it.
 */
const germ = (number: number, x: number, y: number, scale: number, turn = 0) =>
  group(germBody(number), x, y, scale, turn);

/**
 * Nine strips of 120 reach from x 420 to 1500, wide enough to cover both posts of the stall. The
 * beam painted after them hides their straight upper edge.
 */
const awning = Array.from({ length: 9 }, (_, i) => {
  const x = 420 + i * 120;
  // Even strips are red, so an odd number of strips ends in red on both sides.
  const color = i % 2 ? '#F7F2EA' : '#E8554D';
  // The radius of 60 is half the width of the strip, which makes the arc a half ellipse that hangs
  // down to 350. It has to change with the width.
  return path(`M${x} 190H${x + 120}V300A60 50 0 0 1 ${x} 300Z`, color);
}).join('');

/** A crate of ice with its goods. */
const crate = (x: number, things: readonly (readonly [string, number, number])[]) =>
  rect(x, 600, 320, 60, 20, '#EAF6FD') +
  things.map(([name, at, turn]) => icon(name, x + at, 590, 120, turn)).join('') +
  rect(x - 8, 640, 336, 96, 14, '#9A6230') +
  rect(x - 8, 634, 336, 90, 14, '#C98A4B') +
  line(`M${x + 10} 680H${x + 310}`, '#9A6230', 5);

/**
 * The order puts the contents between the back and the bars. Positions in inside count from the
 * corner of the cage, because the whole group is moved at the end: in the cage at (1160, 318), a
 * place of (58, 98) becomes (1218, 416).
 */
const cage = (x: number, y: number, inside: string) =>
  group(place(bats['cage-back'], 0, 0) + inside + place(bats['cage-door'], 40, 46) + place(bats.cage, 0, 0), x, y);

/**
 * The wall is painted first, then its joints, then the floor from foot downwards. The floor has to
 * come last because the fifth horizontal joint, at 800, lies below the feet used here, 760 and
 * 790, and would otherwise cross it. The next joint would be at 980, so a lower foot than that
 * needs more rows. The columns run to 2220, past the right edge.
 */
const tiles = (color: string, light: string, foot: number, floor: string) =>
  rect(-240, 0, 2400, 1080, 0, color) +
  line(
    Array.from({ length: 14 }, (_, i) => `M${-120 + i * 180} 0V${foot}`).join('') +
      Array.from({ length: 5 }, (_, i) => `M-240 ${80 + i * 180}H2160`).join(''),
    light,
    6,
  ) +
  rect(-240, foot, 2400, 1080, 0, floor) +
  rect(-240, foot, 2400, 14, 0, '#fff', 'opacity=".4"');

/**
 * The order of the parts hides what should be out of sight: the front of a crate covers the lower
 * part of its goods, and the blanket covers the patient below the face. Mud comes after the hand
 * to lie on it, in ellipses 0.62 times as high as wide. Of the three cages the middle one hangs 40
 * lower and holds a different bat with its own size. Each rope ends 10 below the top of its cage,
 * which is painted over it.
 */
export default {
  /** Somebody sells a pangolin among crates of fish. */
  'virus-story-1': scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(60, 90) +
      cloud(1700, 60, 1.1) +
      land(
        [
          [-240, 560],
          [300, 520],
          [900, 560],
          [1500, 520],
          [2160, 560],
        ],
        '#CDE9C2',
        '#E4F5DC',
      ) +
      rect(-240, 780, 2400, 300, 0, '#E9D3AE') +
      line('M-240 880H2160M-240 990H2160', '#DCC196', 6) +
      rect(440, 280, 1040, 480, 0, '#F3DFBB') +
      rect(430, 180, 26, 620, 10, '#9A6230') +
      rect(1464, 180, 26, 620, 10, '#9A6230') +
      awning +
      rect(410, 170, 1100, 36, 16, '#C4372A') +
      crate(480, [
        ['fish', 80, -10],
        ['tropical-fish', 180, 8],
        ['fish', 262, 14],
      ]) +
      crate(820, [
        ['lobster', 70, 0],
        ['crab', 170, 0],
        ['shrimp', 260, 0],
      ]) +
      rect(1160, 640, 300, 96, 14, '#9A6230') +
      rect(1160, 634, 300, 90, 14, '#C98A4B') +
      cage(1160, 318, place(pangolinBall(), 58, 98)) +
      rect(450, 730, 1030, 60, 10, '#9A6230') +
      icon('cat', 270, 800, 200, 0, true) +
      icon('potted-plant', 1660, 780, 190),
  ),
  /** Empty plates below three cages. */
  'virus-story-2': scene(
    tiles('#FBEBD0', '#F3DFBB', 760, '#C98A4B') +
      rect(-240, 96, 2400, 22, 0, '#9A6230') +
      [420, 810, 1200]
        .map(
          (x, i) =>
            line(`M${x + 150} 110V${180 + (i % 2) * 40}`, '#9A6230', 9) +
            cage(
              x,
              170 + (i % 2) * 40,
              place(
                i === 1 ? bats['bat-1'] : bats['bat-asleep'],
                i === 1 ? 20 : 74,
                i === 1 ? 70 : 50,
                i === 1 ? 260 : undefined,
              ),
            ),
        )
        .join('') +
      rect(260, 700, 1400, 54, 26, '#F7F2EA') +
      path(
        'M300 740H1620L1560 900Q1500 860 1440 900T1320 900T1200 900T1080 900T960 900T840 900T720 900T600 900T480 900T360 900Z',
        '#E8554D',
      ) +
      icon('fork-and-knife-with-plate', 560, 676, 190) +
      icon('pot-of-food', 960, 640, 230) +
      icon('fork-and-knife-with-plate', 1360, 676, 190) +
      icon('salt', 1170, 680, 90),
  ),
  /** Muddy hands above a washbasin. */
  'virus-story-3': scene(
    tiles('#DDF0FB', '#C4E3F5', 790, '#8FB8D4') +
      rect(700, 60, 520, 360, 60, '#fff') +
      rect(724, 84, 472, 312, 44, '#BFE6F7') +
      line('M780 330L930 130M860 350L1000 160', '#DDF0FB', 24) +
      path('M420 800H1500Q1480 980 1300 990H620Q440 980 420 800Z', '#CFE0EE') +
      rect(380, 770, 1160, 54, 27, '#fff') +
      icon('soap', 560, 716, 140) +
      icon('lotion-bottle', 1390, 690, 170) +
      icon('hand-with-fingers-splayed', 960, 570, 520, 0, true) +
      [
        [880, 640, 44],
        [1040, 600, 30],
        [980, 720, 40],
        [860, 500, 22],
        [1060, 470, 20],
      ]
        .map(([x, y, r]) => `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r! * 0.62}" fill="#A3754A" opacity=".85"/>`)
        .join('') +
      germ(2, 760, 440, 0.52, -10) +
      germ(7, 1160, 400, 0.5, 10) +
      germ(6, 1190, 640, 0.46) +
      icon('soccer-ball', 220, 880, 190, 0, true) +
      circle(300, 960, 12, '#A3754A') +
      circle(150, 966, 16, '#A3754A'),
  ),
  /** A doctor at a patient's bed. */
  'virus-story-4': scene(
    tiles('#E6F3E4', '#D3E8CF', 790, '#B9CDB3') +
      rect(820, 90, 330, 300, 30, '#fff') +
      rect(844, 114, 282, 252, 16, '#BFE6F7') +
      line('M985 114V366M844 240H1126', '#fff', 12) +
      rect(930, 460, 30, 400, 12, '#8695A8') +
      rect(1620, 560, 30, 300, 12, '#8695A8') +
      rect(940, 700, 700, 110, 26, '#F7F2EA') +
      rect(960, 590, 240, 130, 60, '#fff') +
      icon('face-with-thermometer', 1080, 590, 210, -8, true) +
      path('M1170 720Q1200 610 1320 620H1560Q1640 620 1640 700V800H1170Z', '#6DBBF2') +
      path('M1170 720Q1186 660 1220 640L1250 800H1170Z', '#fff') +
      icon('health-worker', 640, 620, 480, 0, true) +
      icon('stethoscope', 330, 720, 170) +
      germ(1, 1420, 470, 0.5, 8) +
      germ(3, 1640, 420, 0.46, -8) +
      germ(5, 1260, 360, 0.4, -6),
  ),
};
