/*
 * Exports six numbered stickers and a striped towel. The towel is painted from the fringe upwards,
 * so that the cloth hides the inner ends of the threads.
 */
import { line, rect, sticker, svg } from '../../draw';

/** Things with different colours and outlines, so that they aren't confused. */
const things = ['crab', 'tropical-fish', 'turtle', 'spiral-shell', 'ice-cream', 'soccer-ball'];

const [WIDE, HIGH] = [356, 560];
/**
 * Stripes start 74 apart, and the last ends at 518, before the cloth does at 540.
 */
const stripes = Array.from({ length: 7 }, (_, i) => rect(0, 40 + i * 74, WIDE, 34, 0, '#7CC6EA')).join('');
/**
 * Each entry draws a thread at both ends of the towel, from x 12 to about 344.
 */
const fringe = Array.from({ length: 15 }, (_, i) => `M${12 + i * 23.7} 4V22M${12 + i * 23.7} ${HIGH - 22}V${HIGH - 4}`);

export default {
  ...Object.fromEntries(things.map((name, i) => [`${i + 1}`, sticker(name, { size: 136, rim: 1.8 })])),
  towel: svg(
    WIDE,
    HIGH,
    line(fringe.join(''), '#FDF8F2', 9) +
      rect(0, 24, WIDE, HIGH - 36, 14, '#D9B878') +
      rect(0, 16, WIDE, HIGH - 36, 14, '#FDF8F2') +
      `<clipPath id="towel">${rect(0, 16, WIDE, HIGH - 36, 14, '#000')}</clipPath><g clip-path="url(#towel)">${stripes}</g>`,
  ),
};
