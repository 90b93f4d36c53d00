// An attic full of things that grandparents keep.
import { circle, line, path, rect } from '../../../draw';
import { ball, books, dark, hats, ink, oval, person, poly, put, row, shadow } from './kit';
import type { Pick } from './types';

/**
 * Shared by the rafters and the crossbeam; the right rafter and the lower edge of the crossbeam
 * use shades derived from it, so the timber can be recoloured here.
 */
const beam = '#7A4F30';

/**
 * The rockers and legs stay outside the `put` that mirrors the body. They are symmetrical around x
 * = 0, so they fit both directions. The tail comes before the body, which covers its root. In the
 * scene, patch 5 sets both arguments: variant 1 turns the horse and keeps the tail, and variant 2
 * removes the tail, while the missing second value for `flip` leaves the direction as it was.
 */
const horse = (flip: boolean, tail: boolean) =>
  line('M-104 -8Q0 34 104 -8', '#C93A2B', 13) +
  line('M-58 4L-44 -62M58 4L44 -62', '#C9A06A', 13) +
  put(
    (tail ? path('M58 -112Q110 -114 106 -50Q86 -58 76 -88Z', '#F6C96B') : '') +
      path('M-60 -122Q-10 -92 58 -118Q72 -80 52 -54Q0 -44 -48 -56Q-62 -84 -60 -122Z', '#E9D3AE') +
      path(
        'M-60 -122Q-66 -160 -76 -178L-108 -156Q-124 -150 -120 -138Q-112 -126 -92 -136L-74 -138Q-66 -96 -40 -70Z',
        '#E9D3AE',
      ) +
      path('M-82 -196L-70 -178Q-36 -160 -36 -108L-52 -112Q-54 -150 -76 -172Z', '#F6C96B') +
      path('M-28 -108Q0 -98 30 -106L26 -66Q0 -60 -24 -66Z', '#C93A2B') +
      line('M-104 -142L-78 -148M-92 -160L-84 -132', '#C93A2B', 5) +
      circle(-88, -162, 4.5, ink),
    0,
    0,
    { flip },
  );

/**
 * The record is drawn before the box, so that the box hides its front edge and it seems to lie
 * inside. Inner and lower sides of the horn are shades derived from `horn`. The horn leans to one
 * side, from x = -44 to 92, so the mirrored variant of patch 1 is easy to notice; the other
 * variant changes just the colour.
 */
const gramophone = (horn: string) =>
  path('M-10 -72Q-14 -120 14 -134L-44 -214Q20 -236 92 -190Q86 -138 40 -124Q20 -112 12 -72Z', horn) +
  path('M-44 -214Q20 -236 92 -190Q20 -178 -44 -214Z', dark(horn, 0.4)) +
  path('M14 -134L40 -124Q86 -138 92 -190Q70 -150 14 -134Z', dark(horn)) +
  oval(0, -66, 54, 9, ink) +
  rect(-60, -62, 120, 62, 6, '#9A5B32') +
  rect(-60, -62, 120, 10, 4, '#C98A5B') +
  rect(-44, -40, 88, 28, 3, '#7A4223') +
  line('M60 -30H80V-14', '#C9A06A', 7);

/**
 * The origin is the middle of the bottom edge, which makes stacking simple. In the scene the
 * lowest case stands at y = 656 and is 62 high, so its top is at 594 and the next one stands at
 * 592; that one is 54 high, and the third stands at 536. Drawn from the bottom up, a case hides
 * the handle below it, which rises 9 above the lid. Changing a height means moving the cases
 * above.
 */
const suitcase = (wide: number, high: number, color: string, label: string) =>
  rect(-16, -high - 9, 32, 14, 6, dark(color, 0.4)) +
  rect(-wide / 2, -high, wide, high, 9, color) +
  rect(-wide / 2 + 18, -high, 12, high, 0, dark(color, 0.25)) +
  rect(wide / 2 - 30, -high, 12, high, 0, dark(color, 0.25)) +
  rect(-wide / 2, -high * 0.58, wide, 5, 0, dark(color, 0.25)) +
  put(rect(-17, -9, 34, 18, 3, label), 8, -high * 0.28, { turn: -8 });

