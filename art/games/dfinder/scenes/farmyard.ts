// A farm at dusk. The hens go to sleep, and the lantern is lit.
import { circle, line, path, rect } from '../../../draw';
import { bush, cat, dark, flower, hats, ink, oval, person, poly, put, row, shadow, tree, type Point } from './kit';
import type { Pick } from './types';

/**
 * Shared by the windmill window, the tractor lamp, the farmhouse windows and the open barn door,
 * so that a new value changes all of them together.
 */
const glow = '#FFD77A';

/**
 * The two arcs join at (18, -42) and (18, 42), and the lit side is on the left unless `flip` is
 * set. These points are 84 apart, so SVG enlarges the inner radius of 36 to the smallest one that
 * fits, which is 42. Another value below 42 therefore changes nothing; a larger one makes the
 * crescent thicker or thinner.
 */
const moon = (flip: boolean) => put(path('M18 -42A44 44 0 1 0 18 42A36 36 0 1 1 18 -42Z', '#FFF3CF'), 0, 0, { flip });

/**
 * Each sail is drawn upwards from (0, 0) and then turned by `put`, which moves that point to the
 * hub at (0, -128). The four sails are 90 degrees apart, so `turn` repeats after 90: the scene's
 * values 12 and 57 differ by 45, the largest difference that can be seen. The hub comes last to
 * cover the inner ends of the sails.
 */
const windmill = (turn: number) =>
  poly('-34 0L-22 -124H22L34 0', '#E9D3C0') +
  poly('8 0L6 -124H22L34 0', '#C9A9A4') +
  path('M-28 -122Q0 -168 28 -122Z', '#7A4A5E') +
  rect(-8, -24, 16, 24, 6, '#7A4A5E') +
  rect(-7, -76, 14, 18, 3, glow) +
  row(4, (i) =>
    put(
      rect(-3, -92, 6, 92, 0, '#5B3A48') +
        rect(3, -92, 22, 66, 0, '#FFF3E0') +
        line('M3 -70H25M3 -48H25M14 -92V-26', '#C9A08A', 2.5),
      0,
      -128,
      { turn: turn + i * 90 },
    ),
  ) +
  circle(0, -128, 8, '#5B3A48');

/**
 * Looks to the right. Both wheels touch y = 0 because each centre is as high as its radius (44 and
 * 26), so change the two numbers together. The wheels are drawn after the body and cover its lower
 * edge. `color` goes through `dark` with three strengths and must therefore be a six-digit hex
 * colour.
 */
const tractor = (color: string) =>
  rect(24, -112, 12, 60, 3, '#3A4658') +
  rect(-76, -150, 84, 12, 5, dark(color, 0.25)) +
  line('M-68 -140V-70M0 -140V-70', dark(color, 0.25), 8) +
  rect(-64, -136, 60, 56, 0, '#BFD9EE', 'opacity=".7"') +
  path('M-84 -84H10L18 -80H84Q96 -78 96 -62V-30H-84Z', color) +
  path('M-84 -52H96V-30H-84Z', dark(color)) +
  rect(70, -68, 20, 24, 3, dark(color, 0.4)) +
  circle(94, -58, 8, glow) +
  circle(-46, -44, 44, '#2F3A4E') +
  circle(-46, -44, 25, '#FFC533') +
  circle(-46, -44, 9, '#2F3A4E') +
  circle(66, -26, 26, '#2F3A4E') +
  circle(66, -26, 13, '#FFC533');

