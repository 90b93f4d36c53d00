/*
 * Draws the pictures for a treasure dive as SVG strings: a ship with crane and hook, a captain,
 * sea animals, sand, chests and gems. Larger drawings are built from layers joined as text, so
 * what comes later in a sum covers what comes before. The constants are put together once when the
 * module loads, and the exported record gives them their names.
 */
import { circle, cutOut, group, line, path, picture, rect, sticker, svg } from '../../draw';
import { friend } from '../../figures/bodies';
import { chest } from '../../figures/treasure';

/** A sailor's collar. */
const collar =
  path('M5 27Q16 33 27 27L27.4 33Q16 39 4.6 33Z', '#fff') +
  path('M5 29.6Q16 35.6 27 29.6', 'none', 'stroke="#2F6FB8" stroke-width="1"') +
  path('M16 34L11.6 39.6H20.4Z', '#F4523F');
/**
 * Drawn in the small units of the face icon, whose middle is at x 16. The top lies at about -2.6,
 * above the icon's edge, so the captain below moves the cap down by 3.4, which puts the top at
 * about 0.8.
 */
const cap =
  path('M6 5Q5 -2 16 -2.6T26 5Q16 8 6 5Z', '#fff') +
  path('M6.4 4.4Q16 8 25.6 4.4V7.2Q16 10.6 6.4 7.2Z', '#2F6FB8') +
  circle(16, 6.8, 1.2, '#FFC533');

/** A small steamer with a crane on its right side. Its middle is 250 pixels from the left edge. */
const ship = cutOut(
  520,
  300,
  line('M120 150V26', '#9A6230', 9) +
    path('M124 28L196 50L124 72Z', '#F4523F') +
    rect(96, 116, 140, 74, 12, '#fff') +
    rect(96, 116, 140, 16, 8, '#F4523F') +
    circle(134, 158, 15, '#8FD3EE') +
    circle(196, 158, 15, '#8FD3EE') +
    line('M366 190V70L470 44', '#E09A1F', 15) +
    line('M366 112L420 58', '#E09A1F', 9) +
    circle(470, 46, 12, '#9A6230') +
    path('M18 180H482Q470 268 404 276H104Q40 262 18 180Z', '#2F6FB8') +
    path('M18 180H482L478 202Q250 216 24 202Z', '#fff') +
    path('M46 242Q80 272 104 276H404Q440 272 458 242Q250 262 46 242Z', '#E0563F') +
    [150, 210, 270, 330].map((x) => circle(x, 226, 10, '#8FD3EE')).join(''),
);

/**
 * The last argument starts at -12 and keeps the size 104 by 144. The drawing is therefore moved
 * and not scaled, which leaves room for the thick strokes at the left and the top.
 */
const hook = cutOut(
  104,
  144,
  line('M40 4V62', '#93A5B6', 13) + line('M40 58Q40 96 20 94Q4 90 8 72', '#93A5B6', 13) + circle(40, 14, 14, '#6C7FA6'),
  '-12 -12 104 144',
);

/** A heap of sand below each of the four answers. */
const heap = svg(
  460,
  170,
  path('M0 170Q40 70 140 44Q230 10 322 46Q420 74 460 170Z', '#F9EBC4') +
    path('M6 170Q46 80 144 54Q230 22 318 56Q414 84 454 170Z', '#F0D797') +
    circle(120, 92, 6, '#DDBF77') +
    circle(330, 88, 7, '#DDBF77') +
    circle(210, 62, 5, '#DDBF77') +
    line('M160 78q16 -8 32 0M270 74q16 -8 32 0', '#DDBF77', 6),
);

/**
 * Two light triangles cover the upper corners and a dark one the lower middle; `face` shows in the
 * rest. All of them share corners with the outline, so a moved point has to be moved in each path.
 * `undefined` keeps the default of the fourth parameter in order to reach the fifth.
 */
const gem = (face: string, light: string, dark: string) =>
  cutOut(
    60,
    56,
    path('M16 8H44L56 24L30 50L4 24Z', face) +
      path('M16 8L22 24H4ZM44 8L38 24H56Z', light) +
      path('M22 24H38L30 50Z', dark),
    undefined,
    5,
  );

/**
 * The crest of `wave` repeats a piece 120 wide 20 times, which gives exactly the width of 2400.
 * Fill and line repeat the same text and must be changed together. `satisfies` checks that the
 * values are strings but keeps the exact keys.
 */
export default {
  ship,
  captain: friend('cat-face', { size: 112, wears: collar, face: `<g>${picture('cat-face')}${group(cap, 0, 3.4)}</g>` }),
  hook,
  heap,
  rope: svg(12, 60, rect(0, 0, 12, 60, 0, '#955C19') + line('M2 8L10 16M2 28L10 36M2 48L10 56', '#C98A4B', 3)),
  chest: chest(false, 0.8),
  'chest-open': chest(true, 0.8),
  oyster: sticker('oyster', { size: 130 }),
  jellyfish: sticker('jellyfish', { size: 250 }),
  octopus: sticker('octopus', { size: 230 }),
  shark: sticker('shark', { size: 300 }),
  bubble: svg(
    34,
    34,
    '<circle cx="17" cy="17" r="13" fill="#fff" fill-opacity=".25" stroke="#DDF3FC" stroke-width="5"/>' +
      circle(12, 12, 3, '#fff'),
  ),
  splash: svg(40, 50, path('M20 4Q38 28 34 38Q20 54 6 38Q2 28 20 4Z', '#DDF3FC')),
  'gem-1': gem('#F4523F', '#FF9E8F', '#C93425'),
  'gem-2': gem('#3FA35A', '#8FDDA3', '#2B7A40'),
  'gem-3': gem('#5B7FD6', '#A9BEF5', '#3E5FB4'),
  'gem-4': gem('#FFC533', '#FFE89A', '#E09A1F'),
  'gem-5': gem('#9B5BD4', '#D3ACF5', '#7238A8'),
  wave: svg(
    2400,
    90,
    path(`M0 40${Array.from({ length: 20 }, () => 'q30 -34 60 0t60 0').join('')}V90H0Z`, '#5DB3DE') +
      group(line(`M0 40${Array.from({ length: 20 }, () => 'q30 -34 60 0t60 0').join('')}`, '#DDF3FC', 9)),
  ),
} satisfies Record<string, string>;
