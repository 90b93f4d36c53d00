/*
 * Draws a house as separate layers, so that the roof can be lifted off the room, together with a
 * chimney, a bush, a snail and the poses of a person. The windows of the wall are placed from
 * `houseWindows`, the list that belongs to the game, so picture and game agree on where they are.
 * `frame` is shared by these windows and by `peek`, which makes the person in a window fit over
 * the wall.
 */
import { circle, group, line, path, rect, sticker, stickerBody, svg } from '../../draw';
import { houseWindows } from '../../games/people';
import { sprite, spriteBody } from '../../figures/sprite';

/**
 * The body is drawn in the pixels of the picture, so `rim` is in pixels too. Leave room for it at
 * the borders.
 */
const cut = (width: number, height: number, body: string, rim = 8) =>
  svg(width, height, stickerBody(`<g>${body}</g>`, { rim, shadow: false }));

/**
 * `r` is the radius of the pane, and the wood reaches 8 beyond it. These are full discs, not
 * rings, so the pane has to be drawn afterwards. The darker disc, 5 lower, gives the frame its
 * thickness.
 */
const frame = (x: number, y: number, r = 42) => circle(x, y + 5, r + 8, '#B4763A') + circle(x, y, r + 8, '#C98A4B');
/**
 * The bars reach 40 from the middle, just short of the pane's radius of 42. `peek` has its window
 * at (62, 58), so it covers a window at (x, y) when its corner lies at (x - 62, y - 58).
 */
const glass = ([x, y]: readonly [number, number]) =>
  frame(x, y) + circle(x, y, 42, '#FFE28F') + line(`M${x} ${y - 40}V${y + 40}M${x - 40} ${y}H${x + 40}`, '#C98A4B', 7);

/** The wall of the house. Its upper edge is the front edge of the opening below the roof. */
const wall = cut(
  700,
  560,
  path('M30 60Q350 110 670 60Q640 300 672 520Q350 566 28 520Q60 300 30 60Z', '#E3C79A') +
    path('M30 50Q350 100 670 50Q640 290 672 508Q350 552 28 508Q60 290 30 50Z', '#FFF3DC') +
    path('M30 50Q350 100 670 50L668 76Q350 126 32 76Z', '#F3DDB4') +
    houseWindows.map(glass).join('') +
    path('M272 538V382Q274 300 350 298Q426 300 428 382V538Q350 547 272 538Z', '#9A6230') +
    path('M287 538V386Q288 316 350 314Q412 316 413 386V538Q350 545 287 538Z', '#4B2E3F') +
    path('M287 502Q350 511 413 502V538Q350 545 287 538Z', '#FFC98A'),
);

/** The room inside, which is visible when the roof is lifted. */
const room = cut(
  700,
  180,
  path('M30 100Q34 20 350 16Q666 20 670 100Q660 150 350 156Q40 150 30 100Z', '#C98A4B') +
    path('M52 100Q58 38 350 34Q642 38 648 100Q640 140 350 144Q60 140 52 100Z', '#8A4F3A'),
);

/**
 * The tuple type lets the roof read four numbers from each entry without the `!` that the berries
 * of the bush need.
 */
const spots: readonly (readonly [x: number, y: number, rx: number, ry: number])[] = [
  [210, 190, 62, 52],
  [420, 96, 74, 46],
  [640, 176, 70, 56],
  [826, 258, 46, 42],
  [440, 262, 56, 40],
  [104, 290, 34, 30],
];
/**
 * Used twice for the roof: once in dark red, 10 lower, as the thickness of the edge, and then in
 * red on top.
 */
const cap = 'M24 330Q40 40 490 26Q940 40 956 330Q960 378 900 376Q490 462 80 376Q20 378 24 330Z';
const roof = cut(
  980,
  446,
  path(cap, '#A82417', 'transform="translate(0 10)"') +
    path(cap, '#F4523F') +
    path('M56 352Q490 432 924 352Q934 376 900 376Q490 462 80 376Q46 376 56 352Z', '#FFE3C2') +
    spots.map(([x, y, rx, ry]) => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="#FFF3DC"/>`).join(''),
);

/**
 * The two bricks are staggered: the first is at (42, 78), the second at (72, 118).
 */
const chimney = cut(
  150,
  190,
  rect(30, 40, 90, 140, 8, '#B4763A') +
    rect(18, 16, 114, 40, 14, '#9A6230') +
    rect(18, 12, 114, 36, 14, '#C98A4B') +
    [78, 118].map((y, i) => rect(i ? 72 : 42, y, 36, 18, 6, '#9A6230')).join(''),
);

/** A person in a round window. Only the part inside the window is drawn. */
const peek = svg(
  124,
  124,
  frame(62, 58) +
    '<clipPath id="pane"><circle cx="62" cy="58" r="42"/></clipPath>' +
    circle(62, 58, 42, '#6B4A7A') +
    `<g clip-path="url(#pane)">${group(spriteBody('cheer'), 8, 14, 0.41)}</g>`,
);

const bush = cut(
  330,
  250,
  path('M20 230Q4 150 70 140Q70 60 150 66Q196 10 246 70Q310 76 300 150Q330 180 310 230Z', '#2F7F4A') +
    path('M40 230Q40 176 92 178Q104 122 164 136Q214 96 244 148Q290 160 284 230Z', '#43A05C') +
    [
      [96, 120],
      [216, 100],
      [150, 190],
      [250, 190],
      [70, 200],
    ]
      .map(([x, y]) => circle(x!, y!, 11, '#F4523F'))
      .join(''),
);

export default {
  bush,
  wall,
  room,
  roof,
  chimney,
  peek,
  snail: sticker('snail', { size: 130 }),
  stand: sprite('stand', 170),
  walk: sprite('walk', 170),
  step: sprite('step', 170),
  cheer: sprite('cheer', 170),
  puzzled: sprite('puzzled', 170),
};
