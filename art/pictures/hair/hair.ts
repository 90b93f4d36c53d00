/*
 * Draws the sheep's head and face, its hairstyles and the things around it as SVG strings. A
 * hairstyle is just a list of balls, which `wool` turns into shapes, in white or in dyes handed
 * out by `dyed`. Heads and hairstyles are separate pictures drawn around the same origin, between
 * the eyes, so a style fits the head when the origins are laid on each other. The same ball lists
 * also feed the small photos, so moving a ball changes both pictures. Within a picture, later
 * shapes cover earlier ones, so the order of joining matters.
 */
import { circle, cutOut, line, path, rect, svg } from '../../draw';

const [WOOL, SHADE, CURL] = ['#FFFFFF', '#D9D0EC', '#C3B6DF'];
/**
 * The coordinates are relative to the middle of the face, and a negative y lies above it.
 */
type Ball = readonly [x: number, y: number, r: number];

/**
 * One decimal keeps the paths short and keeps tiny results of sine and cosine from being written
 * with an exponent.
 */
const round = (n: number) => Math.round(n * 10) / 10;
/** Returns wool, made of balls with a curl in each. */
const wool = (balls: readonly Ball[], color: string = WOOL, shade: string = SHADE, curl: string = CURL) =>
  balls.map(([x, y, r]) => circle(x, y + 7, r + 5, shade)).join('') +
  balls.map(([x, y, r]) => circle(x, y, r, color)).join('') +
  balls
    .map(([x, y, r]) => {
      // The curl's radius follows the ball's: a ball of 30 gets 12.6. The shades, balls and curls
      // are three separate passes, so no ball's shade falls on its neighbour and no curl is hidden
      // by a later ball.
      const s = round(r * 0.42);
      // The arc starts left of the centre and ends below it. With both flags at 1 it takes the
      // long way over the top, three quarters of a circle around the ball's centre.
      return line(`M${round(x - s)} ${y}a${s} ${s} 0 1 1 ${s} ${s}`, curl, 5);
    })
    .join('');

/**
 * Multiplying every x by `side` mirrors the ear, so one path serves both sides. The face is drawn
 * after the ears and hides their inner ends.
 */
const ear = (side: 1 | -1) =>
  path(`M${side * 62} -6Q${side * 130} -34 ${side * 140} 12Q${side * 112} 40 ${side * 60} 22Z`, '#5E4A5A') +
  path(`M${side * 76} 2Q${side * 118} -14 ${side * 124} 10Q${side * 104} 24 ${side * 74} 14Z`, '#F2A9B0');

/** Returns the sheep's face around the origin. The wool is drawn over it separately. */
const face = (eyes: string, mouth: string) =>
  ear(1) +
  ear(-1) +
  path('M-70 -34Q-70 -66 0 -66T70 -34Q78 30 44 70Q0 104 -44 70Q-78 30 -70 -34Z', '#5E4A5A') +
  path('M-44 40Q0 20 44 40Q46 62 32 76Q0 98 -32 76Q-46 62 -44 40Z', '#7A6474') +
  eyes +
  circle(-42, 34, 10, '#C4707E') +
  circle(42, 34, 10, '#C4707E') +
  path('M-13 44Q0 38 13 44Q8 58 0 58T-13 44Z', '#2F2430') +
  mouth;
const eye = (x: number) => circle(x, 0, 17, '#fff') + circle(x + 2, 2, 9, '#1B2230') + circle(x + 5, -2, 3.5, '#fff');
const wide = (x: number) => circle(x, 0, 22, '#fff') + circle(x, 2, 7, '#1B2230');
const glad = (x: number) => line(`M${x - 15} 6Q${x} -14 ${x + 15} 6`, '#fff', 7);
const smile = line('M0 58V64M-16 66Q0 78 16 66', '#2F2430', 5);

/**
 * The view runs from -85 to 115, so the origin at eye level lies a little above the middle of the
 * picture.
 */
const head = (eyes: string, mouth = smile) => cutOut(300, 200, face(eyes, mouth), '-150 -85 300 200');

/** Wool around the forehead. Every hairstyle begins with it. */
const brow: readonly Ball[] = [
  [-66, 0, 26],
  [-36, -14, 28],
  [0, -20, 30],
  [36, -14, 28],
  [66, 0, 26],
];
/**
 * The order matches the last three parameters of `wool`, because `dyed` spreads a dye straight
 * into that call.
 */
