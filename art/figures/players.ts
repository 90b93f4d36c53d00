// Contest players, flags and seats in the colours of the teams.
import { bead, circle, group, line, path, rect, roundedPolygon, svg } from '../draw';
import { teams, type TeamLook } from '../games/contest';
import { tokens } from '../tokens';

const { color } = tokens;

interface Stroke {
  d: string;
  fill: string;
  /** Width of the line. Without it, this is a filled shape. */
  width?: number;
}

/** Arms, hands and legs in each pose. The lower edge of the body is 34 pixels above the ground. */
const poses = {
  stand: {
    arms: ['M-44 -70Q-66 -58 -64 -38', 'M44 -70Q66 -58 64 -38'],
    hands: [
      [-64, -36],
      [64, -36],
    ],
  },
  cheer: {
    arms: ['M-44 -72Q-72 -84 -74 -118', 'M44 -72Q72 -84 74 -118'],
    hands: [
      [-74, -122],
      [74, -122],
    ],
  },
  wave: {
    arms: ['M-44 -70Q-66 -58 -62 -38', 'M42 -74Q70 -86 78 -117'],
    hands: [
      [-62, -36],
      [78, -121],
    ],
  },
  /**
   * Running: two strides with the baton in the swinging hand, and between them the moment when one foot passes the
   * other.
   */
  'run-1': {
    arms: ['M-44 -70Q-66 -60 -66 -42', 'M42 -72Q62 -60 80 -74'],
    hands: [
      [-66, -40],
      [82, -76],
    ],
    legs: ['M-18 -38L-36 -18L-64 -22', 'M18 -38L46 -32L42 -8H56'],
  },
  'run-2': {
    arms: ['M-44 -70Q-62 -54 -52 -42', 'M42 -72Q60 -56 70 -58'],
    hands: [
      [-52, -40],
      [72, -58],
    ],
    legs: ['M-10 -38L-22 -20L-38 -34', 'M6 -38L10 -8H24'],
  },
  'run-3': {
    arms: ['M-44 -70Q-70 -66 -78 -50', 'M42 -72Q56 -52 60 -46'],
    hands: [
      [-80, -48],
      [62, -44],
    ],
    legs: ['M-18 -38L-30 -14L-58 -14', 'M18 -38L50 -36L50 -12H64'],
  },
  /** Reaches back to take the baton. */
  take: {
    arms: ['M-44 -72Q-66 -76 -82 -70', 'M44 -70Q62 -60 62 -44'],
    hands: [
      [-86, -69],
      [62, -42],
    ],
    legs: ['M-20 -36L-32 -8H-18', 'M20 -36L34 -24L30 -8H44'],
  },
} as const;
export type Pose = keyof typeof poses;
interface Posture {
  arms: readonly string[];
  hands: readonly (readonly [number, number])[];
  legs?: readonly string[];
}
const standing = ['M-20 -36V-8H-34', 'M20 -36V-8H34'];

/** An abacus rod with two beads, used as a baton. */
const baton = ([x, y]: readonly [number, number]) =>
  group(
    line('M-22 0H26', '#fff', 17) +
      line('M-20 0H24', color.woodEdge, 8) +
      [-8, 10]
        .map((at) => path(`M${at - 8} 0L${at - 4} -9H${at + 4}L${at + 8} 0L${at + 4} 9H${at - 4}Z`, color.gold))
        .join(''),
    x,
    y,
    1,
    -28,
  );

const strokes = (all: readonly Stroke[], rim = 0, fill?: string) =>
  all
    .map(({ d, fill: own, width }) =>
      width
        ? line(d, fill ?? own, width + 2 * rim)
        : path(d, fill ?? own, rim ? `stroke="${fill ?? own}" stroke-width="${2 * rim}" stroke-linejoin="round"` : ''),
    )
    .join('');

