import { circle, group, picture, rect, star, svg } from '../../draw';

/** Stars at positions that look random but are always the same. */
const dots = Array.from({ length: 70 }, (_, i) =>
  circle((i * 397) % 1080, (i * 683) % 2400, 3 + (i % 4), '#6E8FBF'),
).join('');

export default {
  /** For phones held upright. */
  findfriend2: svg(
    1080,
    2400,
    rect(0, 0, 1080, 2400, 0, '#12294A') +
      dots +
      group(star('#FFD76A', 4), 120, 900, 0.34) +
      group(star('#FFD76A', 4), 900, 1500, 0.3) +
      group(picture('ringed-planet'), 800, 760, 6.4) +
      circle(170, 1420, 76, '#F29A7A') +
      circle(146, 1396, 14, '#DE7F5F') +
      circle(196, 1446, 20, '#DE7F5F'),
  ),
};