/**
 * Both states share the white discs around the eyes, and only what lies on them differs: iris and
 * pupil, or a curved lid. The loop places the eyes at x = -15 and 15. The toes reach down to y =
 * 8, so that an owl put at y = 256 overlaps the crossbeam, which begins at 262, and doesn't hover
 * above it.
 */
const owl = (awake: boolean) =>
  path('M-34 0Q-44 -66 -30 -86L-34 -106L-12 -94H12L34 -106L30 -86Q44 -66 34 0Z', '#A97B52') +
  path('M-18 0Q-24 -46 0 -50Q24 -46 18 0Z', '#EBD3B0') +
  row(3, (i) => line(`M-8 ${-36 + i * 12}l8 6l8 -6`, '#C9A06A', 3.5)) +
  circle(-15, -70, 16, '#FFF3DC') +
  circle(15, -70, 16, '#FFF3DC') +
  (awake
    ? row(2, (i) => circle(-15 + i * 30, -70, 14, '#FFC533') + circle(-15 + i * 30, -70, 8, ink))
    : line('M-24 -69Q-15 -61 -7 -69M7 -69Q15 -61 24 -69', ink, 4)) +
  poly('-6 -64H6L0 -53', '#F6A623') +
  path('M-36 -60Q-46 -24 -34 0L-24 -6Q-30 -34 -36 -60ZM36 -60Q46 -24 34 0L24 -6Q30 -34 36 -60Z', '#875C38') +
  line('M-14 2V8M-6 2V8M6 2V8M14 2V8', '#F6A623', 5);

/**
 * The canvas lies 10 inside the frame, from x = -52 to 52 and y = -128 to -10, and both motifs
 * must fit into it because nothing clips them. The sails differ in colour and size, a larger white
 * one on the right and a red one on the left, so the ship can also be told from its mirror image.
 */
const picture = (ship: boolean) =>
  rect(-62, -138, 124, 138, 5, '#E0A83C') +
  rect(-52, -128, 104, 118, 0, ship ? '#A9DCF5' : '#F3E2C4') +
  (ship
    ? path('M-52 -50Q-20 -62 0 -50T52 -50V-10H-52Z', '#3E86B8') +
      path('M-34 -58H38L24 -36H-24Z', '#7A4A24') +
      poly('2 -64V-116L36 -68', '#FFFFFF') +
      poly('-4 -64V-106L-30 -68', '#F4523F')
    : path('M-18 -10L-24 -46H24L18 -10Z', '#4FA6D8') +
      line('M0 -46V-84M-10 -46L-24 -78M10 -46L24 -78', '#4F9A4A', 5) +
      ball(0, -92, 16, '#F4523F') +
      ball(-27, -82, 14, '#FFC533') +
      ball(27, -82, 14, '#F6A9C9'));

/**
 * Kept apart from the racket, because one variant turns the racket upside down while the string
 * has to stay where it is.
 */
const string = line('M0 0V34', '#8A6A45', 3);
/**
 * Hangs from its head, which begins near y = 28, just above the end of the string at 34. Turned by
 * 180 degrees and moved down by 184, a point at y lands at 184 - y: the end of the handle goes
 * from 152 to 32 and meets the string again. Another length needs another offset in the scene.
 */
const racket =
  line('M0 106V152', '#C93A2B', 12) +
  oval(0, 64, 30, 36, 'none', 'stroke="#E9BE62" stroke-width="9"') +
  line('M-14 40V88M0 34V94M14 40V88M-24 54H24M-26 68H26M-20 82H20', '#FFF3DC', 2.5);
/**
 * Brings its own string, as it replaces string and racket together in patch 7. It hangs from the
 * same point at y = 0. The canopy comes after the stick and covers its middle part, and the right
 * half is painted again in a darker blue.
 */
const umbrella =
  line('M0 0V30', '#8A6A45', 3) +
  line('M0 28V150Q0 164 -14 162', '#5B3519', 7) +
  path('M0 36Q26 90 20 134L0 126L-20 134Q-26 90 0 36Z', '#4FA6D8') +
  path('M0 36Q26 90 20 134L0 126Z', '#3A84B5');

