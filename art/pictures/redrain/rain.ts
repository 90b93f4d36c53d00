// Falling petals at night, and a fox with an umbrella.
import { circle, group, line, path, place, sticker, stickerBody, svg } from '../../draw';
import { friend } from '../../figures/bodies';

/**
 * Layers a petal: a white outline, the fill, the folded part in the vein's colour, and the vein.
 * Half of the outline's width of 10 lies under the fill, so 5 remain visible. The vein is the same
 * for each petal, from (46, 76) up to (44, 36), so a new shape has to have its base near the
 * bottom middle.
 */
const petal = (shape: string, fill: string, fold: string, vein: string) =>
  svg(
    92,
    92,
    path(shape, '#fff', 'stroke="#fff" stroke-width="10" stroke-linejoin="round" opacity=".9"') +
      path(shape, fill) +
      path(fold, vein) +
      line('M46 76Q46 56 44 36', vein, 3),
  );

/** Returns a blossom in the units of stickers, where a fox's head is 32 wide. */
const blossom = (x: number, y: number, size: number, fill = '#FFD3E2') =>
  group(
    [0, 72, 144, 216, 288].map((turn) => `<g transform="rotate(${turn})">${circle(0, -4.6, 3.9, fill)}</g>`).join('') +
      circle(0, 0, 2.1, '#FFC533'),
    x,
    y,
    size,
  );

/**
 * The lower edge has five scallops that meet at x -8, 4, 20 and 32. The ribs of the umbrella end
 * at these points, so both must change together.
 */
const canopy = 'M-20 2Q-18 -26 12 -30Q42 -26 44 2Q38 -3 32 2Q26 -3 20 2Q12 -4 4 2Q-2 -3 -8 2Q-14 -3 -20 2Z';
/**
 * Has its own units, with the middle at x 12. In the fox's picture it is shown through a window
 * from -24 to 48, whose middle is also 12, in a box 340 wide that starts at 84. The middle
 * therefore lands at 84 + 170 = 254, exactly where the pole is drawn.
 */
const umbrella =
  path(canopy, '#F4785E') +
  path('M12 -30Q-6 -20 -8 2Q-2 -3 4 2Q4 -18 12 -30Z', '#FF9A7C') +
  path('M12 -30Q30 -20 32 2Q38 -3 44 2Q42 -26 12 -30Z', '#E2634B') +
  line('M12 -30Q-6 -20 -8 1M12 -30Q4 -18 4 1M12 -30Q20 -18 20 1M12 -30Q30 -20 32 1', '#C9503A', 1) +
  blossom(-2, -12, 0.8) +
  blossom(26, -12, 0.7) +
  circle(12, -31, 2, '#8A5632');

/** The fox. A petal lands on its nose, at (190, 222). */
const fox = svg(
  430,
  430,
  svg(340, 310, stickerBody(umbrella, { rim: 1.6 }), '-24 -36 72 72').replace('<svg', '<svg x="84" y="0"') +
    place(friend('fox', { size: 168 }), 90, 112) +
    line('M254 146V372', '#fff', 22) +
    line('M254 140V370', '#8A5632', 11) +
    circle(256, 322, 17, '#F4873A'),
);

/** A hedgehog that has caught petals with its spines. */
const hedgehog = sticker('hedgehog', {
  size: 230,
  over: [
    [13, 12, -50, '#FFB3CC'],
    [18.4, 8.8, 10, '#FFD8E5'],
    [25, 11, 60, '#FFC4D8'],
    [20, 16, -20, '#FFC4D8'],
    [26.4, 18.4, 100, '#FFB3CC'],
  ]
    .map(([x, y, turn, fill]) =>
      group(
        path('M0 -3.4Q3.4 -1.4 2.6 1.4Q1.4 3.4 0 3.4Q-1.4 3.4 -2.6 1.4Q-3.4 -1.4 0 -3.4Z', String(fill)),
        Number(x),
        Number(y),
        1,
        Number(turn),
      ),
    )
    .join(''),
});

/**
 * The lighter line on top is 0.4 times as wide, so a bough of 20 gets a highlight of 8 and a twig
 * of 10 one of 4.
 */
const bough = (d: string, width: number) => line(d, '#5D4257', width) + line(d, '#7A5A72', width * 0.4);
/**
 * Places on the branch in pixels, and the scale of each blossom. A blossom reaches 8.5 units from
 * its middle, so the one at (468, 168) with 4.8 ends near y 209, inside the height of 230. Keep to
 * this when adding some.
 */
const flowers: readonly (readonly [x: number, y: number, size: number])[] = [
  [70, 60, 5.4],
  [150, 122, 6.2],
  [232, 74, 4.6],
  [300, 150, 5.6],
  [392, 96, 6.4],
  [468, 168, 4.8],
  [540, 100, 5.4],
  [618, 150, 6],
  [700, 84, 4.8],
  [770, 124, 5.2],
];

/**
 * Of the flowers on the branch, those at index 0, 3, 6 and 9 get the paler pink, because `i % 3`
 * is 0 there. The boughs begin at (-10, -10), outside the picture, so that no cut end shows.
 */
export default {
  'petal-1': petal(
    'M46 82Q10 60 16 30Q22 8 46 20Q70 8 76 30Q82 60 46 82Z',
    '#FFC4D8',
    'M46 82Q10 60 16 30Q20 60 46 82Z',
    '#F79DBD',
  ),
  'petal-2': petal(
    'M46 84Q18 66 20 38Q24 12 50 8Q74 26 72 50Q68 74 46 84Z',
    '#FFD8E5',
    'M46 84Q68 74 72 50Q74 30 60 16Q66 56 46 84Z',
    '#F9B0CB',
  ),
  'petal-3': petal(
    'M46 80Q14 70 12 46Q24 24 46 30Q68 24 80 46Q78 70 46 80Z',
    '#FFB3CC',
    'M46 80Q78 70 80 46Q66 70 46 80Z',
    '#EE8BB0',
  ),
  fox,
  hedgehog,
  /** A branch that hangs into the picture from above. */
  branch: svg(
    860,
    230,
    bough('M-10 -10Q120 70 260 60Q420 40 560 70Q700 100 850 60', 20) +
      bough('M180 60Q220 110 300 140M420 50Q440 110 470 160M600 78Q640 110 620 150M720 88Q750 110 780 120', 10) +
      flowers.map(([x, y, size], i) => blossom(x, y, size, i % 3 ? '#FFC4D8' : '#FFDDE8')).join(''),
  ),
};
