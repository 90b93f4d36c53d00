/*
 * Builds the numbered fruit stickers, an elephant in three moods, and two dashed rings, exported
 * as one record. The elephant's body is the same in each mood; just the eyes and the blush on its
 * cheeks differ.
 */
import { circle, line, path, sticker, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink, gold } = tokens.color;

/**
 * The order is part of the result, because a fruit is exported under its position counted from 1:
 * `peach` becomes '1' and `mango` becomes '12'. Inserting a name renumbers those after it.
 */
const fruits =
  'peach red-apple banana cherries grapes lemon tangerine pineapple pear strawberry watermelon mango'.split(' ');

type Mood = 'glad' | 'sorry' | 'blush';
/**
 * The marks are in the units of the elephant's drawing and lie over its head, so they must be
 * added last.
 */
const eyes: Record<Mood, string> = {
  glad:
    circle(12.2, 13, 1.15, ink) +
    circle(19.8, 13, 1.15, ink) +
    circle(12.6, 12.6, 0.4, '#fff') +
    circle(20.2, 12.6, 0.4, '#fff'),
  sorry:
    circle(12.2, 13.8, 1.15, ink) +
    circle(19.8, 13.8, 1.15, ink) +
    line('M10.300 11.600L13 10.300M21.700 11.600L19 10.300', '#636363', 0.9),
  blush: line('M10.900 13.400Q12.200 11.800 13.500 13.400M18.500 13.400Q19.800 11.800 21.100 13.400', ink, 1),
};

/** Returns the elephant that looks over the cloth. Its trunk is a separate drawing. */
const elephant = (mood: Mood) =>
  path('M10 6Q3 1 1 9Q-.5 18 6 22Q10 22 11 17Z', '#9B9B9B') +
  path('M9 8Q4.500 5 3.200 10.500Q2.500 16.500 7 19.200Q9 18.500 9.600 15Z', '#D3A9A9') +
  path('M22 6Q29 1 31 9Q32.500 18 26 22Q22 22 21 17Z', '#9B9B9B') +
  path('M23 8Q27.500 5 28.800 10.500Q29.500 16.500 25 19.200Q23 18.500 22.400 15Z', '#D3A9A9') +
  path('M16 2.500Q25 2.500 25 13Q25 25 16 28Q7 25 7 13Q7 2.500 16 2.500Z', '#ABABAB') +
  line('M14.500 2.800Q14 1.200 12.800 .9M16.500 2.500V.6M18.300 2.900Q19 1.500 20 1.400', '#636363', 0.8) +
  (mood === 'glad' ? '' : circle(10.2, 17, 1.9, '#FF9E9E') + circle(21.8, 17, 1.9, '#FF9E9E')) +
  eyes[mood];

/**
 * The dashes close without a seam: the circumference is 2 x 3.1416 x 72, about 452.4, and a dash
 * with its gap is 37.7, which fits 12 times. A new radius needs new dash lengths.
 */
const ring = (color: string, fill: string, width: number) =>
  svg(
    170,
    170,
    `<circle cx="85" cy="85" r="72" fill="${fill}" stroke="${color}" stroke-width="${width}" stroke-dasharray="22 15.700" stroke-linecap="round"/>`,
  );

export default {
  ...Object.fromEntries(fruits.map((name, i) => [`${i + 1}`, sticker(name, { size: 150 })])),
  elephant: sticker(elephant('glad'), { size: 270, rim: 1.1, shadow: false }),
  'elephant-sorry': sticker(elephant('sorry'), { size: 270, rim: 1.1, shadow: false }),
  'elephant-blush': sticker(elephant('blush'), { size: 270, rim: 1.1, shadow: false }),
  ring: ring('#A2663F', '#FFFFFFAA', 7),
  'ring-here': ring('#D98A0B', gold, 10),
  grape: sticker(circle(16, 16, 12, '#6C3D8E') + circle(12, 11, 3, '#A374C4'), { size: 46 }),
};