/** The front of a cow that looks out over the half door. */
const cow =
  path('M-58 0Q-62 -64 -30 -72H30Q62 -64 58 0Z', '#FFFFFF') +
  path('M10 0Q4 -40 30 -72Q62 -64 58 0Z', '#5B4038') +
  path('M-40 -116Q-72 -118 -74 -96Q-60 -84 -38 -92ZM40 -116Q72 -118 74 -96Q60 -84 38 -92Z', '#E5C9C0') +
  path('M-30 -128Q-46 -134 -40 -152Q-26 -148 -18 -130ZM30 -128Q46 -134 40 -152Q26 -148 18 -130Z', '#F3DCA8') +
  path('M-40 -100Q-42 -136 0 -136Q42 -136 40 -100L32 -54H-32Z', '#FFFFFF') +
  path('M4 -136Q42 -136 40 -100L36 -76Q10 -84 4 -136Z', '#5B4038') +
  oval(0, -50, 38, 24, '#F6B8B0') +
  circle(-13, -52, 4.5, '#B5706A') +
  circle(13, -52, 4.5, '#B5706A') +
  line('M-12 -38Q0 -32 12 -38', '#B5706A', 3.5) +
  circle(-19, -92, 5.5, ink) +
  circle(19, -92, 5.5, '#FFFFFF') +
  circle(19, -92, 4, ink);

/**
 * Looks to the left, with its feet on y = 0; callers use `flip` to turn it round. The wing is a
 * darker `color`, which keeps it visible even on a white hen.
 */
const hen = (color: string) =>
  line('M-4 -12V0H-12M8 -12V0H0', '#E08A2B', 4) +
  path('M20 -30Q50 -70 46 -34Q44 -8 10 -8Q-22 -8 -24 -36Z', color) +
  path('M-24 -32Q-30 -70 -12 -72Q6 -70 4 -42L18 -30L-4 -12Q-20 -14 -24 -32Z', color) +
  path('M0 -36Q26 -42 30 -24Q14 -12 0 -36Z', dark(color, 0.2)) +
  path('M-20 -70Q-22 -84 -12 -80Q-6 -88 -2 -78Q4 -76 0 -68Z', '#F4523F') +
  poly('-26 -60L-38 -54L-25 -51', '#F6A623') +
  circle(-22, -46, 4.5, '#F4523F') +
  circle(-14, -60, 3.2, ink);

/**
 * Looks to the left, like `duck`. In the scene the ducklings are placed to the right of the duck,
 * so that they swim behind it.
 */
const duckling =
  oval(2, -12, 17, 12, '#FFD447') +
  poly('14 -18L28 -26L20 -8', '#FFD447') +
  circle(-10, -26, 11, '#FFD447') +
  poly('-19 -28L-31 -23L-19 -21', '#F08A2B') +
  circle(-12, -28, 2.6, ink) +
  path('M-2 -14Q10 -20 14 -10Q6 -4 -2 -14Z', '#E8B32C');

/**
 * The white neck and breast overlap the white body without an outline, so the two paths have to
 * keep touching. The wing is drawn last, because it lies on the body.
 */
const duck =
  path('M-30 -14Q-34 -2 -8 0H24Q44 -8 46 -30Q30 -20 10 -24Q-20 -28 -30 -14Z', '#FFFFFF') +
  path('M-30 -12Q-36 -50 -26 -58Q-8 -64 -6 -46Q-8 -30 4 -22Z', '#FFFFFF') +
  poly('-30 -52L-48 -44L-30 -40', '#F08A2B') +
  circle(-22, -50, 3.4, ink) +
  path('M0 -18Q24 -26 32 -12Q14 0 0 -18Z', '#DCD3E6');

/**
 * Nearly everything follows from `r`, but the foot of the stalk stays 10 wide. With `r` = 30 the
 * body is 66 wide and about 45 high, and the stalk rises from -42, inside the body, to -57.
 */
const pumpkin = (r: number) =>
  oval(0, -r * 0.74, r * 1.1, r * 0.76, '#C9622A') +
  oval(-r * 0.1, -r * 0.78, r * 0.86, r * 0.74, '#F08A3C') +
  oval(-r * 0.1, -r * 0.78, r * 0.42, r * 0.74, '#F9A95A') +
  path(`M-4 ${-r * 1.4}Q0 ${-r * 1.9} ${r * 0.4} ${-r * 1.8}L6 ${-r * 1.4}Z`, '#5D8F4A');

/**
 * The two rings need a stroke and no fill. Their fill text closes the attribute early and starts
 * the stroke attributes, and the last quote comes from `circle`. This works as long as `circle`
 * puts the fill between double quotes without escaping it.
 */
