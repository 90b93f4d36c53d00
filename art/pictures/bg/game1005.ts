/*
 * Draws a forest seen from among the treetops, and a front layer that repeats the same bushes so
 * that both pictures match.
 */
import { group, line, path, rect } from '../../draw';
import { front, scene } from '../../draw/landscape';

/**
 * Each pair is a left edge and a width. The trunks run the full height because there is no ground
 * for them to stand on.
 */
const trunks = [
  [-170, 80],
  [210, 110],
  [560, 60],
  [1290, 70],
  [1650, 120],
  [2040, 80],
].map(([x, wide]) => rect(x!, 0, wide!, 1080, 0, '#CBE8B4'));

/** A large leaf that hangs into the picture. */
const leaf = (x: number, y: number, scale: number, turn: number, face: string, light: string) =>
  group(
    path('M0 0Q70 -130 270 -120Q400 -100 470 0Q400 100 270 120Q70 130 0 0Z', face) +
      line('M20 0H420M110 0l60 -74M110 0l60 74M220 0l60 -84M220 0l60 84M330 0l44 -58M330 0l44 58', light, 9),
    x,
    y,
    scale,
    turn,
  );
/**
 * Leaves that point upwards from the lower edge, 200 apart. Indexes 5, 6 and 7 pass the distance
 * test, so the leaves at x 800, 1000 and 1200 sit 110 lower and leave a dip near the middle.
 */
const bushes = Array.from({ length: 13 }, (_, i) =>
  leaf(
    -200 + i * 200,
    1110 + (Math.abs(i - 5.8) < 1.6 ? 110 : 0),
    0.8 + (i % 3) * 0.12,
    -64 - (i % 4) * 16,
    i % 2 ? '#3F8F32' : '#4FA53D',
    '#6DBB55',
  ),
).join('');
/**
 * Each one starts at y 0, so it seems to hang from above the picture.
 */
const lianas = 'M330 0Q420 330 300 620M1560 0Q1480 260 1600 560M-60 0Q20 300 -90 560M1880 0Q1960 260 1860 500';

/**
 * The right leaves turn by 156 where the left ones turn by 24, which mirrors them.
 */
export default {
  /** A view between the treetops, without any ground. */
  game1005: scene(
    rect(-240, 0, 2400, 1080, 0, '#E6F6D6') +
      trunks.join('') +
      path(
        'M-240 0H2160V170Q2060 260 1930 190Q1800 290 1660 190Q1500 280 1350 180Q1180 270 1010 180Q850 280 690 190Q540 280 390 190Q240 290 90 190Q-60 270 -240 170Z',
        '#B4DE97',
      ) +
      line(lianas, '#8CC46B', 12) +
      leaf(-250, 560, 1, 24, '#7CC25F', '#A8DC8C') +
      leaf(2170, 520, 1, 156, '#7CC25F', '#A8DC8C') +
      leaf(-250, 760, 1.1, -14, '#57AE45', '#8FD06C') +
      leaf(2170, 740, 1.1, 196, '#57AE45', '#8FD06C') +
      bushes,
  ),
  'game1005-front': front('', bushes + rect(-240, 960, 2400, 120, 0, '#3F8F32'), 480),
};
