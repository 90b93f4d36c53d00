import { group, line, path, rect, sticker, stickerBody, svg } from '../../draw';

const walls = [
  ['#8FCBF5', '#5FA9DE'],
  ['#FFD563', '#D9A21C'],
  ['#FFAE8E', '#E07F5A'],
  ['#A8D86E', '#78AE3E'],
] as const;
const tenants = [
  'pig-face',
  'cat-face',
  'panda',
  'rabbit-face',
  'fox',
  'bear',
  'frog',
  'koala',
  'hamster',
  'lion',
  'mouse-face',
  'cow-face',
];

/** One storey with its tenant at the window. */
const floor = (i: number) => {
  const [face, edge] = walls[i % walls.length]!;
  return svg(
    280,
    104,
    rect(2, 2, 276, 96, 16, '#fff') +
      rect(10, 10, 260, 80, 10, edge) +
      rect(10, 10, 260, 70, 10, face) +
      rect(36, 22, 50, 46, 8, '#DDF0FB') +
      rect(194, 22, 50, 46, 8, '#DDF0FB') +
      rect(106, 18, 68, 56, 8, '#1B3350') +
      group(stickerBody(tenants[i]!, { rim: 1, shadow: false }), 112, 20, 1.75),
  );
};

export default {
  ...Object.fromEntries(tenants.map((_, i) => [`floor-${i + 1}`, floor(i)])),
  roof: svg(
    330,
    130,
    path('M165 4L326 110Q330 124 314 124H16Q0 124 4 110Z', '#fff') +
      path('M165 16L306 108H24Z', '#F4523F') +
      line('M165 30L50 100M165 30L280 100', '#C42A1B', 8),
  ),
  crane: svg(
    700,
    60,
    rect(0, 16, 700, 26, 6, '#FFC533') +
      line(Array.from({ length: 14 }, (_, i) => `M${i * 50} 40l25 -22l25 22`).join(''), '#C97B06', 6),
  ),
  mast: svg(
    60,
    660,
    rect(0, 0, 60, 660, 6, '#FFC533') +
      line(Array.from({ length: 12 }, (_, i) => `M6 ${i * 55}l48 27l-48 27`).join(''), '#C97B06', 6),
  ),
  hook: svg(40, 420, line('M20 0V380', '#41506A', 6) + line('M20 380Q4 400 20 410T34 396', '#41506A', 8)),
  giraffe: sticker('giraffe', { size: 230 }),
} as Record<'roof' | 'crane' | 'mast' | 'hook' | 'giraffe' | `floor-${number}`, string>;
