import { landscape, plants } from '../../landscape';

const flowers = [
  ['sunflower', 40, 770, 150],
  ['tulip', 190, 800, 90],
  ['tulip', 1760, 800, 90],
  ['sunflower', 1880, 772, 150],
  ['blossom', 700, 816, 60],
  ['blossom', 1240, 822, 60],
  ['hibiscus', -120, 800, 100],
  ['hibiscus', 2040, 800, 100],
] as const;

export default {
  /** A meadow in full bloom: bees live here. */
  game3002: landscape('meadow', {
    shapes: {
      near: [
        [-240, 760],
        [300, 748],
        [960, 764],
        [1600, 746],
        [2160, 762],
      ],
    },
    front: plants(flowers.map(([name, x, y, size]) => ({ name, x, y, size }))),
  }),
};
