/*
 * Draws bubbles, paper sails and the number seven, and exports them singly and combined into level
 * signs and a large title picture. The bubble and the digit are drawn around (0, 0), so a group
 * can place them by their centre. Lists of colours and outlines are turned into numbered keys, so
 * their order is part of the result.
 */
import { circle, group, line, path, picture, sticker, svg } from '../../draw';

const tints = ['#BFE9F7', '#D9D2F7', '#CFF2E0', '#FBDDE8', '#FFF0C4'] as const;

/** Returns a bubble around (0, 0). */
const bubble = (r: number, tint: string, inside = '') =>
  circle(0, 0, r, '#2E86BA') +
  circle(0, 0, r - 3, '#fff') +
  circle(0, 0, r - 10, tint) +
  path(`M${-r + 12} 8A${r - 11} ${r - 11} 0 0 0 ${r - 12} 8Q0 ${r * 0.5} ${-r + 12} 8Z`, '#fff', 'opacity=".35"') +
  inside +
  line(`M${-r * 0.56} ${-r * 0.28}Q${-r * 0.44} ${-r * 0.6} ${-r * 0.1} ${-r * 0.66}`, '#fff', r * 0.13) +
  circle(r * 0.2, -r * 0.6, r * 0.07, '#fff');

/**
 * Radius 69 around the centre 70 leaves 1 pixel free on each side. A missing inside arrives as
 * undefined and so becomes the empty default.
 */
const whole = (tint: string, inside?: string) => svg(140, 140, group(bubble(69, tint, inside), 70, 70));

/**
 * Pairs of face and seam colour. Each is combined with each outline, which gives 3 x 5 pictures,
 * from sail-1-1 to sail-3-5.
 */
const sails = [
  ['#FF9A76', '#E07A55'],
  ['#FFD563', '#E0AE2B'],
  ['#A793EA', '#8570CC'],
  ['#8ADBC0', '#5DB89A'],
  ['#FDF8F2', '#D9C4A0'],
] as const;
/**
 * Outlines keep 4 pixels free for half of the white stroke: the first reaches x 241, and 241 + 4
 * is the picture width of 245. The coloured face is the same outline scaled by .943 and moved by
 * 7, which shrinks it around a point near 122, so white remains on all sides.
 */
const forms = ['M4 4H241V236H4Z', 'M9 129L66 6L219 21L232 164L112 228Z', 'M8 235L122 8L237 235Z'] as const;
/**
 * Must stay in the order of the outlines, because one index picks from both lists.
 */
const seams = ['M4 84H241M4 160H241', 'M24 102L225 92M30 152L226 160', 'M82 88H162M44 164H200'] as const;

/** Returns a paper sail with its seams. */
const sail = (form: number, [face, edge]: readonly [string, string]) =>
  path(forms[form]!, '#fff', 'stroke="#fff" stroke-width="8" stroke-linejoin="round"') +
  path(
    forms[form]!,
    face,
    `stroke="${face}" stroke-width="1" stroke-linejoin="round" transform="translate(7 7) scale(.943)"`,
  ) +
  line(seams[form]!, edge, 5, 'stroke-dasharray="14 12" transform="translate(7 7) scale(.943)"');

const seven = 'M-24 -34H24L-6 36';
/**
 * The wide stroke goes first, so the narrow one leaves a rim of (34 - 17) / 2 = 8.5 on each side,
 * multiplied by the size.
 */
const digit = (x: number, y: number, size: number, fill: string, rim: string) =>
  group(line(seven, rim, 34) + line(seven, fill, 17), x, y, size);
const gold = (x: number, y: number, size: number) => digit(x, y, size, '#FFC533', '#1B3350');
const foam = (x: number, y: number, size: number) => digit(x, y, size, '#fff', '#2270B5');
/**
 * Takes an index into the tints, counted from 0, and a real radius instead of a scale. The outer
 * rings therefore keep their thickness in bubbles of different sizes.
 */
const at = (tint: number, x: number, y: number, r: number) => group(bubble(r, tints[tint]!), x, y);

/** Animals that watch. */
const guests = ['octopus', 'tropical-fish', 'crab', 'blowfish', 'turtle', 'dolphin', 'seal', 'whale'];

export default {
  ...Object.fromEntries(guests.map((name, i) => [`guest-${i + 1}`, sticker(name, { size: 110 })])),
  ...Object.fromEntries(tints.map((tint, i) => [`bubble-${i + 1}`, whole(tint)])),
  'bubble-fish': whole(tints[0], group(picture('tropical-fish'), -42, -38, 84 / 32)),
  ...Object.fromEntries(
    forms.flatMap((_, form) =>
      sails.map((colors, i) => [`sail-${form + 1}-${i + 1}`, svg(245, 240, sail(form, colors))]),
    ),
  ),
  'level-1': svg(190, 132, at(0, 95, 66, 58)),
  'level-2': svg(190, 132, gold(56, 66, 1.1) + foam(138, 66, 1.1)),
  'level-3': svg(190, 132, group(sail(2, sails[0]), 30, 4, 0.52)),
  hero: svg(
    860,
    330,
    at(1, 90, 110, 62) +
      at(0, 250, 220, 78) +
      at(3, 690, 110, 70) +
      at(2, 800, 240, 52) +
      foam(590, 240, 1.3) +
      foam(170, 60, 0.9) +
      gold(430, 150, 2.6) +
      group(sticker('octopus', { size: 130 }), 0, 180),
  ),
};
