/*
 * Builds six numbered dominoes, a hamster and a bell. `stone` draws the block and calls `half`
 * twice, which looks up the dot pattern for a number.
 */
import { circle, path, sticker, svg } from '../../draw';
import { feelingFriend } from '../../figures/bodies';

/**
 * The first colour is for the broad side with the dots, the second for the narrow side.
 */
const colors = [
  ['#F4523F', '#A82417'],
  ['#FF9A3D', '#C46A12'],
  ['#FFD034', '#C79005'],
  ['#3DBE7B', '#187446'],
  ['#4FA8EC', '#2270B5'],
  ['#9A82E6', '#6C54B8'],
] as const;
/** Positions of the dots for 1 to 6, in a grid from 0 to 2. */
const dots = [
  '1 1',
  '0 0,2 2',
  '0 0,1 1,2 2',
  '0 0,2 0,0 2,2 2',
  '0 0,2 0,1 1,0 2,2 2',
  '0 0,2 0,0 1,2 1,0 2,2 2',
] as const;

/**
 * `count` must be 1 to 6. For 2 the entry "0 0,2 2" gives dots at (9, top + 6) and (29, top + 28).
 */
const half = (top: number, count: number) =>
  dots[count - 1]!.split(',')
    .map((one) => one.split(' ').map(Number))
    .map(([x, y]) => circle(9 + x! * 10, top + 6 + y! * 11, 4.2, '#fff'))
    .join('');

/** Returns a standing domino, seen slightly from the side. Its face points along the row. */
const stone = (i: number) => {
  const [face, edge] = colors[i]!;
  // Two separate outlines, joined once for a common white rim and then filled one by one.
  const side = 'M20 26L52 8Q60 5 60 14V100Q60 106 54 109L24 125Z';
  const front = 'M8 22Q8 14 16 16L22 18Q28 20 28 28V118Q28 128 20 125L14 123Q8 121 8 113Z';
  // The matrix slants the flat dots along the side: (9, 6) lands at about (34, 35.2). The lower
  // number is two ahead and wraps after 6, so stone 1 shows 1 and 3, and stone 5 shows 5 and 1.
  return svg(
    68,
    134,
    path(`${side}${front}`, '#fff', 'stroke="#fff" stroke-width="9" stroke-linejoin="round"') +
      path(side, face) +
      path(front, edge) +
      `<g transform="matrix(.78 -.42 0 1 27 33)">${half(0, i + 1)}${half(41, ((i + 2) % 6) + 1)}<path d="M6 38h27" stroke="#fff" stroke-width="3.4" opacity=".75"/></g>`,
  );
};

export default {
  ...Object.fromEntries(colors.map((_, i) => [`stone-${i + 1}`, stone(i)])),
  ...feelingFriend('hamster', 'hamster', { size: 110 }),
  bell: sticker('bell', { size: 130 }),
};
