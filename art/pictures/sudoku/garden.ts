/*
 * Draws the pictures of the garden: cell backgrounds, a fence, a hedgehog awake and asleep, a heap
 * of leaves and nine numbered plants. The sleeping hedgehog is the normal drawing with a piece of
 * its path data removed by exact text, and a closed eye and a cap painted on top. If that text no
 * longer occurs in the drawing, replace changes nothing and reports no error.
 */
import { group, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { white, paperEdge, wrong, wrongTint } = tokens.color;
const SIDE = 100;

/** Returns the background of a digit. Its corners keep their size when it is stretched. */
const cell = (face: string, edge: string, more = '') =>
  svg(SIDE, SIDE, rect(0, 6, SIDE, SIDE - 6, 16, edge) + rect(0, 0, SIDE, SIDE - 6, 16, face) + more);

const PICKET = 56;
const [WIDE, HIGH, TOP] = [400, 640, 44];
/**
 * The tip is at y 8 and the shoulders are at TOP. The lighter copy is moved up by 4 and has a
 * thinner outline, so the darker one stays visible as an edge.
 */
const picket = (x: number) => {
  const d = `M${x} ${TOP}L${x + PICKET / 2} 8L${x + PICKET} ${TOP}V${HIGH}H${x}Z`;
  const lit = `M${x + 8} ${TOP + 8}V${HIGH}`;
  return (
    path(d, '#B97B3E', 'stroke="#B97B3E" stroke-width="10" stroke-linejoin="round"') +
    path(d, '#DFA765', 'transform="translate(0 -4)" stroke="#DFA765" stroke-width="6" stroke-linejoin="round"') +
    line(lit, '#F0C48B', 6)
  );
};
/**
 * The rails come first so that the pickets cover them. Six pickets start 64.8 apart, the last one
 * at 10 + 5 * 64.8 = 334, and it ends at 390, which leaves the same margin of 10 on both sides.
 */
const fence =
  [100, 530].map((y) => rect(0, y, WIDE, 44, 12, '#A86C34') + rect(0, y, WIDE, 36, 12, '#C98A4B')).join('') +
  Array.from({ length: 6 }, (_, i) => picket(10 + i * 64.8)).join('');

/** The sleeping hedgehog with a nightcap. */
const sleeper =
  `<g>${picture('hedgehog').replace('m4.56-.135a.75.75 0 1 1-1.5 0a.75.75 0 0 1 1.5 0', '')}` +
  '<path d="M6.6 21.8Q7.7 23.4 9 21.9" fill="none" stroke="#1c1c1c" stroke-width=".8" stroke-linecap="round"/>' +
  '<path d="M8.4 17.2Q9.4 10.6 16.6 8.4Q15.8 5 20.6 4.4Q18.6 8.6 18 13.6Z" fill="#2F7EC4"/>' +
  '<path d="M7.8 16.4L18.2 12.2L18.8 14.4L8.6 18.6Z" fill="#E3F4FF"/>' +
  '<circle cx="21" cy="4.6" r="1.9" fill="#FFC533"/></g>';

/** A heap of leaves. */
const heap = Array.from({ length: 26 }, (_, i) => {
  // Seven leaves fit in a row, so the 26 leaves make three full rows and a top row of five.
  const [row, column] = [Math.floor(i / 7), i % 7];
  // Higher rows start further right and are packed more closely, which narrows the heap. The
  // remainders scatter the leaves the same way on every run. Leaf 8, in row 1 and column 1, gets x
  // 12 + 10 + 23 + 8 = 53, y 96 - 24 + 12 = 84 and a turn of 1 degree.
  const x = 12 + row * 10 + column * (26 - row * 3) + ((i * 37) % 9);
  return group(
    picture(i % 3 ? 'fallen-leaf' : 'maple-leaf'),
    x,
    96 - row * 24 + Math.abs(column - 3) * 6,
    1.3,
    ((i * 47) % 50) - 25,
  );
}).join('');

const flowers = [
  'tulip',
  'sunflower',
  'cherry-blossom',
  'blossom',
  'hibiscus',
  'rose',
  'lotus',
  'mushroom',
  'strawberry',
];

export default {
  'cell-0': cell(white, paperEdge),
  'cell-1': cell('#FBE7BF', '#DDBB80'),
  'cell-4': cell(
    wrongTint,
    wrong,
    `<rect x="4" y="4" width="92" height="86" rx="13" fill="none" stroke="${wrong}" stroke-width="6"/>`,
  ),
  fence: svg(WIDE, HIGH, fence),
  hedgehog: sticker('hedgehog', { size: 190 }),
  sleeper: svg(210, 200, stickerBody(sleeper, { rim: 1.8 }), '-3 0 37 35.2'),
  heap: svg(210, 150, path('M16 146Q24 66 104 46Q186 62 196 146Z', '#B5532F') + heap),
  ...Object.fromEntries(flowers.map((name, i) => [`flower-${i + 1}`, sticker(name, { size: 62, rim: 2.4 })])),
};
