/*
 * Draws the small pictures of a sea trip: a rabbit in a sailing boat, a dolphin, a ring, a whale,
 * an island and a wave.
 */
import { group, land, line, path, picture, sticker, stickerBody, svg } from '../../draw';

/**
 * Later parts cover earlier ones, so the rabbit comes after the boat, and the palm and the flower
 * after the land.
 */
export default {
  boat: svg(
    230,
    250,
    group(stickerBody('sailboat', { rim: 1.6 }), 20, 20, 6) +
      group(stickerBody('rabbit-face', { rim: 2 }), 60, 112, 2.3),
  ),
  dolphin: sticker('dolphin', { size: 180, flip: true }),
  ring: sticker('ring-buoy', { size: 80 }),
  whale: sticker('spouting-whale', { size: 300, rim: 1.5 }),
  island: svg(
    330,
    220,
    land(
      [
        [10, 200],
        [60, 120],
        [150, 90],
        [250, 116],
        [320, 200],
      ],
      '#8CCB68',
      '#C2E5A5',
      { bottom: 214, rim: 8 },
    ) +
      group(picture('palm-tree'), 70, -30, 5) +
      group(picture('hibiscus'), 220, 110, 1.6),
  ),
  wave: svg(
    220,
    60,
    path('M4 50Q30 6 70 26T140 20T216 50Q110 62 4 50Z', '#BFE6F7') + line('M30 42q20 -16 44 0', '#fff', 6),
  ),
};
