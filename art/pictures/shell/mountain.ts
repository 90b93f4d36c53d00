// The mountain of the level tests, and the clouds in which it disappears.
import { circle, cloud, group, land, path, rect, roundedPolygon, svg } from '../../draw';
import { lighter, palettes, plants } from '../../draw/landscape';

type Point = readonly [x: number, y: number];

const [sky, far, middle, near] = palettes.meadow;

/** `shell/screens/levels/Levels.vue` draws the road, which ends at the summit. */
const mountain = { width: 3000, height: 2600, summit: 300 };
const centre = mountain.width / 2;
/**
 * Turns distances from the centre into positions in the picture: -50 becomes 1450. Heights stay as
 * they are.
 */
const at = (points: readonly Point[]) => points.map(([x, y]): Point => [centre + x, y]);

/** Colour of the mountain's outline, because snow is nearly as light as the sky. */
const rim = '#BCD5EB';
/** Edges of the mountain, measured from its centre. */
const outline = at([
  [-1600, 2600],
  [-1600, 2060],
  [-1130, 1650],
  [-960, 1520],
  [-740, 1130],
  [-650, 1090],
  [-480, 790],
  [-400, 750],
  [-240, 500],
  [-175, 470],
  [-50, mountain.summit],
  [50, mountain.summit],
  [150, 440],
  [235, 480],
  [380, 700],
  [470, 770],
  [620, 1030],
  [740, 1110],
  [930, 1460],
  [1120, 1600],
  [1600, 2020],
  [1600, 2600],
]);
/**
 * Only the lower edge of the snow, from left to right. `slopes` closes the shape with the two
 * upper corners of the picture, right one first, so the order of the points must stay.
 */
const snowLine = at([
  [-1500, 1010],
  [-560, 1000],
  [-440, 900],
  [-330, 1030],
  [-190, 930],
  [-60, 1060],
  [80, 940],
  [210, 1050],
  [330, 920],
  [450, 1010],
  [560, 930],
  [1500, 960],
]);
/** The side of the mountain that is in the shade, from the summit down to the forest. */
const shade = at([
  [30, 280],
  [120, 520],
  [60, 640],
  [230, 900],
  [170, 1010],
  [400, 1330],
  [340, 1420],
  [520, 1700],
  [1500, 2000],
  [1500, 280],
]);
/**
 * Draws a distant peak with its tip at (x, y), where `x` counts from the centre. With -1010, 1060
 * and size 1.1 the tip is at (490, 1060) and the foot at 1060 + 990 = 2050. The outer corners of
 * the snow lie on the slopes, since 121 / 210 is nearly 520 / 900. The rounding of 26 doesn't grow
 * with the size.
 */
const ridge = (x: number, y: number, size: number): string => {
  const peak = (points: readonly Point[], fill: string) =>
    path(
      roundedPolygon(
        points.map(([px, py]): Point => [centre + x + px * size, y + py * size]),
        26,
      ),
      fill,
    );
  return (
    peak(
      [
        [0, 0],
        [520, 900],
        [-520, 900],
      ],
      '#C3DAEE',
    ) +
    peak(
      [
        [0, 0],
        [121, 210],
        [50, 170],
        [-10, 230],
        [-60, 175],
        [-121, 210],
      ],
      '#F4FAFF',
    )
  );
};
/** A flag whose pole stands at (x, y). */
const flag = (x: number, y: number, size = 1) =>
  group(
    rect(-7, -182, 14, 200, 7, '#C98A4B') +
      path('M7 -174H150L116 -132L150 -90H7Z', '#FFC533') +
      path('M7 -104H138L150 -90H7Z', '#F2A516'),
    x,
    y,
    size,
  );
/**
 * A strip of land whose points count from the centre; -1500 and 1500 are the edges of the picture.
 */
const sheet = (points: readonly Point[], fill: string) =>
  land(at(points), fill, lighter(fill), { bottom: mountain.height });
type Growing = readonly [name: string, x: number, y: number, size: number];
const grown = (all: readonly Growing[]) => plants(all.map(([name, x, y, size]) => ({ name, x: centre + x, y, size })));
/** Plants in gaps between the levels, behind the road, and larger ones at both sides. */
const [pine, tree] = ['evergreen-tree', 'deciduous-tree'];
/**
 * Drawn before the middle strip of land, which can hide their feet, and inside the clip, so
 * nothing of them shows beyond the mountain's outline.
 */
const high: readonly Growing[] = [
  [pine, 0, 1216, 104],
  [pine, -264, 1222, 88],
  [pine, -900, 1640, 150],
  [pine, 810, 1540, 130],
  [pine, 930, 1600, 160],
  [pine, 132, 1484, 112],
  [pine, -396, 1488, 120],
  [pine, -800, 1720, 190],
];
/**
 * Drawn after the clipped group has ended, so the outline doesn't cut these plants. The nearest
 * strip of land comes later and can cover them.
 */
