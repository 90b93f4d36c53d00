/*
 * Builds the pictures of a train journey through four seasons: wide landscapes, wagons, an engine,
 * a track and the passengers. Each entry of `seasons` supplies colours and plants, and `season`
 * sets them on the same hills and meadow, so the landscapes join at their ends. The wagons differ
 * just in colour. Keys of `seasons` become picture names in the export.
 */
import { circle, group, land, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { lighter } from '../../draw/landscape';
import { feeling, inRow } from '../../figures/faces';

/** Size of a season's picture. Each one ends in a slope that overlaps the next. */
const WIDTH = 1560;
/**
 * Less than the 330 and 340 at which the land starts and ends, so the slopes run out below the
 * lower edge.
 */
const HEIGHT = 316;

/**
 * Two ground colours and the things that stand on them. `season` derives the lighter tones itself.
 */
interface Season {
  far: string;
  near: string;
  /** Name, position (x, y) of the foot, and size. */
  plants: readonly (readonly [string, number, number, number])[];
}

/**
 * Plants are painted in list order. In spring the tree at x = 240 comes before the blossoms at 205
 * and 270, so these lie on its crown; the other way round it would hide them.
 */
const seasons: Record<string, Season> = {
  spring: {
    far: '#D8EFC4',
    near: '#B4E08F',
    plants: [
      ['deciduous-tree', 240, 200, 190],
      ['cherry-blossom', 205, 110, 60],
      ['cherry-blossom', 270, 90, 60],
      ['tulip', 520, 290, 90],
      ['tulip', 600, 305, 80],
      ['deciduous-tree', 960, 190, 170],
      ['cherry-blossom', 930, 100, 56],
      ['cherry-blossom', 1000, 120, 56],
      ['cherry-blossom', 1290, 260, 80],
    ],
  },
  summer: {
    far: '#B9E09A',
    near: '#8CCB68',
    plants: [
      ['sunflower', 180, 250, 150],
      ['sunflower', 300, 270, 130],
      ['house-with-garden', 660, 210, 200],
      ['sunflower', 940, 260, 150],
      ['deciduous-tree', 1250, 200, 200],
    ],
  },
  autumn: {
    far: '#FBE0AE',
    near: '#F0B866',
    plants: [
      ['maple-leaf', 170, 140, 110],
      ['fallen-leaf', 330, 290, 80],
      ['mushroom', 560, 280, 110],
      ['maple-leaf', 820, 160, 130],
      ['fallen-leaf', 1010, 300, 80],
      ['jack-o-lantern', 1270, 270, 120],
    ],
  },
  winter: {
    far: '#E3F0FB',
    near: '#F7FBFF',
    plants: [
      ['evergreen-tree', 200, 210, 190],
      ['evergreen-tree', 340, 230, 140],
      ['snowman-without-snow', 700, 270, 170],
      ['evergreen-tree', 1060, 210, 180],
      ['evergreen-tree', 1290, 240, 150],
    ],
  },
};

/** Returns the land of one season. All seasons have the same height at their ends. */
function season({ far, near, plants }: Season): string {
  // Points of the far ridge as x and y. The last x has to equal WIDTH.
  const hill = [
    [0, 330],
    [70, 130],
    [300, 70],
    [700, 136],
    [1120, 66],
    [1480, 120],
    [1560, 330],
  ] as const;
  // Nearer ground, painted over the hill. It is mostly lower than the hill, so the ridge stays
  // visible behind it.
  const meadow = [
    [0, 340],
    [60, 226],
    [380, 190],
    [800, 226],
    [1200, 188],
    [1500, 220],
    [1560, 340],
  ] as const;
  // The foot lies at 94 percent of the icon's height, which sinks the lowest part slightly into
  // the ground. A tree at (240, 200) with size 190 gets its left edge at 145, its top at 21.4 and
  // the scale 190 / 32, about 5.9.
  return svg(
    WIDTH,
    HEIGHT,
    land(hill, far, lighter(far), { bottom: HEIGHT }) +
      land(meadow, near, lighter(near), { bottom: HEIGHT }) +
      plants.map(([name, x, y, size]) => group(picture(name), x - size / 2, y - size * 0.94, size / 32)).join(''),
  );
}

/** Returns an open wagon for four animals, whose heads are visible above its edge. */
function wagon(face: string, edge: string): string {
  // The lowest point of a wheel is 146 + 38 = 184, just inside the height of 190.
  const wheels = [66, 200].map(
    (x) => circle(x, 146, 38, '#fff') + circle(x, 146, 30, '#27456A') + circle(x, 146, 13, '#A9B6C6'),
  );
  // The coupling bar comes first, so the body hides its left end. The front plate is 16 units
  // shorter than the plate behind it, which leaves the darker edge below, and the wheels come last
  // to stand in front.
  return svg(
    300,
    190,
    line('M262 116H296', '#41506A', 14) +
      rect(2, 20, 264, 114, 28, '#fff') +
      rect(10, 28, 248, 98, 20, edge) +
      rect(10, 28, 248, 82, 20, face) +
      rect(10, 28, 248, 18, 9, '#fff', 'opacity=".45"') +
      wheels.join(''),
  );
}

/**
 * One sleeper every 74 units. The last ends at 33 * 74 + 8 + 44 = 2494, inside the track's 2500,
 * so a longer track needs a higher count.
 */
const sleepers = Array.from({ length: 34 }, (_, i) => rect(i * 74 + 8, 18, 44, 20, 6, '#9A6230')).join('');

/**
 * `satisfies` checks that the values are strings and still keeps the exact key names known to the
 * compiler. The twelve guests fill three wagons of four.
 */
export default {
  ...Object.fromEntries(Object.entries(seasons).map(([name, one]) => [name, season(one)])),
  'wagon-1': wagon('#B9A6F2', '#8B74CF'),
  'wagon-2': wagon('#FFAE8E', '#E07F5A'),
  'wagon-3': wagon('#8FCBF5', '#5FA9DE'),
  engine: svg(300, 300, stickerBody('locomotive', { rim: 1.4, flip: true }), '-3 -3 38 38'),
  track: svg(2500, 46, sleepers + rect(0, 4, 2500, 14, 0, '#5A6E86') + rect(0, 4, 2500, 5, 0, '#A9B6C6')),
  smoke: svg(90, 96, circle(45, 51, 42, '#CFE5F5') + circle(45, 44, 42, '#fff')),
  ewe: sticker('ewe', { size: 150 }),
  luggage: sticker('luggage', { size: 110 }),
  ...inRow(
    'guest',
    [
      'rabbit-face',
      'panda',
      'fox',
      'bear',
      'cat-face',
      'koala',
      'pig-face',
      'frog',
      'mouse-face',
      'monkey-face',
      'lion',
      'hamster',
    ],
    (name, icon) => feeling(name, icon, { size: 92, rim: 1.9 }),
  ),
  toot: svg(
    170,
    110,
    path('M10 56Q10 10 70 12H110Q160 14 160 54T110 96H66L30 108L38 88Q10 82 10 56Z', '#fff') +
      line('M52 40V70M76 34V76M100 28V80', '#F4523F', 10),
  ),
} satisfies Record<string, string>;
