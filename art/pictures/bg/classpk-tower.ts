/*
 * Paints an evening scene with a distant town as a string of SVG shapes. The houses are joined
 * into one string when the module loads, and the scene then stacks sky, small lights, moon,
 * clouds, town, hills and a wooden strip. Later parts hide earlier ones, so a new part belongs at
 * its depth in this order, not simply at the end.
 */
import { circle, cloud, group, land, path, rect } from '../../draw';
import { lighter, scattered, scene } from '../../draw/landscape';

/**
 * Walls and roofs share this colour, so a house reads as one flat shape in which only the windows
 * stand out.
 */
const far = '#F7B694';
/** Distant houses, some with lit windows. */
const house = (x: number, y: number, width: number, high: number, roof = true) =>
  rect(x, y - high, width, high + 40, 0, far) +
  (roof
    ? path(`M${x - 12} ${y - high}L${x + width / 2} ${y - high - width * 0.5}L${x + width + 12} ${y - high}Z`, far)
    : '') +
  [0.22, 0.6].map((part) => rect(x + width * part, y - high + 26, width * 0.18, 24, 4, '#FFE9B0')).join('');

/**
 * The y of a house is the line its height is measured from, and the wall runs 40 further down. The
 * first house has its wall top at 570, its roof tip at 515 and its lower end at 740.
 */
const town = [
  house(-200, 700, 110, 130),
  house(-80, 700, 90, 190, false),
  house(20, 690, 130, 110),
  house(820, 700, 110, 120),
  house(1010, 710, 90, 170, false),
  house(1108, 700, 130, 100),
  house(1700, 700, 120, 130),
  house(1840, 690, 90, 200, false),
  house(1940, 690, 130, 120),
].join('');

export default {
  /** Evening at a building site. Two towers grow there, and the answers are on the boards in front. */
  'classpk-tower': scene(
    rect(-240, 0, 2400, 1080, 0, '#FFE3C2') +
      scattered(16, 420)
        .map(([x, y], i) => circle(x, y, 3 + (i % 3), '#FFF7E6'))
        .join('') +
      circle(1290, 470, 74, '#FFF5DC') +
      circle(1268, 452, 13, '#FBE6C0') +
      circle(1316, 490, 18, '#FBE6C0') +
      cloud(640, 420, 0.9, '#FFF1DC', '#FFD3AA') +
      cloud(-170, 450, 1.1, '#FFF1DC', '#FFD3AA') +
      cloud(1900, 430, 0.9, '#FFF1DC', '#FFD3AA') +
      town +
      land(
        [
          [-240, 745],
          [300, 710],
          [900, 750],
          [1500, 705],
          [2160, 745],
        ],
        '#E59A7A',
        lighter('#E59A7A'),
      ) +
      land(
        [
          [-240, 842],
          [480, 836],
          [960, 846],
          [1440, 836],
          [2160, 842],
        ],
        '#8A6FAE',
        lighter('#8A6FAE', 0.35),
      ) +
      group(
        rect(-240, 918, 2400, 170, 0, '#C98A4B') +
          rect(-240, 918, 2400, 12, 0, '#E0AC72') +
          rect(-240, 998, 2400, 5, 0, '#9A6230'),
      ),
  ),
};
