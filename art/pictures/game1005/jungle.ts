/*
 * Draws the monkey, the other animals, and a palm tree in separate parts: trunk, crown, branch and
 * nuts. The crown and the branch are built from one leaf shape each, which is turned and placed
 * several times.
 */
import { circle, group, line, path, rect, sticker, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/**
 * Eleven curved rings, 60 apart, from y 24 to 624. The trunk is 660 high, or 11 × 60, so the
 * spacing goes on evenly if a second trunk follows below.
 */
const rings = Array.from({ length: 11 }, (_, i) => `M6 ${i * 60 + 24}Q90 ${i * 60 + 56} 174 ${i * 60 + 24}`).join('');

/** A palm leaf with cuts in its lower edge. It grows from its stalk at (0, 0) to the right. */
const frond = (turn: number, face: string, light: string, flip = false) =>
  group(
    `<g transform="scale(${flip ? -1 : 1} 1) rotate(${turn})">${
      path(
        'M0 -14Q150 -110 300 -60Q380 -30 420 50L372 28L380 76L326 36L322 84L268 42L254 84L206 40L184 76L142 34L114 60L84 24Q40 6 0 14Z',
        face,
      ) + line('M14 -4Q160 -78 290 -34Q350 -12 392 30', light, 8)
    }</g>`,
    450,
    210,
  );
const leaf = (x: number, y: number, turn: number) =>
  group(path('M0 0Q40 -44 96 -20Q60 24 0 0Z', '#4FA53D') + line('M12 -4Q50 -20 80 -16', '#8FD06C', 5), x, y, 1, turn);

/**
 * A flipped frond is turned first and mirrored afterwards, so each pair with the same turn is
 * symmetrical about x 450. The lighter pair and the nuts come last and lie on top. Crown and
 * branch have boxes that start above zero because their leaves point upwards: the tip of the
 * branch's last leaf, turned by -70 degrees, ends near y -43, inside the box that starts at -50.
 */
export default {
  ...feeling('monkey', 'monkey', { size: 290 }),
  trunk: svg(
    180,
    660,
    rect(0, 0, 180, 660, 0, '#B27C45') +
      rect(0, 0, 50, 660, 0, '#CB9860') +
      rect(150, 0, 30, 660, 0, '#9C6A38') +
      line(rings, '#7F5329', 10),
  ),
  crown: svg(
    900,
    640,
    frond(24, '#3F8F32', '#6DBB55') +
      frond(24, '#3F8F32', '#6DBB55', true) +
      frond(-62, '#3F8F32', '#6DBB55') +
      frond(-62, '#3F8F32', '#6DBB55', true) +
      frond(-20, '#57AE45', '#9BD87C') +
      frond(-20, '#57AE45', '#9BD87C', true) +
      circle(410, 226, 40, '#7F5329') +
      circle(490, 232, 42, '#6E4520') +
      circle(398, 214, 9, '#B27C45'),
    '0 -180 900 640',
  ),
  nut: svg(
    150,
    150,
    circle(75, 75, 70, '#fff') +
      circle(75, 75, 60, '#7F5329') +
      line('M34 66Q44 34 78 30', '#B27C45', 10) +
      [
        [92, 84],
        [66, 96],
        [88, 110],
      ]
        .map(([x, y]) => circle(x!, y!, 7, '#4A2D14'))
        .join(''),
  ),
  coconut: sticker('coconut', { size: 170 }),
  banana: sticker('banana', { size: 130 }),
  mouse: sticker('mouse-face', { size: 130 }),
  /** A branch that grows out of the trunk to the right. */
  branch: svg(
    360,
    170,
    leaf(220, 44, -50) +
      leaf(250, 60, 40) +
      line('M0 62Q120 74 262 44', '#8A5A2B', 24) +
      line('M6 56Q120 66 250 40', '#B27C45', 7) +
      leaf(120, 54, -70),
    '0 -50 360 170',
  ),
  snail: sticker('snail', { size: 150 }),
  parrot: sticker('parrot', { size: 180 }),
  sloth: sticker('sloth', { size: 180 }),
};
