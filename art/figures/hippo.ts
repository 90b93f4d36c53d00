// The head of a hippopotamus who loves eating. Its chin is at y = 20, and its ears reach up to -220.
import { circle, line, path, rect } from '../draw';
import { tokens } from '../tokens';

const { ink } = tokens.color;
const BLUSH = '#F2A9C4';

/**
 * hippoHead itself paints with skin and light, while the snouts use muzzle, shade and lips.
 * Another animal colour therefore needs all five.
 */
export interface HippoSkin {
  skin: string;
  shade: string;
  light: string;
  muzzle: string;
  /** Colour of the closed mouth. */
  lips: string;
}
export const purple: HippoSkin = {
  skin: '#A99BC9',
  shade: '#8877AE',
  light: '#C7BBE0',
  muzzle: '#BDB0DB',
  lips: '#6B5A92',
};

/**
 * Plain strings, built once, because eyes do not depend on the skin. The snouts are functions, as
 * they need its colours.
 */
const eyes = {
  open: [-46, 46]
    .map((x) => circle(x, -150, 15, '#fff') + circle(x + 2, -147, 9, ink) + circle(x + 5, -151, 3.4, '#fff'))
    .join(''),
  glad: line('M-62 -144Q-46 -166 -30 -144M30 -144Q46 -166 62 -144', ink, 8),
  /** Eyes closed tightly, because something hurts. */
  tight: line('M-62 -164L-32 -150L-62 -136M62 -164L32 -150L62 -136', ink, 8),
};
export type HippoLook = keyof typeof eyes;

const nostrils = (y: number, { shade }: HippoSkin) => circle(-32, y, 10, shade) + circle(32, y, 10, shade);
const snouts = {
  // The teeth come after the line of the lips, so they cover it where they cross it.
  shut: (own: HippoSkin) =>
    path('M-112 -40Q-120 -108 0 -108T112 -40Q112 32 0 34T-112 -40Z', own.muzzle) +
    nostrils(-76, own) +
    line('M-84 -20Q0 22 84 -20', own.lips, 8) +
    rect(-50, -10, 22, 22, 6, '#fff') +
    rect(28, -10, 22, 22, 6, '#fff'),
  // Painted inwards: muzzle, dark mouth, tongue, then teeth. It reaches down to y = 88, well below
  // the chin at 20, so a picture with this snout needs more room underneath.
  open: (own: HippoSkin) =>
    path('M-118 -30Q-126 -120 0 -120T118 -30Q124 84 0 88T-118 -30Z', own.muzzle) +
    path('M-92 -34Q-60 -64 0 -64T92 -34Q96 62 0 64T-92 -34Z', '#8C2F45') +
    path('M-58 34Q0 -14 58 34Q40 62 0 62T-58 34Z', '#F4737A') +
    nostrils(-94, own) +
    rect(-56, -56, 24, 28, 7, '#fff') +
    rect(32, -56, 24, 28, 7, '#fff') +
    rect(-62, 26, 20, 24, 6, '#fff') +
    rect(42, 26, 20, 24, 6, '#fff'),
  // Wider than the shut snout, 136 against 112 on each side, so the cheeks look stuffed.
  full: (own: HippoSkin) =>
    path('M-136 -34Q-138 -106 0 -108T136 -34Q138 34 0 32T-136 -34Z', own.muzzle) +
    circle(-104, -24, 26, BLUSH) +
    circle(104, -24, 26, BLUSH) +
    nostrils(-76, own) +
    line('M-34 -12Q0 10 34 -12', own.lips, 8),
  /** The upper teeth bite on something hard. */
  bite: (own: HippoSkin) =>
    path('M-112 -44Q-120 -112 0 -112T112 -44Q112 6 0 8T-112 -44Z', own.muzzle) +
    nostrils(-82, own) +
    path('M-88 -22Q0 -44 88 -22Q60 10 0 10T-88 -22Z', '#8C2F45') +
    [-62, -31, 3, 34].map((x) => rect(x, -24, 28, 34, 7, '#fff')).join(''),
};
export type HippoSnout = keyof typeof snouts;

/**
 * The order is from back to front. The head covers the lower part of the ears, and the snout comes
 * last because it overlaps the head.
 */
export const hippoHead = (look: HippoLook, snout: HippoSnout, own: HippoSkin = purple): string =>
  [-84, 84].map((x) => circle(x, -194, 26, own.skin) + circle(x, -192, 13, BLUSH)).join('') +
  path('M-98 -60Q-110 -206 0 -208T98 -60Q60 20 0 20T-98 -60Z', own.skin) +
  circle(-46, -156, 28, own.light) +
  circle(46, -156, 28, own.light) +
  eyes[look] +
  snouts[snout](own);
