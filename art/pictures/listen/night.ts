/*
 * Draws the pictures of a night scene and exports them as one record from picture name to drawing:
 * beads in three states, a glowing firefly, a rabbit's face and a bush. The drawings are plain
 * constants, built once when the module loads.
 */
import { bead, circle, hollowBead, path, sticker, svg, text } from '../../draw';
import { tokens } from '../../tokens';

/**
 * The three beads share this size, so one can take the place of another without a shift. The
 * question mark is set 4 above the middle, at (66, 34).
 */
const [WIDTH, HEIGHT] = [132, 76];
const { night } = tokens;

export default {
  /** Beads that count the animals' calls. */
  'bead-open': svg(WIDTH, HEIGHT, hollowBead(WIDTH, HEIGHT, night.beadEmpty, night.beadEmptyLine)),
  'bead-heard': svg(WIDTH, HEIGHT, bead(WIDTH, HEIGHT, 'blue')),
  'bead-asked': svg(WIDTH, HEIGHT, bead(WIDTH, HEIGHT, 'gold') + text('?', WIDTH / 2, HEIGHT / 2 - 4, 54)),
  firefly: svg(44, 44, `<g opacity=".3">${circle(22, 22, 21, '#FFD76A')}</g>` + circle(22, 22, 9, '#FFE9A3')),
  rabbit: sticker('rabbit-face', { size: 190 }),
  /** A bush. The animals look out over its edge. */
  bush: svg(
    440,
    260,
    path('M10 260Q-14 170 56 150Q60 76 140 84Q176 6 254 40Q330 16 348 92Q424 96 420 164Q448 200 430 260Z', '#2F6B52') +
      path(
        'M10 260Q-14 184 56 164Q60 92 140 98Q176 22 254 56Q330 32 348 106Q424 112 420 178Q448 210 430 260Z',
        '#235443',
      ) +
      [
        [110, 170],
        [200, 120],
        [290, 150],
        [350, 200],
        [170, 215],
        [260, 220],
      ]
        .map(([x, y]) =>
          path(`M${x} ${y}q14 -16 28 0`, 'none', 'stroke="#2F6B52" stroke-width="8" stroke-linecap="round"'),
        )
        .join('') +
      circle(330, 120, 9, '#F4523F') +
      circle(150, 150, 9, '#F4523F') +
      circle(232, 180, 9, '#F4523F'),
  ),
};
