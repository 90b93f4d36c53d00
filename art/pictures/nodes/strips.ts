// Pictures for the development page that shows every kind of node: a strip of beads for clips, and some animals for
// lists.
import { bead, beadStyles, group, sticker, svg } from '../../draw';

const [wide, high] = [120, 72];

export default {
  beads: svg(
    wide,
    high * beadStyles.length,
    beadStyles.map((style, i) => group(bead(wide, high - 6, style), 0, i * high + 3)).join(''),
  ),
  ...Object.fromEntries(
    ['fox', 'frog', 'rabbit', 'penguin', 'hedgehog', 'owl', 'turtle', 'koala'].map((name) => [
      name,
      sticker(name, { size: 96 }),
    ]),
  ),
};
