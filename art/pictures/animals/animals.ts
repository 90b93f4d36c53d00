// The animals of the card, memory and listening games by number, and their paper cards.
import { bead, circle, group, line, path, rect, sticker, svg } from '../../draw';
import { icons } from '../../icons';
import { tokens } from '../../tokens';

const { color } = tokens;

/** A cicada in front of its wings, 32 units wide. */
const cicada =
  path('M16 13C6 14 3 24 7 30C12 29 15 24 16 18C17 24 20 29 25 30C29 24 26 14 16 13Z', '#C9E6F5') +
  line('M15 16Q9 20 7.5 28M17 16Q23 20 24.5 28', '#7FB4D2', 0.9) +
  path('M16 8C11 8 10.5 13 12 18Q13.5 26 16 28.5Q18.5 26 20 18C21.5 13 21 8 16 8Z', '#4F8F3A') +
  line('M12.4 19H19.600M13 22H19M14 25H18', '#C5E08A', 1) +
  path('M8.5 8Q8.5 4 16 4T23.5 8Q23 12 16 12T8.5 8Z', '#6DB04E') +
  circle(8.8, 7.4, 2.4, '#D9482E') +
  circle(23.2, 7.4, 2.4, '#D9482E') +
  line('M14 4.500L12.5 2.200M18 4.500L19.5 2.2', '#2F5A24', 0.9) +
  line('M14.5 8.800Q16 10 17.5 8.8', '#2F5A24', 0.9);

const animals = [
  'pig-face',
  'dog-face',
  'cow-face',
  'wolf',
  'horse-face',
  'cat-face',
  'rooster',
  cicada,
  'duck',
  'frog',
  'ewe',
  'honeybee',
  'elephant',
  'tiger-face',
  'blackbird',
  'panda',
  'rabbit-face',
  'monkey-face',
  'bear',
  'koala',
  'penguin',
  'giraffe',
  'turtle',
  'fox',
];

const WIDTH = 255;
const HEIGHT = 335;

/** A thick card with its rim, its inside and the hard edge below. */
const card = (rim: string, inside: string, edge: string, more = '') =>
  svg(
    WIDTH,
    HEIGHT,
    rect(0, 12, WIDTH, HEIGHT - 12, 42, edge) +
      rect(0, 0, WIDTH, HEIGHT - 12, 42, rim) +
      rect(13, 13, WIDTH - 26, HEIGHT - 38, 30, inside) +
      more,
  );

const light = { face: '#8FCFF9', shade: '#83C5F1', edge: '#4C9BD6', light: '#8FCFF9' };

export default {
  ...Object.fromEntries(animals.map((name, i) => [`${i + 1}`, sticker(name, { size: 176, rim: 1.8 })])),
  /** Back of a card: beads on blue, one of them golden. */
  'card-down': card(
    '#FFFFFF',
    color.skyBright,
    '#1F5C96',
    [
      [32, 36],
      [143, 36],
      [32, 240],
      [143, 240],
    ]
      .map(([x, y]) => group(bead(80, 46, light, { light: false }), x, y))
      .join('') + group(bead(124, 78), 65.5, 122),
  ),
  'card-up': card('#FFFFFF', '#E3F4FF', '#7FA9CC'),
  'card-right': card(color.right, '#E3F4FF', '#0B5A40'),
  'card-wrong': card(
    '#FFFFFF',
    color.wrongTint,
    color.wrong,
    rect(
      11,
      11,
      WIDTH - 22,
      HEIGHT - 34,
      32,
      'none',
      `stroke="${color.wrong}" stroke-width="10" stroke-dasharray="24 20"`,
    ),
  ),
  /** Place of a card that has been removed. */
  'card-gone': svg(
    WIDTH,
    HEIGHT,
    rect(
      12,
      12,
      WIDTH - 24,
      HEIGHT - 36,
      36,
      'none',
      'stroke="#fff" stroke-width="6" stroke-dasharray="18 18" opacity=".75"',
    ),
  ),
  /** Sign on cards with a sound. */
  call: svg(
    190,
    190,
    circle(95, 100, 88, '#1F5C96') + circle(95, 92, 88, color.sky) + group(line(icons.sound, '#fff', 4.5), 29, 24, 2.8),
  ),
};
