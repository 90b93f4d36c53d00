// The signs: a coloured board with a picture in one colour.
import { circle, group, line, path, picture, rect, svg } from '../../draw';

/** Draws a sign's picture in a square of 100, with the colours of the picture and of the board. */
type Drawn = (ink: string, board: string) => string;

const head = (x: number, y: number, ink: string, r = 9) => circle(x, y, r, ink);
/**
 * Each entry gives the width first and then the path, so one call can draw a thick body, thin arms
 * and legs in between, all in the same ink.
 */
const strokes = (ink: string, ...lines: readonly (readonly [width: number, d: string])[]) =>
  lines.map(([width, d]) => line(d, ink, width)).join('');

const walker: Drawn = (ink) =>
  head(55, 13, ink) +
  strokes(
    ink,
    [13, 'M51 31L48 54'],
    [7, 'M50 32L34 44L31 58M52 32L66 46L76 50'],
    [9, 'M48 56L59 74L62 94M47 56L38 76L23 92'],
  );
const standing: Drawn = (ink) =>
  head(50, 14, ink) + strokes(ink, [17, 'M50 36V56'], [7, 'M35 34V58M65 34V58'], [9, 'M45 60V94M55 60V94']);
const runner: Drawn = (ink) =>
  head(66, 13, ink) +
  strokes(
    ink,
    [13, 'M59 30L48 54'],
    [7, 'M57 31L38 34L27 47M60 32L72 47L86 42'],
    [9, 'M48 55L65 67L59 91M46 55L34 71L13 73'],
  );
const flame: Drawn = (ink) =>
  path('M52 4Q82 36 78 64Q75 94 50 94Q25 94 22 64Q22 46 36 34Q38 48 48 50Q42 24 52 4Z', ink);
/**
 * Spans 88 units, from 6 to 94. Each `t` mirrors the curve before it, so crests and troughs
 * alternate.
 */
const waves = (ink: string, y: number) => line(`M6 ${y}q11 -11 22 0t22 0t22 0t22 0`, ink, 7);

const swimmer: Drawn = (ink) =>
  head(72, 36, ink, 10) + strokes(ink, [11, 'M16 54L42 36L58 52']) + waves(ink, 68) + waves(ink, 86);
/**
 * The inner rectangle has the board's colour and leaves a door frame 7 units wide that is open at
 * the bottom. The runner is scaled so that the front hand reaches into the doorway.
 */
const exit: Drawn = (ink, board) =>
  rect(54, 6, 40, 88, 3, ink) + rect(61, 13, 26, 81, 2, board) + group(runner(ink, board), -8, 8, 0.84);
const extinguisher: Drawn = (ink) =>
  rect(38, 34, 34, 60, 9, ink) +
  rect(48, 22, 14, 16, 3, ink) +
  strokes(ink, [7, 'M42 18L72 12M44 24Q20 26 22 62']) +
  path('M14 66H30L34 80H10Z', ink);
/**
 * The flame ignores its second argument, so an empty colour is enough here.
 */
const match: Drawn = (ink) => strokes(ink, [8, 'M20 92L52 52']) + group(flame(ink, ''), 40, 2, 0.56);
const bolt: Drawn = (ink) => path('M62 2L22 56H46L36 98L80 40H54Z', ink);
const slipping: Drawn = (ink) =>
  head(28, 20, ink) +
  strokes(
    ink,
    [13, 'M35 36L50 60'],
    [7, 'M36 36L16 46M38 36L62 30'],
    [9, 'M51 62L72 50L90 34M51 62L72 74L94 68'],
    [6, 'M6 92H94'],
  );
/**
 * The last stroke joins the two figures. It starts near the front hand of the larger one, at about
 * (60, 46), and ends at the back arm of the smaller one. If either is moved or scaled, the stroke
 * must follow.
 */
const children: Drawn = (ink, board) =>
  group(walker(ink, board), -10, 0, 0.92) + group(walker(ink, board), 48, 32, 0.62) + strokes(ink, [6, 'M56 48L68 56']);
/**
 * Eyes and muzzle are painted in the board's colour and look like holes. This works only if
 * `board` is the colour that really lies behind the drawing.
 */
const dog: Drawn = (ink, board) =>
  path(
    'M24 16Q6 24 8 54Q14 62 24 52Q26 78 40 90Q50 96 60 90Q74 78 76 52Q86 62 92 54Q94 24 76 16Q64 10 58 16H42Q36 10 24 16Z',
    ink,
  ) +
  circle(38, 44, 5, board) +
  circle(62, 44, 5, board) +
  path('M41 62Q50 58 59 62Q58 72 50 74Q42 72 41 62Z', board) +
  line('M50 74V82', board, 4);
