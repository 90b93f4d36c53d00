/*
 * Draws four waste bins with separate lids, and the cart, hook, rope and other pieces used with
 * them. A number from 1 to 4 picks the colours and the sign of a bin, and the same number ends the
 * keys of its body and its lid. Most outlines are painted first in white and slightly larger,
 * which leaves a white rim around the coloured shape.
 */
import { circle, group, line, path, plain, rect, svg } from '../../draw';
import { sprite } from '../../figures/sprite';

/**
 * The width of a body. A lid is 20 wider, so it has to be placed 10 further left to share the
 * body's centre: 150 in the lid is 140 in the body.
 */
const WIDTH = 280;
const HEIGHT = 300;

/** Colours of each bin: its face, its darker side and the light edge of its lid. */
const looks = {
  1: ['#2F8BD8', '#1F66A6', '#7CC0F4'],
  2: ['#4FA53A', '#357A25', '#97D683'],
  3: ['#DE4B3B', '#A92E20', '#FF9A8C'],
  4: ['#75879B', '#52647A', '#B3C1D0'],
} as const;

/** White signs, 100 x 100 pixels: arrows in a ring, an apple core, a battery with a warning, and a broken cup. */
const signs = {
  1: [0, 120, 240]
    .map(
      (turn) =>
        `<g transform="rotate(${turn} 50 54)">${line('M30 30L50 12L66 38', '#fff', 10)}${path('M78 44L56 48L72 26Z', '#fff')}</g>`,
    )
    .join(''),
  2:
    path('M28 20Q50 8 72 20Q56 32 56 50T72 82Q50 94 28 82Q44 68 44 50T28 20Z', '#fff') +
    line('M50 16Q50 4 62 2', '#fff', 7),
  3:
    rect(24, 22, 52, 66, 10, '#fff') +
    rect(38, 10, 24, 14, 5, '#fff') +
    line('M50 36V58', '#A92E20', 10) +
    circle(50, 73, 6, '#A92E20'),
  4:
    path('M20 30H80L72 86Q72 92 64 92H36Q28 92 28 86Z', '#fff') +
    line('M54 30L44 48L58 60L46 78', '#52647A', 7) +
    line('M30 16L40 8M62 8L72 18', '#fff', 8),
} as const;

/**
 * The kind must exist in both the colours and the signs, since one number is used for both.
 */
const body = (kind: keyof typeof looks) => {
  const [face, shade] = looks[kind];
  // The layers build on each other: the white outline, the face, a dark band below the lid, a
  // half-transparent shade at the foot, then the sign. The sign is 100 wide and scaled by 1.18, so
  // it runs from 81 to 199 and sits in the middle of 280.
  return svg(
    WIDTH,
    HEIGHT,
    path('M22 20H258L236 278Q234 298 214 298H66Q46 298 44 278Z', '#fff') +
      path('M32 30H248L227 274Q226 288 212 288H68Q54 288 53 274Z', face) +
      path('M32 30H248L246 56H34Z', shade) +
      path('M48 218L53 274Q54 288 68 288H212Q226 288 227 274L232 218Z', shade, 'opacity=".45"') +
      group(signs[kind], 81, 66, 1.18),
  );
};

const lid = (kind: keyof typeof looks) => {
  const [face, shade, light] = looks[kind];
  // The handle is part of the white outline too, so it gets the same rim. In these paths T mirrors
  // the curve before it, which keeps the handle even on both sides of x 150. The dark handle comes
  // before the face, and the light line along the top edge comes last.
  return svg(
    WIDTH + 20,
    80,
    path('M4 62Q4 30 40 28H116Q118 4 150 4T184 28H260Q296 30 296 62Q296 78 280 78H20Q4 78 4 62Z', '#fff') +
      path('M128 30Q128 14 150 14T172 30Z', shade) +
      path('M14 60Q14 38 42 38H258Q286 38 286 60V64Q286 68 280 68H20Q14 68 14 64Z', face) +
      line('M46 48H150', light, 7),
  );
};

/**
 * The constant lists keep the numbers as exact types, so the compiler accepts them as kinds. The
 * cart and the hook get their rims from wide white strokes below the coloured ones: on the cart's
 * handle (30 - 12) / 2 = 9 shows on each side, on the hook 7.5.
 */
export default {
  ...Object.fromEntries(([1, 2, 3, 4] as const).map((kind) => [`bin-${kind}`, body(kind)])),
  ...Object.fromEntries(([1, 2, 3, 4] as const).map((kind) => [`lid-${kind}`, lid(kind)])),
  /** Plate for the name of a bin. It is wider than the foot of the bin. */
  plate: svg(
    300,
    104,
    rect(2, 6, 296, 98, 20, '#1B335033') + rect(2, 0, 296, 98, 20, '#fff') + rect(8, 6, 284, 86, 15, '#FFF6E4'),
  ),
  /** The sprite's cart, which carries one thing. */
  cart: svg(
    300,
    190,
    path(
      'M8 30H60L84 126H266L288 46H76',
      'none',
      'stroke="#fff" stroke-width="30" stroke-linejoin="round" stroke-linecap="round"',
    ) +
      path('M70 46H288L266 126H90Z', '#C98A4B') +
      path('M78 82H278L266 126H90Z', '#9A6230') +
      line('M8 30H60L84 126', '#6B4220', 12) +
      circle(118, 156, 28, '#fff') +
      circle(118, 156, 20, '#3F5B78') +
      circle(118, 156, 7, '#B4CBE2') +
      circle(238, 156, 28, '#fff') +
      circle(238, 156, 20, '#3F5B78') +
      circle(238, 156, 7, '#B4CBE2'),
  ),
  'sprite-walk': sprite('walk', 250),
  'sprite-step': sprite('step', 250),
  'sprite-cheer': sprite('cheer', 250),
  'sprite-throw': sprite('throw', 260),
  'flower-1': plain('tulip', 110),
  'flower-2': plain('sunflower', 120),
  'flower-3': plain('hibiscus', 100),
  /** A hook on a rope, which holds one thing. */
  hook: svg(
    150,
    120,
    rect(45, 4, 60, 44, 14, '#fff') +
      rect(52, 10, 46, 32, 10, '#FFC533') +
      line('M75 44V66M75 60Q30 62 28 106M75 60Q120 62 122 106', '#fff', 28) +
      line('M75 44V66M75 60Q30 62 28 106M75 60Q120 62 122 106', '#52647A', 13),
  ),
  rope: svg(16, 64, rect(2, 0, 12, 64, 0, '#8A6A42') + line('M3 10L13 22M3 32L13 44M3 54L13 64', '#C9A36C', 4)),
  bubble: svg(
    220,
    220,
    circle(110, 110, 106, 'rgba(255,255,255,.28)') +
      `<circle cx="110" cy="110" r="102" fill="none" stroke="#fff" stroke-width="7" opacity=".9"/>` +
      line('M44 84Q56 46 92 36', '#fff', 12),
  ),
};
