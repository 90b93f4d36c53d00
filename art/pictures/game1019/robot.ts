/*
 * Builds the pictures for repairing a robot: three heads, a body with sockets, a door, limbs,
 * loose parts and a rack. The heads share one icon and differ in the eyes, which are swapped in
 * its markup. The metal pieces come from `tin`, which lays a lighter plate over a darker one that
 * is 12 units taller; its radius must be above 6, because 6 is taken off for the inner plates.
 */
import { circle, line, path, picture, rect, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

const head = picture('robot');
/**
 * Finds a path by its fill colour. Without the global flag just the first match is replaced, so
 * each replacement draws both eyes. If nothing matches, the head keeps its normal eyes.
 */
const eyes = /<path fill="#00a6ed"[^>]*>/;
const dark = head.replace(eyes, line('M8.6 15h3.2M20.2 15h3.2', '#5F6C7B', 1.2));
const happy = head.replace(eyes, line('M8.4 15.6q1.8 -4 3.6 0M20 15.6q1.8 -4 3.6 0', '#00e0ff', 1.4));

/**
 * (x, y) is the centre of the outer disc. The dark disc lies 2 units lower, so the ring is 6 units
 * thick above and 2 below, which makes the socket look hollow.
 */
const socket = (x: number, y: number) =>
  circle(x, y, 35, '#8E84A0') +
  circle(x, y + 2, 31, '#4B4660') +
  line(`M${x - 8} ${y + 2}h16M${x} ${y - 6}v16`, '#8E84A0', 5);

/**
 * Six sockets from top to bottom, left before right, at heights 52, 126 and 200. The columns at 54
 * and 246 are mirrored around the middle of the 300-unit body.
 */
const sockets = [0, 1, 2].flatMap((row) => [socket(54, 52 + row * 74), socket(246, 52 + row * 74)]).join('');

/** Grey metal with a darker lower edge and a white rim. */
const tin = (x: number, y: number, width: number, height: number, radius: number) =>
  rect(x, y, width, height, radius, '#fff') +
  rect(x + 7, y + 7, width - 14, height - 14, radius - 6, '#8E84A0') +
  rect(x + 7, y + 7, width - 14, height - 26, radius - 6, '#CDC4D6');

/**
 * The sizes used, 56 to 62, stay below the 70 units across a socket.
 */
const part = (name: string, size = 60) => sticker(name, { size, rim: 1.8, shadow: false });

/**
 * The heads have the same size and rim, so one can replace another without a jump. `door` measures
 * 104 by 176 with radius 18, exactly like the dark opening in `body`.
 */
export default {
  'head-dark': sticker(`<g>${dark}</g>`, { size: 168, rim: 1.4 }),
  'head-awake': sticker('robot', { size: 168, rim: 1.4 }),
  'head-happy': sticker(`<g>${happy}</g>`, { size: 168, rim: 1.4 }),
  body: svg(
    300,
    256,
    tin(0, 0, 300, 256, 44) +
      sockets +
      rect(98, 36, 104, 176, 18, '#4B4660') +
      [22, 278].flatMap((x) => [circle(x, 26, 5, '#8E84A0'), circle(x, 224, 5, '#8E84A0')]).join(''),
  ),
  door: svg(
    104,
    176,
    rect(0, 0, 104, 176, 18, '#A82417') +
      rect(0, 0, 104, 168, 18, '#F4523F') +
      path('M52 110Q22 86 28 66Q36 52 52 68Q68 52 76 66Q82 86 52 110Z', '#fff') +
      circle(90, 90, 7, '#FFC533'),
  ),
  arm: svg(
    90,
    190,
    line('M44 26Q18 80 44 132', '#fff', 44) +
      line('M44 26Q18 80 44 132', '#8E84A0', 28) +
      line('M38 52l-14 6M31 78l-15 2M34 104l-14 -4', '#CDC4D6', 7) +
      line('M44 150Q20 158 26 178M44 150Q70 156 66 178', '#fff', 32) +
      line('M44 150Q20 158 26 176M44 150Q70 156 66 176', '#F4523F', 17),
  ),
  legs: svg(
    210,
    90,
    tin(14, 0, 70, 82, 18) + tin(126, 0, 70, 82, 18) + tin(0, 48, 92, 42, 20) + tin(118, 48, 92, 42, 20),
  ),
  'part-1': part('gear', 62),
  'part-2': part('battery'),
  'part-3': part('light-bulb', 62),
  'part-4': part('bell'),
  'part-5': part('nut-and-bolt'),
  'part-6': part('musical-note', 56),
  /** Two shelves for the parts that are still missing. */
  rack: svg(
    340,
    240,
    [14, 302].map((x) => rect(x - 6, 0, 36, 240, 12, '#fff') + rect(x, 6, 24, 228, 8, '#9A6230')).join('') +
      [92, 194].map((y) => rect(0, y, 340, 36, 12, '#fff') + rect(7, y + 6, 326, 24, 7, '#C98A4B')).join(''),
  ),
  ...feeling('beaver', 'beaver', { size: 170 }),
  wrench: sticker('wrench', { size: 96, rim: 1.8 }),
  spring: svg(
    70,
    110,
    line('M12 100H58L12 84L58 70L12 56L58 42L12 28L58 14H12', '#fff', 20) +
      line('M12 100H58L12 84L58 70L12 56L58 42L12 28L58 14H12', '#5E9BCD', 9),
  ),
  tulip: sticker('tulip', { size: 120 }),
};
