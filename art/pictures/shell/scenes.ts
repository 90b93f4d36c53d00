/*
 * Builds the wide SVG backgrounds and a strip of tape as finished strings when the module loads.
 * Parts are joined in painting order, with clouds first, then the hills from far to near, then the
 * road and the plants, so later parts cover earlier ones. The scenes share the same three ridges
 * and differ in how far these are pushed down.
 */
import { cloud, land, place, plain } from '../../draw';

type Point = readonly [x: number, y: number];

/**
 * Returns a landscape. It is 2400 pixels wide for the widest phones, and positions are counted from the middle 1920
 * pixels.
 */
const scene = (content: string, width = 2400) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="1080" viewBox="${(1920 - width) / 2} 0 ${width} 1080">${content}</svg>`;

/**
 * The order of the layers is the painting order, so the farthest one has to come first.
 */
const hills = (layers: readonly (readonly [points: readonly Point[], fill: string, edge: string])[]) =>
  layers.map(([points, fill, edge]) => land(points, fill, edge)).join('');
const plants = (all: readonly (readonly [name: string, x: number, y: number, size: number])[]) =>
  all.map(([name, x, y, size]) => place(plain(name), x, y, size)).join('');
/**
 * The clouds at x -160 and 1980 start in the side strips outside 0 to 1920.
 */
const clouds = cloud(560, 110) + cloud(1290, 60, 0.9) + cloud(860, 30, 0.7) + cloud(-160, 190, 0.8) + cloud(1980, 180);

const path = 'M760 1090C820 960 640 900 720 800S1010 760 1060 700S1500 700 1590 590';
/**
 * The same curve is stroked twice, and the narrower stroke on top leaves (96 - 80) / 2 = 8 pixels
 * of the darker colour on each side. It starts at y 1090, below the picture's height of 1080, so
 * the road runs off the bottom edge.
 */
const road = [
  ['#E2C489', 96],
  ['#F8E6BC', 80],
]
  .map(
    ([colour, width]) =>
      `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"/>`,
  )
  .join('');

const shift = (points: readonly Point[], by: number) => points.map(([x, y]): Point => [x, y + by]);
/**
 * The ridges run from x -240 to 2160, exactly the visible range of a scene 2400 wide, because
 * (1920 - 2400) / 2 = -240. A wider scene needs longer ridges.
 */
const far: Point[] = [
  [-240, 400],
  [0, 480],
  [260, 400],
  [560, 490],
  [900, 380],
  [1260, 480],
  [1600, 390],
  [1920, 460],
  [2160, 400],
];
const middle: Point[] = [
  [-240, 560],
  [0, 590],
  [340, 540],
  [720, 610],
  [1100, 550],
  [1500, 620],
  [1920, 560],
  [2160, 600],
];
const near: Point[] = [
  [-240, 790],
  [0, 750],
  [400, 700],
  [860, 770],
  [1320, 710],
  [1920, 760],
  [2160, 730],
];

/**
 * A larger value lowers all three ridges equally and leaves more sky. The road has fixed
 * coordinates and doesn't move along, which is why it is combined with the default of 0.
 */
const meadow = (by = 0) =>
  hills([
    [shift(far, by), '#CDE9C2', '#E6F6DF'],
    [shift(middle, by), '#AEDB90', '#CBEBB3'],
    [shift(near, by), '#8CCB68', '#ACDE8B'],
  ]);

export default {
  home: scene(
    clouds +
      meadow() +
      road +
      plants([
        ['evergreen-tree', 20, 420, 150],
        ['evergreen-tree', 120, 450, 120],
        ['deciduous-tree', 880, 410, 130],
        ['deciduous-tree', 1790, 470, 150],
        ['deciduous-tree', -170, 480, 170],
        ['evergreen-tree', 1990, 500, 140],
        ['tulip', 1010, 900, 70],
        ['sunflower', 1420, 950, 84],
        ['tulip', 560, 560, 60],
        ['tulip', 1840, 960, 64],
        ['sunflower', -150, 880, 90],
        ['tulip', 2010, 820, 70],
      ]),
  ),
  login: scene(
    cloud(240, 70, 1.2) +
      cloud(900, 40, 0.9) +
      cloud(1890, 150, 1.1) +
      cloud(-190, 210, 0.8) +
      meadow(180) +
      plants([
        ['deciduous-tree', -200, 620, 190],
        ['evergreen-tree', -60, 660, 150],
        ['evergreen-tree', 1950, 690, 170],
        ['tulip', 1060, 990, 64],
        ['sunflower', 1890, 930, 84],
      ]),
  ),
  /** Background of screens without content, for example while loading, after an error or with an empty list. */
  meadow: scene(clouds + meadow(200)),
  tape: `<svg xmlns="http://www.w3.org/2000/svg" width="220" height="52" viewBox="0 0 220 52"><path d="M4 0L217 0L220 9L215 17L220 26L215 35L220 44L216 52L3 52L0 43L5 35L0 26L5 17L0 9Z" fill="#FFD97A" opacity=".88"/><path d="M14 16H206M14 36H206" stroke="#fff" stroke-width="5" opacity=".45" stroke-dasharray="14 12"/></svg>`,
};
