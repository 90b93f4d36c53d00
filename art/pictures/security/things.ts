/*
 * Collects the stickers and other things for the game with signs. The objects beside the signs
 * come from the game's own list, while the fixed pictures are named here.
 */
import { circle, line, rect, sticker, svg } from '../../draw';
import { signs } from '../../games/security';

/**
 * Several signs can name the same thing; the set keeps one copy, so each sticker is made once.
 */
const things = new Set(signs.flatMap((sign) => sign.things));

export default {
  ...Object.fromEntries([...things].map((name) => [`at-${name}`, sticker(name, { size: 170 })])),
  dog: sticker('guide-dog', { size: 210, flip: true }),
  bone: sticker('bone', { size: 120 }),
  bell: sticker('bell', { size: 150 }),
  home: sticker('house-with-garden', { size: 230, rim: 1.5 }),
  school: sticker('school', { size: 330, rim: 1.5 }),
  /** The back of a board, before its sign is shown. */
  closed: svg(
    220,
    220,
    rect(12, 22, 196, 186, 34, '#9A6230') +
      rect(12, 14, 196, 186, 34, '#C98A4B') +
      rect(28, 30, 164, 154, 24, '#E0AC72') +
      line('M86 98V78A24 24 0 0 1 134 78V98', '#9A6230', 12) +
      rect(70, 96, 80, 62, 14, '#9A6230') +
      circle(110, 122, 9, '#E0AC72') +
      line('M110 126V140', '#E0AC72', 7),
  ),
};
