/*
 * Builds an evening landscape around a volcano with closed eyes and a smile, by handing landscape
 * the markup and the ground lines for its layers. The face is drawn in the small units of the
 * volcano picture, so the scale of 13 enlarges both together and turns the line width of 0.7 into
 * about 9.
 */
import { cloud, group, line, path, picture } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/** A sleeping volcano, whose smoke looks like a nightcap. */
const sleeper = group(
  picture('volcano') +
    line(
      'M11.800 22.500Q13 23.700 14.200 22.500M17.800 22.500Q19 23.700 20.200 22.500M14.900 25.600Q16 26.400 17.100 25.600',
      '#FFE3C2',
      0.7,
    ),
  1190,
  66,
  13,
);
/**
 * Two strokes in the shape of a Z rise beside the volcano. The second lies 60 further right and 54
 * higher, at 1640 and 66, and is smaller, 20 by 23 instead of 26 by 30, so that it seems further
 * away.
 */
const rest = ['M0 0H26L0 30H26', 'M0 0H20L0 23H20'].map((letter, i) =>
  group(line(letter, '#FFF6E4', 8), 1580 + i * 60, 120 - i * 54),
);

export default {
  volcano: landscape('evening', {
    sky:
      '<circle cx="420" cy="250" r="110" fill="#FFF3D6"/>' +
      cloud(90, 150, 1, '#FFF2E2', '#FFD3AE') +
      cloud(760, 90, 0.9, '#FFF2E2', '#FFD3AE') +
      cloud(1940, 210, 0.9, '#FFF2E2', '#FFD3AE'),
    behind: sleeper + rest.join(''),
    middle: plants([
      { name: 'palm-tree', x: 900, y: 560, size: 170 },
      { name: 'palm-tree', x: 1020, y: 590, size: 130 },
      { name: 'palm-tree', x: 1850, y: 600, size: 210 },
      { name: 'palm-tree', x: -120, y: 590, size: 220 },
    ]),
    shapes: {
      middle: [
        [-240, 480],
        [240, 500],
        [760, 470],
        [1240, 460],
        [1720, 475],
        [2160, 500],
      ],
      near: [
        [-240, 880],
        [200, 865],
        [700, 900],
        [1220, 890],
        [1740, 860],
        [2160, 880],
      ],
    },
    front:
      plants([
        { name: 'palm-tree', x: 1640, y: 1010, size: 400 },
        { name: 'mushroom', x: 1790, y: 1040, size: 100 },
        { name: 'herb', x: 1470, y: 1050, size: 120 },
        { name: 'herb', x: -150, y: 1040, size: 130 },
        { name: 'herb', x: 2060, y: 1040, size: 130 },
      ]) + path('M980 980q60 -14 120 0', 'none', 'stroke="#A48AC6" stroke-width="9" stroke-linecap="round"'),
  }),
};
