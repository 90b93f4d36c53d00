// The bats of the cave and their cages.
import { circle, group, line, path, rect, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink } = tokens.color;
const FUR = '#8A76C4';
const WING = '#65539E';
const VEIN = '#7C69B5';
const BELLY = '#C9BCEB';

/** Returns the shapes in a single colour, for the rim and the shadow. */
const around = (shapes: string, color: string) =>
  `<g fill="${color}" stroke="${color}" stroke-width="20" stroke-linejoin="round" stroke-linecap="round">${shapes}</g>`;
/**
 * Puts three layers on top of each other: the shadow, the white rim and the drawing. The stroke of
 * 20 lies half outside the shapes, so the rim is 10 wide, less whatever the drawing's own strokes
 * cover. `shapes` must not set its own colours, because they would override those of the group.
 */
const cut = (shapes: string, drawing: string) =>
  `<g transform="translate(0 6)" opacity=".2">${around(shapes, ink)}</g>${around(shapes, '#fff')}${drawing}`;

/**
 * The lower corners lie inside the head, so the ellipse painted later covers them. The outline and
 * the face share this path, so the rim follows the ears.
 */
const ears = 'M-38 -34L-46 -84L-8 -56ZM38 -34L46 -84L8 -56Z';
const body = `<path d="${ears}"/><ellipse cx="0" cy="0" rx="50" ry="58"/>`;
const face =
  path(ears, FUR, `stroke="${FUR}" stroke-width="8" stroke-linejoin="round"`) +
  path('M-34 -46L-38 -68L-20 -56ZM34 -46L38 -68L20 -56Z', '#F3A9C0') +
  `<ellipse cx="0" cy="0" rx="50" ry="58" fill="${FUR}"/><ellipse cx="0" cy="26" rx="28" ry="26" fill="${BELLY}"/>`;
/**
 * The pupils sit 3 pixels further in than the whites of the eyes. The small lights are both moved
 * to the right instead of being mirrored, so that the light seems to come from one side.
 */
const awake =
  circle(-19, -16, 14, '#fff') +
  circle(19, -16, 14, '#fff') +
  circle(-16, -14, 7.5, ink) +
  circle(16, -14, 7.5, ink) +
  circle(-14, -17, 2.6, '#fff') +
  circle(18, -17, 2.6, '#fff') +
  path('M-14 6H14Q12 22 0 22T-14 6Z', '#8E2418') +
  path('M-9 6L-5 14L-1 6ZM1 6L5 14L9 6Z', '#fff');

/** Returns a flying bat. `lift` is the height of its wings. */
function flying(lift: number): string {
  // Up is negative, so a larger lift raises the wings: 24 gives -44, and -14 gives -6.
  const tip = -20 - lift;
  // `side` is -1 or 1 and changes only the x values, which mirrors the wing. The start at (30, -8)
  // and the end at (38, 32) don't depend on the lift and lie behind the body, so the wings stay
  // attached in every position.
  const wing = (side: number) =>
    `M${side * 30} -8Q${side * 70} ${tip - 46} ${side * 142} ${tip}Q${side * 134} ${tip + 44} ${side * 112} ${tip + 58}` +
    `Q${side * 96} ${tip + 40} ${side * 82} ${tip + 66}Q${side * 62} ${tip + 52} ${side * 38} 32Z`;
  // Each vein ends 4 pixels above a point of the wing's lower edge, at tip + 58 and tip + 66. If
  // those points move, the veins must follow, or they stick out.
  const veins = (side: number) => `M${side * 40} -4L${side * 112} ${tip + 54}M${side * 40} -4L${side * 82} ${tip + 62}`;
  const wings = wing(-1) + wing(1);
  return cut(
    `<path d="${wings}"/>${body}`,
    path(wings, WING, `stroke="${WING}" stroke-width="6" stroke-linejoin="round"`) +
      line(veins(-1) + veins(1), VEIN, 5) +
      face +
      awake,
  );
}

/**
 * The wings are painted after the face, so they wrap around the body. Like the rest of the bat
 * they are drawn upright, with the feet at the bottom; the export turns everything by 180 degrees.
 */
