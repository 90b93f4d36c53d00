/*
 * Draws the pieces of a boxing scene: a kangaroo with its joey, a punching bag on a palm, and
 * small effects and toys. Body, heads, arm, joey and pouch are separate pictures, so they can be
 * placed and exchanged on their own. The head and joey functions take the eyes and mouth as markup
 * and paint the nose after it, so a face can change while the nose stays on top. Both draw around
 * an origin in the middle of the face, and the positions in each look count from there.
 */
import { circle, cutOut, group, line, path, picture, rect, sticker, svg } from '../../draw';

/**
 * The stem of the leaf is at its own origin, which is placed at the top of the trunk. The turn
 * therefore swings the leaf around that point: -14 points it to the right and 196 to the left.
 */
const leaf = (turn: number, size: number, fill: string) =>
  group(path('M0 0Q70 -66 176 -8Q196 20 190 42Q120 -8 62 16Q30 26 0 0Z', fill), 306, 116, size, turn);

/** The palm with a pole, on which the punching bag hangs. */
const palm = svg(
  560,
  624,
  path('M90 572Q120 330 282 116L326 130Q200 330 192 572Z', '#9A6230') +
    path('M90 572Q120 330 282 116L300 122Q160 330 136 572Z', '#C98A4B') +
    line('M112 470L190 480M136 370L212 384M178 280L246 298M228 200L282 216', '#7C5030', 8) +
    path('M56 582Q132 546 222 582Z', '#F6E0AE') +
    line('M262 152L490 126', '#7C5030', 18) +
    line('M264 147L488 122', '#B87B45', 7) +
    line('M284 134V164M300 132V162', '#F6E0AE', 7) +
    leaf(196, 1.15, '#3F9A4A') +
    leaf(158, 1.1, '#58B046') +
    leaf(-14, 1.05, '#3F9A4A') +
    leaf(-50, 1.1, '#58B046') +
    leaf(-108, 0.78, '#74C95D') +
    circle(290, 134, 24, '#7C5030') +
    circle(330, 140, 22, '#9A6230'),
  '0 -44 560 624',
);

/**
 * One outline serves for two layers. The white one has a stroke of 18, half of which lies outside
 * the shape, so a rim of 9 remains visible around the red one. The rope gets its rim in the same
 * way, with 20 under 8.
 */
const bag = 'M34 150Q30 136 46 134H144Q160 136 156 150L164 318Q164 344 95 344T26 318Z';
/** The punching bag. It hangs from the middle of its upper edge. */
const sack = svg(
  190,
  356,
  line('M95 4V96M95 96L50 138M95 96L140 138', '#fff', 20) +
    line('M95 4V96M95 96L50 138M95 96L140 138', '#8C6A48', 8) +
    path(bag, '#fff', 'stroke="#fff" stroke-width="18" stroke-linejoin="round"') +
    path(bag, '#E0563F') +
    path('M118 134H144Q160 136 156 150L164 318Q164 340 118 343Z', '#BC3F2D') +
    rect(30, 162, 131, 14, 0, '#FFC533') +
    rect(27, 296, 136, 14, 0, '#FFC533'),
);

/** Three stars around a dizzy head. */
const dizzy = svg(
  230,
  90,
  [
    [34, 56, 0.7],
    [110, 24, 0.9],
    [186, 56, 0.7],
  ]
    .map(([x, y, size]) => group(picture('star'), x! - 16 * size! * 1.6, y! - 16 * size! * 1.6, size! * 1.6))
    .join(''),
);

/**
 * Head, body, joey and arm share these colours, so the joints between the separate pictures don't
 * show as a change of tone.
 */
const [FUR, DARK, CREAM] = ['#F3AD61', '#D98C42', '#FFE3BC'];
/**
 * A negative look moves the pupil to the left, a positive one to the right. The pupil has 0.58 of
 * the radius, 9.9 for 17, so a look much larger than a third of the radius pushes it over the edge
 * of the white. The silly face uses 5 for the left eye and -8 for the right one, which makes it
 * squint.
 */
const eye = (x: number, y: number, r = 17, look = -4) =>
  circle(x, y, r, '#fff') + circle(x + look, y + 2, r * 0.58, '#1B3350') + circle(x + look + 3, y - 3, r * 0.2, '#fff');
/**
 * An eye closed with joy. The curve starts and ends 7 below y and peaks 4 above it, because a
 * quadratic curve reaches only halfway to its control point at -15.
 */
const arc = (x: number, y: number) => line(`M${x - 16} ${y + 7}Q${x} ${y - 15} ${x + 16} ${y + 7}`, '#1B3350', 8);
/**
 * Placed in the coordinates of the big head, left of its middle on the muzzle, so it doesn't fit
 * the joey, which has its own mouth.
 */
const grin =
  path('M-62 46Q-30 58 8 42Q2 84 -30 84T-62 46Z', '#8C2F3A') +
  path('M-50 68Q-30 58 -10 66Q-18 84 -32 84T-50 68Z', '#FF8F9B');

