// Two friends who calculate at the same time.
import { group, place, rect, sticker, svg, text } from '../../draw';
import { tokens } from '../../tokens';

const { color } = tokens;

/** Returns a board with a sum, held up by a friend. */
const board = (x: number, sum: string, friend: string) =>
  rect(x, 22, 380, 130, 30, color.woodEdge) +
  rect(x, 10, 380, 130, 30, color.wood) +
  rect(x + 14, 24, 352, 102, 20, '#FFF6E4') +
  text(sum, x + 210, 76, 76) +
  place(sticker(friend, { size: 150 }), x - 66, 20);

export default {
  left: sticker('panda', { size: 170 }),
  right: sticker('fox', { size: 170 }),
  sample: svg(1000, 176, group(board(80, '7+8', 'panda') + board(600, '9-3', 'fox'), 0, 0)),
};
