/*
 * Draws a sleeping dinosaur, the sand hill that covers it, and the mouse with its broom. The hill
 * is cut into 24 pieces: corner shifts the points of a grid, bend joins them with curves, and
 * piece shows the whole hill through the shape they enclose. Neighbours work out the same corners
 * and curves, so their edges fit.
 */
import { circle, line, path, picture, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/** Size of the sand hill. It is cut into pieces along curved lines. */
const [WIDE, HIGH] = [600, 400];
/**
 * With 600 by 400, this makes cells of 100 by 100.
 */
const [ACROSS, DOWN] = [6, 4];
const hill =
  'M4 400Q24 330 56 280Q70 120 112 46Q146 2 212 4Q280 8 318 50Q360 86 420 84Q500 92 524 190Q546 320 596 400Z';
const ripples =
  'M110 130q34 -20 70 0t70 0M84 236q40 -22 80 0t80 0M300 220q34 -20 70 0t70 0M110 340q40 -22 80 0t80 0M350 330q40 -22 80 0t80 0M170 60q24 -14 50 0';

/**
 * Gives -14, -7, 0, 7 or 14, and the same value for the same corner each time.
 */
const jitter = (i: number, j: number) => (((i * 7 + j * 13) % 5) - 2) * 7;
const corner = (i: number, j: number) => {
  // Corners on the outer border don't move away from it. Inside, corner(1, 1) becomes (86, 86),
  // since jitter(1, 1) is -14.
  const x = (i * WIDE) / ACROSS + (i % ACROSS ? jitter(i, j) : 0);
  const y = (j * HIGH) / DOWN + (j % DOWN ? jitter(j, i) : 0);
  return [x, y] as const;
};

/** Returns a curve between two corners. It is the same in both directions, so that neighbouring pieces match. */
function bend(a: readonly [number, number], b: readonly [number, number]): string {
  // Going the other way flips both this sign and the differences below, so the control point stays
  // the same. From (86, 86) to (200, 107) and back, it is about (148.5, 66.9). Equal sums would
  // break this, but neighbours lie at least 72 apart in one direction and at most 28 in the other.
  const way = (Math.round(a[0] + b[0] + a[1] + b[1]) % 2 ? 1 : -1) * (a[0] + a[1] < b[0] + b[1] ? 1 : -1) * 0.26;
  const x = (a[0] + b[0]) / 2 + (b[1] - a[1]) * way;
  const y = (a[1] + b[1]) / 2 - (b[0] - a[0]) * way;
  return `Q${x} ${y} ${b.join(' ')}`;
}

/** Returns one piece of the hill. It is slightly larger than its place, so that there are no gaps. */
function piece(i: number, j: number): string {
  // The box starts 30 before the cell on both axes, so a piece must be placed with that offset.
  const [left, top, size] = [(i * WIDE) / ACROSS - 30, (j * HIGH) / DOWN - 30, 160];
  const corners = [corner(i, j), corner(i + 1, j), corner(i + 1, j + 1), corner(i, j + 1)];
  const shape = `M${corners[0]!.join(' ')}${corners.map((one, k) => bend(one, corners[(k + 1) % 4]!)).join('')}Z`;
  return svg(
    size,
    size,
    `<clipPath id="cut"><path d="${shape}" stroke="#000" stroke-width="8"/></clipPath><g clip-path="url(#cut)">` +
      path(hill, '#FBE3B6') +
      path(hill, '#F2C27B', 'transform="translate(0 12)"') +
      line(ripples, '#E3A95C', 7) +
      '</g>',
    `${left} ${top} ${size} ${size}`,
  );
}

/**
 * Numbered row by row: sand-1 is at the top left, and sand-7 starts the second row.
 */
const pieces = Object.fromEntries(
  Array.from({ length: ACROSS * DOWN }, (_, at) => [`sand-${at + 1}`, piece(at % ACROSS, Math.floor(at / ACROSS))]),
);

const dinosaur = picture('sauropod');
const lid = circle(6.5, 3.5, 0.95, '#00d26a') + line('M5.7 3.5q.8 .8 1.6 0', '#1c1c1c', 0.4);

export default {
  ...pieces,
  dinosaur: sticker('sauropod', { size: 360, rim: 1 }),
  asleep: sticker(`<g>${dinosaur}${lid}</g>`, { size: 360, rim: 1 }),
  ...feeling('mouse', 'mouse', { size: 130 }),
  broom: sticker('broom', { size: 120, rim: 1.6 }),
  dust: svg(70, 60, circle(24, 34, 22, '#F8D7A2') + circle(48, 26, 20, '#F8D7A2') + circle(36, 40, 18, '#F2C27B')),
  heap: svg(
    190,
    150,
    path('M4 146Q20 60 90 10Q104 4 116 20Q176 80 186 146Z', '#FBE3B6') +
      path('M6 148Q24 72 92 24Q104 16 114 30Q170 88 184 148Z', '#F2C27B') +
      line('M50 100q20 -12 40 0t40 0', '#E3A95C', 6),
  ),
  gust: svg(300, 150, line('M10 50H210Q260 50 250 22Q238 2 216 20M60 84H270M20 116H170Q210 116 200 138', '#fff', 11)),
  zzz: svg(
    120,
    110,
    line('M10 70H46L10 104H46M58 34H86L58 62H86M94 8H114L94 28H114', '#fff', 12) +
      line('M10 70H46L10 104H46M58 34H86L58 62H86M94 8H114L94 28H114', '#6C54B8', 6),
  ),
};
