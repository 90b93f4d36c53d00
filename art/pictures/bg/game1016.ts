/*
 * Paints two layers of green hills, then paths and flowers on them, and a darker strip of land
 * along the bottom.
 */
import { circle, cloud, land, line, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/** Paths from the postbox to each door. */
const ways =
  'M900 720Q760 700 700 620T540 560M900 720Q800 760 640 730M900 720Q860 620 800 560M920 720Q940 620 1030 540M920 720Q1080 640 1180 600T1310 560M920 720Q1120 780 1370 730';

/**
 * The paths are drawn twice from the same data, 40 wide in green and then 30 wide in cream, which
 * leaves a border of 5 on each side. All the borders come first, so none cuts across a path where
 * two meet. Flowers with an even index have a pink center, the others a yellow one. They lie at y
 * 640 to 740, above the near strip that is drawn last.
 */
export default {
  /** A village on green hills, with paths between the doors. */
  game1016: scene(
    rect(-240, 0, 2400, 1080, 0, '#C9E9FB') +
      cloud(120, 230, 1.1) +
      cloud(1560, 170, 1.2) +
      cloud(-190, 100, 0.8) +
      cloud(1950, 80, 0.9) +
      land(
        [
          [-240, 440],
          [120, 350],
          [520, 450],
          [960, 360],
          [1420, 450],
          [1800, 350],
          [2160, 430],
        ],
        '#C2E6A8',
        '#E2F4D2',
      ) +
      land(
        [
          [-240, 520],
          [300, 570],
          [760, 500],
          [1200, 560],
          [1640, 490],
          [2160, 560],
        ],
        '#9ED67A',
        '#C9EBB1',
      ) +
      line(ways, '#7FB95C', 40) +
      line(ways, '#F6E2B0', 30) +
      [
        [90, 640],
        [180, 720],
        [1750, 640],
        [1840, 730],
        [1690, 740],
        [-80, 690],
        [2020, 680],
        [600, 660],
        [1240, 680],
      ]
        .map(([x, y], i) => circle(x!, y!, 9, '#fff') + circle(x!, y!, 4, i % 2 ? '#FFC533' : '#FF8FB8'))
        .join('') +
      land(
        [
          [-240, 834],
          [260, 806],
          [820, 830],
          [1360, 806],
          [1820, 830],
          [2160, 808],
        ],
        '#4E9F5B',
        '#8FCB74',
      ),
  ),
};
