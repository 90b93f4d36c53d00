/*
 * Builds the pictures of a post round: six homes, the friends numbered to go with them, the parrot
 * with its wing, a pond and six portraits. `portrait` first centres the 32-unit parrot on (0, 0),
 * then stretches or mirrors it, turns it and moves it to the middle of the sheet. Portrait 2, for
 * example, scales by -2.7 across and 1.89 down, so it is mirrored and squat. That order matters,
 * because scaling and turning work around the origin.
 */
import { group, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { feeling } from '../../figures/faces';
import { friend } from '../../figures/bodies';

/**
 * Plain markup on the icons' 32-unit grid, with the nest shrunk to 0.7 and set in the crown. It
 * reaches from y = -2 to 34, beyond the grid, so `home-3` needs its own larger view box.
 */
const tree = `<g>${path('M14 34V14H18V34Z', '#8C5F4A')}${path('M16 -2Q27 -2 27 8Q31 14 26 19Q22 23 16 21Q10 23 6 19Q1 14 5 8Q5 -2 16 -2Z', '#44911B')}${group(picture('nest-with-eggs'), 5, 0, 0.7)}</g>`;

/** The parrot as drawn by each animal: with another height, tilt and paper. */
const portrait = (paper: string, tall: number, turn: number, face: 1 | -1) =>
  svg(
    124,
    146,
    rect(0, 4, 124, 142, 12, '#C9B48A') +
      rect(0, 0, 124, 140, 12, '#fff') +
      rect(9, 9, 106, 122, 6, paper) +
      `<g transform="translate(62 70) rotate(${turn}) scale(${2.7 * face} ${2.7 * tall}) translate(-16 -16)">${picture('parrot')}</g>` +
      line('M16 122q12 -9 24 0t24 0t24 0t20 0', '#fff', 5),
  );

/**
 * `water` repeats the lower half of the blue ellipse in `pond`, with the same radii 114 and 36.
 * Placed 45 units below the top of the pond it covers that half exactly, so both must change
 * together.
 */
export default {
  'home-1': sticker('house-with-garden', { size: 176, rim: 1.3 }),
  'home-2': sticker('tent', { size: 160, rim: 1.3 }),
  'home-3': svg(210, 240, stickerBody(tree, { rim: 1.3 }), '-2 -5 36 41'),
  'home-4': sticker('castle', { size: 190, rim: 1.3 }),
  'home-5': sticker('school', { size: 184, rim: 1.3 }),
  'home-6': sticker('hut', { size: 156, rim: 1.3 }),
  'friend-1': friend('rabbit-face', { size: 66 }),
  'friend-2': friend('bear', { size: 66 }),
  'friend-3': sticker('hatching-chick', { size: 84 }),
  'friend-4': friend('lion', { size: 66 }),
  'friend-5': friend('panda', { size: 66 }),
  'friend-6': friend('mouse-face', { size: 66 }),
  ...feeling('parrot', 'parrot', { size: 160 }),
  wing: svg(
    96,
    120,
    path('M20 8Q74 4 88 50Q96 84 74 112Q30 100 14 64Q2 30 20 8Z', '#fff') +
      path('M24 16Q68 14 78 50Q84 78 70 100Q34 86 22 58Q14 32 24 16Z', '#00A6ED') +
      path('M24 16Q68 14 76 44Q60 66 24 62Q14 36 24 16Z', '#FFB02E'),
  ),
  postbox: sticker('postbox', { size: 150 }),
  letter: sticker('envelope', { size: 62, rim: 1.8 }),
  frog: sticker('frog', { size: 104 }),
  pond: svg(
    250,
    90,
    '<ellipse cx="125" cy="45" rx="124" ry="44" fill="#E9F7D8"/><ellipse cx="125" cy="47" rx="114" ry="36" fill="#6FC1E8"/>' +
      line('M50 40q12 -7 24 0t24 0M150 62q12 -7 24 0t24 0', '#BFE6F7', 5),
  ),
  /** Water in front of the frog, which looks out of the pond. */
  water: svg(
    250,
    45,
    path('M11 2H239A114 36 0 0 1 11 2Z', '#6FC1E8') + line('M70 14q12 -7 24 0t24 0t24 0', '#BFE6F7', 5),
  ),
  'portrait-1': portrait('#DDEFFC', 1, 0, 1),
  'portrait-2': portrait('#FFE8DD', 0.7, -8, -1),
  'portrait-3': portrait('#EAF5D8', 1.2, 10, 1),
  'portrait-4': portrait('#EAE5FA', 0.9, 180, 1),
  'portrait-5': portrait('#FFF3CF', 1.25, -14, -1),
  'portrait-6': portrait('#D9F4E8', 0.6, 4, 1),
};
