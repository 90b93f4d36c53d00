/*
 * Paints two calm backgrounds that leave the centre free. One is a flat meadow of three greens
 * that get darker towards the bottom, the other a landscape with its usual outlines and a few
 * plants.
 */
import { land, rect } from '../../draw';
import { landscape, plants, scene } from '../../draw/landscape';

/**
 * In `cards` the second strip of land has to follow the first, since it lies on top of its lower
 * part. The plants there keep to x values below -80 or above 2020, outside the range from 0 to
 * 1920.
 */
export default {
  /** A meadow seen from above, as a calm background for cards. */
  cards: scene(
    rect(-240, 0, 2400, 1080, 0, '#CFEBB6') +
      land(
        [
          [-240, 325],
          [0, 330],
          [420, 270],
          [980, 350],
          [1500, 280],
          [1920, 320],
          [2160, 300],
        ],
        '#B5DE95',
        '#DDF2CA',
      ) +
      land(
        [
          [-240, 735],
          [0, 720],
          [500, 660],
          [1100, 740],
          [1920, 680],
          [2160, 700],
        ],
        '#9DD078',
        '#C2E5A5',
      ) +
      plants([
        { name: 'deciduous-tree', x: -130, y: 390, size: 210 },
        { name: 'deciduous-tree', x: 2050, y: 380, size: 220 },
        { name: 'mushroom', x: -160, y: 660, size: 90 },
        { name: 'tulip', x: -90, y: 1010, size: 110 },
        { name: 'sunflower', x: 2030, y: 1020, size: 130 },
        { name: 'mushroom', x: 2080, y: 690, size: 90 },
      ]),
  ),
  'cards-meadow': landscape('meadow', {
    behind: plants([
      { name: 'evergreen-tree', x: 90, y: 440, size: 190 },
      { name: 'deciduous-tree', x: 1035, y: 440, size: 190 },
      { name: 'evergreen-tree', x: 1990, y: 420, size: 180 },
    ]),
    front: plants([
      { name: 'tulip', x: 60, y: 1040, size: 100 },
      { name: 'sunflower', x: -150, y: 1040, size: 110 },
      { name: 'tulip', x: 2040, y: 1050, size: 100 },
    ]),
  }),
};
