/*
 * Draws the stars, a beam of light, the owl with its telescope and fan, a cloud with a face, and
 * three large animals.
 */
import { circle, group, line, rect, star, sticker, stickerBody, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/**
 * The white star lies under the golden one at the same place. The cloud's face is measured in the
 * units of its icon, like the box around it.
 */
export default {
  dim: svg(50, 50, circle(25, 25, 23, '#2A5482') + circle(25, 25, 14, '#A9C8EA')),
  lit: svg(110, 110, group(star('#fff', 26), 5, 5) + group(star('#FFC533', 6), 5, 5)),
  beam: svg(14, 400, rect(0, 0, 14, 400, 7, '#FFE89E')),
  ...feeling('owl', 'owl', { size: 210 }),
  telescope: sticker('telescope', { size: 250, flip: true }),
  fan: sticker('folding-hand-fan', { size: 150 }),
  cloud: svg(
    300,
    300,
    stickerBody('cloud') +
      circle(12, 18, 1.2, '#1B3350') +
      circle(20, 18, 1.2, '#1B3350') +
      line('M14.4 21.4q1.6 -1.4 3.2 0', '#1B3350', 1),
    '-3.2 -3.2 38.4 38.4',
  ),
  whale: sticker('spouting-whale', { size: 396, rim: 1.3 }),
  giraffe: sticker('giraffe', { size: 396, rim: 1.3 }),
  rabbit: sticker('rabbit', { size: 396, rim: 1.3 }),
};
