/*
 * Draws a town at night, the panda on its roof, the lit windows and the fireworks above. The town
 * is assembled from a table of houses with dark windows, and `warm` makes lit windows of the same
 * size that can cover them. A firework starts as a figure, a function that gives a point for each
 * part of the way around. `spread` picks evenly spaced points on it, and `burst` turns these into
 * colored sparks with smaller copies inside.
 */
import { circle, cutOut, group, line, path, picture, rect, star, svg } from '../../draw';
import { friend } from '../../figures/bodies';
import { lighter } from '../../draw/landscape';

const GLASS = '#14304F';
/**
 * Three short strokes hint at a few bricks. Their color is derived from the wall, so they stay
 * faint on any house.
 */
const brick = (x: number, y: number, color: string) =>
  line(`M${x} ${y}h22M${x + 34} ${y}h14M${x + 10} ${y + 14}h26`, lighter(color, 0.14), 5);

/**
 * Lengths are in pixels of the town picture, where y grows downwards.
 */
interface House {
  x: number;
  width: number;
  /** Upper edge of the wall. */
  top: number;
  /**
   * Height of the ridge. It must be smaller than `top`, or the roof would point down.
   */
  peak: number;
  wall: string;
  roof: string;
  /**
   * Distance from the left edge of the house, not a position in the town. Without it, or with 0,
   * no chimney is drawn.
   */
  chimney?: number;
  /**
   * Unlike the chimney, these are positions in the whole town. When a house is moved, its windows
   * have to be moved too.
   */
  windows: readonly (readonly [number, number])[];
}

/** The houses of the town, with the middles of their windows. */
const houses: readonly House[] = [
  {
    x: 10,
    width: 196,
    top: 172,
    peak: 92,
    wall: '#2F5582',
    roof: '#7C5CC0',
    chimney: 44,
    windows: [
      [64, 232],
      [152, 232],
    ],
  },
  {
    x: 214,
    width: 206,
    top: 152,
    peak: 58,
    wall: '#4B4489',
    roof: '#B5566B',
    chimney: 150,
    windows: [
      [270, 214],
      [364, 214],
    ],
  },
  {
    x: 940,
    width: 206,
    top: 160,
    peak: 70,
    wall: '#2C6078',
    roof: '#C8743F',
    chimney: 40,
    windows: [
      [996, 222],
      [1090, 222],
    ],
  },
  {
    x: 1154,
    width: 196,
    top: 176,
    peak: 100,
    wall: '#46508F',
    roof: '#5B7FD6',
    chimney: 130,
    windows: [
      [1208, 236],
      [1296, 236],
    ],
  },
];
const terrace = [
  [520, 214],
  [628, 214],
  [732, 214],
  [840, 214],
] as const;

/**
 * `x` and `y` are the point where the bars cross. The frame is 68 by 74 and starts at `x - 34`, `y
 * - 36`, so a picture from `warm` placed there covers the pane exactly.
 */
const pane = (x: number, y: number, glass: string, frame: string) =>
  rect(x - 34, y - 36, 68, 74, 8, frame) +
  rect(x - 27, y - 30, 54, 60, 4, glass) +
  rect(x - 2.5, y - 30, 5, 60, 0, frame) +
  rect(x - 27, y - 3, 54, 5, 0, frame);

/**
 * The chimney comes first so that the roof hides its foot. The wall is 200 high whatever the
 * house, which reaches below the town's 330 pixels, and the rest is cut off.
 */
const house = ({ x, width, top, peak, wall, roof, chimney, windows }: House) => {
  // The ridge sits above the middle, and the roof juts out by 14 on both sides. The first house
  // has its middle at 108 and a roof from -4 to 220. The roof is drawn twice, the second time
  // lower, which leaves a light rim on the slopes.
  const middle = x + width / 2;
  return (
    (chimney
      ? rect(x + chimney, peak + 6, 30, 70, 4, '#7A4A5C') + rect(x + chimney - 5, peak, 40, 14, 4, '#9A6375')
      : '') +
    rect(x, top, width, 200, 0, wall) +
    brick(x + 14, top + 116, wall) +
    brick(x + width - 70, top + 34, wall) +
    path(`M${x - 14} ${top + 10}L${middle} ${peak}L${x + width + 14} ${top + 10}Z`, lighter(roof, 0.3)) +
    path(`M${x - 14} ${top + 18}L${middle} ${peak + 10}L${x + width + 14} ${top + 18}Z`, roof) +
    windows.map(([at, y]) => pane(at, y, GLASS, lighter(wall, 0.22))).join('')
  );
};

/** Roofs in a row. The flat one in the middle belongs to the panda. */
const town = svg(
  1360,
  330,
  houses.map(house).join('') +
    rect(428, 120, 504, 220, 0, '#37476F') +
    brick(450, 280, '#37476F') +
    brick(850, 150, '#37476F') +
    brick(660, 300, '#37476F') +
    terrace.map(([x, y]) => pane(x, y, GLASS, '#5C6F9E')).join('') +
    rect(412, 100, 536, 34, 10, '#8FA3CF') +
    rect(412, 110, 536, 26, 8, '#6579AB'),
);

