/*
 * Builds the pictures for stacking a tower with a crane: four storeys, animals that move in,
 * neighbours, a roof and the crane's parts. Each row of `walls` becomes one storey through
 * `floor`, which adds two panes, a flower box and a large opening. The crane is made of separate
 * pieces: beam, mast, cab and rope.
 */
import { circle, line, path, rect, sticker, svg } from '../../draw';
import { feeling, inRow } from '../../figures/faces';

/**
 * Wall colour, darker lower edge and light upper strip, in the order in which `floor` unpacks
 * them. Each row adds one numbered floor.
 */
const walls = [
  ['#8FCBF5', '#5FA9DE', '#BFE3FA'],
  ['#FFD563', '#D9A21C', '#FFE89E'],
  ['#FFAE8E', '#E07F5A', '#FFD0BD'],
  ['#A8D86E', '#78AE3E', '#CDEBA6'],
] as const;
/**
 * The animals are drawn at size 82, equal to the height of the opening in a storey, and without a
 * shadow.
 */
const tenants = [
  'pig-face',
  'cat-face',
  'panda',
  'rabbit-face',
  'fox',
  'bear',
  'frog',
  'koala',
  'hamster',
  'lion',
  'mouse-face',
  'cow-face',
] as const;

/** Animals on the roofs of the town. */
const neighbours = ['rooster', 'cat', 'dove', 'raccoon', 'owl', 'parrot', 'chipmunk', 'peacock', 'eagle', 'bat'];

/**
 * `x` is the left edge of the white frame. The bars cross at (x + 35, 57), the middle of the
 * frame.
 */
const pane = (x: number) =>
  rect(x, 26, 70, 62, 10, '#fff') +
  rect(x + 6, 32, 58, 50, 6, '#DDF0FB') +
  line(`M${x + 35} 32V82M${x + 6} 57H${x + 64}`, '#fff', 5);
/**
 * Takes the same `x` as the pane above it. The wood is painted after the three flowers and hides
 * their lower edges. Storeys with an even index have the box on the right and the others on the
 * left, so stacked floors do not look alike.
 */
const box = (x: number) =>
  [0, 1, 2].map((i) => circle(x + 12 + i * 23, 86 - (i % 2) * 4, 10, ['#F4523F', '#FFC533', '#B9A6F2'][i]!)).join('') +
  rect(x - 4, 90, 78, 13, 5, '#9A6230');

/** Returns one storey with two small windows, and a large one for the animal that moves in. */
const floor = ([face, edge, light]: (typeof walls)[number], i: number) =>
  svg(
    400,
    132,
    rect(0, 2, 400, 128, 18, '#fff') +
      rect(10, 12, 380, 108, 10, edge) +
      rect(10, 12, 380, 96, 10, face) +
      rect(10, 12, 380, 10, 5, light) +
      pane(38) +
      pane(292) +
      (i % 2 ? box(38) : box(292)) +
      rect(142, 18, 116, 90, 14, '#fff') +
      rect(150, 26, 100, 82, 8, '#27456A'),
  );
/**
 * Each piece goes 30 units down to the right and 30 back, and the next starts where it ends.
 * Thirteen pieces of 60 fill the mast's height of 780 exactly.
 */
const struts = Array.from({ length: 13 }, (_, i) => `M6 ${i * 60}l58 30l-58 30`).join('');

/**
 * The zigzag on `beam` has 17 steps of 52, together 884, so it runs past the right end at 860 and
 * leaves no gap.
 */
export default {
  ...Object.fromEntries(walls.map((wall, i) => [`floor-${i + 1}`, floor(wall, i)])),
  ...inRow('guest', tenants, (name, icon) => feeling(name, icon, { size: 82, rim: 1.2, shadow: false })),
  ...Object.fromEntries(neighbours.map((name, i) => [`neighbour-${i + 1}`, sticker(name, { size: 116 })])),
  roof: svg(
    300,
    150,
    path('M150 12L288 136H12Z', '#fff', 'stroke="#fff" stroke-width="18" stroke-linejoin="round"') +
      path('M150 16L282 134H18Z', '#F4523F', 'stroke="#F4523F" stroke-width="8" stroke-linejoin="round"') +
      path('M150 16L282 134H190Z', '#C42A1B') +
      line('M96 84h50M66 110h60M140 54h18', '#FF8A7A', 9),
  ),
  beam: svg(
    860,
    60,
    rect(0, 6, 860, 48, 8, '#FFC533') +
      line(`M0 50${Array.from({ length: 17 }, () => 'l26 -40l26 40').join('')}`, '#C97B06', 7),
  ),
  mast: svg(70, 780, rect(0, 0, 70, 780, 8, '#FFC533') + line(struts, '#C97B06', 7)),
  cab: svg(
    120,
    120,
    rect(4, 4, 112, 112, 20, '#fff') +
      rect(12, 12, 96, 96, 14, '#F4523F') +
      rect(22, 22, 76, 50, 8, '#DDF0FB') +
      line('M34 60L60 34', '#fff', 8),
  ),
  rope: svg(20, 300, line('M10 0V300', '#41506A', 7)),
  giraffe: sticker('giraffe', { size: 330 }),
};