const bale =
  circle(0, -46, 46, '#E0AC4E') +
  circle(0, -46, 33, 'none" stroke="#C98F35" stroke-width="5') +
  circle(0, -46, 19, 'none" stroke="#C98F35" stroke-width="5') +
  circle(0, -46, 5, '#C98F35');
/**
 * `top` is drawn after the two bales and before the side board. The bales stand at y = -48 while
 * the board begins at -62, so the board hides their lowest 14 units and they seem to lie inside
 * the cart. Pass an empty string to load nothing more.
 */
const cart = (top: string) =>
  put(bale, -62, -48) +
  put(bale, 34, -48) +
  top +
  rect(-124, -62, 216, 26, 4, '#8A5A4A') +
  rect(-124, -62, 216, 8, 3, '#B5806A') +
  line('M92 -46L148 -30', '#6B4438', 9) +
  [-76, 44]
    .map(
      (x) =>
        circle(x, -26, 28, '#5B3A3A') +
        circle(x, -26, 18, '#C9907A') +
        line(`M${x} -46V-6M${x - 20} -26H${x + 20}`, '#5B3A3A', 5) +
        circle(x, -26, 6, '#5B3A3A'),
    )
    .join('');

/**
 * `top` uses the coordinates of the cart, before the scale of 0.8. The third bale at (-14, -118)
 * sits midway between the lower ones at -62 and 34, and with its own scale of 0.94 it ends up at
 * 0.94 * 0.8 = 0.752 of its size.
 */
const hay = (top: string) => put(shadow(0, 0, 250, 0.24) + cart(top), 312, 744, { scale: 0.8 });

/**
 * Hangs from its handle near (0, 0) instead of standing there. The scene puts it at (578, 696)
 * because the farmer's right hand is at 506 + 54 * 1.3 = 576 and 802 - 84 * 1.3 = 693. If the
 * farmer or the hand moves, the lantern and the pale circle behind it have to move too.
 */
const lantern =
  line('M0 0V-10M-10 4Q-10 -10 0 -10Q10 -10 10 4', '#3A3040', 3.5) +
  rect(-12, 4, 24, 7, 2, '#3A3040') +
  rect(-10, 11, 20, 26, 2, '#FFE28A') +
  rect(-3, 16, 6, 18, 3, '#F6A623') +
  rect(-13, 37, 26, 7, 2, '#3A3040');
/**
 * Has its handle at the same height as `lantern`, so that either can hang in the farmer's hand
 * without another position.
 */
const paperLantern =
  line('M0 0V-10M0 40V52', '#3A3040', 3.5) +
  oval(0, 21, 19, 18, '#F4523F') +
  oval(0, 21, 9, 18, '#FF8C74') +
  rect(-9, 0, 18, 5, 2, '#E0A83C') +
  rect(-9, 37, 18, 5, 2, '#E0A83C');

/**
 * `high` is the length of the stalk up to the middle of the flower. The petals add twice their
 * radius of 17, so a value of 112 gives a plant 146 high.
 */
const sunflower = (high: number) => put(flower(high, '#FFC533', '#7A4A24', 17), 0, 0);

/**
 * The radius of a star depends on its place in the list: 2.5, 3.5, 4.5 and then again from 2.5. A
 * star added in the middle therefore changes the size of those after it.
 */
const stars: readonly Point[] = [
  [60, 90],
  [300, 40],
  [380, 120],
  [470, 52],
  [560, 110],
  [640, 34],
  [730, 84],
  [820, 40],
  [36, 190],
  [262, 170],
];

/**
 * Later parts cover earlier ones, so the order matters: the cow comes before the half door, which
 * hides its lower part. Calls of `is` with the same number belong together, such as 3 for the
 * roof, its lines and the chimney, or 6 for the animal on the fence, its position and its scale.
 * For ducklings and pumpkins the chosen value is compared with an index, and -1 matches none.
 * Index 3 needs four ducklings. The light around the lantern gets its opacity by replacing the end
 * of the tag that `circle` returns.
 */
