/*
 * Puts buildings with a common foot line behind an evening scene and hangs lamps across the front,
 * with the cable painted before them.
 */
import { circle, line } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

const lamps = Array.from({ length: 14 }, (_, i) => {
  const x = i * 180 - 210;
  // The sine lets the lamps hang between 134 and 166 without chance: for i = 1, y is about 165,
  // and the bulb's centre is 10 lower.
  const y = 150 + 16 * Math.sin(i * 1.9);
  return line(`M${x} ${y - 26}V${y}`, '#8A6FAE', 4) + circle(x, y + 10, 13, ['#FFC533', '#F4713D', '#fff'][i % 3]!);
}).join('');

export default {
  /** The market place of a village in the evening. */
  game3009: landscape('evening', {
    behind: plants([
      { name: 'house', x: 120, y: 440, size: 200 },
      { name: 'hut', x: 420, y: 440, size: 150 },
      { name: 'house-with-garden', x: 1520, y: 440, size: 220 },
      { name: 'church', x: 1820, y: 440, size: 220 },
      { name: 'house', x: -120, y: 440, size: 170 },
      { name: 'hut', x: 2060, y: 440, size: 170 },
    ]),
    front: line('M-240 120Q460 170 960 136T2160 120', '#8A6FAE', 5) + lamps,
  }),
};
