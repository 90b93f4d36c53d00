/*
 * Draws market stalls and the things around them. An open and a closed stall share the same posts,
 * size and awning function, so one can take the place of the other without a jump. Back parts are
 * painted first and the awning late, so that it hangs over the posts and the wall. Numbered keys
 * follow the order of the lists they come from.
 */
import { circle, line, path, picture, plain, rect, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';
import { tokens } from '../../tokens';

const { white, paperEdge, gold, goldEdge, woodEdge, woodLight, wood } = tokens.color;
/**
 * Six awning strips of 76 fill this width exactly. Change it only together with the strips.
 */
const WIDE = 456;
/**
 * The lowest shelf ends at 596 - 6 + 18 = 608, just inside this height.
 */
const HIGH = 612;
/**
 * Each pair holds the dark and then the light colour. The dark one also paints the bar above the
 * cloth, and the position gives the stall number.
 */
const awnings: readonly (readonly [string, string])[] = [
  ['#5CB85C', '#E9F7E3'],
  ['#F4713D', '#FFEBD9'],
  ['#E56BA0', '#FFE6F0'],
  ['#4C8DF0', '#E3EEFF'],
];

const cloth = ([dark, light]: (typeof awnings)[number]) =>
  Array.from({ length: 6 }, (_, i) => {
    const x = i * 76;
    // Even strips are dark, so the row starts dark and ends light. The control point at 140 pulls
    // the lower edge down to 116, halfway between 92 and 140.
    return path(`M${x} 20H${x + 76}V92Q${x + 38} 140 ${x} 92Z`, i % 2 ? light : dark);
  }).join('');
/**
 * Both posts stand 12 from their side: the right one runs from 424 to 444. They start at y 60,
 * where the awning hides their tops.
 */
const posts = rect(12, 60, 20, HIGH - 60, 8, woodEdge) + rect(WIDE - 32, 60, 20, HIGH - 60, 8, woodEdge);

/** Returns a stall with three shelves under an awning. */
const stall = (colors: (typeof awnings)[number]) =>
  svg(
    WIDE,
    HIGH,
    posts +
      rect(20, 90, WIDE - 40, HIGH - 96, 16, '#FFF3DF') +
      [272, 434, 596]
        .map((y) => rect(8, y - 6, WIDE - 16, 18, 8, woodEdge) + rect(8, y - 10, WIDE - 16, 14, 7, woodLight))
        .join('') +
      rect(0, 8, WIDE, 22, 10, colors[0]) +
      cloth(colors),
  );

/**
 * The sign on the closed stall and its moon are both centred on x 228, half the width: 138 + 90
 * and 184 + 44. Its nine plank lines run from y 150 to 566, inside the wall. Each role except the
 * penguin is flipped.
 */
export default {
  ...Object.fromEntries(awnings.map((colors, i) => [`stall-${i + 1}`, stall(colors)])),
  /** A stall that is still closed. */
  closed: svg(
    WIDE,
    HIGH,
    posts +
      rect(20, 90, WIDE - 40, HIGH - 96, 16, wood) +
      line(Array.from({ length: 9 }, (_, i) => `M28 ${150 + i * 52}H${WIDE - 28}`).join(''), woodEdge, 7) +
      rect(0, 8, WIDE, 22, 10, '#9AA7B8') +
      cloth(['#9AA7B8', '#C9D2DC']) +
      rect(138, 290, 180, 120, 26, paperEdge) +
      rect(138, 284, 180, 118, 26, white) +
      `<svg x="184" y="298" width="88" height="88" viewBox="0 0 32 32">${picture('crescent-moon')}</svg>`,
  ),
  price: svg(
    92,
    46,
    path('M20 2H78Q90 2 90 14V32Q90 44 78 44H20L2 23Z', goldEdge) +
      path('M21 2H78Q90 2 90 13V28Q90 39 78 39H21L3 21Z', gold) +
      circle(20, 21, 4, white),
  ),
  count: svg(58, 58, circle(29, 31, 27, '#1B3350') + circle(29, 28, 27, '#2270B5')),
  basket: svg(
    1380,
    240,
    rect(0, 60, 1380, 180, 60, '#9A6230') +
      rect(0, 50, 1380, 176, 60, '#D9A061') +
      line(
        Array.from(
          { length: 34 },
          (_, i) => `M${30 + i * 40} 214L${70 + i * 40} 110M${70 + i * 40} 214L${30 + i * 40} 110`,
        ).join(''),
        '#C4864A',
        7,
      ) +
      rect(-6, 40, 1392, 44, 22, '#9A6230') +
      rect(-6, 32, 1392, 44, 22, '#E8B77C'),
  ),
  table: svg(
    1100,
    150,
    rect(60, 40, 36, 110, 10, woodEdge) +
      rect(1004, 40, 36, 110, 10, woodEdge) +
      rect(0, 14, 1100, 54, 24, '#C9D2DC') +
      rect(0, 0, 1100, 56, 24, white) +
      line('M30 34H1070', '#F4523F', 8, 'stroke-dasharray="40 30"'),
  ),
  ...Object.fromEntries(
    ['hedgehog', 'elephant', 'ewe', 'penguin', 'giraffe', 'zebra'].map((name, i) => [
      `role-${i + 1}`,
      sticker(name, { size: 330, rim: 1.3, flip: name !== 'penguin' }),
    ]),
  ),
  ...feeling('shopper', 'hedgehog', { size: 220, rim: 1.4 }),
  lamp: plain('red-paper-lantern', 90),
};