const wooded: readonly Growing[] = [
  [pine, -132, 1752, 116],
  [pine, 396, 1750, 120],
  [pine, 1060, 1850, 190],
  [tree, 880, 1960, 200],
  [pine, -1080, 1960, 200],
  [pine, -920, 2040, 220],
  [tree, 132, 2020, 116],
  [pine, -396, 2020, 124],
  [tree, -1240, 2180, 240],
  [tree, 1200, 2170, 230],
];
const low: readonly Growing[] = [
  [tree, -132, 2290, 124],
  [tree, 396, 2286, 116],
  [tree, -850, 2420, 250],
  [tree, 980, 2440, 260],
  ['sunflower', 820, 2500, 110],
  ['tulip', -400, 2570, 80],
  ['mushroom', 30, 2560, 70],
  ['tulip', 640, 2550, 84],
  ['tulip', -1080, 2540, 90],
];

/**
 * Painted from back to front. The flag comes before the mountain because its pole reaches 18 units
 * below the summit and has to disappear in the rock. The outline is filled and stroked in the rim
 * colour, then rock and snow cover it inside the clip, which leaves 7 units of the stroke visible
 * outside. Clip and rim must therefore use the same points and the same rounding of 34. Snow lies
 * over the rock, the shade over both, and the strips of land follow with their plants in between.
 */
const slopes =
  `<clipPath id="m"><path d="${roundedPolygon(outline, 34)}"/></clipPath>` +
  cloud(centre - 900, 420, 1.5) +
  cloud(centre + 640, 330, 1.7) +
  cloud(centre - 560, 250, 0.9) +
  ridge(-1010, 1060, 1.1) +
  ridge(1060, 980, 1.2) +
  ridge(-1420, 1250, 1) +
  flag(centre, mountain.summit) +
  path(roundedPolygon(outline, 34), rim, `stroke="${rim}" stroke-width="14"`) +
  `<g clip-path="url(#m)">` +
  rect(0, mountain.summit + 12, mountain.width, mountain.height, 0, '#A9BED3') +
  path(`${roundedPolygon([...snowLine, [mountain.width, 0], [0, 0]], 22)}`, '#F7FBFF') +
  path(roundedPolygon(shade, 30), '#1B3350', 'opacity=".07"') +
  sheet(
    [
      [-1500, 1500],
      [-900, 1560],
      [-560, 1450],
      [-140, 1530],
      [260, 1440],
      [640, 1530],
      [1000, 1450],
      [1500, 1540],
    ],
    far,
  ) +
  grown(high) +
  sheet(
    [
      [-1500, 1830],
      [-800, 1760],
      [-250, 1850],
      [350, 1770],
      [900, 1860],
      [1500, 1790],
    ],
    middle,
  ) +
  '</g>' +
  grown(wooded) +
  sheet(
    [
      [-1500, 2250],
      [-700, 2330],
      [0, 2250],
      [700, 2330],
      [1500, 2240],
    ],
    near,
  ) +
  grown(low);

/** A row of clouds whose ends match, on the sky that is behind the title. */
const puffs = [
  [0, 66, 62],
  [105, 74, 50],
  [205, 68, 62],
  [318, 76, 54],
  [420, 66, 60],
  [532, 72, 60],
  [640, 70, 64],
  [755, 76, 56],
  [865, 66, 62],
  [978, 74, 58],
  [1090, 64, 60],
  [1200, 66, 62],
] as const;
/**
 * The first and last puffs have the same height and radius and are centred on the two edges, so
 * each copy supplies the missing half of the other. Change them together. All shadows are drawn
 * before the white circles, so that none falls on a neighbouring puff. The lowest one ends at 70 +
 * 9 + 64 = 143, within the height of 146.
 */
const cloudRow =
  rect(0, 0, 1200, 60, 0, sky) +
  puffs.map(([x, y, r]) => circle(x, y + 9, r, '#CFE5F5')).join('') +
  puffs.map(([x, y, r]) => circle(x, y, r, '#fff')).join('');

/** The summit above the clouds, which shows from below where the road leads. */
const peakSlope: readonly Point[] = [
  [20, 190],
  [96, 96],
  [120, 92],
  [168, 40],
  [184, 40],
  [226, 88],
  [250, 96],
  [330, 190],
];
/**
 * The pole stands 4 units below the flat top, at 40, and the slope drawn after it hides its foot.
 * The upper edge of the snow repeats points of `peakSlope`, from (96, 96) to (250, 96), so both
 * lists must change together. The clouds come last and cover the base.
 */
const peak =
  flag(176, 44, 0.22) +
  path(roundedPolygon(peakSlope, 9), '#A9BED3') +
  path(
    roundedPolygon(
      [
        [88, 106],
        [96, 96],
        [120, 92],
        [168, 40],
        [184, 40],
        [226, 88],
        [250, 96],
        [262, 110],
        [238, 124],
        [214, 106],
        [186, 130],
        [156, 106],
        [124, 124],
      ],
      7,
    ),
    '#F7FBFF',
  ) +
  [
    [40, 176, 34],
    [96, 170, 38],
    [160, 178, 36],
    [222, 168, 40],
    [284, 176, 38],
    [326, 184, 30],
  ]
    .map(([x, y, r]) => circle(x!, y!, r!, '#fff'))
    .join('');

export default {
  mountain: svg(mountain.width, mountain.height, slopes),
  clouds: svg(1200, 146, cloudRow),
  peak: svg(356, 196, peak, '0 0 356 196'),
};
