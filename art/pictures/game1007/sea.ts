/*
 * Draws the seal, its baby, a crab, a rock and twelve things to balance.
 */
import { line, path, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/** Things that are balanced on the nose and on the tail in turn. */
const things = [
  'volleyball',
  'basketball',
  'watermelon',
  'alarm-clock',
  'teapot',
  'tangerine',
  'soccer-ball',
  'birthday-cake',
  'cupcake',
  'duck',
  'red-apple',
  'top-hat',
];

/**
 * The place in the list gives the name, from thing-1 for the volleyball to thing-12 for the top
 * hat, so a new thing belongs at the end.
 */
export default {
  ...feeling('seal', 'seal', { size: 370 }),
  baby: sticker('seal', { size: 200, flip: true }),
  crab: sticker('crab', { size: 200 }),
  rock: svg(
    620,
    250,
    path('M10 246Q20 110 110 84T330 20T560 110Q612 150 612 246Z', '#7C8FA6') +
      path('M330 20Q440 16 560 110Q612 150 612 246H470Q500 120 330 20Z', '#64788F') +
      line('M70 200Q90 128 180 112T320 64', '#A9B6C6', 18),
  ),
  ...Object.fromEntries(things.map((name, i) => [`thing-${i + 1}`, sticker(name, { size: 80, rim: 1.9 })])),
};
