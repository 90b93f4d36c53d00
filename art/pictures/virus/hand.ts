// The dirty hand, and the things that clean it.
import { circle, group, line, path, rect, roundedPolygon, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

type Point = readonly [number, number];
const { ink } = tokens.color;

/** Each finger's tip, its base and half its width. */
const fingers: readonly (readonly [tip: Point, root: Point, half: number])[] = [
  [[262, 880], [720, 1080], 88],
  [[604, 680], [780, 960], 82],
  [[956, 626], [950, 930], 84],
  [[1306, 668], [1120, 950], 82],
  [[1646, 812], [1270, 1020], 76],
];

/** Returns one outline around all fingers, rounded between them. */
function outline(): string {
  // Turns each finger into a strip: `u` is the direction from the base to the tip with length 1,
  // and the four corners lie half a width to either side. The tip and base must differ, or the
  // division by `length` fails.
  const edges = fingers.map(([tip, root, half]) => {
    const length = Math.hypot(tip[0] - root[0], tip[1] - root[1]);
    const u: Point = [(tip[0] - root[0]) / length, (tip[1] - root[1]) / length];
    // Moves a point sideways by `side` and along the finger by `on`, both in half widths. For a
    // finger that points straight up, side 1 is on the left.
    const at = (from: Point, side: number, on: number): Point => [
      from[0] + u[1] * half * side + u[0] * half * on,
      from[1] - u[0] * half * side + u[1] * half * on,
    ];
    // The corners at the tip lie half a width beyond it. Rounded with the same radius, they form a
    // half circle around the tip. For the first finger, `tipLeft` is about (146, 925).
    return { u, half, left: at(root, 1, 0), right: at(root, -1, 0), tipLeft: at(tip, 1, 1), tipRight: at(tip, -1, 1) };
  });
  // Returns the point where the line through `p` along `u` crosses the line through `q` along `v`.
  // Neighbouring fingers must not be parallel, because the divisor would be 0. A negative `t` is
  // fine: the second and third fingers meet below their bases, at about (866, 942).
  const meet = (p: Point, u: Point, q: Point, v: Point): Point => {
    const t = ((q[0] - p[0]) * v[1] - (q[1] - p[1]) * v[0]) / (u[0] * v[1] - u[1] * v[0]);
    return [p[0] + u[0] * t, p[1] + u[1] * t];
  };
  // The outline starts and ends at the wrist at y = 1180, which is 100 below the visible part, so
  // the wrist's lower edge never shows.
  const points: Point[] = [[610, 1180]];
  // Holds one radius for each point, in the same order. Whoever adds a point must add a radius
  // too, or all later corners get the wrong one.
  const radius = [10];
  edges.forEach((edge, i) => {
    points.push(edge.tipLeft, edge.tipRight);
    radius.push(edge.half, edge.half);
    const next = edges[i + 1];
    // The last finger has no neighbour, so its right side runs directly to the wrist.
    if (!next) return;
    points.push(meet(edge.right, edge.u, next.left, next.u));
    radius.push(84);
  });
  return roundedPolygon([...points, [1330, 1180]], [...radius, 10]);
}

/**
 * The centres lie near the lower edge of the picture at 1080, so little more than the upper halves
 * show. The row is wider than the wrist and hides where the hand is cut off.
 */
const foam = [
  [500, 1104, 54],
  [600, 1092, 62],
  [700, 1076, 66],
  [806, 1092, 70],
  [910, 1080, 58],
  [1010, 1094, 70],
  [1116, 1078, 64],
  [1216, 1090, 72],
  [1320, 1084, 62],
  [1420, 1104, 56],
] as const;

const shape = outline();
/**
 * Half of the stroke lies outside the outline, so the rim around the hand is 15 wide.
 */
const thick = (color: string) => `stroke="${color}" stroke-width="30" stroke-linejoin="round"`;

/** Returns spots of different sizes. */
const blobs = (color: string, places: readonly (readonly [number, number, number])[]) =>
  places.map(([x, y, r]) => `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.6}" fill="${color}"/>`).join('');

/**
 * The hand keeps the coordinates of the stage, and its view box only selects a part. Its outline
 * begins at about x = 174, or 159 with the rim, so there is little room before 130. If a fingertip
 * moves further out, the view box must grow.
 */
export default {
  /** The hand. It fills the middle of the stage, from (130, 500). */
  hand: svg(
    1660,
    580,
    path(shape, '#5FAFD0', `${thick('#5FAFD0')} transform="translate(0 12)" opacity=".6"`) +
      path(shape, '#fff', thick('#fff')) +
      path(shape, '#FFD0A6') +
      line('M740 1010Q880 930 1010 980M1180 1030Q1090 950 980 990', '#F0B182', 9) +
      foam.map(([x, y, r]) => circle(x, y, r, '#CFE5F5')).join('') +
      foam.map(([x, y, r]) => circle(x, y + 8, r, '#fff')).join(''),
    '130 500 1660 580',
  ),
  dirt: svg(
    150,
    90,
    blobs('#B98A5C', [
      [70, 44, 46],
      [112, 62, 22],
      [30, 64, 18],
    ]) +
      blobs('#A3754A', [
        [62, 38, 20],
        [112, 60, 9],
      ]),
  ),
  spray: svg(
    190,
    250,
    group(
      ((body: (color: string, thick: number) => string) =>
        `<g transform="translate(0 6)" opacity=".2">${body(ink, 20)}</g>${body('#fff', 20)}`)(
        (color, wide) =>
          `<path d="M50 92H140V228H50ZM72 50H118V92H72ZM24 18H140V52H24Z" fill="${color}" stroke="${color}" stroke-width="${wide}" stroke-linejoin="round"/>`,
      ) +
        rect(46, 90, 98, 140, 24, '#2270B5') +
        rect(46, 90, 98, 132, 24, '#6DBBF2') +
        rect(74, 50, 42, 46, 8, '#CBE6FB') +
        path(
          'M24 22Q24 16 30 16H134Q142 16 142 26V44Q142 52 134 52H64Q60 74 44 80L34 74Q46 62 44 46H30Q24 46 24 40Z',
          '#F4523F',
        ) +
        rect(62, 128, 66, 62, 14, '#fff') +
        path('M95 138Q113 160 113 170A18 16 0 0 1 77 170Q77 160 95 138Z', '#6DBBF2'),
    ),
  ),
  puff: svg(
    110,
    110,
    circle(40, 62, 30, '#fff') +
      circle(68, 44, 26, '#fff') +
      circle(76, 74, 24, '#F0FAFF') +
      circle(44, 38, 20, '#F0FAFF'),
  ),
  /** A bubble around a germ that floats away. */
  bubble: svg(
    340,
    340,
    `<circle cx="170" cy="170" r="160" fill="#E8F8FF" opacity=".42"/><circle cx="170" cy="170" r="160" fill="none" stroke="#fff" stroke-width="9"/>` +
      line('M62 128Q84 72 140 54', '#fff', 18) +
      circle(54, 160, 9, '#fff'),
  ),
  sunglasses: svg(240, 240, stickerBody('sunglasses', { rim: 1.2, shadow: false }), '-1 -1 34 34'),
  /** The clean hand, for the card after the scene. */
  'clean-hand': svg(
    500,
    500,
    stickerBody('hand-with-fingers-splayed', { rim: 1.2 }) +
      [
        [4, 8, 2.4],
        [28.5, 12, 3],
        [25, 29, 2],
      ]
        .map(
          ([x, y, r]) =>
            `<path d="M${x} ${y! - r!}Q${x} ${y} ${x! + r!} ${y}Q${x} ${y} ${x} ${y! + r!}Q${x} ${y} ${x! - r!} ${y}Q${x} ${y} ${x} ${y! - r!}Z" fill="#fff" stroke="#fff" stroke-width="0.8" stroke-linejoin="round"/>`,
        )
        .join(''),
    '-2.5 -2.5 37 37',
  ),
  soap: svg(150, 150, stickerBody('soap', { rim: 1.8 }), '-3 -3 38 38'),
};
