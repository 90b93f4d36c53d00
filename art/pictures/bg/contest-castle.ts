// The five maps of the castle game, 3000 pixels wide. Each battle is a little later in the evening.
import { routes, fieldPlaces, type MapPlace } from '../../../protocol/contest/castle';
import { circle, cloud, group, land, line, path, rect, star, svg } from '../../draw';
import { lighter, plants, type Plant } from '../../draw/landscape';

const [WIDTH, HEIGHT] = [3000, 1080];
/** Position where the wall ends and the meadow begins. */
const WALL = 300;
/** Position of the cave where the monsters' routes begin. */
const CAVE = { x: 1985, y: 640 };

/**
 * Holds what differs between the maps, apart from the routes and the defenders' places, which are
 * looked up by map number.
 */
interface Evening {
  sky: string;
  clouds: string;
  hills: string;
  /** Colours of the meadow, from back to front. */
  grass: readonly [string, string, string];
  sand: string;
  sandEdge: string;
  sandLight: string;
  /** Large plants at the edges, and small ones between them. */
  trees: readonly string[];
  flowers: readonly string[];
  /**
   * Here x and y are the middle of a pond, and width and height its full size.
   */
  ponds?: readonly (readonly [x: number, y: number, width: number, height: number])[];
  /**
   * Here x is the left end of a stack and size its width: size 170 at x 1640 reaches to 1810.
   */
  stacks?: readonly (readonly [x: number, y: number, size: number])[];
  /** Sun, moon and stars. */
  heaven: string;
}

const sun = (x: number, y: number, r: number) =>
  circle(x, y, r * 1.7, '#FFE9B8') + circle(x, y, r * 1.3, '#FFDC8F') + circle(x, y, r, '#FFC95C');
/**
 * The second circle has the sky's colour and leaves a crescent on the left. The colour must match
 * the sky of the same evening, or the covering disc itself would show.
 */
const moon = (x: number, y: number, r: number, sky: string) =>
  circle(x, y, r, '#FFF1C4') + circle(x + r * 0.42, y - r * 0.18, r * 0.86, sky);
const stars = Array.from({ length: 34 }, (_, i) => {
  // The fraction of a growing multiple spreads the stars without random numbers, so the picture is
  // the same each time. Star 1 lands at about x 2265, y 82.
  const [x, y] = [((i * 0.754878) % 1) * WIDTH, ((i * 0.56984) % 1) * 130 + 8];
  return i % 5 ? circle(x, y, 2.5 + (i % 3), '#D9E2FF') : group(star('#FFF1C4'), x, y, 0.2);
}).join('');

/** A pond with lily pads. */
const pond = (x: number, y: number, width: number, height: number) => {
  // A positive value of by widens the oval, a little less in height than in width. For a pond of
  // 300 by 190, 12 gives radii of 162 and 103.4.
  const oval = (by: number, fill: string, down = 0) =>
    `<ellipse cx="${x}" cy="${y + down}" rx="${width / 2 + by}" ry="${height / 2 + by * 0.7}" fill="${fill}"/>`;
  const pads = [
    [-0.26, -0.1],
    [-0.1, 0.22],
    [0.22, 0.05],
  ].map(([a = 0, b = 0]) => path(`M${x + a * width} ${y + b * height}l26 -8a28 13 0 1 0 2 14Z`, '#5FA56B'));
  return (
    oval(12, '#6E9A63') +
    oval(0, '#86B8DA', 6) +
    line(
      `M${x - width * 0.3} ${y - height * 0.2}q20 -9 40 0t40 0M${x + 10} ${y + height * 0.26}q20 -9 40 0t40 0`,
      '#B9DBF0',
      6,
    ) +
    pads.join('')
  );
};

/** A stack of hay. */
const hay = (x: number, y: number, size: number) =>
  group(
    path('M0 60Q0 8 50 0Q100 8 100 60Z', '#D9A441') +
      path('M0 52Q0 4 50 -4Q100 4 100 52Z', '#F2C25E') +
      line('M26 18L20 44M50 8V44M74 18L80 44', '#D9A441', 5),
    x,
    y,
    size / 100,
  );

/** A tree in blossom. */
const blossomTree =
  '<path d="M14.500 30.500L15 20H17.500L18 30.500Z" fill="#7A4E3C"/><circle cx="9.500" cy="15" r="7" fill="#F3A6C4"/><circle cx="22.500" cy="15" r="7" fill="#F3A6C4"/>' +
  '<circle cx="16" cy="9.500" r="8" fill="#FAC3D8"/><circle cx="12" cy="17" r="6" fill="#FAC3D8"/><circle cx="21" cy="18" r="5" fill="#F7B4CE"/>' +
  '<g fill="#FFE7F0"><circle cx="12" cy="8" r="1.200"/><circle cx="19" cy="11" r="1.200"/><circle cx="9" cy="15" r="1.200"/><circle cx="23" cy="16" r="1.200"/><circle cx="15" cy="17" r="1.200"/></g>';

/**
 * The order fixes the map: entry 0 goes with routes[0] and becomes castle-map-1. A name repeated
 * in trees makes that kind more frequent, and the last entry puts markup where the others have
 * names.
 */
