/*
 * Builds the pictures of a giant carrot, a clod of earth and the animals around it. The carrot and
 * the clod are layered by hand, and the animals come from icons.
 */
import { line, path, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/**
 * All five leaves start at (190, 124), below the top of the carrot at y = 108, so the body painted
 * after them hides the joint. The path is drawn 40 wide and then 24 wide, which leaves a dark edge
 * of 8 units.
 */
const leaves =
  'M190 124Q150 40 90 26M190 124Q186 50 190 16M190 124Q232 40 292 30M190 124Q120 70 50 78M190 124Q260 70 332 80';

/**
 * The animals made by `feeling` are flipped, while the hamster keeps the icon's own direction.
 */
export default {
  /** A carrot as large as a house, with a face. */
  carrot: svg(
    380,
    480,
    line(leaves, '#3F8F32', 40) +
      line(leaves, '#58B046', 24) +
      path('M34 176Q40 108 190 108T346 176Q340 350 190 474Q40 350 34 176Z', '#F7862D') +
      path('M190 108Q346 108 346 176Q340 350 190 474Q280 330 262 112Z', '#E06E17') +
      line('M52 250H120M70 320H130M296 216H338M270 300H318M150 400H196', '#FFB067', 13),
  ),
  /** A lump of earth beside the carrot. */
  clod: svg(
    92,
    70,
    path('M10 46Q6 20 34 14Q58 -2 78 22Q94 42 78 60Q40 72 14 62Z', '#fff', 'stroke="#fff" stroke-width="10"') +
      path('M10 46Q6 20 34 14Q58 -2 78 22Q94 42 78 60Q40 72 14 62Z', '#8A5428') +
      path('M18 38Q22 22 40 20Q56 14 68 26Q44 26 34 42Z', '#B07A45'),
  ),
  ...feeling('rabbit', 'rabbit', { size: 170, flip: true }),
  ...feeling('pig', 'pig', { size: 165, flip: true }),
  ...feeling('ewe', 'ewe', { size: 165, flip: true }),
  ...feeling('dog', 'dog', { size: 155, flip: true }),
  ...feeling('cat', 'cat', { size: 145, flip: true }),
  ...feeling('mouse', 'mouse', { size: 120, flip: true }),
  hamster: sticker('hamster', { size: 170 }),
};
