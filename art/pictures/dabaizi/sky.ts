// Animals and things along a very long ladder, from the meadow to the moon.
import { cloud, circle, group, line, path, plain, sticker, svg } from '../../draw';

/**
 * Only the size and the mirroring vary between the stickers below. A call without a size gets 110,
 * and the parrot is the only one that is flipped.
 */
const friend = (name: string, size = 110, flip = false) => sticker(name, { size, flip });

/** The moon at the end of the ladder. */
const moon = svg(
  420,
  250,
  path('M0 250Q24 60 210 40Q396 60 420 250Z', '#D9B45A') +
    path('M0 250Q24 76 210 56Q396 76 420 250Z', '#FFE9A8') +
    circle(96, 180, 26, '#F4D583') +
    circle(318, 150, 34, '#F4D583') +
    circle(230, 210, 18, '#F4D583') +
    line('M210 62V8', '#9A6230', 10) +
    path('M212 4L292 24L212 48Z', '#F4523F'),
);

/**
 * The same outline is drawn twice, first in `edge` and then in `fill`, moved down by 8. What stays
 * visible of the first copy is a light rim along the top. The lowest 8 units of the second copy
 * fall below the 80 high image, so both reach its bottom edge without a gap.
 */
const bush = (fill: string, edge: string) =>
  svg(
    150,
    80,
    path('M0 80Q0 40 34 40Q44 8 80 12Q116 16 118 44Q150 44 150 80Z', edge) +
      group(path('M0 80Q0 40 34 40Q44 8 80 12Q116 16 118 44Q150 44 150 80Z', fill), 0, 8),
  );

/**
 * Some keys differ from the picture names: `saucer` draws 'flying-saucer' and `planet` draws
 * 'ringed-planet'.
 */
export default {
  moon,
  cloud: svg(200, 104, cloud(0, 0)),
  bush: bush('#6FBF5A', '#A3DB8E'),
  tulip: plain('tulip', 80),
  sunflower: plain('sunflower', 100),
  butterfly: friend('butterfly', 80),
  bird: friend('bird', 100),
  owl: friend('owl', 110),
  parrot: friend('parrot', 110, true),
  kite: friend('kite', 120),
  balloon: friend('balloon', 120),
  eagle: friend('eagle', 120),
  airplane: friend('airplane', 130),
  parachute: friend('parachute', 130),
  helicopter: friend('helicopter', 130),
  rainbow: plain('rainbow', 200),
  satellite: friend('satellite', 120),
  saucer: friend('flying-saucer', 130),
  planet: friend('ringed-planet', 130),
  rocket: friend('rocket', 130),
  star: plain('star', 44),
  /** Sign for listening. */
  ear: friend('ear', 300),
};
