// A tray of cookies, and the sprite that eats them.
import { circle, line, path, rect, svg } from '../../draw';
import { sprite } from '../../figures/sprite';

/** Returns the wavy edge of a cookie that is 200 pixels wide. */
const wave = (r: number) => {
  // 72 steps of 5 degrees go once around the middle at 100, 100. The last point is at 355 degrees,
  // and the Z of the path closes the gap to the first.
  const points = Array.from({ length: 72 }, (_, i) => {
    const angle = (i * Math.PI) / 36;
    // The radius swings twelve times per turn, with six points for each wave. For a radius of 90
    // it is 93.5 at 0 degrees and 86.5 at 15 degrees.
    const far = r + 3.5 * Math.cos(angle * 12);
    return `${(100 + far * Math.cos(angle)).toFixed(1)} ${(100 + far * Math.sin(angle)).toFixed(1)}`;
  });
  return `M${points.join('L')}Z`;
};

/**
 * The colours of one kind of cookie. The edge colour is also used for the spots that a bitten
 * cookie has in place of its cream.
 */
interface Dough {
  face: string;
  edge: string;
  light: string;
  chips: string;
  cream: string;
  creamEdge: string;
}
const butter: Dough = {
  face: '#F0B668',
  edge: '#C98436',
  light: '#F9CE8E',
  chips: '#7A4A2A',
  cream: '#FFF9EA',
  creamEdge: '#F2DDB4',
};
const cocoa: Dough = {
  face: '#A8673F',
  edge: '#74411F',
  light: '#C2845B',
  chips: '#FFE3B8',
  cream: '#FFEDF1',
  creamEdge: '#F3BFCC',
};

/**
 * The angles are slightly uneven, and wide and tall chips alternate, so that they look scattered.
 * At a distance of 76 from the middle they lie between the cream, with a radius of 62, and the
 * wavy edge. The first one, at 8 degrees, is at 175.3, 108.6.
 */
const chips = (fill: string) =>
  [8, 52, 96, 150, 196, 238, 284, 330]
    .map((turn, i) => {
      const angle = (turn * Math.PI) / 180;
      return `<ellipse cx="${(100 + 76 * Math.cos(angle)).toFixed(1)}" cy="${(98 + 76 * Math.sin(angle)).toFixed(1)}" rx="${i % 2 ? 7 : 5.5}" ry="${i % 2 ? 5.5 : 7}" fill="${fill}"/>`;
    })
    .join('');

/**
 * The edge is the same shape as the face, painted first and 7 pixels lower, so that it shows below
 * as thickness. Any text in more replaces the cream, and an empty one keeps it. The chips property
 * is renamed to dots because it would otherwise hide the function chips.
 */
const cookie = ({ face, edge, light, chips: dots, cream, creamEdge }: Dough, more = '') =>
  path(wave(90), edge, 'transform="translate(0 7)"') +
  path(wave(90), face) +
  line('M30 64Q48 34 82 24', light, 9) +
  chips(dots) +
  (more || circle(100, 103, 62, creamEdge) + circle(100, 99, 62, cream));

/**
 * Each row is x, y and radius of a bite. In a mask, black hides and white shows, so these circles
 * cut holes through every layer of the cookie.
 */
const bites = [
  [150, 20, 44],
  [190, 62, 40],
  [112, 34, 26],
  [172, 100, 24],
]
  .map(([x, y, r]) => circle(x!, y!, r!, '#000'))
  .join('');

/** Returns a cookie after the sprite has bitten into it, without cream and number. */
const bitten = (dough: Dough) =>
  svg(
    200,
    206,
    `<defs><mask id="bite"><rect width="200" height="206" fill="#fff"/>${bites}</mask></defs><g mask="url(#bite)">${cookie(
      dough,
      circle(72, 110, 9, dough.edge) + circle(100, 140, 7, dough.edge) + circle(120, 108, 6, dough.edge),
    )}</g>`,
  );

/**
 * How round the sprite's belly is, from normal to full. The index becomes part of the picture
 * names, from stand-0 to walk-4, so each further value adds three pictures, and changing the order
 * changes what the existing names show.
 */
const bellies = [1, 1.09, 1.18, 1.28, 1.38] as const;

export default {
  cookie: svg(200, 206, cookie(butter)),
  'cookie-minus': svg(200, 206, cookie(cocoa)),
  bitten: bitten(butter),
  'bitten-minus': bitten(cocoa),
  crumb: svg(26, 24, path('M3 12L10 3L22 6L24 17L12 22Z', '#E0A050') + path('M3 12L10 3L22 6L14 12Z', '#F5C27D')),
  flag: svg(
    120,
    170,
    line('M26 160V18', '#fff', 24) +
      path('M30 18L110 46L30 78Z', '#fff', 'stroke="#fff" stroke-width="18" stroke-linejoin="round"') +
      line('M26 160V18', '#9A6230', 10) +
      path('M30 18L110 46L30 78Z', '#F4523F') +
      path('M30 50L110 46L30 78Z', '#D93A28') +
      circle(26, 16, 9, '#FFC533'),
  ),
  'flag-off': svg(
    120,
    170,
    line('M26 160V18', '#B98F55', 10) +
      path(
        'M30 18L110 46L30 78Z',
        '#FFF6E4',
        'stroke="#B98F55" stroke-width="6" stroke-linejoin="round" stroke-dasharray="10 10"',
      ),
  ),
  tray: svg(
    1120,
    800,
    rect(0, 16, 1120, 784, 56, '#5E6D7E') +
      rect(0, 0, 1120, 784, 56, '#8FA0B2') +
      rect(18, 16, 1084, 752, 44, '#A9B8C7') +
      rect(34, 30, 1052, 724, 34, '#FFF1D6') +
      line('M70 60H1040M70 724H1040', '#F8E3BC', 6) +
      path('M1086 640V720Q1086 754 1052 754H980Q1060 740 1086 640Z', '#F1D7A6'),
  ),
  ...Object.fromEntries(
    bellies.flatMap((belly, i) => [
      [`stand-${i}`, sprite('stand', 190, { belly })],
      [`hop-${i}`, sprite('cheer', 190, { belly })],
      [`walk-${i}`, sprite('walk', 190, { belly })],
    ]),
  ),
  puzzled: sprite('puzzled', 190, { belly: 1.1 }),
};
