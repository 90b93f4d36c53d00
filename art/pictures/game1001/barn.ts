/*
 * Draws the hen, her egg as it hatches, the chick, a duck and a nest with a back and a front. The
 * straw in the nest is scattered by arithmetic on a seed, so it looks the same on each run.
 */
import { group, line, path, sticker, stickerBody, svg } from '../../draw';
import { feeling } from '../../figures/faces';

const straw = (seed: number, low: number, high: number) =>
  Array.from({ length: 44 }, (_, i) => {
    // 67 and 780 share no factor, so the 44 strokes start at different x values, from 40 to 819 at
    // most.
    const x = 40 + ((i * 67 + seed * 31) % 780);
    // Here high is a span and not an upper limit: straw(1, 30, 50) gives y from 30 to 79, and its
    // first stroke starts at 30 + 17 = 47.
    const y = low + ((i * 29 + seed * 17) % high);
    return `M${x} ${y}l${50 + (i % 4) * 12} ${((i * 53) % 44) - 22}`;
  }).join('');
const shell = path('M4.4 9.4Q5 1.6 16 1.4T27.6 9.4l-3.8 2.4-3.9-2.8-3.9 2.8-3.9-2.8-3.9 2.8Z', '#F9C23C');
const crack =
  '<path d="M6 17l5-4l4 5l5-6l3 5l3-3" fill="none" stroke="#8A4B12" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"/>';

/**
 * The box of 'chick-hat' starts at -7.4 to make room for the shell above the head.
 */
export default {
  ...feeling('hen', 'chicken', { size: 300 }),
  egg: sticker('egg', { size: 140 }),
  'egg-cracked': svg(168, 168, stickerBody('egg') + crack, '-3.2 -3.2 38.4 38.4'),
  hatching: sticker('hatching-chick', { size: 150 }),
  chick: sticker('front-facing-baby-chick', { size: 150 }),
  /** The chick with its eggshell as a hat. */
  'chick-hat': svg(
    180,
    200,
    stickerBody('front-facing-baby-chick') + group(shell, 4.4, -3.6, 0.72),
    '-3.2 -7.4 38.4 42.7',
  ),
  duck: sticker('duck', { size: 260, flip: true }),
  'nest-back': svg(
    940,
    150,
    path('M6 90Q120 4 470 4T934 90Q900 148 470 148T6 90Z', '#A86F2F') + line(straw(1, 30, 50), '#C98F48', 9),
  ),
  'nest-front': svg(
    960,
    150,
    path('M4 10Q200 74 480 74T956 10Q950 100 800 128Q480 160 160 128Q10 100 4 10Z', '#D9A65C') +
      line('M4 10Q200 74 480 74T956 10', '#F0C987', 12) +
      line(straw(4, 84, 38), '#F0C987', 9) +
      line(straw(9, 80, 46), '#B9813F', 7),
  ),
};