/**
 * `more` lies between the glass and the bars, so a guest appears to stand behind the window. The
 * measures repeat those of `pane`, counted from the corner of the frame; both must be changed
 * together.
 */
const warm = (more: string) =>
  svg(
    68,
    74,
    rect(0, 0, 68, 74, 8, '#F0A93A') +
      rect(7, 6, 54, 60, 4, '#FFE28A') +
      more +
      rect(31.5, 6, 5, 60, 0, '#F0A93A') +
      rect(7, 33, 54, 5, 0, '#F0A93A'),
  );
/** A resident of a house, seen as a dark shape in front of the light. */
const guest = (name: string, size = 40) =>
  group(picture(name).replace(/fill="(?!none)[^"]*"/g, 'fill="#7A4A2E"'), 34 - size / 2, 66 - size, size / 32);

/**
 * The stick comes first, so the body covers its upper part. The darker shapes repeat the right
 * half of body and tip as shade.
 */
const rocket = cutOut(
  130,
  250,
  line('M64 130V236', '#C98A4B', 10) +
    path('M30 66H98V150L112 172H16L30 150Z', '#F4523F') +
    path('M64 66H98V150L112 172H64Z', '#CF3A2A') +
    rect(30, 84, 68, 12, 0, '#FFC533') +
    rect(30, 132, 68, 12, 0, '#FFC533') +
    path('M22 70L64 10L106 70Q64 82 22 70Z', '#5B7FD6') +
    path('M64 10L106 70Q86 76 64 76Z', '#3E5FB4'),
);

/**
 * The hoops are drawn over the staves, and the water comes last, on top of the opening.
 */
const barrel = cutOut(
  170,
  170,
  path('M22 26Q6 86 22 146Q85 162 148 146Q164 86 148 26Z', '#B87B45') +
    line('M58 32Q50 88 58 150M112 32Q120 88 112 150', '#8F5A2E', 5) +
    path('M15 56Q85 70 155 56V74Q85 88 15 74Z', '#6C7FA6') +
    path('M15 108Q85 122 155 108V126Q85 140 15 126Z', '#6C7FA6') +
    '<ellipse cx="85" cy="26" rx="63" ry="17" fill="#8F5A2E"/><ellipse cx="85" cy="27" rx="52" ry="11" fill="#8FD3EE"/>',
);

const scarf =
  path('M5.4 26Q16 33 26.6 26L27.4 30.4Q16 37 4.6 30.4Z', '#F4523F') + path('M20 31L26 41L20.4 43L16.6 33Z', '#CF3A2A');
/**
 * Laid over the panda icon, so it uses the icon's 32 units. The pale dot has to follow the large
 * patch it lies on.
 */
const soot =
  '<ellipse cx="16" cy="20" rx="6.4" ry="4.6" fill="#3A3346"/>' +
  circle(7.6, 22, 1.6, '#3A3346') +
  circle(24.6, 14, 1.8, '#3A3346') +
  circle(11, 8.4, 1.3, '#3A3346') +
  circle(14.2, 18.8, 0.9, '#8A7FA0') +
  path('M13 25Q16 23.4 19 25', 'none', 'stroke="#3A3346" stroke-width="1" stroke-linecap="round"');

/**
 * Plain patches come first, and the new eyes and mouth are drawn on them. In another order the
 * patches would hide the new face.
 */
const joy =
  circle(12, 16.4, 1.9, '#635994') +
  circle(20, 16.4, 1.9, '#635994') +
  line('M9.8 17.4Q12 14 14.2 17.4M17.8 17.4Q20 14 22.2 17.4', '#fff', 1.1) +
  rect(11, 21.8, 10, 4, 2, '#f4f4f4') +
  path('M12 22Q16 23.4 20 22Q19.6 27.4 16 27.4T12 22Z', '#8C2F3A') +
  path('M13.4 25.4Q16 23.6 18.6 25.4Q17.8 27.4 16 27.4T13.4 25.4Z', '#FF8F9B') +
  circle(7, 21.6, 1.5, '#F9B7B0') +
  circle(25, 21.6, 1.5, '#F9B7B0');

/**
 * One decimal is enough for positions in pixels and keeps the SVG text short.
 */
const round = (n: number) => Math.round(n * 10) / 10;
/**
 * `t` runs from 0 to 1 once around a closed figure. The points lie about within 1 of the middle,
 * with y downwards; `burst` relies on this to stay inside its image.
 */
type Figure = (t: number) => readonly [number, number];
/** Returns points at equal distances along a figure. */
function spread(at: Figure, count: number): (readonly [number, number])[] {
  // 721 samples make 720 steps and include both ends. Equal steps of `t` aren't equal distances on
  // a heart or a star, which is why the way is measured first.
  const fine = Array.from({ length: 721 }, (_, i) => at(i / 720));
  // `way[i]` is the length from the start to sample `i`, so it never decreases and the last entry
  // is the whole length.
  const way = [0];
  for (let i = 1; i < fine.length; i++)
    way.push(way[i - 1]! + Math.hypot(fine[i]![0] - fine[i - 1]![0], fine[i]![1] - fine[i - 1]![1]));
  // Takes the first sample that reaches the wanted distance. `i` stays below `count`, so the end
  // point, which equals the start on a closed figure, is never used twice. With 18 points on the
  // ring this is about every 40th sample.
  return Array.from({ length: count }, (_, i) => fine[way.findIndex((far) => far >= (way.at(-1)! * i) / count)]!);
}
/** Returns sparks along a figure, with smaller copies inside. */
const burst = (
  count: number,
  at: Figure,
  colors: readonly [string, string],
  inside: readonly number[] = [0.7, 0.42],
) => {
  const sparks = spread(at, count)
    .map((place, i) => {
      // The figure is scaled to 186. With a spark radius of 12 the ring reaches 198, which fits
      // within the 210 around the middle.
      const [x, y] = place.map((n) => n * 186) as [number, number];
      // The radius takes part in the choice of color. The outer 12 is even, while 9 and 7 are odd,
      // so the inner copies get the other color than their outer spark. Even radii inside would
      // undo this.
      const dot = (by: number, r: number) => circle(round(x * by), round(y * by), r, colors[(i + r) % 2]!);
      return dot(1, 12) + inside.map((by, k) => dot(by, 9 - 2 * k)).join('');
    })
    .join('');
  return svg(420, 420, sparks, '-210 -210 420 420');
};
/** Returns long tails that start from the middle. */
const tails = (count: number, colors: readonly [string, string]) =>
  Array.from({ length: count }, (_, i) =>
    group(line('M0 -84V-146', colors[i % 2]!, 10), 0, 0, 1, round((i * 360) / count)),
  ).join('');
const turn = (t: number) => t * 2 * Math.PI;
/**
 * Starts at the top and runs clockwise: 0 gives the point 0, -1 and a quarter gives 1, 0.
 */
const ring = (t: number) => [Math.sin(turn(t)), -Math.cos(turn(t))] as const;
/**
 * At 0 the curve is in the notch at about -0.37, and halfway it is at the lower tip at about 1.
 * Subtracting 0.06 moves the heart up a little to center it.
 */
const heart = (t: number) => {
  const a = turn(t);
  const high = 13 * Math.cos(a) - 5 * Math.cos(2 * a) - 2 * Math.cos(3 * a) - Math.cos(4 * a);
  return [Math.sin(a) ** 3, -high / 16 - 0.06] as const;
};
/**
 * The distance from the middle swings between 1 and 0.56 five times, which makes five petals with
 * one straight up.
 */
const flower = (t: number) => ring(t).map((n) => n * (0.78 + 0.22 * Math.cos(5 * turn(t)))) as [number, number];
const starry = (t: number) => {
  // Counts from 0 to 1 in each of the five points of the star.
  const part = (t * 5) % 1;
  // At 0 the distance is 1, a tip; at 0.5 it is 0.48, the notch between two tips.
  const far = 1 - 0.52 * (1 - Math.abs(2 * part - 1));
  return ring(t).map((n) => n * far) as [number, number];
};

/**
 * `round` gets its tails by replacing the closing tag, so they lie on top of the sparks. There are
 * 18 of both, 20 degrees apart, so each tail runs along the line of a spark; its colors are
 * swapped to contrast with the outer one.
 */
export default {
  town,
  rocket,
  barrel,
  panda: friend('panda', { size: 124, wears: scarf }),
  glad: friend('panda', { size: 124, wears: scarf, face: `<g>${picture('panda')}${joy}</g>` }),
  sooty: friend('panda', { size: 124, wears: scarf, face: `<g>${picture('panda')}${soot}</g>` }),
  lit: warm(''),
  'lit-cat': warm(guest('cat')),
  'lit-plant': warm(guest('potted-plant', 44)),
  'lit-child': warm(guest('bust-in-silhouette', 46)),
  round: burst(18, ring, ['#FFC533', '#FF8FA3'], [0.3]).replace('</svg>', `${tails(18, ['#FF8FA3', '#FFC533'])}</svg>`),
  heart: burst(26, heart, ['#FF5E7A', '#FFD0DA']),
  flower: burst(30, flower, ['#7FE0C3', '#FFF3BF']),
  star: burst(30, starry, ['#8FC7FF', '#FFE28A']),
  spark: svg(56, 56, group(star('#FFE28A'), 6, 6, 0.44)),
  steam: svg(
    170,
    120,
    [
      [44, 78, 34],
      [88, 50, 42],
      [128, 80, 32],
      [84, 88, 30],
    ]
      .map(([x, y, r]) => circle(x!, y!, r!, '#DCE6F5'))
      .join('') + circle(94, 46, 24, '#fff'),
  ),
} satisfies Record<string, string>;
