import { circle, group, line, path, picture, rect, sticker, svg } from '../../draw';

const leaf = (turn: number, size: number, fill: string) =>
  group(path('M0 0Q70 -66 176 -8Q196 20 190 42Q120 -8 62 16Q30 26 0 0Z', fill), 306, 116, size, turn);

/** Its highest knot carries the rope of the sack. */
const palm = svg(
  560,
  580,
  path('M90 572Q120 330 282 116L326 130Q200 330 192 572Z', '#9A6230') +
    path('M90 572Q120 330 282 116L300 122Q160 330 136 572Z', '#C98A4B') +
    line('M112 470L190 480M136 370L212 384M178 280L246 298M228 200L282 216', '#7C5030', 8) +
    leaf(196, 1.15, '#3F9A4A') +
    leaf(158, 1.1, '#58B046') +
    leaf(-14, 1.05, '#3F9A4A') +
    leaf(-50, 1.1, '#58B046') +
    leaf(-108, 0.95, '#74C95D') +
    circle(290, 134, 24, '#7C5030') +
    circle(330, 140, 22, '#9A6230'),
);

const bag = 'M34 150Q30 136 46 134H144Q160 136 156 150L164 318Q164 344 95 344T26 318Z';
/** Hangs from the middle of its top. */
const sack = svg(
  190,
  356,
  line('M95 4V96M95 96L50 138M95 96L140 138', '#fff', 20) +
    line('M95 4V96M95 96L50 138M95 96L140 138', '#8C6A48', 8) +
    path(bag, '#fff', 'stroke="#fff" stroke-width="18" stroke-linejoin="round"') +
    path(bag, '#E0563F') +
    path('M118 134H144Q160 136 156 150L164 318Q164 340 118 343Z', '#BC3F2D') +
    rect(30, 162, 131, 14, 0, '#FFC533') +
    rect(27, 296, 136, 14, 0, '#FFC533'),
);

/** Sits in the sand, with a grin and three little stars. */
const dizzy = svg(
  230,
  90,
  [
    [34, 56, 0.7],
    [110, 24, 0.9],
    [186, 56, 0.7],
  ]
    .map(([x, y, size]) => group(picture('star'), x! - 16 * size! * 1.6, y! - 16 * size! * 1.6, size! * 1.6))
    .join(''),
);

const toys = ['soccer-ball', 'kite', 'yo-yo', 'teddy-bear', 'basketball', 'drum', 'nesting-dolls', 'flying-disc'];

export default {
  palm,
  sack,
  dizzy,
  kangaroo: sticker('kangaroo', { size: 330, rim: 1.4 }),
  glove: sticker('boxing-glove', { size: 96 }),
  puff: svg(120, 70, circle(30, 44, 26, '#E9D39B') + circle(62, 32, 30, '#F6E0AE') + circle(94, 46, 22, '#E9D39B')),
  ...Object.fromEntries(toys.map((name, i) => [`toy-${i + 1}`, sticker(name, { size: 84 })])),
} satisfies Record<string, string>;