const fingers: Drawn = (ink, board) =>
  rect(6, 2, 30, 96, 3, ink) +
  rect(26, 46, 5, 12, 2, board) +
  strokes(ink, [20, 'M92 54H74'], [8, 'M74 42H46M74 52H42M74 62H42M74 71H48M78 40L66 26']);
const heat: Drawn = (ink) =>
  strokes(
    ink,
    [8, 'M24 66q-11 -13 0 -27t0 -27M50 66q-11 -13 0 -27t0 -27M76 66q-11 -13 0 -27t0 -27'],
    [11, 'M10 88H90'],
  );
const belt: Drawn = (ink, board) =>
  head(46, 14, ink, 11) +
  strokes(ink, [20, 'M44 38L46 62'], [12, 'M46 68L72 68L80 92'], [8, 'M22 30L30 80H56']) +
  line('M34 34L58 66', board, 5);
/**
 * The order matters: the shell is drawn after the face and the strap, and hides their upper ends.
 */
const helmet: Drawn = (ink, board) =>
  path('M24 54H78Q80 90 52 92Q26 90 24 54Z', ink) +
  line('M30 56Q36 88 52 92', board, 4) +
  path('M12 52Q12 8 50 8Q88 8 88 46L96 54Q96 58 90 58H16Q12 58 12 52Z', ink) +
  line('M10 61H96', board, 4) +
  line('M38 12Q30 28 32 48M62 12Q70 28 68 46', board, 4);
const leaning: Drawn = (ink) =>
  strokes(ink, [6, 'M66 4H94V96H66ZM80 30V44']) +
  head(44, 16, ink) +
  strokes(ink, [13, 'M50 34L38 60'], [7, 'M52 34L60 50L58 62'], [9, 'M38 62L34 94M36 62L18 92']);
/**
 * Each wheel has a ring of the board's colour, 3 units wide, that separates it from the engine.
 * Wheels are at least 24 apart, so the ring of one (13) doesn't cut into the ink of the one before
 * (10).
 */
const train: Drawn = (ink, board) =>
  rect(10, 40, 52, 30, 5, ink) +
  rect(54, 18, 36, 52, 4, ink) +
  rect(62, 26, 20, 16, 2, board) +
  path('M16 16H34L30 42H20Z', ink) +
  [24, 48, 74].map((x) => circle(x, 78, 13, board) + circle(x, 78, 10, ink)).join('') +
  line('M2 94H98', ink, 5);
const cross: Drawn = (ink) => rect(37, 10, 26, 80, 3, ink) + rect(10, 37, 80, 26, 3, ink);
/** The arrows and flames are on both sides of the bar. */
const lift: Drawn = (ink, board) =>
  strokes(ink, [6, 'M14 6H86V94H14Z']) +
  group(flame(ink, board), 13, 46, 0.46) +
  path('M48 30L58 14L68 30ZM62 38H82L72 54Z', ink);
/**
 * The three figures are centred at 34, 66 and 50, and their feet are at nearly the same height,
 * about 75.
 */
const meeting: Drawn = (ink, board) =>
  [
    [12, 34, 0.44],
    [44, 34, 0.44],
    [24, 26, 0.52],
  ]
    .map(([x, y, size]) => group(standing(ink, board), x, y, size))
    .join('') +
  strokes(ink, [7, 'M6 6L24 24M26 10V26H10M94 6L76 24M74 10V26H90M6 94L24 76M26 90V74H10M94 94L76 76M74 90V74H90']);
/**
 * A single arc can't end where it starts, so each wheel is made of two half circles of radius 18.
 * The frame starts from their centres, (22, 66) and (78, 66).
 */
const bicycle: Drawn = (ink) =>
  strokes(
    ink,
    [6, 'M40 66A18 18 0 1 1 4 66A18 18 0 1 1 40 66M96 66A18 18 0 1 1 60 66A18 18 0 1 1 96 66'],
    [6, 'M22 66L38 38H66L50 66ZM34 28L50 66M78 66L62 24H74M26 28H42'],
  );
const digger: Drawn = (ink) =>
  head(34, 14, ink) +
  strokes(
    ink,
    [13, 'M38 30L44 54'],
    [7, 'M40 33L60 48M40 36L52 62'],
    [9, 'M44 56L54 74L50 94M43 56L32 74L20 92'],
    [5, 'M44 34L76 76'],
  ) +
  path('M60 94Q78 58 98 94Z', ink);

const [red, blue, green, yellow, black] = ['#E23B2E', '#1F6FC4', '#0F8A5F', '#FFC92B', '#20262E'];
/** Returns a board with a white paper rim and a shadow. */
const cutOut = (shape: (fill: string, more: string) => string) =>
  group(shape('#1B3350', 'opacity=".22" stroke="#1B3350" stroke-width="8" stroke-linejoin="round"'), 0, 3) +
  shape('#fff', 'stroke="#fff" stroke-width="8" stroke-linejoin="round"');
