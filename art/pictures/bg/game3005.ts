import { circle, line, path, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const WIDE = 160;
const stripes = Array.from({ length: 16 }, (_, i) => i * WIDE - 320);
/** One strip of an awning, with a rounded end. */
const cloth = (x: number, i: number) =>
  path(`M${x} 0H${x + WIDE}V96Q${x + WIDE / 2} 176 ${x} 96Z`, i % 2 ? '#4B3566' : '#7A3552');
const lamps = Array.from({ length: 13 }, (_, i) => {
  const x = i * 190 - 200;
  const y = 214 + 20 * Math.sin(i * 1.7);
  return line(`M${x} ${y - 30}V${y - 12}`, '#3A2C58', 5) + circle(x, y, 11, i % 2 ? '#8F7345' : '#6B5A86');
});
const planks = Array.from({ length: 13 }, (_, i) => `M${i * 200 - 240} 978V1080`).join('');

export default {
  /** A stall at the fair by night. Its inside is dark and calm, because numbers are shown there. */
  game3005: scene(
    rect(-240, 0, 2400, 1080, 0, '#1E1738') +
      rect(-240, 560, 2400, 14, 0, '#251D44') +
      line('M-240 176Q460 226 960 190T2160 176', '#3A2C58', 5) +
      lamps.join('') +
      stripes.map(cloth).join('') +
      rect(-240, 946, 2400, 134, 0, '#573A2E') +
      rect(-240, 936, 2400, 40, 0, '#7B5540') +
      line(planks, '#452C23', 5),
  ),
};