/** A mouse, 49 x 45 pixels, drawn from the corner of its box. */
const mouse =
  line('M36 40Q48 38 45 22', '#D98F98', 4) +
  path('M10 45Q4 22 22 18Q40 22 38 45Z', '#C9D0DC') +
  circle(10, 12, 9, '#C9D0DC') +
  circle(30, 11, 9, '#C9D0DC') +
  circle(10, 12, 5.5, '#EFA9B2') +
  circle(30, 11, 5.5, '#EFA9B2') +
  oval(20, 20, 15, 12, '#DDE3EC') +
  circle(14, 18, 2.8, ink) +
  circle(26, 18, 2.8, ink) +
  circle(20, 25, 3, '#E07A7A');

/**
 * Fills the same box of 49 x 45 as the mouse and also starts at its corner, so that both can be
 * put at the same position in patch 8. The front is drawn last and covers the lower part of the
 * wedge.
 */
const cheese =
  poly('0 24L34 4L49 20V45H0', '#E0A01E') +
  poly('0 24L34 4L49 20', '#FFE28A') +
  rect(0, 23, 49, 22, 2, '#FFC533') +
  circle(14, 34, 5, '#E0A01E') +
  circle(33, 37, 4, '#E0A01E');

/**
 * Body, eyes and legs are placed relative to `long`, so the whole spider moves when the thread
 * gets longer, while the upper end stays at y = 0. Hung at y = 290, a length of 40 puts the middle
 * of the body at 342, and 88 puts it at 390. The area of that variant must contain both positions,
 * because the old spider disappears and the new one appears lower down.
 */
const spider = (long: number) =>
  line(`M0 0V${long}`, '#D9DEE8', 2.5) +
  line(
    `M-14 ${long + 4}Q-34 ${long - 12} -30 ${long + 12}M-14 ${long + 12}Q-36 ${long + 8} -28 ${long + 30}M14 ${long + 4}Q34 ${long - 12} 30 ${long + 12}M14 ${long + 12}Q36 ${long + 8} 28 ${long + 30}`,
    '#2A2230',
    4,
  ) +
  circle(0, long + 12, 19, '#3B3145') +
  circle(-7, long + 9, 5.5, '#FFFFFF') +
  circle(7, long + 9, 5.5, '#FFFFFF') +
  circle(-7, long + 10, 2.8, ink) +
  circle(7, long + 10, 2.8, ink);

/**
 * The jacket is open in the middle, from x = -8 to 8 at the top, and shows the torso drawn before
 * it. The buttons sit beside the opening at y = -128, -100 and -72. The hat isn't part of this
 * drawing: the scene puts it at y = 424, over the knob, whose top is at 660 - 246 = 414. If the
 * dummy moves, the hat must move with it.
 */
const dummy =
  line('M0 -70V0M-34 0H34', '#5B3519', 9) +
  path('M-38 -218Q0 -236 38 -218Q44 -170 26 -140Q46 -100 42 -66H-42Q-46 -100 -26 -140Q-44 -170 -38 -218Z', '#D9BFA0') +
  rect(-9, -246, 18, 22, 6, '#5B3519') +
  path(
    'M-40 -216Q-18 -226 -8 -222L0 -166L8 -222Q18 -226 40 -216Q46 -170 28 -140Q54 -70 52 -34L6 -30L0 -150L-6 -30L-52 -34Q-54 -70 -28 -140Q-46 -170 -40 -216Z',
    '#6C5AA0',
  ) +
  row(3, (i) => circle(12, -128 + i * 28, 4, '#FFC533'));

/**
 * Patch 9 chooses these books by index, in the order in which they are lined up. [0, 1, 2] leaves
 * out the last one, [0, 1, 3, 2] swaps the last two, and [1, 0, 2, 3] the first two. Inserting an
 * entry in front would change the books in all four lists.
 */
const kept: readonly (readonly [number, number, string])[] = [
  [20, 60, '#4F8F86'],
  [24, 70, '#C93A2B'],
  [18, 56, '#E0A83C'],
  [22, 66, '#4FA6D8'],
];

