/*
 * Builds a carrot field from repeated marks, and a second entry with only its soil. Both entries
 * share the soil string and the brown '#8A5A2B', so change the colour in both places to keep them
 * alike.
 */
import { circle, group, line, path } from '../../draw';
import { front, landscape, ledge, plants } from '../../draw/landscape';

/**
 * The remainder spreads the dashes without chance, so the soil looks the same each time. For i =
 * 3, 249 % 210 is 39, which puts a dash of length 18 at (-4, 889).
 */
const soil =
  line(
    Array.from({ length: 34 }, (_, i) => `M${i * 72 - 220} ${850 + ((i * 83) % 210)}h${18 + (i % 3) * 10}`).join(''),
    '#A9713C',
    11,
  ) +
  [
    [70, 1040],
    [700, 870],
    [1250, 1050],
    [1850, 880],
  ]
    .map(([x, y]) => circle(x!, y!, 20, '#6E4520') + circle(x! - 4, y! - 5, 14, '#C4B39A'))
    .join('');

/**
 * The blades start at (0, 0), so scaling keeps the foot of the tuft on its row.
 */
const tuft = line('M0 0Q-6 -26 -24 -34M0 0V-44M0 0Q6 -26 24 -34', '#58B046', 9);
/** Beds of carrots, which get smaller towards the hill. */
const beds = [
  [560, 0.6, 110],
  [640, 0.8, 150],
  [730, 1.05, 200],
]
  .map(
    ([y, scale, step]) =>
      path(`M-240 ${y! - 10 * scale!}H2160V${y! + 16 * scale!}H-240Z`, '#A5804F', 'opacity=".55"') +
      Array.from({ length: Math.ceil(2400 / step!) }, (_, i) => group(tuft, -220 + i * step!, y, scale)).join(''),
  )
  .join('');

export default {
  game1018: landscape('meadow', {
    behind: plants([
      { name: 'house-with-garden', x: 130, y: 470, size: 300 },
      { name: 'deciduous-tree', x: 460, y: 450, size: 200 },
      { name: 'deciduous-tree', x: 1720, y: 460, size: 280 },
      { name: 'deciduous-tree', x: 2010, y: 460, size: 240 },
    ]),
    middle: beds,
    shapes: { near: ledge },
    colors: ['#DDF0FB', '#CDE9C2', '#AEDB90', '#8A5A2B'],
    front: soil,
  }),
  'game1018-front': front('#8A5A2B', soil),
};