type Dye = readonly [color: string, shade: string, curl: string];
const [pink, mint, lemon, sky] = [
  ['#FFB0C4', '#F07F9F', '#DB5F83'],
  ['#A8E6C1', '#6FC795', '#4FAA78'],
  ['#FFE07A', '#F0B93A', '#D69A1C'],
  ['#A9D3F7', '#72ADE3', '#4E8CC8'],
] as const satisfies readonly Dye[];
/** Returns coloured wool. The colours are used from the forehead upwards. */
const dyed = (balls: readonly Ball[], dyes: readonly Dye[]) =>
  dyes
    .map((dye, i) => {
      // Rounding up makes sure that no ball is left without a colour. The tower's 8 balls with 3
      // dyes give shares of 3, 3 and 2, since `slice` stops at the end of the list. Therefore the
      // lists must run from the forehead upwards, or the colours get mixed.
      const share = Math.ceil(balls.length / dyes.length);
      return wool(balls.slice(i * share, (i + 1) * share), ...dye);
    })
    .join('');
const heap = (balls: readonly Ball[], view: string, more = '', dyes: readonly Dye[] = []) => {
  // The picture's size is taken from the view, so one unit is one pixel: '-120 -240 240 290' gives
  // 240 by 290.
  const [, , width, height] = view.split(' ').map(Number) as [number, number, number, number];
  // Without dyes, `dyed` would return nothing and the hairstyle would vanish, so that case has its
  // own branch. There the brow joins the same call and its shade stays behind all the balls. With
  // dyes the brow stays white and is drawn last, over the lowest coloured balls.
  const hair = dyes.length ? dyed(balls, dyes) + wool(brow) : wool([...balls, ...brow]);
  return cutOut(width, height, hair + more, view, 7);
};
const heart: readonly Ball[] = [
  [0, -58, 34],
  [-34, -84, 34],
  [34, -84, 34],
  [-70, -122, 34],
  [70, -122, 34],
  [0, -104, 36],
  [-38, -146, 32],
  [38, -146, 32],
  [-84, -154, 26],
  [84, -154, 26],
  [-56, -172, 24],
  [56, -172, 24],
];
/**
 * The first three balls take the first dye, the next three the second and the last two the third,
 * so each colour forms one storey.
 */
const tower: readonly Ball[] = [
  [0, -48, 46],
  [-30, -44, 34],
  [30, -44, 34],
  [0, -102, 42],
  [-22, -92, 30],
  [22, -92, 30],
  [0, -150, 34],
  [0, -190, 25],
];
/**
 * Three balls on top are followed by four for each side. Each plait runs down from y 12 to 124
 * while its radius shrinks from 26 to 19.
 */
const plaits: readonly Ball[] = [
  [0, -44, 40],
  [-40, -30, 32],
  [40, -30, 32],
  ...[-1, 1].flatMap((side): Ball[] => [
    [side * 108, 12, 26],
    [side * 128, 48, 25],
    [side * 134, 86, 23],
    [side * 130, 124, 19],
  ]),
];
const bow = (x: number, y: number, color: string) =>
  path(`M${x} ${y}l-26 -16v32ZM${x} ${y}l26 -16v32Z`, color) + circle(x, y, 9, '#fff');

/**
 * Builds a round heap from three rings of 14, 8 and 4 balls. The outer ring comes first, so the
 * inner ones cover it and the middle has no gaps.
 */
const ball: readonly Ball[] = Array.from({ length: 26 }, (_, i) => {
  const far = i < 14 ? 128 : i < 22 ? 74 : 30;
  // Each ring counts its own position from zero. Ball 14 starts the second ring at angle 0 and
  // lands at [74, 0, 50].
  const angle = (i < 14 ? i / 14 : i < 22 ? (i - 14) / 8 : (i - 22) / 4) * 2 * Math.PI;
  // The factor 0.92 flattens the heap slightly. The outermost shade reaches 128 + 44 + 5 = 177 to
  // the side, which fits the view's 190.
  return [Math.round(Math.cos(angle) * far), Math.round(Math.sin(angle) * far * 0.92), i < 14 ? 44 : 50] as const;
});

/** The hairdresser's cape, which covers everything below the chin. */
const cape = (swing: number) =>
  cutOut(
    420,
    250,
    path(
      `M150 14Q210 44 270 14Q348 60 ${372 + swing} 226Q${210 + swing} 250 ${48 + swing} 226Q72 60 150 14Z`,
      '#7FC6C9',
    ) +
      path(`M150 14Q134 130 ${126 + swing} 236L${172 + swing} 240Q178 130 178 30Z`, '#FFFFFF') +
      path(`M270 14Q286 130 ${294 + swing} 236L${248 + swing} 240Q242 130 242 30Z`, '#FFFFFF') +
      path(`M150 14Q104 50 ${72 + swing} 229L${48 + swing} 226Q72 60 150 14Z`, '#5FAEB4') +
      path('M146 8Q210 46 274 8L280 28Q210 66 140 28Z', '#F4745F'),
  );

/**
 * The seat cushion comes last, because it hides the lower ends of the armrest posts and the top of
 * the foot.
 */
