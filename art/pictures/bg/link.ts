// The roofs of a town at sunset.
import { circle, cloud, group, land, line, path, rect, star, svg } from '../../draw';
import { lighter, scattered, scene } from '../../draw/landscape';

/**
 * The order is x, then y, and y grows downwards.
 */
type Point = readonly [x: number, y: number];

/**
 * Even places are pushed down by the swing and odd ones up. For a wave at 800 with swing 44 the
 * heights alternate between 844 and 756, beginning and ending low.
 */
const wave = (y: number, swing: number): readonly Point[] =>
  [-240, 160, 560, 960, 1360, 1760, 2160].map((x, i) => [x, y + (i % 2 ? -swing : swing)]);

/**
 * Indexes divisible by 6 become star shapes and the rest plain dots. A shift of 9 at scale 0.18
 * equals 50 units of the star's own drawing, which puts that point of it on the scattered place.
 */
const stars = scattered(40, 420)
  .map(([x, y], i) => (i % 6 ? circle(x, y, 2 + (i % 3), '#8C79B8') : group(star('#E9D9A8'), x - 9, y - 9, 0.18)))
  .join('');

/** A house with a curved roof and lit windows. */
const house = (x: number, y: number, width: number, wall: string, roof: string) =>
  rect(x + 18, y, width - 36, 400, 0, wall) +
  path(
    `M${x - 22} ${y + 12}Q${x + 30} ${y + 6} ${x + 62} ${y - 62}H${x + width - 62}Q${x + width - 30} ${y + 6} ${x + width + 22} ${y + 12}Q${x + width + 6} ${y + 34} ${x + width - 20} ${y + 32}H${x + 20}Q${x - 6} ${y + 34} ${x - 22} ${y + 12}Z`,
    roof,
  ) +
  rect(x + 52, y - 74, width - 104, 18, 9, lighter(roof, 0.16)) +
  [0.24, 0.6].map((at) => rect(x + width * at, y + 54, width * 0.16, 46, 8, '#FFD873')).join('');

/**
 * Left edge, top of the wall and width. The constant tuples let the values be unpacked as plain
 * numbers.
 */
const houses = [
  [-230, 850, 300],
  [110, 890, 250],
  [400, 860, 280],
  [720, 900, 240],
  [1000, 872, 270],
  [1310, 898, 250],
  [1600, 856, 290],
  [1930, 884, 260],
] as const;

/** The roof ridge in the foreground. A figure can look over it. */
const ridge =
  rect(-240, 1000, 2400, 80, 0, '#2E2450') +
  Array.from({ length: 31 }, (_, i) =>
    path(`M${-240 + i * 80} 1022H${-160 + i * 80}V1080H${-240 + i * 80}Z`, i % 2 ? '#372B5E' : '#332858'),
  ).join('') +
  Array.from({ length: 31 }, (_, i) => circle(-200 + i * 80, 1026, 26, i % 2 ? '#41336D' : '#3B2F65')).join('') +
  rect(-240, 990, 2400, 26, 13, '#54438A') +
  line('M-230 998H2150', '#6B58A3', 5);

/**
 * The ridge has to come last, because the walls run 400 down from their tops and it covers their
 * feet.
 */
const town =
  land(wave(800, 44), '#8A5C8F', '#A8779F') +
  houses
    .map(([x, y, width], i) => house(x, y, width, i % 2 ? '#4A3A75' : '#53417F', i % 2 ? '#3A2D62' : '#41336D'))
    .join('') +
  ridge;

/**
 * Both pictures use the same town in stage coordinates. The view box of the second cuts out y 720
 * to 1080, and the highest roof cap, at 850 - 74 = 776, still fits inside.
 */
export default {
  link: scene(
    rect(-240, 0, 2400, 1080, 0, '#53438A') +
      stars +
      land(wave(430, 30), '#7A5C9C', '#8D6FAB') +
      land(wave(560, 24), '#B57A97', '#C58DA3') +
      land(wave(680, 20), '#E59A7A', '#F0AF90') +
      cloud(300, 470, 0.9, '#9A78AE', '#86669F') +
      cloud(1480, 520, 1.1, '#D39AA6', '#BC8499') +
      town,
  ),
  /** Only the hill, the houses and the ridge, so that the moon can rise behind them. */
  'link-town': svg(2400, 360, town, '-240 720 2400 360'),
};