const folded = 'M-58 -20Q-70 60 -6 92Q-16 20 -22 -34ZM58 -20Q70 60 6 92Q16 20 22 -34Z';
/** A sleeping bat, wrapped in its wings. It is turned upside down later. */
const sleeping = cut(
  `${body}<path d="${folded}"/><path d="M-14 60V96M14 60V96" fill="none"/>`,
  line('M-14 60V98M14 60V98', ink, 7) +
    face +
    path(folded, WING, `stroke="${WING}" stroke-width="6" stroke-linejoin="round"`) +
    line('M-28 -14Q-19 -6 -10 -14M10 -14Q19 -6 28 -14', ink, 6) +
    line('M-6 8Q0 12 6 8', ink, 5),
);

/**
 * The back and the front of the cage share this size, so that they fit exactly when one is placed
 * over the other with the bat between them.
 */
const CAGE = { width: 300, height: 330 };
const bars = (from: number, to: number, count: number) =>
  Array.from({ length: count }, (_, i) => {
    // The first and last bars stand exactly on `from` and `to`: 60 to 240 with 4 bars gives 60,
    // 120, 180 and 240. `count` must be at least 2, because a single bar would divide by zero and
    // get NaN as its position.
    const x = from + ((to - from) / (count - 1)) * i;
    // Both ends lie behind the rails of the front picture, which cover 24 to 54 and 274 to 304.
    return `M${x} 40V286`;
  }).join('');

/**
 * The two flying pictures have the same size and view box, with the body at the origin. When one
 * replaces the other, only the wings move.
 */
export default {
  'bat-1': svg(330, 230, flying(24), '-165 -130 330 230'),
  'bat-2': svg(330, 230, flying(-14), '-165 -130 330 230'),
  /** The sleeping bat hangs from the upper edge of its picture. */
  'bat-asleep': svg(160, 210, group(sleeping, 0, 0, 1, 180), '-80 -110 160 210'),
  /** The back of the cage, behind the bat. */
  'cage-back': svg(
    CAGE.width,
    CAGE.height,
    rect(16, 30, 268, 266, 46, '#3E3161', 'opacity=".55"') + line(bars(60, 240, 4), '#8A7868', 7, 'opacity=".6"'),
  ),
  /** The front of the cage with its frame and side bars. The door closes the middle. */
  cage: svg(
    CAGE.width,
    CAGE.height,
    line('M150 34V4', '#C9A26B', 10) +
      circle(150, 12, 12, '#C9A26B') +
      line('M24 44V284M276 44V284', '#9A7444', 14) +
      rect(8, 24, 284, 30, 15, '#C9A26B') +
      rect(8, 280, 284, 34, 16, '#9A7444') +
      rect(8, 274, 284, 30, 15, '#C9A26B'),
  ),
  'cage-door': svg(
    220,
    232,
    `<rect x="8" y="8" width="204" height="216" rx="20" fill="none" stroke="#9A7444" stroke-width="14"/>` +
      `<rect x="8" y="5" width="204" height="216" rx="20" fill="none" stroke="#E3C08A" stroke-width="10"/>` +
      line('M56 14V218M164 14V218M14 112H56M164 112H206', '#E3C08A', 9),
  ),
  lock: svg(
    92,
    110,
    `<path d="M24 48V32A22 22 0 0 1 68 32V48" fill="none" stroke="#fff" stroke-width="24"/>` +
      rect(2, 38, 88, 70, 22, '#fff') +
      `<path d="M24 48V32A22 22 0 0 1 68 32V48" fill="none" stroke="#8695A8" stroke-width="11"/>` +
      rect(10, 50, 72, 50, 14, '#BF9400') +
      rect(10, 46, 72, 48, 14, '#FFC533') +
      circle(46, 64, 8, ink) +
      rect(42, 64, 8, 18, 4, ink),
  ),
  key: svg(
    190,
    96,
    ((shape: (color: string, thick: number) => string) =>
      `<g transform="translate(0 5)" opacity=".2">${shape(ink, 30)}</g>${shape('#fff', 30)}${shape('#F4A51D', 14)}`)(
      (color, thick) =>
        `<g fill="none" stroke="${color}" stroke-width="${thick}" stroke-linecap="round" stroke-linejoin="round">` +
        `<circle cx="46" cy="46" r="24"/><path d="M72 46H168M138 46V68M164 46V72"/></g>`,
    ),
  ),
  glint: svg(90, 90, path('M45 2Q50 40 88 45Q50 50 45 88Q40 50 2 45Q40 40 45 2Z', '#FFF3BF')),
};
