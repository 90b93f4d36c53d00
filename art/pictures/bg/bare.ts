import { line, rect } from '../../draw';
import { landscape, palettes, strokes, type Landscape, type Palette } from '../../draw/landscape';

type Point = readonly [x: number, y: number];

/** Outlines that are low enough for a game's title above the land, and for its own things on the land. */
const shapes: Landscape['shapes'] = {
  far: [
    [-240, 380],
    [60, 362],
    [480, 440],
    [860, 384],
    [1260, 430],
    [1780, 352],
    [2160, 400],
  ],
  middle: [
    [-240, 520],
    [240, 536],
    [760, 522],
    [1240, 542],
    [1720, 518],
    [2160, 534],
  ],
  near: [
    [-240, 712],
    [200, 704],
    [700, 728],
    [1220, 724],
    [1740, 706],
    [2160, 716],
  ],
};

const waves: readonly Point[] = [
  [-150, 620],
  [170, 590],
  [520, 650],
  [980, 600],
  [1330, 655],
  [1640, 600],
  [1960, 640],
];

/** Boards of a wall, used instead of a sky. */
const wall = line(Array.from({ length: 21 }, (_, i) => `M${i * 120 - 240} 0V460`).join(''), '#F0D9B2', 8);

const stars = [
  [-130, 90],
  [60, 250],
  [330, 60],
  [520, 300],
  [1420, 290],
  [1560, 80],
  [1700, 210],
  [1880, 60],
  [2060, 240],
  [2120, 110],
].map(([x, y], i) => `<circle cx="${x}" cy="${y}" r="${4 + (i % 3)}" fill="#5F86AC"/>`);

const special: Partial<Record<Palette, Landscape>> = {
  pond: { middle: strokes('#B9E5F6', waves) },
  sea: { middle: strokes('#86C5E6', waves) },
  space: { sky: stars.join('') },
  room: { sky: wall, middle: rect(-240, 620, 2400, 6, 0, '#B67B3F') },
};

/** Landscapes without plants for first screens. Each game adds its own things. */
export default Object.fromEntries(
  (Object.keys(palettes) as Palette[]).map((name) => [`bare-${name}`, landscape(name, { shapes, ...special[name] })]),
);
