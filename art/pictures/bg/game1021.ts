/*
 * Stacks sky, clouds, grass and a platform as full-width bands, where later bands cover the lower
 * part of earlier ones.
 */
import { cloud, line, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/**
 * The seams are 240 apart and start at 862, below the edge of the platform at 846.
 */
const planks = Array.from({ length: 11 }, (_, i) => `M${i * 240 - 240} 862V1080`).join('');

export default {
  /** Sky, the railway embankment, and the platform for the answers. */
  game1021: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(60, 250, 0.9) +
      cloud(1640, 240, 1) +
      cloud(-210, 120, 0.8) +
      cloud(1960, 90, 0.9) +
      rect(-240, 740, 2400, 340, 0, '#8CCB68') +
      rect(-240, 812, 2400, 268, 0, '#9A6230') +
      rect(-240, 800, 2400, 44, 0, '#F5DFB8') +
      rect(-240, 836, 2400, 10, 0, '#E0AC72') +
      rect(-240, 846, 2400, 234, 0, '#C98A4B') +
      line(planks, '#9A6230', 5, 'opacity=".6"'),
  ),
};