const evenings: readonly Evening[] = [
  {
    sky: '#FFE0B0',
    clouds: '#FFF0D2',
    hills: '#D9C08F',
    grass: ['#B9D885', '#A6CE78', '#8FBF66'],
    sand: '#F6DFB4',
    sandEdge: '#CFA873',
    sandLight: '#E8C892',
    trees: ['evergreen-tree', 'evergreen-tree', 'deciduous-tree'],
    flowers: ['tulip', 'mushroom', 'sunflower'],
    heaven: sun(1480, 150, 62),
  },
  {
    sky: '#FFCFAF',
    clouds: '#FFE2CC',
    hills: '#D8A79A',
    grass: ['#A8CF8D', '#95C37F', '#7FB26C'],
    sand: '#F2D7B2',
    sandEdge: '#C49B74',
    sandLight: '#E3BE92',
    trees: ['deciduous-tree', 'deciduous-tree', 'evergreen-tree'],
    flowers: ['hyacinth', 'blossom', 'lotus'],
    ponds: [
      [1075, 575, 300, 190],
      [2420, 850, 420, 170],
    ],
    heaven: sun(1300, 178, 62),
  },
  {
    sky: '#FDB99B',
    clouds: '#FFD2BA',
    hills: '#B98A9B',
    grass: ['#BFC779', '#AEBB6B', '#98AB5C'],
    sand: '#F0D2AB',
    sandEdge: '#B98E6B',
    sandLight: '#DDB58B',
    trees: ['deciduous-tree', 'sheaf-of-rice', 'sheaf-of-rice'],
    flowers: ['jack-o-lantern', 'sunflower', 'ear-of-corn'],
    stacks: [
      [1640, 900, 170],
      [1790, 946, 130],
      [470, 930, 130],
      [2300, 800, 190],
      [2500, 850, 150],
    ],
    heaven: sun(1180, 205, 60),
  },
  {
    sky: '#B9A0D6',
    clouds: '#D3BEE6',
    hills: '#8F7FB8',
    grass: ['#8FBF95', '#7DB085', '#6A9E74'],
    sand: '#E8D0B8',
    sandEdge: '#A98A7C',
    sandLight: '#D2B49A',
    trees: ['evergreen-tree', 'mushroom', 'evergreen-tree'],
    flowers: ['mushroom', 'brown-mushroom', 'fallen-leaf'],
    heaven: moon(1420, 92, 44, '#B9A0D6'),
  },
  {
    sky: '#5C6BB0',
    clouds: '#7380C0',
    hills: '#4E5A98',
    grass: ['#6FA89A', '#5F988B', '#4F867B'],
    sand: '#D9CCC4',
    sandEdge: '#8A8090',
    sandLight: '#BFB0AC',
    trees: [blossomTree, blossomTree, 'evergreen-tree'],
    flowers: ['red-paper-lantern', 'cherry-blossom', 'blossom'],
    heaven: stars + moon(1420, 88, 46, '#5C6BB0'),
  },
];

const toLine = ({ x, y }: MapPlace, a: MapPlace, b: MapPlace) => {
  // With two equal ends the 1 avoids a division by zero, and the result is simply the distance to
  // a.
  const length = Math.hypot(b.x - a.x, b.y - a.y) || 1;
  // The limits keep the nearest point between the ends. For a stretch from (0, 0) to (100, 0), the
  // place (130, 40) gets share 1 and distance 50, not 40.
  const share = Math.min(1, Math.max(0, ((x - a.x) * (b.x - a.x) + (y - a.y) * (b.y - a.y)) / length ** 2));
  return Math.hypot(a.x + (b.x - a.x) * share - x, a.y + (b.y - a.y) * share - y);
};

/** Places plants where they are away from the route and the defenders. */
function scatter(map: number, count: number, names: readonly string[], size: number, taken: readonly Plant[]): Plant[] {
  const top = 310;
  const { ponds = [] } = evenings[map]!;
  // Adds a stretch to the wall at the height of the last place, so that plants keep off it too.
  const way = [...routes[map]!, { x: WALL, y: routes[map]!.at(-1)!.y }];
  const placed: Plant[] = [];
  // The limit on attempts ends the loop when a map is too full, so the result can hold fewer
  // plants than count.
  for (let i = 0; placed.length < count && i < 900; i++) {
    const [a, b] = [((i + map * 17) * 0.754878) % 1, ((i + map * 17) * 0.56984) % 1];
    const at = { x: WALL + 70 + a * (WIDTH - WALL - 140), y: top + b * (HEIGHT - top - 20) };
    // All tests must pass, and each grows with size. For size 150 the middle of the way must be
    // more than 143.5 away, for size 60 more than 103. Ponds are tested as ovals enlarged by half
    // the size on each side. In the last test, 1.4 lets plants of one call stand closer above each
    // other than side by side. Note that fieldPlaces counts maps from 1, but routes from 0.
    const isFree =
      way.every((place, k) => !k || toLine({ x: at.x, y: at.y - size * 0.2 }, way[k - 1]!, place) > 76 + size * 0.45) &&
      fieldPlaces(map + 1).every(
        ({ x, y }) => Math.abs(x - at.x) > 66 + size * 0.4 || at.y < y - 150 || at.y > y + size + 50,
      ) &&
      Math.hypot(at.x - CAVE.x, at.y - CAVE.y + 60) > 230 + size * 0.4 &&
      ponds.every(
        ([x, y, width, height]) => Math.hypot((x - at.x) / (width + size), (y - at.y) / (height + size)) > 0.5,
      ) &&
      taken.every((one) => Math.hypot(one.x - at.x, one.y - at.y + (size - one.size) / 2) > (size + one.size) * 0.55) &&
      placed.every(({ x, y }) => Math.hypot(x - at.x, (y - at.y) * 1.4) > size * 1.15);
    // The kind follows the number placed, not the attempt, so the kinds take turns. Sizes vary
    // from 0.86 to 1.13 times size, while the tests above use the plain size.
    if (isFree)
      placed.push({ name: names[placed.length % names.length]!, ...at, size: size * (0.86 + (i % 4) * 0.09) });
  }
  return placed;
}

