/*
 * Layers a winter landscape from pale sky to near snow: clouds, mountains, a low hill, a flat
 * field and a bluish strip at the bottom.
 */
import { cloud, land, line, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/**
 * The mountains pass a rim of 26, which makes a broad white edge like snow on the peaks. The flat
 * field starts at 690 and covers the lower part of the hill behind it. The short strokes start at
 * y 900, so they lie on the strip, whose outline stays between 806 and 836.
 */
export default {
  /** A clear winter's day. Things that the snowball passes aren't part of this picture, because they move. */
  game1014: scene(
    rect(-240, 0, 2400, 1080, 0, '#BCDCF5') +
      cloud(110, 260, 1.1) +
      cloud(1620, 210, 1) +
      cloud(-200, 150, 0.8) +
      cloud(1960, 90, 0.9) +
      land(
        [
          [-240, 520],
          [60, 380],
          [300, 470],
          [640, 330],
          [980, 480],
          [1340, 350],
          [1700, 470],
          [1960, 400],
          [2160, 480],
        ],
        '#9CC6E8',
        '#FFFFFF',
        { rim: 26 },
      ) +
      land(
        [
          [-240, 600],
          [300, 560],
          [900, 610],
          [1500, 560],
          [2160, 600],
        ],
        '#DCEBF8',
        '#FFFFFF',
      ) +
      rect(-240, 690, 2400, 390, 0, '#F7FBFF') +
      land(
        [
          [-240, 830],
          [260, 806],
          [760, 834],
          [1300, 810],
          [1800, 836],
          [2160, 812],
        ],
        '#A9CBE8',
        '#D4E6F5',
      ) +
      line('M-100 930h120M240 1030h90M620 900h70M1180 1050h110M1640 900h90M1960 1010h110', '#C3DBEF', 9),
  ),
};
