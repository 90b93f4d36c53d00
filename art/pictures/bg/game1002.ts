/*
 * Layers a sunset town from pale to dark: sun, hills, pagodas, a line of rooftops and finally the
 * near roof with its tiles. Both the pagodas and the tiles repeat one small shape.
 */
import { circle, group, line, path, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/** A tower with three curved roofs. */
const pagoda = (x: number, y: number, scale: number, fill: string) =>
  group(
    [0, 1, 2]
      .map((i) =>
        group(
          path('M-130 0Q-70 -8 -50 -50H50Q70 -8 130 0Q120 14 100 16H-100Q-120 14 -130 0Z', fill) +
            rect(-56, 10, 112, 80, 0, fill),
          0,
          i * 92,
          1 + i * 0.16,
        ),
      )
      .join('') + rect(-5, -100, 10, 60, 4, fill),
    x,
    y,
    scale,
  );
/**
 * Path data for a row of 31 tiles, each 80 wide. That makes 2480, which is enough to reach both
 * edges even when the row is shifted by 40.
 */
const row = (y: number, shift: number) =>
  `M${-280 + shift} ${y}${Array.from({ length: 31 }, () => 'q40 46 80 0').join('')}`;

/**
 * Every other row of tiles is shifted by 40, half a tile, so the joints alternate. The ridge comes
 * last and covers the place where the roof begins.
 */
export default {
  /** Above the roofs of an old town, at sunset. */
  game1002: scene(
    rect(-240, 0, 2400, 1080, 0, '#FFDDB8') +
      circle(430, 390, 150, '#FFEFC9') +
      path('M-240 640Q60 400 330 560T900 500T1400 560T1900 470T2160 560V1080H-240Z', '#F9BE97') +
      pagoda(1560, 300, 1.15, '#E59A7A') +
      pagoda(60, 410, 0.8, '#F0A888') +
      pagoda(2020, 430, 0.9, '#F0A888') +
      path(
        'M-240 660L-100 580L120 660L330 590L560 670L800 600L1060 670L1300 590L1520 670L1750 600L2160 680V1080H-240Z',
        '#C47F92',
      ) +
      rect(-240, 790, 2400, 290, 0, '#6F5A9A') +
      line([row(840, 0), row(900, 40), row(960, 0), row(1020, 40)].join(''), '#5A467E', 9) +
      rect(-240, 776, 2400, 40, 18, '#8A6FAE') +
      rect(-240, 776, 2400, 12, 6, '#B09AD0'),
  ),
};