/**
 * The scene is drawn anew for the left picture and for each patch, so it must give the same result
 * each time. Things that look scattered, such as floorboards and dust, therefore use sums like (i
 * * 73) % 120 and not random numbers. Some things are placed by hand to fit others: the torch at
 * 259, 616 lies in the hand of the first child, since 330 - 58 * 1.22 is about 259. Moving or
 * scaling the child means moving the torch and its beam too.
 */
export default (is: Pick) =>
  rect(0, 0, 890, 900, 0, '#5C3D2B') +
  // The back wall below the roof.
  poly('445 -60L890 420V640H0V420', '#B98458') +
  row(10, (i) => rect(i * 92 - 4, 0, 5, 640, 0, '#A57246')) +
  poly('445 -60L-30 452V-60', '#6E4A32') +
  poly('445 -60L920 452V-60', '#624029') +
  row(5, (i) =>
    line(
      `M${-20 + i * 92} ${438 - i * 100}L${-90 + i * 92} ${370 - i * 100}M${910 - i * 92} ${438 - i * 100}L${980 - i * 92} ${370 - i * 100}`,
      '#523522',
      5,
    ),
  ) +
  // A skylight and a kite.
  poly('664 44H776L862 138H752', '#523522') +
  poly('682 54H770L838 128H758', '#A9DCF5') +
  poly('682 54H712L788 128H758', '#CFECFA') +
  line('M724 54L796 128M720 92H804', '#523522', 7) +
  put(
    poly('0 -62L44 -6L0 66L-44 -6', '#F4523F') +
      poly('0 -62L44 -6H0', '#FFC533') +
      poly('0 66L-44 -6H0', '#4FA6D8') +
      circle(0, -62, 6, '#D9DEE8') +
      line('M0 -62V66M-44 -6H44', '#FFF3DC', 3) +
      line('M0 66Q-24 92 0 112T-6 160', '#FFF3DC', 3) +
      poly('-14 96L14 108V94L-14 110', '#FFC533') +
      poly('-20 134L6 148V132L-20 148', '#F4523F'),
    106,
    104,
    { turn: 12 },
  ) +
  line('M445 -44L-30 468', beam, 30) +
  line('M445 -44L920 468', dark(beam, 0.2), 30) +
  rect(140, 262, 610, 26, 3, beam) +
  rect(140, 282, 610, 7, 0, dark(beam, 0.35)) +
  // The round window and the light from it.
  circle(445, 160, 84, '#8A5A36') +
  circle(445, 160, 68, '#BFE6F7') +
  path('M386 194Q420 166 452 186T506 190A68 68 0 0 1 386 194Z', '#AEDB90') +
  circle(474, 128, 16, '#FFF1B8') +
  rect(440, 92, 10, 136, 0, '#8A5A36') +
  rect(377, 155, 136, 10, 0, '#8A5A36') +
  // Floor.
  rect(0, 620, 890, 280, 0, '#8F6240') +
  rect(0, 614, 890, 12, 0, '#6E4A32') +
  row(5, (i) => rect(0, 660 + i * 52, 890, 4, 0, '#784F32')) +
  row(11, (i) => rect((i * 163) % 880, 624 + (i % 5) * 52 - (i % 5 ? 12 : 0), 4, i % 5 ? 52 : 40, 0, '#784F32')) +
  oval(420, 800, 330, 84, '#B5503F') +
  oval(420, 800, 292, 68, '#D9805B') +
  oval(420, 800, 250, 52, '#B5503F') +
  poly('392 206L512 206L690 846H236', '#FFE9B0', 'opacity=".22"') +
  // Things along the wall.
  put(
    line('M0 -16V0', '#8A6A45', 4) + is(7, string + racket, umbrella, string + put(racket, 0, 184, { turn: 180 })),
    236,
    290,
  ) +
  is(2, put(owl(false), 592, 256), '', put(owl(true), 592, 256)) +
  put(is(10, spider(40), spider(88), ''), 520, 290) +
  put(shadow(0, 0, 120) + dummy, 92, 660) +
  put(hats.straw('#C93A2B'), 92, 424, { scale: 0.9 }) +
  put(is(6, picture(true), picture(false), put(picture(true), 0, 0, { flip: true })), 232, 632, { turn: -4 }) +
  rect(676, 468, 190, 166, 6, '#7A4A2C') +
  rect(676, 462, 190, 14, 4, '#A56A3F') +
  row(3, (i) => rect(688, 484 + i * 48, 166, 40, 4, '#94603A') + circle(771, 504 + i * 48, 6, '#E9BE62')) +
  put(gramophone(is(1, '#F6B32E', '#5DB5A4')), 772, 464, { scale: 0.94, flip: is(1, false, false, true) }) +
  // Suitcases and old books.
  put(shadow(0, 0, 190) + suitcase(176, 62, '#4F8F86', '#FFE28A'), 596, 656) +
  put(suitcase(146, 54, '#B5503F', '#FFFFFF'), 598, 592) +
  is(4, put(suitcase(108, 52, '#7CC6EA', '#FFE28A'), 616, 536), '') +
  // The children who are exploring the attic.
  put(
    shadow(0, 0, 110) +
      person({
        style: 'short',
        hair: '#4A3020',
        top: '#4FA6D8',
        legs: '#5B4A78',
        left: [-58, -96],
        right: [44, -62],
        look: 1,
      }),
    330,
    736,
    { scale: 1.22 },
  ) +
  put(rect(-8, -24, 16, 30, 4, '#F4523F') + rect(-13, -36, 26, 15, 4, '#2F3E54'), 259, 616, { turn: -28 }) +
  `<g opacity=".36">${circle(212, 520, 46, '#FFF1B8')}${poly('236 588L254 578L254 504L178 552', '#FFF1B8')}</g>` +
  put(
    shadow(0, 0, 110) +
      person({
        style: 'long',
        hair: '#C9722F',
        top: is(3, '#F4523F', '#F3E2C4'),
        skirt: is(3, '#C93A2B', '#D9C39A'),
        left: [-46, -60],
        right: [50, -150],
        mouth: 'open',
        look: -1,
        hat: hats.straw('#4FA6D8'),
      }) +
      row(7, (i) => circle(-20 + i * 6.6, -106 + (i < 4 ? i : 6 - i) * 6, 4.4, '#FFFFFF')),
    484,
    724,
    { scale: 1.22 },
  ) +
  is(8, put(mouse, 413, 717), '', put(cheese, 413, 717)) +
  // In front: the rocking horse, the trunk and other things.
  put(shadow(0, 14, 220) + horse(is(5, false, true), is(5, true, true, false)), 150, 858, { scale: 1.04 }) +
  put(
    path('M-140 -92L-126 -196Q0 -232 126 -196L140 -92Z', '#7A4A24') +
      path('M-122 -98L-110 -184Q0 -214 110 -184L122 -98Z', '#5B3519') +
      path('M-116 -96Q-104 -150 -60 -138Q-30 -170 4 -140Q50 -164 70 -134Q112 -140 116 -96Z', '#6C5AA0') +
      path('M-50 -96Q-40 -160 4 -140Q44 -120 40 -96Z', '#5DB5A4') +
      path('M40 -96Q50 -146 84 -128Q110 -120 112 -96Z', '#F6A9C9') +
      path('M60 -104L78 -40L96 -50L88 -104Z', '#F6A9C9') +
      rect(-140, -96, 280, 100, 8, '#A9693A') +
      rect(-140, -96, 280, 14, 6, '#C98A5B') +
      rect(-104, -96, 18, 100, 0, '#E0A83C') +
      rect(86, -96, 18, 100, 0, '#E0A83C') +
      rect(-16, -90, 32, 34, 5, '#E0A83C') +
      circle(0, -74, 5, ink) +
      path('M56 -96Q70 -60 60 -34Q78 -26 92 -36Q84 -70 92 -96Z', '#F6A9C9'),
    700,
    880,
  ) +
  put(books(is(9, [0, 1, 2, 3], [0, 1, 2], [0, 1, 3, 2], [1, 0, 2, 3]).map((i) => kept[i]!)), 320, 884, {
    scale: 1.25,
  }) +
  // Dust in the light.
  row(22, (i) =>
    circle(400 + ((i * 73) % 120) + (i - 11) * 3, 250 + i * 24, 2.5 + (i % 3), '#FFF3CF').replace(
      '/>',
      ' opacity=".7"/>',
    ),
  );
