/*
 * Paints an orchard as three bands of ground with two trees between the second and third, and
 * flowers on top. A tree is drawn around its foot at (0, 0) with the crown at negative y, so group
 * can scale it without lifting it off the ground. An apple is three circles: a darker one 3 lower
 * and slightly larger as its shade, the red one, and a small light spot. That order matters, since
 * the last circle lies on top.
 */
import { circle, rect, land, group, path } from '../../draw';
import { lighter, plants, scene } from '../../draw/landscape';

/** An apple tree with its foot at (x, y). */
const tree = (x: number, y: number, size: number) =>
  group(
    rect(-26, -150, 52, 150, 14, '#9A6230') +
      rect(4, -150, 22, 150, 10, '#7C5030') +
      circle(0, -270, 150, '#5BAE4B') +
      circle(-110, -210, 96, '#5BAE4B') +
      circle(110, -210, 96, '#4F9F40') +
      path('M-60 -340Q0 -400 70 -350', 'none', 'stroke="#7CC568" stroke-width="16" stroke-linecap="round"') +
      [
        [-130, -200],
        [-60, -290],
        [20, -220],
        [96, -300],
        [130, -190],
        [-20, -350],
      ]
        .map(
          ([ax, ay]) =>
            circle(ax!, ay! + 3, 21, '#C92B20') +
            circle(ax!, ay!, 20, '#F4523F') +
            circle(ax! - 6, ay! - 7, 5, '#FFB3A6'),
        )
        .join(''),
    x,
    y,
    size,
  );

/**
 * The flowers stay near the sides, which leaves the middle of the meadow free. For a tree at y 580
 * and size 0.95, the crown begins at 580 - 420 * 0.95, which is 181.
 */
export default {
  /** An orchard with a calm meadow for the moles' holes. */
  hitmole: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      land(
        [
          [-240, 210],
          [400, 180],
          [1000, 214],
          [1600, 176],
          [2160, 210],
        ],
        '#CDE9C2',
        '#E6F6DF',
      ) +
      land(
        [
          [-240, 270],
          [500, 250],
          [1200, 276],
          [2160, 254],
        ],
        '#A9D987',
        lighter('#A9D987'),
      ) +
      tree(60, 580, 0.95) +
      tree(1870, 590, 0.95) +
      land(
        [
          [-240, 640],
          [500, 660],
          [1200, 636],
          [2160, 660],
        ],
        '#9CD077',
        '#B9E09A',
      ) +
      plants([
        { name: 'tulip', x: 60, y: 1030, size: 100 },
        { name: 'blossom', x: -140, y: 980, size: 90 },
        { name: 'sunflower', x: 2040, y: 1000, size: 120 },
      ]),
  ),
};
