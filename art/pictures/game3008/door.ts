/*
 * Draws a round door with the cave behind it, and the smaller pieces that go with them. The door
 * and the cave share one canvas size, centre and radius, so they cover each other exactly when
 * laid on the same spot. Planks and nails are calculated from that radius, while the iron bars
 * have fixed coordinates.
 */
import { circle, line, path, rect, sticker, stickerBody, svg } from '../../draw';
import { feeling } from '../../figures/faces';
import { tokens } from '../../tokens';

const { white, paperEdge, gold, goldEdge } = tokens.color;
/**
 * With the centre at 220 this leaves 15 free on a canvas of 440, enough for the door's shadow,
 * which lies 6 lower.
 */
const R = 205;
/**
 * Returns "x y" in whole pixels. The angle is in radians and runs clockwise from the right,
 * because y grows downwards.
 */
const at = (angle: number, radius: number) =>
  `${Math.round(220 + radius * Math.cos(angle))} ${Math.round(220 + radius * Math.sin(angle))}`;
/** Planks, cut to fit into the round door. */
const planks = [-120, -40, 40, 120]
  .map((x) => {
    // Half the length of the plank line at this distance from the centre, by Pythagoras. The
    // distance must not exceed R - 30 = 175, or the root is NaN. For -120 it is about 127.4.
    const high = Math.sqrt((R - 30) ** 2 - x * x);
    // For -120 this gives "M100 93V347".
    return `M${220 + x} ${Math.round(220 - high)}V${Math.round(220 + high)}`;
  })
  .join('');
const nails = Array.from({ length: 12 }, (_, i) => {
  // The 12 nails are 30 degrees apart. The offset of 0.26 is about half a step, so none sits
  // exactly at the top or the side. Radius 189 is the middle of the rim, between 205 and 173. The
  // first nail lands at 403, 269.
  const [x, y] = at((i * Math.PI) / 6 + 0.26, R - 16)
    .split(' ')
    .map(Number) as [number, number];
  return circle(x, y, 8, '#FFD980');
}).join('');

export default {
  door: svg(
    440,
    440,
    circle(220, 226, R, '#3B2A55') +
      circle(220, 220, R, '#8A5A34') +
      circle(220, 220, R - 32, '#C98A4B') +
      line(planks, '#A86F38', 8) +
      nails +
      line('M80 150L360 150M80 290L360 290', '#5A6E86', 22) +
      line('M80 146L360 146M80 286L360 286', '#8FA3B5', 12),
  ),
  /** The cave behind the door. */
  cave: svg(
    440,
    440,
    circle(220, 220, R, '#1E1738') + circle(220, 250, R - 60, '#33265A') + circle(220, 290, R - 110, '#5B3F7E'),
  ),
  rock: svg(
    620,
    480,
    path('M16 480Q-10 300 60 210Q90 70 220 46Q320 -24 424 44Q560 70 572 216Q640 320 604 480Z', '#574274') +
      path('M40 480Q18 310 84 224Q112 92 232 68Q322 8 412 66Q536 92 550 224Q610 330 582 480Z', '#6E5794') +
      line('M96 330q24 -12 40 6M508 180q20 4 26 26M150 140q14 -18 34 -16M470 400q26 -10 44 8', '#8A72B3', 9),
  ),
  bolt: svg(
    128,
    46,
    rect(0, 6, 128, 40, 18, '#3B2A55') + rect(0, 0, 128, 40, 18, goldEdge) + rect(0, 0, 128, 32, 16, gold),
  ),
  slot: svg(70, 92, rect(0, 6, 70, 86, 18, paperEdge) + rect(0, 0, 70, 86, 18, white)),
  card: svg(132, 92, rect(0, 6, 132, 86, 22, paperEdge) + rect(0, 0, 132, 86, 22, white)),
  lock: sticker('locked', { size: 96, rim: 1.8 }),
  'lock-open': sticker('unlocked', { size: 96, rim: 1.8 }),
  ...feeling('mouse', 'mouse', { size: 150, rim: 1.6 }),
  lamp: svg(
    110,
    110,
    `<g transform="translate(32 0) scale(-1 1)">${stickerBody('flashlight', { rim: 1.6 })}</g>`,
    '-2.4 -2.4 36.8 36.8',
  ),
  gift: sticker('wrapped-gift', { size: 150, rim: 1.6 }),
  ...Object.fromEntries(
    ['crown', 'kite', 'teddy-bear', 'trumpet', 'cupcake'].map((name) => [name, sticker(name, { size: 170, rim: 1.6 })]),
  ),
};
