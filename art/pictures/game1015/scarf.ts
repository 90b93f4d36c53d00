/*
 * Builds the pictures for knitting a scarf: animals, two stripes, a fringe, needles and a few
 * stickers. Colour pairs from `wool` go through `stripe`, while the other knitted parts carry
 * their own colours.
 */
import { group, line, path, rect, sticker, stickerBody, svg } from '../../draw';
import { feelingFriend } from '../../figures/bodies';

const SIZE = 138;
/**
 * Each pair is the wool colour and the darker colour of the stitches, in the order in which
 * `stripe` unpacks them.
 */
const wool = [
  ['#F4523F', '#C8372A'],
  ['#FFF0CE', '#E6CF9C'],
] as const;

/** One knitted stripe: rows of small Vs. */
const stripe = ([face, edge]: (typeof wool)[number]) =>
  svg(
    42,
    66,
    rect(0, 0, 42, 66, 0, '#fff') +
      rect(0, 7, 42, 52, 0, face) +
      line([0, 1, 2, 3].map((i) => `M4 ${14 + i * 12}l8 7l8 -7M22 ${14 + i * 12}l8 7l8 -7`).join(''), edge, 3.6),
  );

/**
 * The white strands are all painted before the coloured ones, so that no white rim covers a
 * neighbouring strand. The strands start 15 units apart and end 17 apart, which makes them fan
 * out.
 */
const fringe = svg(
  70,
  96,
  [0, 1, 2, 3].map((i) => line(`M40 ${20 + i * 15}Q20 ${22 + i * 16} 12 ${26 + i * 17}`, '#fff', 20)).join('') +
    [0, 1, 2, 3]
      .map((i) => line(`M48 ${20 + i * 15}Q20 ${22 + i * 16} 12 ${26 + i * 17}`, i % 2 ? '#C8372A' : '#F4523F', 9))
      .join(''),
);

/**
 * Drawn around (0, 0) and then moved to (80, 75), so the turns of -38 and 38 degrees make the two
 * needles cross at that point.
 */
const needle = (turn: number) =>
  group(
    rect(-62, -7, 130, 14, 7, '#fff') +
      rect(-56, -3.5, 118, 7, 3.5, '#C98A4B') +
      '<circle cx="60" cy="0" r="15" fill="#fff"/><circle cx="60" cy="0" r="10" fill="#2270B5"/>',
    80,
    75,
    1,
    turn,
  );

/**
 * The view box of `heart` leaves 3.2 units around the 32-unit icon on each side, as room for its
 * rim.
 */
export default {
  ...feelingFriend('fox', 'fox', { size: SIZE }),
  ...feelingFriend('koala', 'koala', { size: SIZE }),
  ...feelingFriend('panda', 'panda', { size: SIZE }),
  ...feelingFriend('lion', 'lion', { size: SIZE }),
  ...feelingFriend('hamster', 'hamster', { size: SIZE }),
  ...feelingFriend('polar-bear', 'polar-bear', { size: SIZE }),
  'stripe-1': stripe(wool[0]),
  'stripe-2': stripe(wool[1]),
  fringe,
  needles: svg(170, 150, needle(-38) + needle(38)),
  yarn: sticker('yarn', { size: 104 }),
  cat: sticker('cat', { size: 150 }),
  snail: sticker('snail', { size: 110, flip: true }),
  heart: svg(70, 70, stickerBody('red-heart', { rim: 2.6 }), '-3.2 -3.2 38.4 38.4'),
  cap: svg(
    104,
    50,
    path(
      'M4 42Q-2 22 22 20Q30 2 54 4Q78 4 84 20Q104 22 100 42Q88 50 74 42Q62 50 50 42Q36 50 26 43Q12 50 4 42Z',
      '#B7A0D2',
    ) +
      path(
        'M4 37Q-2 18 22 16Q30 0 54 1Q78 1 84 16Q104 18 100 37Q88 45 74 37Q62 45 50 37Q36 45 26 38Q12 45 4 37Z',
        '#fff',
      ),
  ),
};
