/*
 * Builds views of a river in an old town as strings when the module is loaded. A Light holds the
 * colours; town paints the shared background with them, and each view adds its own strokes and
 * near bank before scene takes the result. Later shapes cover earlier ones, so the order of the
 * sums is the order of depth. Shapes span x from -240 to 2160, and y grows downwards.
 */
import { circle, cloud, group, land, line, path, rect } from '../../draw';
import { lighter, palettes, scene, strokes } from '../../draw/landscape';

type Point = readonly [x: number, y: number];
/**
 * Read by position, so the names depend on the order of the colours in the palette.
 */
const [sky, far, water, near] = palettes.pond;

interface Light {
  sky: string;
  /**
   * Spread into the last two arguments of cloud, so the face has to come before the edge.
   */
  cloud: readonly [face: string, edge: string];
  hills: string;
  far: string;
  water: string;
  stroke: string;
  near: string;
  /** Colour of the windows. */
  glass: string;
  /** Colour of the light around the lanterns. */
  glow?: string;
  sun?: string;
}

/**
 * Has neither glow nor sun, so town draws no halos and no disc in the sky.
 */
const day: Light = {
  sky,
  far,
  water,
  near,
  cloud: ['#fff', '#CFE5F5'],
  hills: '#C9E8D2',
  stroke: '#B9E5F6',
  glass: '#8A5A3A',
};
/** The evening of the festival, with lit lanterns. */
const evening: Light = {
  sky: '#FFDDB8',
  cloud: ['#FFF3E2', '#F7CFAE'],
  hills: '#F2BE9B',
  far: '#B9BF7C',
  water: '#8FB4DE',
  stroke: '#B4CFEC',
  near: '#86B86A',
  glass: '#FFC94D',
  glow: '#FFE28F',
  sun: '#FFF0D0',
};

/** A white house with a dark curved roof. Its foot is at (x, y). */
const house = (x: number, y: number, width: number, high: number, glass: string) => {
  const half = width / 2;
  const top = y - high;
  // The frame ends 58 below the top of the wall and the plinth starts 16 above the foot, so a
  // house needs a height of at least 74 to keep them apart.
  const window = (at: number) =>
    rect(at - 13, top + 26, 26, 32, 4, glass) + line(`M${at} ${top + 28}v28M${at - 11} ${top + 42}h22`, '#F3DDB4', 3);
  // The roof follows the walls to hide their upper 12 pixels. A width above 150 gives two windows,
  // each a quarter of the width from the middle: 190 puts them at x - 47.5 and x + 47.5.
  return (
    rect(x - half, top, width, high, 0, '#FDF8F2') +
    rect(x - half, y - 16, width, 16, 0, '#E4DCCF') +
    (width > 150 ? window(x - half * 0.5) + window(x + half * 0.5) : window(x)) +
    path(
      `M${x - half - 30} ${top + 2}Q${x - half + 6} ${top - 2} ${x - half + 30} ${top - 44}H${x + half - 30}Q${x + half - 6} ${top - 2} ${x + half + 30} ${top + 2}L${x + half + 10} ${top + 12}H${x - half - 10}Z`,
      '#5C6B80',
    ) +
    line(`M${x - half + 34} ${top - 46}H${x + half - 34}`, '#3F4C60', 10)
  );
};

/** A willow tree with its foot at (x, y). */
const willow = (x: number, y: number, size: number) => {
  // Offsets from the trunk before scaling. Strands spread as they fall: -96 starts at -76.8 and
  // ends at -110.4, at one of three heights.
  const strands = [-96, -70, -42, -14, 14, 42, 72, 98];
  return group(
    line('M0 0Q-8 -90 6 -150', '#8A5A3A', 20) +
      circle(0, -170, 62, '#6DB65A') +
      circle(-52, -150, 44, '#6DB65A') +
      circle(54, -152, 46, '#6DB65A') +
      strands
        .map((at, i) =>
          line(
            `M${at * 0.8} -150Q${at * 1.2} -110 ${at * 1.15} ${-42 - (i % 3) * 16}`,
            i % 2 ? '#86C96F' : '#6DB65A',
            16,
          ),
        )
        .join(''),
    x,
    y,
    size,
  );
};