const dot = ([x, y]: readonly [number, number], r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;

/** Returns the bead that forms a player's body. Its upper edge is 98 pixels above the ground. */
export const torso = (height: number) => {
  const [w, y, t] = [104, -98, 0.2 * 104];
  const points = [
    [-w / 2, y + height * 0.46],
    [-w / 2 + t, y],
    [w / 2 - t, y],
    [w / 2, y + height * 0.46],
    [w / 2 - t, y + height],
    [-w / 2 + t, y + height],
  ] as const;
  return roundedPolygon(
    points,
    [0.16, 0.24, 0.24, 0.16, 0.24, 0.24].map((part) => part * height),
  );
};

/**
 * Returns a player's body and limbs, 190 x 150 pixels. The head is a separate picture with its middle at (95, 5).
 * `size` enlarges the drawing, and `side` adds space on both sides for outstretched hands.
 */
export function playerBody({ face, shade, edge }: TeamLook, pose: Pose, size = 1, side = 0): string {
  const { arms, hands, legs = standing } = poses[pose] as Posture;
  const all: Stroke[] = [
    ...legs.map((d) => ({ d, fill: color.ink, width: 14 })),
    ...arms.map((d) => ({ d, fill: color.ink, width: 11 })),
    ...hands.map((hand) => ({ d: dot(hand, 10), fill: color.gold })),
    { d: torso(66), fill: edge },
  ];
  return svg(
    (190 + 2 * side) * size,
    150 * size,
    group(
      `<g transform="translate(0 6)" opacity=".2">${strokes(all, 7, color.ink)}</g>${strokes(all, 7, '#fff')}${strokes(all)}` +
        path(torso(60), face) +
        path('M-46 -68H46L33 -42Q30 -38 24 -38H-24Q-30 -38 -33 -42Z', shade) +
        (pose.startsWith('run') ? baton(hands[1]!) : ''),
      95,
      138,
    ),
    `${-side} 0 ${190 + 2 * side} 150`,
  );
}

/** Each team's flag has its own shape, so that teams can be distinguished without colours. */
const cloths = {
  blue: 'M10 6H32L46 17L32 28H10Z',
  red: 'M10 6H33A11 11 0 0 1 33 28H10Z',
  green: 'M10 6H46L39 17L46 28H10Z',
  purple: 'M10 6H44V28H10Z',
} as const;

export const flag = (team: keyof typeof cloths, size = 48): string =>
  svg(size, size, line('M8 5V45', color.woodEdge, 5) + path(cloths[team], teams[team].face), '0 0 48 48');

/** Returns the plate with a player's name, which is drawn in front of the body. */
export const seat = (edge: string, border = ''): string =>
  svg(
    206,
    102,
    rect(0, 8, 206, 94, 30, edge) +
      rect(0, 0, 206, 94, 30, border || '#fff') +
      (border ? rect(7, 7, 192, 80, 24, '#fff') : ''),
  );

/** Returns an empty seat, with outlines for a head and a name plate. */
export const freeSeat = (fill: string): string =>
  svg(
    206,
    224,
    `<g fill="#fff" fill-opacity=".6" stroke="${fill}" stroke-width="6" stroke-opacity=".6">` +
      '<circle cx="103" cy="62" r="54" stroke-dasharray="15 12"/>' +
      '<rect x="3" y="127" width="200" height="92" rx="30" stroke-dasharray="16 13"/></g>',
  );

/** Covers the head of a player whose phone isn't connected. */
export const away = (): string =>
  svg(
    100,
    100,
    `<g opacity=".8">${circle(50, 50, 50, color.ink)}</g>` + [26, 50, 74].map((x) => circle(x, 50, 8, '#fff')).join(''),
  );

/** Returns the round background of a head picture, with a white rim. */
export const disc = (fill: string): string => svg(100, 100, circle(50, 50, 50, '#fff') + circle(50, 50, 45, fill));

/** Returns one step of the winners' podium. */
export const stair = (style: 'white' | 'gold'): string => svg(118, 56, bead(118, 56, style, { light: false }));
