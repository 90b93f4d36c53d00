// Backgrounds of game pages: four layers of cut paper, 2400 pixels wide. Important things are in the middle 1440
// pixels.
import { cloud, group, land, line, picture, rect, svg } from '.';
import { tokens } from '../tokens';

type Point = readonly [x: number, y: number];

/**
 * Colours of the sky, the far land, the middle (where the game is played) and the near land. Nearer layers are darker
 * and stronger.
 */
export const palettes = {
  meadow: ['#DDF0FB', '#CDE9C2', '#AEDB90', '#8CCB68'],
  pond: ['#DDF0FB', '#AEDB90', '#8FD3EE', '#8CCB68'],
  sea: ['#BFE6F7', '#7CC6EA', '#4FA6D8', '#F6E0AE'],
  snow: ['#CFE4F7', '#E3F0FB', '#F4FAFF', '#BFD9EE'],
  space: ['#0A1F34', '#14375A', '#1F4A70', '#6C54B8'],
  room: ['#FBEBD0', '#F3DFBB', '#C98A4B', '#9A6230'],
  evening: ['#FFE3C2', '#FFC79E', '#E59A7A', '#8A6FAE'],
} as const;
export type Palette = keyof typeof palettes;

/** Returns a background. Its middle 1920 pixels are the stage at 16:9, and positions are counted from there. */
export const scene = (content: string) => svg(2400, 1080, content, '-240 0 2400 1080');

/** Returns a lighter colour, for the edge of a sheet of paper. */
export function lighter(color: string, by = 0.45): string {
  const parts = [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16));
  return `#${parts
    .map((one) =>
      Math.round(one + (255 - one) * by)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}

const shapes: Record<'far' | 'middle' | 'near', readonly Point[]> = {
  far: [
    [-240, 330],
    [60, 262],
    [480, 345],
    [860, 290],
    [1260, 330],
    [1780, 236],
    [2160, 320],
  ],
  middle: [
    [-240, 400],
    [240, 430],
    [760, 410],
    [1240, 440],
    [1720, 405],
    [2160, 430],
  ],
  near: [
    [-240, 950],
    [200, 935],
    [700, 975],
    [1220, 970],
    [1740, 935],
    [2160, 955],
  ],
};

/** Returns irregular positions in the upper part of a background, for example for stars. */
export const scattered = (count: number, bottom: number): Point[] =>
  Array.from({ length: count }, (_, i) => {
    // Multiples of these numbers never form a line.
    const [x, y] = [(i * 0.754878) % 1, (i * 0.56984) % 1];
    return [Math.round(x * 2400 - 240), Math.round(y * bottom)] as const;
  });

/** Returns light strokes on water. */
export const strokes = (color: string, places: readonly Point[]) =>
  places.map(([x, y]) => line(`M${x} ${y}q30 -16 60 0t60 0`, color, 8)).join('');

const calm: readonly Point[] = [
  [-120, 560],
  [330, 500],
  [600, 640],
  [1250, 520],
  [1560, 610],
  [240, 760],
  [900, 720],
  [1380, 800],
  [1720, 760],
  [1980, 540],
];

export interface Plant {
  name: string;
  /** Position of the plant's foot. */
  x: number;
  y: number;
  size: number;
}

/** Returns plants and other icons that belong to the landscape, without rims. */
export const plants = (all: readonly Plant[]) =>
  all.map(({ name, x, y, size }) => group(picture(name), x - size / 2, y - size * 0.94, size / 32)).join('');

/** Upper edge of the land behind the answers of a numbered game. */
export const ledge: readonly Point[] = [
  [-240, 800],
  [200, 788],
  [960, 804],
  [1740, 788],
  [2160, 800],
];

/** Returns only that land, which is drawn in front of a story. Without `fill`, only `content` is drawn. */
export const front = (fill: string, content = '', height = 300) =>
  svg(2400, height, (fill && land(ledge, fill, lighter(fill, 0.3))) + content, `-240 ${1080 - height} 2400 ${height}`);

export interface Landscape {
  /** Colours that replace the palette's. */
  colors?: readonly [sky: string, far: string, middle: string, near: string];
  /** Clouds by day, stars at night. */
  sky?: string;
  /** Drawings between the far land and the middle, and on the middle. */
  behind?: string;
  middle?: string;
  front?: string;
  /** Outlines that replace the usual ones. */
  shapes?: Partial<typeof shapes>;
}

const clouds =
  cloud(200, 70, 1) + cloud(760, 40, 0.8) + cloud(1480, 90, 1.1) + cloud(-200, 150, 0.8) + cloud(1960, 50, 0.9);

/** Returns a whole background with one of the palettes. */
export function landscape(
  name: Palette,
  { colors = palettes[name], sky = clouds, behind = '', middle, front = '', shapes: own }: Landscape = {},
): string {
  const [air, far, ground, near] = colors;
  const outline = { ...shapes, ...own };
  return scene(
    rect(-240, 0, 2400, 1080, 0, air) +
      sky +
      land(outline.far, far, lighter(far)) +
      behind +
      land(outline.middle, ground, lighter(ground)) +
      (middle ?? (name === 'pond' || name === 'sea' ? strokes(lighter(ground, 0.35), calm) : '')) +
      land(outline.near, near, lighter(near, 0.3)) +
      front,
  );
}

/** Returns a layer of land for a small picture. */
export const layer = (y: number, fill: string, swing: number, bottom: number) => {
  const points: Point[] = [0, 1, 2, 3, 4].map((i) => [i * 260 - 60, y + (i % 2 ? -swing : swing)]);
  return land(points, fill, lighter(fill), { bottom });
};

const stars: readonly (readonly [x: number, y: number, r: number])[] = [
  [70, 210, 4],
  [210, 60, 5],
  [420, 150, 3],
  [700, 46, 4],
  [930, 110, 3],
  [60, 560, 3],
  [1010, 60, 5],
  [330, 330, 3],
  [560, 250, 3],
  [1080, 300, 4],
];

type NightColours = Record<'ground' | 'hill' | 'hillFar' | 'rim' | 'rimFar' | 'star', string>;
const blueNight: NightColours = { ...tokens.night, rim: '#16375A', rimFar: '#123049', star: '#3A5F85' };

/** Returns the calm night of the question player: two low hills and ten stars. */
export function night({ ground, hill, hillFar, rim, rimFar, star } = blueNight): string {
  const low: readonly Point[] = [
    [-240, 905],
    [0, 950],
    [260, 905],
    [560, 960],
    [900, 920],
    [1250, 965],
    [1600, 915],
    [1920, 950],
    [2160, 915],
  ];
  const near: readonly Point[] = [
    [-240, 990],
    [0, 1010],
    [320, 1025],
    [640, 985],
    [980, 1030],
    [1400, 990],
    [1920, 1020],
    [2160, 1000],
  ];
  return scene(
    rect(-240, 0, 2400, 1080, 0, ground) +
      stars.map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${star}"/>`).join('') +
      land(low, hillFar, rimFar, { rim: 5 }) +
      land(near, hill, rim, { rim: 5 }),
  );
}

