/*
 * Builds a market square on a meadow: buildings and trees with a string of flags painted over
 * them, and a pale path with flat stones. The flags and stones are prepared as data first and
 * placed by the single export.
 */
import { cloud, line } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/** Flags between the houses. */
const flags = Array.from({ length: 27 }, (_, i) => {
  const x = -200 + i * 88;
  // The squared sine never goes negative, so the string sags downwards in four arcs. Flag 0 hangs
  // at 196, flag 3 near the lowest point at 241, and flag 13 is back at 196.
  const y = 196 + 46 * Math.sin((i * Math.PI) / 6.5) ** 2;
  const fill = ['#F4523F', '#FFC533', '#2F8FD8', '#3FA35A'][i % 4]!;
  return `<path d="M${x} ${y.toFixed(0)}h46l-23 44Z" fill="${fill}"/>`;
}).join('');

/**
 * Left ends of strokes that run 100 to the right.
 */
const stones = [
  [1330, 760],
  [1560, 720],
  [1800, 800],
  [1460, 890],
  [1700, 960],
  [60, 1010],
  [300, 880],
  [620, 960],
  [900, 820],
  [-160, 800],
  [2040, 900],
  [160, 720],
  [1120, 1000],
];

export default {
  market: landscape('meadow', {
    sky: cloud(260, 40, 0.9) + cloud(1180, 30, 0.8) + cloud(1960, 70, 1) + cloud(-180, 90, 0.9),
    behind:
      plants([
        { name: 'house-with-garden', x: 130, y: 470, size: 250 },
        { name: 'deciduous-tree', x: 420, y: 440, size: 190 },
        { name: 'school', x: 980, y: 440, size: 240 },
        { name: 'deciduous-tree', x: 1340, y: 430, size: 180 },
        { name: 'house-with-garden', x: 1720, y: 470, size: 260 },
        { name: 'deciduous-tree', x: 2050, y: 450, size: 200 },
        { name: 'deciduous-tree', x: -130, y: 450, size: 210 },
      ]) + flags,
    middle:
      '<path d="M-240 650Q400 620 1000 650T2160 630V1090H-240Z" fill="#FFF0D6"/>' +
      '<path d="M-240 660Q400 630 1000 660T2160 640V1090H-240Z" fill="#F5DFB8"/>' +
      line(stones.map(([x, y]) => `M${x} ${y}h100`).join(''), '#E9CC9A', 18),
    shapes: {
      near: [
        [-240, 1100],
        [960, 1100],
        [2160, 1100],
      ],
    },
  }),
};
