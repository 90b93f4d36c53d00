// The owl that teaches in the forest. Her head is a separate picture, so that it can turn.
import { circle, line, path, rect, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink } = tokens.color;

/**
 * Later shapes cover earlier ones: the paler belly lies on the coat, and the wings come after both
 * to hide the coat's straight sides.
 */
const body =
  path('M5 8Q4 -3 16 -3T27 8V15Q27 27 16 27T5 15Z', '#A9713F') +
  path('M9 9Q9 4 16 4T23 9V16Q23 24 16 24T9 16Z', '#EBCB9F') +
  line(
    'M12 9q1.300 1.600 2.600 0M17.4 9q1.300 1.600 2.600 0M14.7 13q1.300 1.600 2.600 0M12 17q1.300 1.600 2.600 0M17.4 17q1.300 1.600 2.600 0',
    '#C99B63',
    1,
  ) +
  path('M5.4 6Q1 14 6 22Q10 16 8.600 8Z', '#835228') +
  path('M26.6 6Q31 14 26 22Q22 16 23.4 8Z', '#835228') +
  line(
    'M12.600 26.500V28.600M10.900 28.4L12.600 26.900L14.300 28.4M19.4 26.500V28.600M17.700 28.4L19.4 26.900L21.100 28.4',
    '#FF9A3D',
    1.2,
  );

/**
 * Both eyes come from one map over their centres, 10 and 22, which mirror around x 16. The red
 * rings of the glasses repeat the eyes' centres and radius of 5.8, so a change to the eyes has to
 * be made there too.
 */
const head =
  path('M3.6 3.600Q8 6 11 5.800H21Q24 6 28.4 3.600Q29 9 28.600 14Q28 26 16 26T3.400 14Q3 9 3.600 3.600Z', '#A9713F') +
  path(
    'M3.6 3.600Q8 6 11 5.800L16 11L21 5.800Q24 6 28.4 3.600Q28.600 7 27.600 9.400Q20 8 16 13Q12 8 4.400 9.400Q3.400 7 3.600 3.600Z',
    '#835228',
  ) +
  [10, 22]
    .map((x) => circle(x, 14.6, 5.8, '#FFF6E0') + circle(x, 14.6, 2.9, ink) + circle(x + 1, 13.5, 1, '#fff'))
    .join('') +
  `<circle cx="10" cy="14.6" r="5.8" fill="none" stroke="#E33F2D" stroke-width="1.1"/><circle cx="22" cy="14.6" r="5.8" fill="none" stroke="#E33F2D" stroke-width="1.1"/>` +
  path('M13.800 18.4L16 16.800L18.200 18.4L16 22.4Z', '#FF9A3D') +
  path('M16 -2.600L29 1.600L16 5.800L3 1.600Z', '#33405C') +
  path('M9 3.800V7.200Q16 9.600 23 7.200V3.800L16 6Z', '#232D44') +
  line('M16 1.600L26.6 3V8', '#FFC533', 0.9) +
  rect(25.6, 7.4, 2, 3.2, 0.8, '#FFC533');

const look = { rim: 1.3, shadow: false };

/**
 * The frames differ but share a scale: 230 / 36, 250 / 39 and 224 / 35 are all about 6.4 pixels
 * per unit. If only one picture is resized, the head no longer fits the body.
 */
export default {
  'owl-body': svg(230, 250, stickerBody(body, look), '-2 -6 36 39'),
  'owl-head': svg(230, 224, stickerBody(head, look), '-2 -5 36 35'),
};
