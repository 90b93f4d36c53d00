import { group, line, path, picture, stickerBody, svg } from '../../draw';

const parrot = picture('parrot');
/** The lower half of an open beak. */
const beak = path('M5.200 9.700L9.200 8.600Q10.200 12.600 7 14.600Q5.600 15 5.400 13.600Z', '#E8A011');

const bird = (drawing: string) => svg(400, 400, stickerBody(`<g>${drawing}</g>`, { rim: 1.5, shadow: false, flip: true }), '-1 -1 35 33.500'); // prettier-ignore

const leaf = (x: number, y: number, turn: number, fill = '#3F8F5C') =>
  group(path('M0 0Q24 -30 62 -8Q34 22 0 0Z', fill) + line('M4 -1Q28 -8 50 -7', '#2E6F48', 3), x, y, 1, turn);

export default {
  quiet: bird(parrot),
  talk: bird(parrot + beak),
  /** A branch that reaches into the picture from the left edge of the stage. */
  branch: svg(
    588,
    168,
    line('M-20 62Q150 40 380 58', '#5B3A26', 30) +
      line('M-20 56Q150 34 378 52', '#8A5A3B', 20) +
      line('M250 46Q300 20 330 14', '#8A5A3B', 11) +
      leaf(326, 18, -18) +
      leaf(372, 58, 20, '#57A877') +
      leaf(60, 66, 64) +
      leaf(30, 50, -50, '#57A877'),
    '0 0 420 120',
  ),
};
