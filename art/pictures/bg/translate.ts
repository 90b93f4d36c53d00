// Deep in a forest, with huge leaves at the sides and a dark clearing in the middle.
import { circle, group, line, path, rect } from '../../draw';
import { plants, scene } from '../../draw/landscape';

/** A very large leaf. Its stalk is at (0, 0). */
const leaf = (x: number, y: number, size: number, turn: number, fill: string, vein: string) =>
  group(
    path('M0 0Q30 -120 200 -120Q360 -110 460 0Q360 104 200 110Q40 108 0 0Z', fill) +
      line('M10 0H410M90 0L150 -74M180 0L250 -78M270 0L334 -64M90 0L150 70M180 0L250 72M270 0L334 60', vein, 8),
    x,
    y,
    size,
    turn,
  );

/** A vine that hangs from above, with some leaves. */
const vine = (x: number, to: number, fill: string) =>
  line(`M${x} -10Q${x + 34} ${to * 0.4} ${x + 4} ${to}`, fill, 9) +
  [0.3, 0.55, 0.8]
    .map((at, i) => group(path('M0 0Q20 -26 52 -8Q30 20 0 0Z', fill), x + 16, to * at, 1, i % 2 ? 200 : 20))
    .join('');

const [far, middle, near, light] = ['#0E3A3B', '#15504A', '#1F6B55', '#2E8A67'];

export default {
  translate: scene(
    rect(-240, 0, 2400, 1080, 0, '#0A2A30') +
      // Fireflies that don't move, so that they don't disturb reading.
      [
        [560, 250],
        [1490, 230],
        [1660, 420],
        [700, 980],
        [1380, 1000],
        [330, 380],
      ]
        .map(([x, y]) => circle(x!, y!, 14, '#23533F') + circle(x!, y!, 6, '#FFD563'))
        .join('') +
      path('M-240 930Q200 850 640 940T1460 930T2160 900V1080H-240Z', far) +
      leaf(2200, 360, 1.5, 166, far, '#0A2A30') +
      leaf(-280, 300, 1.5, 12, far, '#0A2A30') +
      leaf(2230, 90, 1.3, 150, middle, far) +
      leaf(-290, 90, 1.3, 30, middle, far) +
      vine(330, 210, middle) +
      vine(1700, 300, middle) +
      vine(1850, 190, near) +
      path('M-240 1010Q300 930 800 1010T1700 1000T2160 980V1080H-240Z', middle) +
      leaf(2190, 900, 1.1, 196, near, middle) +
      leaf(2200, 1060, 1.2, 214, light, near) +
      leaf(-260, 1060, 1.1, -24, light, near) +
      plants([
        { name: 'hibiscus', x: 640, y: 1064, size: 110 },
        { name: 'hibiscus', x: 760, y: 1076, size: 80 },
        { name: 'mushroom', x: 850, y: 1078, size: 70 },
      ]),
  ),
};
