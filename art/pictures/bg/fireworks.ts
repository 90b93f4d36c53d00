/*
 * Draws a night town in two layers: a scene with sky, skyline and two hedges, and a separate front
 * layer with a nearer hedge and lanterns.
 */
import { circle, group, path, rect, star } from '../../draw';
import { front, scattered, scene } from '../../draw/landscape';

/**
 * Every seventh position, starting with the first, gets a yellow star instead of a dot.
 */
const stars = scattered(60, 520)
  .map(([x, y], i) => (i % 7 ? circle(x, y, 3 + (i % 3), '#5D82A8') : group(star('#FFE28A'), x - 12, y - 12, 0.24)))
  .join('');
const moon =
  circle(1700, 350, 74, '#FFF3BF') +
  circle(1678, 326, 13, '#F3DF9C') +
  circle(1722, 370, 18, '#F3DF9C') +
  circle(1724, 316, 8, '#F3DF9C');

/** Distant towers and roofs. */
const skyline = Array.from({ length: 24 }, (_, i) => {
  // Towers start 100 apart but are 84 to 109 wide, so some overlap and others leave a gap. Tower 5
  // starts at 260 and is 87 wide.
  const [x, width] = [-240 + i * 100, 84 + ((i * 37) % 26)];
  // Tops vary from 520 to 609. The walls are 400 high, so they always end behind the hedges.
  const y = 520 + ((i * 61) % 90);
  const roof = i % 3 === 0 ? path(`M${x - 6} ${y}L${x + width / 2} ${y - 54}L${x + width + 6} ${y}Z`, '#1D4468') : '';
  return roof + rect(x, y, width, 400, 0, '#1D4468') + rect(x + 18, y + 24, 12, 16, 2, '#C9A24A');
}).join('');

/** A row of round bushes, filled down to the bottom. */
const hedgeOf = (fill: string, y: number) =>
  Array.from({ length: 30 }, (_, i) => circle(-220 + i * 82, y + ((i * 29) % 16), 48, fill)).join('') +
  rect(-240, y + 8, 2400, 1080 - y, 0, fill);

/**
 * x is the center of the post.
 */
const lantern = (x: number) =>
  rect(x - 4, 842, 8, 110, 3, '#8FA3CF') +
  rect(x - 18, 802, 36, 44, 10, '#FFD873') +
  rect(x - 22, 796, 44, 10, 4, '#8FA3CF') +
  rect(x - 20, 842, 40, 8, 3, '#8FA3CF');

/**
 * The hedge at 760 comes after the one at 700 and covers its lower part.
 */
export default {
  fireworks: scene(
    rect(-240, 0, 2400, 1080, 0, '#0A1F34') +
      stars +
      moon +
      skyline +
      hedgeOf('#1B4263', 700) +
      hedgeOf('#163652', 760),
  ),
  /** The hedge in front of the houses. */
  'fireworks-front': front('', hedgeOf('#1A3A4E', 830) + [-150, 330, 1590, 2070].map(lantern).join('')),
};
