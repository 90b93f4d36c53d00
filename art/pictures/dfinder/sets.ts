/*
 * Collects thumbnails of the sets 1 to 8, a pair of title pictures that are both made from set 1,
 * a cross and a magnifying glass.
 */
import { thumbnail } from '../../games/dfinder/pictures';
import { circle, line, svg } from '../../draw';
import { cat, put } from '../../games/dfinder/scenes/kit';

/**
 * In `lens`, the hill and the cat are larger than the glass. The clip path cuts them to its radius
 * of 74, so its id and the `url(#glass)` must match.
 */
export default {
  ...Object.fromEntries([1, 2, 3, 4, 5, 6, 7, 8].map((set) => [`set-${set}`, thumbnail(set)])),
  'title-left': thumbnail(1),
  'title-right': thumbnail(1, true),
  cross: svg(90, 90, line('M20 20L70 70M70 20L20 70', '#fff', 26) + line('M20 20L70 70M70 20L20 70', '#BC3122', 13)),
  lens: svg(
    260,
    270,
    line('M170 176L232 240', '#fff', 52) +
      circle(108, 110, 104, '#fff') +
      line('M170 176L232 240', '#9A6230', 32) +
      circle(108, 110, 94, '#C98A4B') +
      `<clipPath id="glass"><circle cx="108" cy="110" r="74"/></clipPath><g clip-path="url(#glass)">${
        circle(108, 110, 74, '#A9DCF5') +
        circle(70, 240, 110, '#8CCB68') +
        put(cat('#F0973C'), 108, 222, { scale: 1.36 })
      }</g>` +
      line('M50 90Q58 62 84 50', '#fff', 11),
  ),
};
