// Faces for the heroes of stories: eyes, mouths, cheeks, eyebrows and sweat drops in the mascot's style, drawn over
// icons. Sizes are in the units of the icon set, where an icon is 32 wide.
import { picture, sticker, type StickerOptions } from '../draw';

export type Mood = 'calm' | 'glad' | 'oops';
type Point = readonly [x: number, y: number];

const INK = '#1B3350';
const BROWN = '#8E2B1C';
const curve = (d: string, width: number, color = INK) =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round"/>`;
const oval = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`;
const shape = (d: string, fill: string) => `<path d="${d}" fill="${fill}"/>`;

/** Eyes, 2 units wide, drawn around their middle. */
const eyes = {
  calm: () => oval(0, 0, 1, 1.3, INK) + oval(0.34, -0.5, 0.42, 0.42, '#fff'),
  glad: (color = INK) => curve('M-1.3 .6Q0 -1.85 1.3 .6', 0.85, color),
  oops: () => oval(0, 0, 1.25, 1.6, INK) + oval(0.42, -0.6, 0.56, 0.56, '#fff') + oval(-0.42, 0.7, 0.26, 0.26, '#fff'),
};
/** Mouths, 2 units wide. The origin is the middle of the upper lip. */
const mouths = {
  calm: curve('M-.7 0Q0 .8 .7 0', 0.34),
  glad:
    shape('M-1 0Q0 .16 1 0Q1 1.55 0 1.55T-1 0Z', BROWN) +
    shape('M-.62 1.2Q0 .62 .62 1.2Q.4 1.55 0 1.55T-.62 1.2Z', '#FF8A76'),
  oops: oval(0, 0.6, 0.46, 0.6, BROWN),
};
const noses = {
  button: shape('M-1 -.5Q0 -.95 1 -.5Q1.2 .1 .35 .7Q0 .95 -.35 .7Q-1.2 .1 -1 -.5Z', INK),
  long: oval(0, 0, 1, 1.2, INK),
  holes: oval(-1, 0, 0.36, 0.36, INK) + oval(1, 0, 0.36, 0.36, INK),
};
/** An eyebrow whose higher end points to the nose. */
const brow = curve('M-1.2 -2.3Q-.1 -3.1 1.2 -3.25', 0.7);
const cheek = (color = '#FF8B7A') => oval(0, 0, 1.4, 1, color);
const drop = shape('M0 -1.7Q2.3 1 0 1.7Q-2.3 1 0 -1.7Z', '#4FB3F0');
export const parts = { eyes, mouths, noses, brow, cheek, drop };

interface Place {
  /** Middles of the eyes. Animals seen from the side have only one. */
  eyes: readonly Point[];
  /** Half the width of an eye. */
  size: number;
  /** Middle of the upper lip, and half the width of the mouth. */
  mouth?: readonly [...Point, size: number];
  /** A new nose, if the icon's own nose has the colour of its eyes and is removed with them. */
  nose?: readonly [keyof typeof noses, ...Point, size: number];
  /** Colours of the icon's own face that are removed, in addition to the dark ones. */
  gone?: readonly string[];
  /** A dark colour that isn't part of the face and stays. */
  keep?: string;
  /** Number of outlines that stay at the beginning of the dark shape, for example a nose or the tips of ears. */
  kept?: number;
  /** Whether a head with one eye looks to the right. Default: to the left. */
  looksRight?: boolean;
  /** Whether the fur is so dark that the eyes need white around them. */
  isDark?: boolean;
  /** Whether the eyes are too high for eyebrows. Heads with one eye never have any. */
  hasNoBrow?: boolean;
  cheek?: string;
}

const places = {
  bear: {
    eyes: [
      [10.8, 15.8],
      [21.2, 15.8],
    ],
    size: 1.7,
    mouth: [16, 21.8, 3],
    nose: ['button', 16, 19.6, 1.8],
  },
  beaver: { eyes: [[7.4, 7]], size: 1, kept: 1 },
  blackbird: { eyes: [[10.4, 6.1]], size: 1.05, gone: ['#fff'], looksRight: true, isDark: true },
  cat: { eyes: [[7, 11.8]], size: 1.1, nose: ['button', 3, 12.8, 0.8] },
  'cat-face': {
    eyes: [
      [11.2, 17.2],
      [20.8, 17.2],
    ],
    size: 1.7,
    mouth: [16, 22.2, 3.3],
    gone: ['#bb1d80'],
  },
  chicken: { eyes: [[13.8, 16.6]], size: 1.6 },
  'cow-face': {
    eyes: [
      [12, 14.5],
      [20, 14.5],
    ],
    size: 1.4,
    mouth: [16, 23.6, 2.6],
    hasNoBrow: true,
  },
  dog: { eyes: [[7.6, 10.9]], size: 1.1, nose: ['button', 3, 11.8, 0.8] },
  elephant: { eyes: [[6.4, 12.4]], size: 1.45 },
  ewe: { eyes: [[6.6, 8.5]], size: 0.9 },
  fox: {
    eyes: [
      [10.6, 17.4],
      [20.4, 17.4],
    ],
    size: 1.6,
    mouth: [15.5, 25.4, 2],
    nose: ['button', 15.5, 23.4, 1.5],
    kept: 2,
  },
  frog: {
    eyes: [
      [9.5, 8.5],
      [22.5, 8.5],
    ],
    size: 2,
    mouth: [16, 17.6, 5],
    nose: ['holes', 16, 13.4, 1.4],
    hasNoBrow: true,
    cheek: '#7BE08A',
  },
  hamster: {
    eyes: [
      [11.2, 18.4],
      [20.8, 18.4],
    ],
    size: 1.7,
    mouth: [16, 24.5, 2.7],
  },
  hedgehog: { eyes: [[8.2, 21.3]], size: 1.25, mouth: [5.7, 24.4, 1.5], kept: 1 },
  kangaroo: { eyes: [[6.6, 7.2]], size: 1, nose: ['button', 2.6, 8.1, 0.6] },
  koala: {
    eyes: [
      [9.6, 16.6],
      [22.4, 16.6],
    ],
    size: 1.6,
    mouth: [16, 24.4, 2.2],
    nose: ['long', 16, 20, 2.9],
  },
  lion: {
    eyes: [
      [11.4, 14.2],
      [20.6, 14.2],
    ],
    size: 1.5,
    mouth: [16, 21.2, 2.6],
    nose: ['button', 16, 18.6, 1.7],
  },
  monkey: {
    eyes: [
      [8.3, 9.5],
      [11.7, 9.5],
    ],
    size: 0.86,
    mouth: [10, 12.6, 1.9],
    nose: ['holes', 10, 11.5, 0.5],
    gone: ['#bb1d80', '#ff8687'],
  },
  'monkey-face': {
    eyes: [
      [13, 15.5],
      [19, 15.5],
    ],
    size: 1.4,
    mouth: [16, 21.2, 3],
    nose: ['holes', 16, 18.7, 0.9],
    gone: ['#bb1d80', '#ff8687'],
  },
  mouse: { eyes: [[6.6, 11.6]], size: 1.3, mouth: [5.6, 14.9, 1.3] },
  'mouse-face': {
    eyes: [
      [11.4, 21],
      [20.6, 21],
    ],
    size: 1.5,
    mouth: [16, 28.2, 1.1],
  },
  owl: {
    eyes: [
      [10.45, 9.5],
      [21.55, 9.5],
    ],
    size: 1.8,
    gone: ['#533566'],
    keep: '#1c1c1c',
    hasNoBrow: true,
  },
  panda: {
    eyes: [
      [11, 16.4],
      [21, 16.4],
    ],
    size: 1.2,
    mouth: [16, 22, 2.6],
    nose: ['button', 16, 19.9, 1.6],
    isDark: true,
    hasNoBrow: true,
  },
  parrot: { eyes: [[11.3, 6.3]], size: 1.2 },
  penguin: {
    eyes: [
      [13.5, 7.8],
      [18.5, 7.8],
    ],
    size: 1.05,
    mouth: [16, 11.5, 1.9],
    hasNoBrow: true,
  },
  pig: { eyes: [[8.4, 16]], size: 1.35, mouth: [6.6, 20.6, 1.6] },
  'pig-face': {
    eyes: [
      [11, 15.2],
      [21, 15.2],
    ],
    size: 1.6,
    mouth: [16, 25, 2.2],
  },
  rabbit: { eyes: [[6.2, 13.4]], size: 1.2 },
  'polar-bear': {
    eyes: [
      [10.8, 15.8],
      [21.2, 15.8],
    ],
    size: 1.7,
    mouth: [16, 21.8, 3],
    nose: ['button', 16, 19.6, 1.8],
  },
  'rabbit-face': {
    eyes: [
      [11.4, 17.8],
      [20.6, 17.8],
    ],
    size: 1.7,
    mouth: [16, 23.3, 2.8],
    gone: ['#f4f4f4'],
  },
  seal: {
    eyes: [
      [5.7, 12.7],
      [11.4, 12.7],
    ],
    size: 1.1,
    mouth: [8.55, 16.6, 1.9],
    nose: ['button', 8.55, 14.9, 1],
  },
} satisfies Record<string, Place>;
export type Faced = keyof typeof places;
export const faced = Object.keys(places) as Faced[];

const DARK = ['#1c1c1c', '#212121', '#402a32'];
const round = (n: number) => Math.round(n * 100) / 100;
const put = (part: string, x: number, y: number, size: number, mirrored = false) =>
  `<g transform="translate(${round(x)} ${round(y)}) scale(${round(mirrored ? -size : size)} ${size})">${part}</g>`;

/** Returns an icon without its own face. The sticker's rim follows this drawing. */
export function bare(icon: string, name: Faced): string {
  const { gone = [], keep, kept = 0 }: Place = places[name];
  const old = [...DARK.filter((color) => color !== keep), ...gone];
  return icon.replace(/<(?:path|circle)[^>]*? fill="(#[0-9a-f]+)"[^>]*\/>/g, (all, fill: string) => {
    if (!old.includes(fill)) return all;
    // Each outline begins with an "m".
    return kept && DARK.includes(fill)
      ? all.replace(/ d="((?:m[^m"]*)*)"/i, (_, d: string) => ` d="${d.split(/(?=m)/i).slice(0, kept).join('')}"`)
      : '';
  });
}

/** Returns the face that is drawn over a bare icon. Distances are in half widths of an eye. */
export function face(name: Faced, mood: Mood): string {
  const place: Place = places[name];
  const { size, isDark = false, mouth, nose } = place;
  const middle = place.eyes.reduce((sum, [x]) => sum + x, 0) / place.eyes.length;
  const around = place.eyes.map(([x, y], i) => {
    // Direction away from the nose.
    const out = place.eyes.length > 1 ? Math.sign(x - middle) : place.looksRight ? -1 : 1;
    if (mood === 'glad')
      return (
        put(cheek(place.cheek), x + out * 1.3 * size, y + 2.5 * size, size * 1.1) +
        put(eyes.glad(isDark ? '#fff' : INK), x, y, size)
      );
    const eye = (isDark ? put(oval(0, 0, 1.6, 1.85, '#fff'), x, y, size) : '') + put(eyes[mood](), x, y, size);
    if (mood === 'calm') return put(cheek(place.cheek), x + out * 1.3 * size, y + 2.5 * size, size * 0.85) + eye;
    const isLast = i === place.eyes.length - 1;
    return (
      eye +
      (place.hasNoBrow || place.eyes.length < 2 ? '' : put(brow, x, y, size, out > 0)) +
      (isLast ? put(drop, x + out * 3 * size, y - 1.7 * size, size) : '')
    );
  });
  return (
    around.join('') +
    (nose ? put(noses[nose[0]], nose[1], nose[2], nose[3]) : '') +
    (mouth ? put(mouths[mood], ...mouth) : '')
  );
}

/**
 * Returns a story character's pictures in all moods. `Story.showMood` switches between them, for example "fox",
 * "fox-glad" and "fox-oops".
 */
export const inMoods = (name: string, draw: (mood: Mood) => string): Record<string, string> => ({
  [name]: draw('calm'),
  [`${name}-glad`]: draw('glad'),
  [`${name}-oops`]: draw('oops'),
});

/** "guest-1" and so on, in all moods. */
export const inRow = <Name extends string>(
  name: string,
  icons: readonly Name[],
  draw: (name: string, icon: Name) => Record<string, string>,
): Record<string, string> => Object.assign({}, ...icons.map((icon, i) => draw(`${name}-${i + 1}`, icon)));

/** Returns an animal of the icon set as a sticker, in all moods. */
export const feeling = (name: string, icon: Faced, options: StickerOptions = {}): Record<string, string> =>
  inMoods(name, (mood) => sticker(`<g>${bare(picture(icon), icon)}</g>`, { ...options, over: face(icon, mood) }));