/**
 * Eleven points from x -100 to 3100 reach past both edges, so a wider picture needs more of them.
 * A different from shifts the wave, which keeps the hills from running parallel.
 */
const wave = (y: number, swing: number, from = 0): [number, number][] =>
  Array.from({ length: 11 }, (_, i) => [i * 320 - 100, y + Math.sin(i * 2.1 + from) * swing]);

/** The route to the gate, which begins slightly inside the cave. */
function sandWay(map: number, { sand, sandEdge, sandLight }: Evening): string {
  const way = [{ x: CAVE.x - 40, y: routes[map]![0]!.y }, ...routes[map]!, { x: WALL - 40, y: routes[map]!.at(-1)!.y }];
  const d = way.map(({ x, y }, i) => `${i ? 'L' : 'M'}${x} ${y}`).join('');
  // The last place has no next one, so its length is 0 and the inner function never runs for it;
  // this is why b! holds there. A stretch of 400 gets two stones, at 74 and 224.
  const stones = way.flatMap((a, k) => {
    const b = way[k + 1];
    const length = b ? Math.hypot(b.x - a.x, b.y - a.y) : 0;
    return Array.from({ length: Math.floor(length / 150) }, (_, i) => {
      const share = (i * 150 + 74) / length;
      const side = (i + k) % 2 ? 26 : -22;
      // On a level stretch the stones shift up or down, otherwise left or right, which puts them
      // on both sides of the middle.
      const isLevel = a.y === b!.y;
      const [x, y] = [a.x + (b!.x - a.x) * share, a.y + (b!.y - a.y) * share];
      return rect(x - 24 + (isLevel ? 0 : side), y - 6 + (isLevel ? side : 0), 48, 13, 7, sandLight);
    });
  });
  // The edge is 4 wider and lies 10 lower, so about 12 of it shows below a level stretch.
  return line(d, sandEdge, 112, 'transform="translate(0 10)"') + line(d, sand, 108) + stones.join('');
}

function castleMap(evening: Evening, map: number): string {
  const { sky, clouds, hills, grass, trees, flowers, ponds = [], stacks = [], heaven } = evening;
  const [far, middle, near] = grass;
  const cloudPlaces = [
    [520, 20, 0.9],
    [1000, 62, 0.7],
    [1800, 22, 1],
    [2300, 70, 0.8],
    [2700, 20, 1],
  ] as const;
  // The large plants come first, because the small ones must keep clear of them.
  const large = scatter(map, 15, trees, 150, []);
  const all = [...large, ...scatter(map, 26, flowers, 60, large)];
  // These stand along the horizon at y 232 to 257, above the area that scatter fills from 310 on,
  // and do not go through its tests.
  const edge = Array.from({ length: 15 }, (_, i): Plant => ({
    name: trees[i % trees.length]!,
    x: 380 + i * 184 + ((i * 61) % 70),
    y: 232 + ((i * 37) % 26),
    size: 92 + ((i * 29) % 40),
  }));
  // The way is painted over the ponds, and the scattered plants over both. Sorting by y paints the
  // lower plants last, so they stand in front.
  return svg(
    WIDTH,
    HEIGHT,
    rect(0, 0, WIDTH, HEIGHT, 0, sky) +
      heaven +
      cloudPlaces.map(([x, y, scale]) => cloud(x, y, scale, clouds, lighter(sky, 0.25))).join('') +
      land(wave(170, 26), hills, lighter(hills, 0.25)) +
      land(wave(212, 12, 1), far, lighter(far, 0.35)) +
      plants(edge) +
      land(wave(470, 26, 2), middle, lighter(middle, 0.22), { rim: 7 }) +
      land(wave(830, 22, 4), near, lighter(near, 0.2), { rim: 7 }) +
      ponds.map((one) => pond(...one)).join('') +
      sandWay(map, evening) +
      stacks.map((one) => hay(...one)).join('') +
      plants(all.sort((a, b) => a.y - b.y)),
  );
}

export default Object.fromEntries(evenings.map((evening, map) => [`castle-map-${map + 1}`, castleMap(evening, map)]));