/** The kangaroo's head. It looks to the left, where the punching bag hangs. */
const head = (look: string) =>
  cutOut(
    236,
    290,
    group(
      `<ellipse rx="23" ry="62" fill="${FUR}"/><ellipse cy="8" rx="11" ry="44" fill="#F7A8A0"/>`,
      -34,
      -96,
      1,
      -14,
    ) +
      group(
        `<ellipse rx="23" ry="62" fill="${DARK}"/><ellipse cy="8" rx="11" ry="44" fill="#F7A8A0"/>`,
        46,
        -92,
        1,
        18,
      ) +
      path('M-70 -10Q-66 -72 4 -72T78 -6Q80 60 16 78Q-30 90 -66 70Q-100 50 -70 -10Z', FUR) +
      path('M-80 34Q-74 8 -30 8T14 38Q10 86 -30 88T-80 34Z', CREAM) +
      path('M-72 -34Q0 -58 76 -30L78 -8Q0 -36 -73 -12Z', '#2F6FB8') +
      path('M70 -30L104 -44L98 -22L108 -4L76 -10Z', '#2F6FB8') +
      look +
      path('M-60 20Q-42 8 -22 20Q-28 38 -41 38T-60 20Z', '#1B3350'),
    '-112 -172 236 290',
  );

/** The body stands on the lower edge of the picture. The head is placed on its neck, and the joey in its pouch. */
const body = cutOut(
  400,
  330,
  path('M214 210Q300 214 336 270Q356 300 386 286Q396 300 380 312Q330 330 296 290Q270 262 214 290Z', DARK) +
    path('M150 20Q108 90 92 168Q76 262 150 284H236Q292 252 270 168Q250 84 206 20Z', FUR) +
    path('M146 60Q112 120 108 186Q110 262 166 268Q212 258 208 186Q200 110 182 60Z', CREAM) +
    path('M246 186Q286 214 270 264Q252 292 214 286Q190 240 246 186Z', DARK) +
    path('M150 284Q150 258 112 262H64Q34 266 36 288Q38 304 62 304H140Q152 302 150 284Z', FUR) +
    path('M262 288Q262 262 222 264H180Q148 268 150 290Q152 306 176 306H250Q262 304 262 288Z', FUR) +
    line('M52 284V302M70 282V302M166 286V304M184 284V304', DARK, 5),
  '10 0 400 330',
);
/** The pouch. Its upper edge hides the lower part of the joey. */
const pouch = svg(
  130,
  90,
  path('M8 14Q62 34 118 14Q122 80 62 82T8 14Z', '#F7CE96') + line('M8 14Q62 34 118 14', DARK, 8),
);
/**
 * Only the upper part needs to look finished, since the pouch is laid over the rest. The ears are
 * mirrored by changing the sign of both their position and their turn.
 */
const joey = (look: string) =>
  cutOut(
    120,
    140,
    group(`<ellipse rx="12" ry="30" fill="${DARK}"/>`, -20, -42, 1, -16) +
      group(`<ellipse rx="12" ry="30" fill="${DARK}"/>`, 20, -42, 1, 16) +
      path('M-36 0Q-34 -34 0 -34T36 0Q38 40 0 44T-36 0Z', FUR) +
      path('M-24 18Q-20 4 0 4T24 18Q22 40 0 42T-24 18Z', CREAM) +
      look +
      path('M-8 10Q0 5 8 10Q5 18 0 18T-8 10Z', '#1B3350'),
    '-60 -82 120 140',
    7,
  );
/**
 * The dark strip covers the lower 16 of the 36 units of height as shading. The view box is left
 * undefined only to reach the argument after it.
 */
const arm = cutOut(170, 60, rect(12, 12, 146, 36, 18, FUR) + rect(12, 32, 146, 16, 8, DARK), undefined, 7);

/**
 * The order decides the keys: the kite at index 1 becomes toy-2. Inserting a name anywhere but at
 * the end shifts the pictures of the later keys.
 */
const toys = ['soccer-ball', 'kite', 'yo-yo', 'teddy-bear', 'basketball', 'drum', 'nesting-dolls', 'flying-disc'];

/**
 * The happy eyes of the joey reuse the arcs of the big head at a scale of 0.6, which brings them
 * from 26 to 15.6, close to the 15 of its open eyes. The satisfies clause checks that the values
 * are strings but keeps the names written out here known to the type checker.
 */
export default {
  palm,
  sack,
  dizzy,
  body,
  pouch,
  arm,
  ready: head(
    eye(-40, -6) +
      eye(24, -6, 19) +
      line('M-62 -28L-26 -20M8 -22L44 -32', '#8C5A2B', 8) +
      line('M-52 58Q-30 66 -6 56', '#8C5A2B', 7),
  ),
  glad: head(arc(-40, -4) + arc(26, -4) + circle(48, 24, 13, '#F7A07A') + grin),
  silly: head(eye(-40, -8, 15, 5) + eye(26, -4, 24, -8) + circle(50, 30, 13, '#F7A07A') + grin),
  joey: joey(eye(-15, -6, 9, -2) + eye(15, -6, 9, -2)),
  'joey-glad': joey(
    group(arc(-26, -10) + arc(26, -10), 0, 0, 0.6) + path('M-12 22Q0 28 12 22Q10 38 0 38T-12 22Z', '#8C2F3A'),
  ),
  glove: sticker('boxing-glove', { size: 124 }),
  scrap: svg(44, 36, path('M4 8L30 2L42 20L22 34L6 28Z', '#E0563F') + path('M4 8L30 2L34 8L6 16Z', '#FFC533')),
  puff: svg(120, 70, circle(30, 44, 26, '#E9D39B') + circle(62, 32, 30, '#F6E0AE') + circle(94, 46, 22, '#E9D39B')),
  ...Object.fromEntries(toys.map((name, i) => [`toy-${i + 1}`, sticker(name, { size: 84 })])),
} satisfies Record<string, string>;
