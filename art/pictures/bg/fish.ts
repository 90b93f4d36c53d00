/*
 * Stacks wavy layers of land and water from the sky down to the sand. Each layer covers the lower
 * part of the one before, so only a strip of each stays visible.
 */
import { circle, cloud, land, line, rect } from '../../draw';
import { lighter, plants, scene, strokes } from '../../draw/landscape';

/**
 * A position as x and y.
 */
type Point = readonly [number, number];
/**
 * Seven points from edge to edge, alternately above and below top: wave(300, 26) gives 274, 326,
 * 274 and so on.
 */
const wave = (top: number, swing: number): Point[] =>
  [-240, 160, 560, 960, 1360, 1760, 2160].map((x, i) => [x, top + (i % 2 ? swing : -swing)]);

/**
 * Two stems for each plant. The left one grows by 12 with each index, from 220 to 256 in total.
 * All start at y 1060, below the outline points of the sand, which is drawn later and hides the
 * roots.
 */
const weeds = [-180, 120, 1730, 1990]
  .map((x, i) =>
    line(
      `M${x} 1060q-30 -60 0 -120t0 -${100 + i * 12}M${x + 44} 1060q26 -50 0 -96t0 -70`,
      i % 2 ? '#2F8F5B' : '#3FA35A',
      18,
    ),
  )
  .join('');

/**
 * The bubbles and weeds come after the water layers, or the water would cover them.
 */
export default {
  /** A cross-section of a pond: land and sky above, and five lanes of water below. */
  fish: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      cloud(820, 40, 0.9) +
      cloud(1560, 70, 1.1) +
      cloud(-160, 60, 0.8) +
      land(wave(300, 26), '#CDE9C2', '#E3F4DB') +
      plants([
        { name: 'deciduous-tree', x: 1420, y: 380, size: 190 },
        { name: 'evergreen-tree', x: 1600, y: 380, size: 170 },
        { name: 'deciduous-tree', x: 1830, y: 384, size: 210 },
        { name: 'evergreen-tree', x: 2060, y: 380, size: 180 },
      ]) +
      land(wave(368, 8), '#AEDB90', '#D0EDBD') +
      land(wave(424, 6), '#8FD3EE', '#FFFFFF') +
      land(wave(640, 12), '#6FC0E4', '#8FD3EE', { rim: 6 }) +
      land(wave(850, 12), '#55AAD6', '#6FC0E4', { rim: 6 }) +
      strokes('#B9E5F6', [
        [200, 500],
        [900, 470],
        [1500, 510],
      ]) +
      [
        [300, 700],
        [330, 640],
        [1640, 760],
        [1610, 820],
        [980, 900],
      ]
        .map(([x, y], i) => circle(x!, y!, 9 + (i % 3) * 5, '#A8DCF2'))
        .join('') +
      weeds +
      land(wave(1044, 10), '#E6CF95', lighter('#E6CF95')),
  ),
};
