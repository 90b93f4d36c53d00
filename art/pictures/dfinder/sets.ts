import { thumbnail } from '../../difference-scenes';
import { circle, line, svg } from '../../draw';

export default {
  ...Object.fromEntries([1, 2, 3, 4, 5, 6, 7, 8].map((set) => [`set-${set}`, thumbnail(set)])),
  /** Round what was found. */
  ring: svg(
    220,
    220,
    '<circle cx="110" cy="110" r="92" fill="none" stroke="#fff" stroke-width="28"/><circle cx="110" cy="110" r="92" fill="none" stroke="#FFC533" stroke-width="15"/>',
  ),
  cross: svg(90, 90, line('M20 20L70 70M70 20L20 70', '#fff', 26) + line('M20 20L70 70M70 20L20 70', '#BC3122', 13)),
  lens: svg(
    260,
    270,
    line('M170 176L232 240', '#fff', 52) +
      circle(108, 110, 104, '#fff') +
      line('M170 176L232 240', '#9A6230', 32) +
      circle(108, 110, 94, '#C98A4B') +
      circle(108, 110, 74, '#DDF0FB') +
      line('M62 96Q70 62 102 54', '#fff', 12),
  ),
};