export default (is: Pick) =>
  // The sky after sunset.
  rect(0, 0, 890, 480, 0, '#FFB27E') +
  path('M0 0H890V300Q650 340 420 300T0 320Z', '#F08F86') +
  path('M0 0H890V200Q640 250 400 206T0 228Z', '#C0709A') +
  path('M0 0H890V110Q600 160 360 112T0 130Z', '#7E5A9E') +
  stars.map(([x, y], i) => circle(x, y, 2.5 + (i % 3), '#FFE9D6')).join('') +
  put(is(14, moon(false), moon(true), circle(0, 0, 44, '#FFF3CF')), 200, 80) +
  circle(420, 398, 62, '#FFE0A0') +
  path(
    'M250 268Q280 250 320 262Q350 244 384 262Q420 258 430 276Q340 284 250 268ZM520 214Q560 196 596 212Q640 206 650 222Q580 232 520 214Z',
    '#FFC2A0',
  ) +
  row(3, (i) => line(`M${330 + i * 44} ${196 + (i % 2) * 20}q9 -10 16 0q7 -10 16 0`, '#4A3560', 4)) +
  path('M0 380Q130 316 280 384T560 372T890 350V560H0Z', '#A8728F') +
  put(windmill(is(5, 12, 57)), 284, 390) +
  path('M0 442Q220 388 450 440T890 420V620H0Z', '#7F8A6A') +
  row(5, (i) => line(`M${330 + i * 40} 520Q${350 + i * 30} 470 ${390 + i * 14} 436`, '#97A278', 7)) +
  put(tree(130, '#5F7F5A', '#5B4038'), 470, 452) +
  put(tree(100, '#6B8A5E', '#5B4038'), 540, 446) +
  // The farmhouse.
  rect(16, 356, 150, 120, 0, '#F3D2B0') +
  rect(118, 356, 48, 120, 0, '#D3A898') +
  poly('0 362L40 290H150L184 362', is(3, '#A8434E', '#4F8FC4')) +
  row(3, (i) => line(`M${32 - i * 10} ${308 + i * 17}H${160 + i * 8}`, is(3, '#8C3443', '#3B76A8'), 4)) +
  rect(is(3, 40, 40, 122), 270, 22, 40, 0, '#B5705E') +
  [
    [32, 384],
    [80, 384],
  ]
    .map(
      ([x, y]) =>
        rect(x!, y!, 32, 38, 3, '#FFFFFF') +
        rect(x! + 4, y! + 4, 24, 30, 1, glow) +
        rect(x! + 14, y!, 4, 38, 0, '#FFFFFF'),
    )
    .join('') +
  rect(128, 404, 28, 72, 3, '#7A4A5E') +
  // The barn.
  rect(812, 190, 78, 360, 0, '#B9A9BE') +
  row(5, (i) => rect(812, 240 + i * 62, 78, 6, 0, '#94859E')) +
  path('M806 196Q850 140 896 176V200H806Z', '#7A6A8C') +
  poly('560 566V330L612 236H760L812 330V566', '#B8433C') +
  poly('760 236L812 330V566H776V330', '#8F3440') +
  row(9, (i) => rect(582 + i * 25, 330, 3, 236, 0, '#9C3A3A')) +
  line('M548 338L608 226H764L824 338', '#F3E2DC', 15) +
  rect(656, 262, 60, 54, 3, '#F3E2DC') +
  rect(664, 270, 44, 40, 0, '#5B2A34') +
  path('M664 310V292Q676 280 686 290Q698 280 708 294V310Z', '#E0AC4E') +
  rect(600, 376, 172, 190, 4, '#F3E2DC') +
  rect(611, 387, 150, 179, 0, glow) +
  poly('611 387H761L728 420H644', '#F6B85A') +
  is(2, put(cow, 686, 520, { scale: 0.98 }), '', put(cow, 686, 520, { scale: 0.98, flip: true })) +
  rect(611, 496, 150, 70, 0, '#A83C38') +
  line('M616 501L756 561M756 501L616 561', '#F3E2DC', 8) +
  rect(606, 490, 160, 10, 2, '#F3E2DC') +
  // The yard, with light from the door.
  path('M0 520Q240 470 480 540T890 550V900H0Z', '#8FA05E') +
  path('M420 566Q540 552 890 562V760Q640 800 470 720Q360 650 420 566Z', '#C9A27A') +
  path('M611 566H761L836 690Q690 726 542 690Z', '#FFDF9A', 'opacity=".6"') +
  // Fence and cat.
  row(6, (i) => rect(8 + i * 66, 486 + i * 3, 13, 72, 3, '#8A5F58')) +
  line('M0 506L352 522M0 534L352 550', '#A87868', 10) +
  put(is(6, cat('#4A4058'), hen('#FFFFFF')), is(6, 248, 248, 316), 512, { scale: is(6, 0.62, 0.98) }) +
  put(shadow(0, 0, 220, 0.24) + tractor(is(1, '#D9473C', '#5DB5DF')), 104, 652, { scale: 1 }) +
  // The hen-house.
  line('M836 760V836M742 760V836', '#6B4438', 11) +
  rect(722, 664, 130, 104, 4, '#D9A06A') +
  row(4, (i) => rect(722, 688 + i * 24, 130, 3, 0, '#B57F52')) +
  path('M706 676L787 612L868 676Z', '#8C4A5A') +
  path('M762 768V714Q762 696 780 696Q798 696 798 714V768Z', '#4A2F34') +
  poly('764 766H796L706 868H670', '#B57F52') +
  row(5, (i) => line(`M${756 - i * 17} ${782 + i * 19}H${786 - i * 17}`, '#8A5A42', 5)) +
  put(hen('#FFFFFF'), 746, 806, { scale: 0.84, flip: true }) +
  put(hen('#C9703F'), 842, 890, { scale: 1.16 }) +
  // The farmer with a lantern.
  circle(582, 690, 78, '#FFE9AE').replace('/>', ' opacity=".34"/>') +
  put(
    shadow(0, 0, 120, 0.24) +
      person({
        style: 'short',
        hair: '#5B3A29',
        hat: hats.straw('#F4523F'),
        top: '#4F8FC4',
        legs: '#4A5680',
        tall: 1.16,
        left: [-44, -78],
        right: [54, -84],
        look: 1,
      }),
    506,
    802,
    { scale: 1.3 },
  ) +
  put(is(11, lantern, paperLantern), 578, 696, { scale: 1.26 }) +
  // Hay, pond, pumpkins.
  is(4, hay(put(bale, -14, -118, { scale: 0.94 })), '', hay('')) +
  path('M-20 770Q90 716 230 758Q340 790 300 850Q220 910 -20 890Z', '#6F86B8') +
  path('M-20 782Q90 732 220 770Q318 798 282 846Q210 896 -20 878Z', '#8AA6D0') +
  line('M40 858q20 -9 40 0M180 866q20 -9 40 0M150 778q18 -8 36 0', '#D3DDF0', 6) +
  path('M0 776Q60 752 130 752L120 764Q60 768 0 790Z', '#FFC2A0', 'opacity=".7"') +
  put(duck, 64, 822, { scale: 1.06 }) +
  row(is(12, 4, 3), (i) =>
    put(duckling, 132 + i * 44, 824 + (i % 2) * 10, { scale: 1.1, flip: i === is(12, -1, -1, 3) }),
  ) +
  put(bush(150, '#5F8A4E'), 408, 912) +
  put(sunflower(112), 356, 902) +
  put(sunflower(140), 402, 906) +
  put(sunflower(96), 446, 906) +
  [
    [520, 30],
    [586, 38],
    [650, 30],
  ]
    .map(([x, r], i) => (i === is(13, -1, 2, 0) ? '' : put(shadow(0, 0, r! * 2.2, 0.24) + pumpkin(r!), x!, 888)))
    .join('');