const chair = svg(
  440,
  400,
  rect(190, 290, 60, 70, 8, '#B9C6D3') +
    path('M110 372Q220 330 330 372V392H110Z', '#93A5B6') +
    rect(90, 20, 260, 250, 60, '#A83A3A') +
    rect(104, 30, 232, 230, 50, '#D8524A') +
    line('M160 60V230M220 50V236M280 60V230', '#B9423C', 7) +
    rect(36, 170, 84, 36, 18, '#8F2F31') +
    rect(320, 170, 84, 36, 18, '#8F2F31') +
    rect(60, 196, 26, 96, 8, '#93A5B6') +
    rect(354, 196, 26, 96, 8, '#93A5B6') +
    rect(56, 270, 328, 50, 22, '#B9423C'),
);

/** The hairdryer that hangs from the ceiling. The number is shown on its hood. */
const dryer = cutOut(
  300,
  250,
  rect(138, -40, 24, 100, 6, '#93A5B6') +
    path('M22 190Q14 54 150 50T278 190Q150 232 22 190Z', '#F7A8B8') +
    path('M150 50Q286 54 278 190Q240 204 190 209Q226 100 150 50Z', '#EB8A9E') +
    path('M22 190Q150 232 278 190V206Q150 250 22 206Z', '#fff') +
    circle(60, 96, 9, '#fff') +
    circle(48, 124, 6, '#fff'),
);

/**
 * Unlike `heap`, this needs at least one dye, because the hair is drawn by `dyed` alone.
 */
const photo = (hair: readonly Ball[], ground: string, dyes: readonly Dye[], more = '') => {
  // The origin moves to (52, 76) and everything shrinks to 0.27. The tower's top at y -215 then
  // lands near 18, just inside the ground that begins at 14. The hair lies behind the face, and
  // the brow and extras lie in front of it.
  const small = `<g transform="translate(52 76) scale(.27)">${dyed(hair, dyes)}${`<g transform="translate(0 34)">${face(glad(-28) + glad(28), smile)}</g>`}${wool(brow)}${more}</g>`;
  return svg(
    110,
    132,
    rect(0, 8, 104, 122, 10, '#7A4A2A', 'opacity=".3"') +
      rect(0, 0, 104, 122, 10, '#B87B45') +
      rect(9, 9, 86, 104, 5, '#fff') +
      rect(14, 14, 76, 94, 3, ground) +
      small,
  );
};

const bows = bow(-112, -14, '#F4745F') + bow(112, -14, '#F4745F');

/**
 * The two capes have the same size, and the swing moves only their hem, so they can be exchanged
 * without the collar jumping.
 */
export default {
  chair,
  cape: cape(0),
  'cape-swing': cape(26),
  head: head(eye(-28) + eye(28)),
  wow: head(wide(-28) + wide(28), `<ellipse cx="0" cy="72" rx="9" ry="10" fill="#2F2430"/>`),
  glad: head(glad(-28) + glad(28)),
  plain: heap(
    [
      [0, -44, 36],
      [-38, -34, 32],
      [38, -34, 32],
    ],
    '-120 -110 240 160',
  ),
  'hair-heart': heap(heart, '-140 -230 280 280', '', [pink]),
  'hair-tower': heap(
    tower,
    '-120 -240 240 290',
    path('M-12 -208Q0 -246 12 -208Z', '#F4745F') + circle(0, -212, 13, '#F4745F') + circle(-4, -216, 4, '#fff'),
    [lemon, mint, sky],
  ),
  'hair-plaits': heap(plaits, '-180 -110 360 280', bows, [lemon]),
  ball: cutOut(380, 360, wool(ball), '-190 -180 380 360', 7),
  eyes: svg(140, 60, eye(-34) + eye(34), '-70 -30 140 60'),
  dryer,
  flash: svg(
    460,
    460,
    path(
      Array.from({ length: 24 }, (_, i) => {
        // Even points lie at 226 and odd ones at 110, 15 degrees apart, which makes a star with 12
        // rays. Point 1 becomes 'L106.3 28.5'. The white circle of 104 stays just inside the inner
        // points.
        const [r, a] = [i % 2 ? 110 : 226, (i * Math.PI) / 12];
        return `${i ? 'L' : 'M'}${round(Math.cos(a) * r)} ${round(Math.sin(a) * r)}`;
      }).join('') + 'Z',
      '#FFF6D6',
    ) + circle(0, 0, 104, '#fff'),
    '-230 -230 460 460',
  ),
  'photo-heart': photo(heart, '#DDF0FB', [pink]),
  'photo-tower': photo(tower, '#FFD9DF', [lemon, mint, sky]),
  'photo-plaits': photo(plaits, '#DDF0C8', [lemon], bows),
  wind: svg(150, 90, line('M10 20H100Q130 20 126 40M10 46H74M10 72H112Q140 72 134 54', '#fff', 9)),
} satisfies Record<string, string>;
