/*
 * Paints a night sky with a planet, a moon and a strip of violet ground, using dim dots instead of
 * bright stars.
 */
import { circle, land, rect } from '../../draw';
import { lighter, plants, scene } from '../../draw/landscape';

/**
 * The remainders scatter the dots but give the same sky every time: dot 6 has x -220 + 2382 % 2360
 * = -198.
 */
const dots = Array.from({ length: 60 }, (_, i) =>
  circle(-220 + ((i * 397) % 2360), 16 + ((i * 229) % 900), 3 + (i % 3) * 1.5, i % 4 ? '#3B5F83' : '#6E8FBF'),
).join('');

export default {
  /** Night sky without details where the game's stars are. */
  astroke: scene(
    rect(-240, 0, 2400, 1080, 0, '#0F2A45') +
      dots +
      plants([
        { name: 'ringed-planet', x: 120, y: 760, size: 200 },
        { name: 'full-moon', x: 1800, y: 420, size: 170 },
      ]) +
      land(
        [
          [-240, 1000],
          [260, 1030],
          [900, 1052],
          [1500, 1036],
          [2160, 990],
        ],
        '#4B3C86',
        lighter('#4B3C86', 0.25),
      ),
  ),
};
