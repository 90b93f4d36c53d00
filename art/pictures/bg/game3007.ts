/*
 * Builds a garden from the fence at the back to the flowers in front. The ground is painted after
 * the fence, so it hides the feet of the posts, and before the vegetables, so they stay visible.
 */
import { cloud, group, land, path, picture, rect } from '../../draw';
import { plants, scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { wood, woodLight } = tokens.color;
/**
 * The post ends at y 200, while the ground begins between 178 and 194, so no gap shows below it.
 * The tip is a triangle with its point in the middle, 13 from either side.
 */
const post = (x: number) => rect(x, 96, 26, 104, 8, wood) + path(`M${x} 100L${x + 13} 84L${x + 26} 100Z`, woodLight);
/**
 * Puts three plants 196 apart, the middle one 18 to the right: from 300 they stand at 300, 496 and
 * 692.
 */
const bed = (name: string, x: number, from: number) =>
  [0, 1, 2].map((i) => group(picture(name), x + (i % 2) * 18, from + i * 196, 3.6)).join('');

export default {
  /** A kitchen garden with moles. */
  game3007: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(900, 10, 0.6) +
      cloud(1500, 4, 0.5) +
      rect(-240, 118, 2400, 16, 6, woodLight) +
      rect(-240, 156, 2400, 16, 6, woodLight) +
      Array.from({ length: 20 }, (_, i) => post(-220 + i * 126)).join('') +
      land(
        [
          [-240, 190],
          [400, 178],
          [1100, 194],
          [2160, 180],
        ],
        '#B4DE93',
        '#D6F0BF',
      ) +
      land(
        [
          [-240, 560],
          [500, 540],
          [1200, 566],
          [2160, 540],
        ],
        '#A4D481',
        '#BFE4A2',
      ) +
      bed('carrot', 20, 300) +
      bed('leafy-green', 1760, 300) +
      plants([
        { name: 'sunflower', x: -120, y: 500, size: 210 },
        { name: 'sunflower', x: 2050, y: 500, size: 210 },
        { name: 'sunflower', x: -60, y: 900, size: 190 },
        { name: 'sunflower', x: 2000, y: 900, size: 190 },
      ]),
  ),
};
