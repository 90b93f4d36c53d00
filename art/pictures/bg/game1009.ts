/*
 * Paints a night sky with a pale band of stars, then a hill with trees, then the near ledge.
 */
import { circle, group, land, path, picture, rect } from '../../draw';
import { ledge, scattered, scene } from '../../draw/landscape';

/**
 * The radius cycles through 3, 4.5 and 6, and every fourth dot is brighter.
 */
const dust = scattered(80, 680)
  .map(([x, y], i) => circle(x, y, 3 + (i % 3) * 1.5, i % 4 ? '#3A6A9C' : '#8FB6DE'))
  .join('');

/**
 * The dots come after the two band shapes, or the band would hide them. The land comes after the
 * sky, so dots that fall behind the hill disappear, and the trees follow the hill they stand on.
 */
export default {
  /** A clear night on a hill. */
  game1009: scene(
    rect(-240, 0, 2400, 1080, 0, '#0A1F34') +
      path('M-240 640Q500 560 1000 300T2160 -40V200Q1500 240 1100 470T-240 800Z', '#12304F') +
      path('M-240 690Q520 600 1030 350T2160 50V120Q1500 190 1080 420T-240 750Z', '#1A4168') +
      dust +
      group(picture('crescent-moon'), 90, 190, 4.6) +
      land(
        [
          [-240, 560],
          [100, 590],
          [460, 680],
          [900, 760],
          [1400, 730],
          [1800, 690],
          [2160, 720],
        ],
        '#1F4A70',
        '#3A6A94',
      ) +
      [
        [1650, 560, 5],
        [1800, 590, 4],
        [2000, 560, 5.4],
      ]
        .map(([x, y, scale]) => group(path('M16 0L26 14H21L29 28H3L11 14H6Z', '#14375A'), x, y, scale))
        .join('') +
      land(ledge, '#4A3E8C', '#7768C4'),
  ),
};
