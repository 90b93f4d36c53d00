/*
 * Draws the large pictures of a sea trip: a rabbit in its boat with moods, the animals that wait
 * for it, a whale and an island. Boat, whale and island are layered by hand, from back to front,
 * so the order of their parts decides what hides what. Shapes that need a white edge are drawn
 * once with a wide white stroke and then again in colour.
 */
import { circle, group, land, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { bare, face, feeling, inMoods, inRow } from '../../figures/faces';

/**
 * Half of the stroke falls inside the shape and is painted over later, so 13 of the 26 stays in
 * view around the sail, the hull and the whale.
 */
const rim = 'stroke="#fff" stroke-width="26" stroke-linejoin="round"';
/** Animals that want to come along. */
const guests = ['cat-face', 'mouse-face', 'pig-face', 'hamster', 'koala', 'monkey-face'] as const;
const rabbit = `<g>${bare(picture('rabbit-face'), 'rabbit-face')}</g>`;
/**
 * Used for the white outline and for the yellow hull, so the two can't drift apart.
 */
const hull = 'M20 250H360Q350 330 300 340H86Q36 330 20 250Z';
const back =
  'M10 250Q10 90 190 50Q330 10 470 50Q600 90 640 210Q690 200 700 150Q660 120 668 76Q720 70 738 110Q760 70 812 84Q812 140 756 160Q750 290 610 330H90Q10 320 10 250Z';

/**
 * The rabbit is drawn before the hull, which hides its lower edge: at a scale of 4.7 the head ends
 * at 110 + 32 × 4.7, about 260, and the hull starts at 250. The spout repeats one line, 34 wide in
 * white and 18 in blue, which leaves 8 of white on each side. On the island the palms come before
 * the land, so their trunks stand behind it, while the flowers come after and lie on top.
 */
export default {
  /** A rabbit in a yellow boat. The sail shows a bead. */
  ...inMoods('boat', (mood) =>
    svg(
      380,
      400,
      group(
        path(`M196 30V244M210 34Q320 120 330 226H210Z${hull}`, '#fff', rim) +
          line('M196 30V250', '#8A5A2B', 14) +
          path('M210 34Q320 120 330 226H210Z', '#FDF8F2') +
          path('M210 130Q270 128 306 160Q322 190 328 226H210Z', '#F4523F') +
          group(stickerBody(rabbit, { rim: 1.4, shadow: false, over: face('rabbit-face', mood) }), 46, 110, 4.7) +
          path(hull, '#FFC533') +
          path('M36 296H346Q334 334 300 340H86Q46 334 36 296Z', '#D9A21C') +
          [90, 190, 290].map((x) => circle(x, 272, 11, '#fff')).join(''),
        0,
        16,
      ),
    ),
  ),
  dolphin: sticker('dolphin', { size: 260, flip: true }),
  ring: sticker('ring-buoy', { size: 150 }),
  /** The swimming ring seen from the side, with an animal in it. */
  float: svg(
    132,
    66,
    rect(0, 0, 132, 66, 33, '#fff') +
      rect(8, 8, 116, 50, 25, '#F4523F') +
      path('M34 8H54V58H34ZM80 8H100V58H80Z', '#fff') +
      path('M10 40Q66 58 122 40Q118 58 99 58H33Q14 58 10 40Z', '#1B3350', 'opacity=".14"'),
  ),
  ...inRow('guest', guests, (name, icon) => feeling(name, icon, { size: 112 })),
  /** The whale, which looks to the left towards the boat. */
  whale: svg(
    860,
    370,
    path(back, '#3D7FC4', rim) +
      path(back, '#3D7FC4') +
      path('M12 262Q120 290 250 262Q330 250 380 330H90Q16 322 12 262Z', '#DDF0FB') +
      line('M60 316V286M110 324V290M160 326V290M210 326V284M260 326V280', '#A8C9E8', 7) +
      circle(150, 196, 19, '#1B3350') +
      circle(156, 189, 6, '#fff') +
      circle(110, 232, 16, '#F9B4C4') +
      line('M40 244Q70 268 120 256', '#1B3350', 9),
    '-20 -10 860 370',
  ),
  spout: svg(
    200,
    180,
    line('M100 174V90Q100 20 50 24Q10 30 14 74M100 90Q100 20 150 24Q190 30 186 74', '#fff', 34) +
      line('M100 174V90Q100 20 50 24Q10 30 14 74M100 90Q100 20 150 24Q190 30 186 74', '#7CC6EA', 18),
  ),
  island: svg(
    460,
    360,
    group(picture('palm-tree'), 110, 6, 8) +
      group(picture('palm-tree'), 20, 96, 5) +
      land(
        [
          [10, 350],
          [70, 262],
          [200, 224],
          [350, 250],
          [450, 350],
        ],
        '#8CCB68',
        '#C2E5A5',
        { bottom: 360, rim: 10 },
      ) +
      group(picture('hibiscus'), 300, 240, 2.4) +
      group(picture('hibiscus'), 100, 270, 1.8),
  ),
  wave: svg(
    340,
    130,
    path('M4 126Q60 10 150 12Q230 20 226 70Q200 50 176 70Q200 112 336 126Z', '#8FD3F5') +
      line('M60 84Q90 40 150 36', '#fff', 10),
  ),
};