/**
 * The shapes share the signature that `cutOut` expects, because it draws them twice with its own
 * attributes. The rim adds 4 units on each side and the shadow lies 3 lower, so this disc reaches
 * down to 60 + 52 + 4 + 3 = 119 of 120.
 */
const disc = (fill: string, more = '') => `<circle cx="60" cy="60" r="52" fill="${fill}" ${more}/>`;
const square = (fill: string, more = '') => rect(10, 10, 100, 100, 14, fill, more);
const triangle = (fill: string, more = '') =>
  path('M60 12Q65 12 68 17L112 94Q116 104 106 105H14Q4 104 8 94L52 17Q55 12 60 12Z', fill, more);
/**
 * Scales a drawing from its square of 100 to `size` and centres it at (x, y). With size 54 at (60,
 * 60), it starts at 33 and is scaled by 0.54.
 */
const on = (drawn: Drawn, ink: string, board: string, size: number, x = 60, y = 60) =>
  group(drawn(ink, board), x - size / 2, y - size / 2, size / 100);
/**
 * Boards are drawn in units of 120, whatever the size of the finished picture.
 */
const whole = (body: string) => svg(380, 380, body, '0 0 120 120');

/**
 * The white circle leaves a red ring 10 wide. The corners of a drawing of size 54 are about 38
 * from the centre, so it stays within the radius of 42. The bar comes last and crosses the
 * drawing.
 */
const forbids = (drawn: Drawn) =>
  whole(
    cutOut(disc) + disc(red) + circle(60, 60, 42, '#fff') + on(drawn, black, '#fff', 54) + line('M30 30L90 90', red, 9),
  );
/**
 * The yellow triangle is the black one at 0.91, shifted so that its middle stays at 60, which
 * leaves a black border. The drawing sits at 73, below the middle, where the triangle is wider.
 */
const warns = (drawn: Drawn) =>
  whole(
    cutOut(triangle) + triangle(black) + group(triangle(yellow), 5.4, 6.6, 0.91) + on(drawn, black, yellow, 51, 60, 73),
  );
const tells = (drawn: Drawn) => whole(cutOut(disc) + disc(blue) + on(drawn, '#fff', blue, 66));
const board = (color: string, drawn: Drawn) => whole(cutOut(square) + square(color) + on(drawn, '#fff', color, 78));

/**
 * Only the upper lamp is lit; the lower figure is a dull green on a dark disc. Neither figure uses
 * a board colour, so both get an empty one.
 */
const redMan = whole(
  cutOut((fill, more) => rect(30, 6, 60, 108, 14, fill, more)) +
    rect(30, 6, 60, 108, 14, '#2B3644') +
    circle(60, 35, 23, '#5A1A16') +
    circle(60, 85, 23, '#123B2E') +
    on(standing, '#FF5A4A', '', 38, 60, 35) +
    on(walker, '#1E5A46', '', 36, 60, 85),
);
const crossing = whole(
  cutOut(square) +
    square(blue) +
    path('M60 18L104 100H16Z', '#fff', 'stroke="#fff" stroke-width="6" stroke-linejoin="round"') +
    on(walker, black, '', 50, 61, 66) +
    line('M28 98H40M50 98H62M72 98H84', black, 6),
);
/**
 * Puts the point (16, 16) of the picture at the centre of the disc: 16 × 3.5 + 4 = 60.
 */
const icon = (name: string) => whole(cutOut(disc) + group(picture(name), 4, 4, 3.5));
/**
 * Built like `warns`, but the mark is drawn directly in the units of the board and not in a square
 * of 100.
 */
const warning = whole(
  cutOut(triangle) +
    triangle(black) +
    group(triangle(yellow), 5.4, 6.6, 0.91) +
    line('M60 46V74', black, 10) +
    circle(60, 90, 6, black),
);

/**
 * The position in this list decides the name of a sign: `redMan` is `sign-1` and `warning` is
 * `sign-24`. An insertion anywhere but at the end renames the signs after it.
 */
const all = [
  redMan,
  crossing,
  forbids(swimmer),
  board(green, exit),
  board(red, extinguisher),
  forbids(match),
  warns(bolt),
  warns(slipping),
  warns(children),
  icon('no-pedestrians'),
  warns(dog),
  warns(fingers),
  warns(heat),
  icon('non-potable-water'),
  tells(belt),
  tells(helmet),
  forbids(leaning),
  warns(train),
  board(green, cross),
  forbids(lift),
  board(green, meeting),
  tells(bicycle),
  warns(digger),
  warning,
];

export default Object.fromEntries(all.map((sign, i) => [`sign-${i + 1}`, sign]));