/** Red lanterns on a string between two points. */
const lanterns = (x: number, y: number, width: number, glow?: string) =>
  line(`M${x} ${y}Q${x + width / 2} ${y + 44} ${x + width} ${y}`, '#9A6230', 4) +
  [0.2, 0.4, 0.6, 0.8]
    .map((at) => {
      // The control point of the string lies 44 lower in the middle, so the string drops by 2 * 44
      // * at * (1 - at); 88 has to follow 44. From (700, 250) with width 420, 0.4 gives (868,
      // 275.12), including the 4 below the string.
      const [a, b] = [x + width * at, y + 88 * at * (1 - at) + 4];
      return (
        (glow ? `<circle cx="${a}" cy="${b + 17}" r="34" fill="${glow}" fill-opacity=".55"/>` : '') +
        line(`M${a} ${b}v38`, '#FFC533', 4) +
        `<ellipse cx="${a}" cy="${b + 17}" rx="14" ry="12" fill="#F4523F"/>` +
        line(`M${a - 7} ${b + 7}h14M${a - 7} ${b + 27}h14`, '#FFC533', 4)
      );
    })
    .join('');

/**
 * The far bank comes after the houses and willows to cover their feet, and the water after the
 * bank. The colours are renamed to air because cloud is the function called here.
 */
const town = ({ sky, cloud: air, hills, far, water, glass, glow, sun }: Light) =>
  rect(-240, 0, 2400, 1080, 0, sky) +
  (sun ? circle(880, 210, 120, sun) : '') +
  cloud(420, 40, 0.9, ...air) +
  cloud(1430, 60, 1, ...air) +
  cloud(-170, 90, 0.8, ...air) +
  cloud(2000, 40, 0.8, ...air) +
  land(
    [
      [-240, 240],
      [160, 170],
      [620, 250],
      [1080, 186],
      [1560, 250],
      [1960, 176],
      [2160, 230],
    ],
    hills,
    lighter(hills),
  ) +
  house(-150, 330, 190, 96, glass) +
  house(70, 326, 130, 80, glass) +
  willow(230, 340, 0.9) +
  house(470, 326, 200, 104, glass) +
  house(640, 328, 120, 78, glass) +
  lanterns(700, 250, 420, glow) +
  house(1180, 326, 130, 84, glass) +
  house(1350, 328, 200, 106, glass) +
  willow(1560, 340, 0.95) +
  house(1760, 326, 170, 92, glass) +
  house(1940, 328, 130, 78, glass) +
  willow(2090, 342, 0.9) +
  land(
    [
      [-240, 318],
      [500, 326],
      [1100, 318],
      [1700, 328],
      [2160, 320],
    ],
    far,
    lighter(far),
  ) +
  land(
    [
      [-240, 352],
      [400, 360],
      [1000, 352],
      [1600, 362],
      [2160, 354],
    ],
    water,
    lighter(water),
    { rim: 8 },
  );

const bank = (fill: string, points: readonly Point[]) => land(points, fill, lighter(fill), { rim: 16 });

/** The river seen from the bank where a boat lands. */
const landing = (light: Light) =>
  scene(
    town(light) +
      strokes(light.stroke, [
        [-160, 450],
        [260, 420],
        [700, 470],
        [1180, 430],
        [1660, 460],
        [1980, 420],
      ]) +
      bank(light.near, [
        [-240, 640],
        [400, 646],
        [1000, 640],
        [1560, 646],
        [2160, 640],
      ]),
  );

export default {
  /** A river through an old town. */
  river: scene(
    town(day) +
      strokes(day.stroke, [
        [-160, 470],
        [180, 560],
        [640, 450],
        [1120, 540],
        [1640, 470],
        [1960, 590],
        [420, 720],
        [900, 660],
        [1400, 740],
        [60, 860],
        [1760, 830],
        [-190, 700],
      ]) +
      bank(day.near, [
        [-240, 1040],
        [300, 1058],
        [960, 1066],
        [1600, 1058],
        [2160, 1040],
      ]),
  ),
  landing: landing(day),
  'landing-evening': landing(evening),
};
