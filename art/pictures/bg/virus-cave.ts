/*
 * Draws a dark cave around a bright opening, with a hill and a low sun in view. The far shapes
 * come first, then the hanging rock and the floor in front.
 */
import { circle, land, path, rect } from '../../draw';
import { lighter, scene } from '../../draw/landscape';

/**
 * The outline runs right along the top and returns left along the lower edge, so places are given
 * from left to right and walked in reverse, on a copy. With y 60, [-120, 110, 150] spans -65 to
 * -175 with its tip at 210.
 */
const teeth = (y: number, fill: string, places: readonly (readonly [number, number, number])[]) =>
  path(
    `M-240 -10H2160V${y}${[...places]
      .reverse()
      .map(
        ([x, wide, deep]) =>
          `H${x + wide / 2}Q${x + 8} ${y + deep * 0.5} ${x} ${y + deep}Q${x - 8} ${y + deep * 0.5} ${x - wide / 2} ${y}`,
      )
      .join('')}H-240Z`,
    fill,
  );

/**
 * The clip path repeats the outline of the opening to keep the hill inside it, so change both
 * together.
 */
export default {
  /** A cave in the evening, with a view of the sky. */
  'virus-cave': scene(
    rect(-240, 0, 2400, 1080, 0, '#5B4785') +
      path('M160 1080Q60 300 560 150Q960 40 1360 150Q1860 300 1760 1080Z', '#6F5A9C') +
      path('M300 1080Q220 380 640 240Q960 150 1280 240Q1700 380 1620 1080Z', '#FFC79E') +
      circle(1260, 430, 74, '#FFF0C9') +
      '<clipPath id="mouth"><path d="M300 1080Q220 380 640 240Q960 150 1280 240Q1700 380 1620 1080Z"/></clipPath>' +
      '<g clip-path="url(#mouth)">' +
      land(
        [
          [200, 800],
          [620, 690],
          [960, 760],
          [1340, 670],
          [1700, 800],
        ],
        '#E59A7A',
        '#F2B699',
      ) +
      '</g>' +
      teeth(60, '#4A3870', [
        [-120, 110, 150],
        [90, 130, 240],
        [330, 100, 110],
        [1560, 110, 120],
        [1800, 140, 250],
        [2050, 110, 150],
      ]) +
      land(
        [
          [-240, 900],
          [200, 930],
          [700, 965],
          [1220, 960],
          [1740, 925],
          [2160, 900],
        ],
        '#4A3870',
        lighter('#4A3870', 0.25),
      ),
  ),
};