/** Returns squared paper, as in an exercise book. */
export function paper(): string {
  const { paper: sheet, square } = tokens.color;
  const across = Array.from({ length: 41 }, (_, i) => `M${i * 60 - 240} 0V1080`).join('');
  const down = Array.from({ length: 18 }, (_, i) => `M-240 ${i * 60}H2160`).join('');
  return scene(rect(-240, 0, 2400, 1080, 0, sheet) + line(across + down, square, 3));
}

/** Outline of the meadow at the bottom of result screens. */
const strip: readonly Point[] = [
  [-240, 900],
  [0, 880],
  [300, 850],
  [700, 900],
  [1100, 860],
  [1500, 900],
  [1920, 870],
  [2160, 890],
];
const meadowStrip = land(strip, palettes.meadow[3], '#ACDE8B');

/** Returns rays behind a result, with a meadow at the bottom. */
export function rays(x: number, y: number, air = ''): string {
  const wedges = Array.from({ length: 16 }, (_, i) => {
    const at = (angle: number) => `${Math.round(x + 2600 * Math.cos(angle))} ${Math.round(y + 2600 * Math.sin(angle))}`;
    const from = (i * Math.PI) / 8;
    return `M${x} ${y}L${at(from)}L${at(from + 0.2)}Z`;
  });
  return scene(
    rect(-240, 0, 2400, 1080, 0, '#FFF3CF') + `<path d="${wedges.join('')}" fill="#FFE9AE"/>` + air + meadowStrip,
  );
}

/** Returns a mild day for lost rounds, with the same meadow at the bottom. */
export function mild(): string {
  const [sky, far] = palettes.meadow;
  const hills: readonly Point[] = [
    [-240, 700],
    [0, 720],
    [400, 660],
    [900, 740],
    [1400, 670],
    [1920, 730],
    [2160, 700],
  ];
  return scene(
    rect(-240, 0, 2400, 1080, 0, sky) +
      cloud(1000, 50, 1.1) +
      cloud(20, 205, 0.9) +
      cloud(1370, 30, 0.7) +
      cloud(-220, 90, 0.8) +
      cloud(1960, 150, 0.9) +
      land(hills, far, '#E6F6DF') +
      meadowStrip,
  );
}
