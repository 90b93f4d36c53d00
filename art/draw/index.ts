// Drawing helpers for pictures. They return SVG text and are only used by the art build. Sizes are in stage pixels.
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import opentype from 'opentype.js';
import { near } from './near';
import { tokens } from '../tokens';

const { bead: beadColors, color } = tokens;
const require = createRequire(import.meta.url);
const round = (n: number) => Math.round(n * 10) / 10;
type Point = readonly [number, number];

export const svg = (width: number, height: number, body: string, view = `0 0 ${width} ${height}`) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${view}">${body}</svg>`;

export const group = (body: string, x = 0, y = 0, scale = 1, turn = 0) =>
  `<g transform="translate(${round(x)} ${round(y)})${scale === 1 ? '' : ` scale(${scale})`}${turn ? ` rotate(${turn})` : ''}">${body}</g>`;

export const rect = (x: number, y: number, width: number, height: number, radius: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"${more && ` ${more}`}/>`;

export const circle = (x: number, y: number, r: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`;

export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}"${more && ` ${more}`}/>`;

export const line = (d: string, stroke: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${more && ` ${more}`}/>`;

interface IconSet {
  icons: Record<string, { body: string }>;
  aliases: Record<string, { parent: string; hFlip?: boolean }>;
}
let set: IconSet | undefined;

/** Icons that need other colours than in the icon set. */
const recolored: Record<string, Record<string, string>> = {
  // White inside, because the original grey looks like soup.
  coconut: { '#d3d3d3': '#ffffff', '#9b9b9b': '#efe6d6' },
};

/**
 * Removes the blue water around the icon's boat, which would be visible on any other water. The hull gets its lower
 * part instead.
 */
const withoutWater = (boat: string) =>
  boat
    .replace(/<path fill="#00a6ed"[^>]*>/, '')
    .replace('m9 27l-3-5l10.5-1L27 22v5z', 'M6 21.5H26L23.6 27.6Q23.2 28.6 22.2 28.6H10.6Q9.6 28.6 9.1 27.7Z');

/** Returns the content of an icon, which is 32 x 32 units. A drawing of our own is returned unchanged. */
export function picture(name: string): string {
  if (name.startsWith('<')) return name;
  set ??= JSON.parse(readFileSync(require.resolve('@iconify-json/fluent-emoji-flat/icons.json'), 'utf8')) as IconSet;
  const alias = set.aliases[name];
  const icon = set.icons[alias?.parent ?? name];
  if (!icon) {
    const known = [...Object.keys(set.icons), ...Object.keys(set.aliases)];
    throw new Error(`the icon set has no "${name}"${near(name, known)}`);
  }
  const drawn = name === 'sailboat' ? withoutWater(icon.body) : icon.body;
  const body = Object.entries(recolored[name] ?? {}).reduce((all, [from, to]) => all.replaceAll(from, to), drawn);
  return alias?.hFlip ? `<g transform="translate(32 0) scale(-1 1)">${body}</g>` : body;
}

/** Returns an icon without a white rim, for landscapes. */
export const plain = (name: string, size = 160) => svg(size, size, picture(name), '0 0 32 32');

/** Space for a sticker's rim and shadow around the icon, in the icon's units. */
const STICKER_ROOM = 3.2;

export interface StickerOptions {
  /** Width of the icon without its rim. The file is a fifth larger, with a tenth on each side. */
  size?: number;
  /** Width of the white rim in the icon's units: 1.5 for large houses, 1.8 on cards, 2.1 for animals. */
  rim?: number;
  shadow?: boolean;
  /** Distance of the shadow, in the icon's units. */
  lift?: number;
  /** Mirrors the icon, so that an animal looks at the question. */
  flip?: boolean;
  /** Drawn over the icon without a rim, for example a face. */
  over?: string;
}

/** Returns a sticker's drawing in the icon's units (32 wide), for use in another picture. */
export function stickerBody(
  name: string,
  { rim = 2.1, shadow = true, lift = 1, flip = false, over = '' }: StickerOptions = {},
): string {
  const body = picture(name);
  const shape = body
    .replace(/<(mask|clipPath|defs|linearGradient|radialGradient|filter)\b[\s\S]*?<\/\1>/g, '')
    .replace(/ (id|mask|clip-path|filter|opacity|fill-opacity|stroke-width)="[^"]*"/g, '');
  const flat = (fill: string) => shape.replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${fill}"`);
  const stroke = (fill: string) =>
    `stroke="${fill}" stroke-width="${rim * 2}" stroke-linejoin="round" stroke-linecap="round"`;
  const drawn =
    (shadow ? `<g transform="translate(0 ${lift})" opacity=".2" ${stroke(color.ink)}>${flat(color.ink)}</g>` : '') +
    `<g ${stroke('#fff')}>${flat('#fff')}</g>${body}${over}`;
  return flip ? `<g transform="translate(32 0) scale(-1 1)">${drawn}</g>` : drawn;
}

/**
 * Returns an icon as a paper sticker, with a white rim and a short hard shadow. Used for all living things and
 * everything that can be touched.
 */
export function sticker(name: string, { size = 160, ...options }: StickerOptions = {}): string {
  const units = 32 + 2 * STICKER_ROOM;
  const side = Math.round((size / 32) * units);
  return svg(side, side, stickerBody(name, options), `${-STICKER_ROOM} ${-STICKER_ROOM} ${units} ${units}`);
}

/** Returns a drawing of our own as a paper sticker. Sizes are in stage pixels. */
export const cutOut = (width: number, height: number, drawing: string, view?: string, rim = 9): string =>
  svg(width, height, stickerBody(`<g>${drawing}</g>`, { rim, lift: 6 }), view);

/** Returns an SVG for use in another one. `size` is its new width, and the height changes with it. */
export function place(whole: string, x: number, y: number, size?: number): string {
  const wide = Number(/ width="([\d.]+)"/.exec(whole)?.[1]);
  const high = Number(/ height="([\d.]+)"/.exec(whole)?.[1]);
  const width = size ?? wide;
  return whole
    .replace(/ width="[^"]*"/, ` width="${width}"`)
    .replace(/ height="[^"]*"/, ` height="${round((high / wide) * width)}" x="${x}" y="${y}" overflow="visible"`);
}

/** Returns a closed polygon with rounded corners. `radius` is one number, or one for each corner. */
export function roundedPolygon(points: readonly Point[], radius: number | readonly number[]): string {
  const n = points.length;
  let d = '';
  points.forEach((p, i) => {
    const towards = (q: Point) => {
      const length = Math.hypot(q[0] - p[0], q[1] - p[1]);
      const r = Math.min(typeof radius === 'number' ? radius : radius[i]!, length / 2);
      return [round(p[0] + ((q[0] - p[0]) / length) * r), round(p[1] + ((q[1] - p[1]) / length) * r)].join(' ');
    };
    d += `${i ? 'L' : 'M'}${towards(points[(i + n - 1) % n]!)}Q${round(p[0])} ${round(p[1])} ${towards(points[(i + 1) % n]!)}`;
  });
  return `${d}Z`;
}

/**
 * Returns the outline of beads, main buttons and levels. `tip` is the length of the pointed ends, as a share of the
 * width. The roundness of the corners depends on `corner`.
 */
export function beadOutline(width: number, height: number, tip = 0.245, corner = height): string {
  const [end, side] = [corner * 0.15, corner * 0.2];
  const points: Point[] = [
    [0, height * 0.49],
    [width * tip, 0],
    [width * (1 - tip), 0],
    [width, height * 0.49],
    [width * (1 - tip), height],
    [width * tip, height],
  ];
  return roundedPolygon(points, [end, side, side, end, side, side]);
}

export interface BeadColors {
  face: string;
  shade: string;
  edge: string;
  light: string;
}
export type BeadStyle = keyof typeof beadColors;
export const beadStyles = Object.keys(beadColors) as BeadStyle[];
export const fadedBead: BeadColors = { face: '#E7DAC3', shade: '#E0D1B7', edge: '#C6B391', light: '#F3EADB' };

/**
 * Returns a bead with light from above, a darker lower half and a thick edge below. `sink` is how far it is pressed
 * down, in pixels.
 */
export function bead(
  width: number,
  height: number,
  style: BeadStyle | BeadColors = 'gold',
  { light = true, sink = 0 } = {},
): string {
  const { face, shade, edge, light: shine } = typeof style === 'string' ? beadColors[style] : style;
  const room = height / 82;
  const [w, whole] = [width - 2 * room, height - 2 * room];
  const h = whole * 0.923;
  const lower: Point[] = [
    [w * 0.022, h / 2],
    [w * 0.978, h / 2],
    [w * 0.748, h * 0.975],
    [w * 0.252, h * 0.975],
  ];
  return group(
    group(path(beadOutline(w, whole - sink, undefined, height), edge), 0, sink) +
      group(
        path(beadOutline(w, h, undefined, height), face) +
          path(roundedPolygon(lower, [h * 0.03, h * 0.03, h * 0.21, h * 0.21]), shade) +
          (light
            ? line(`M${round(w * 0.33)} ${round(h * 0.17)}H${round(w * 0.56)}`, shine, round(h * 0.094)) +
              circle(round(w * 0.645), round(h * 0.17), round(h * 0.046), shine)
            : ''),
        0,
        sink,
      ),
    room,
    room,
  );
}

/** Returns the outline of a bead that isn't filled yet. */
export function hollowBead(width: number, height: number, fill: string, stroke: string, thick = height * 0.04): string {
  const room = height * 0.025 + thick / 2;
  return group(
    path(
      beadOutline(width - 2 * room, height - 2 * room, undefined, height),
      fill,
      `stroke="${stroke}" stroke-width="${round(thick)}"`,
    ),
    room,
    room,
  );
}

export interface Tile {
  width: number;
  /** Height of the face and the edge together. */
  height: number;
  radius: number;
  face: string;
  /** Colour of the hard edge below the face. */
  edge: string;
  /** Colour of the line around the face. Default: the colour of the face. */
  border?: string;
  thick?: number;
  /** Height of the edge below the face. `sink` is how far the face is pressed into it. */
  depth?: number;
  sink?: number;
  /** Free space below the edge, so that all states of a button have the same size. */
  room?: number;
}

/** Returns a thick sheet of paper with a hard edge below, for plates, keys, options, round buttons and panels. */
export function tile({
  width,
  height,
  radius,
  face,
  edge,
  border = face,
  thick = 4,
  depth = 10,
  sink = 0,
  room = 0,
}: Tile): string {
  const high = height - depth - room;
  const inner = border === face ? 0 : thick;
  return svg(
    width,
    height,
    rect(0, depth, width, high, radius, edge) +
      (inner ? rect(0, sink, width, high, radius, border) : '') +
      rect(inner, sink + inner, width - 2 * inner, high - 2 * inner, radius - inner, face),
  );
}

/** Returns one layer of a landscape: a sheet of cut paper whose upper edge follows `points` from left to right. */
export function land(points: readonly Point[], fill: string, edge: string, { bottom = 1080, rim = 10 } = {}): string {
  let d = `M${points[0]!.join(' ')}`;
  for (let i = 0; i < points.length - 1; i++) {
    const [b, c] = [points[i]!, points[i + 1]!];
    const [a, e] = [points[i - 1] ?? b, points[i + 2] ?? c];
    d +=
      `C${round(b[0] + (c[0] - a[0]) / 6)} ${round(b[1] + (c[1] - a[1]) / 6)} ` +
      `${round(c[0] - (e[0] - b[0]) / 6)} ${round(c[1] - (e[1] - b[1]) / 6)} ${c.join(' ')}`;
  }
  const sheet = `${d}L${points.at(-1)![0]} ${bottom}L${points[0]![0]} ${bottom}Z`;
  return path(sheet, edge) + path(sheet, fill, `transform="translate(0 ${rim})"`);
}

const starPath =
  'M44.4 14.6Q50 4 55.6 14.6L62.8 28.2Q64.7 31.8 68.6 32.5L83.8 35.1Q95.7 37.2 87.3 45.8L76.6 56.9Q73.8 59.7 74.3 63.7' +
  'L76.5 79Q78.2 90.8 67.4 85.6L53.6 78.8Q50 77 46.4 78.8L32.6 85.6Q21.8 90.8 23.5 79L25.7 63.7Q26.2 59.7 23.4 56.9' +
  'L12.7 45.8Q4.3 37.2 16.2 35.1L31.4 32.5Q35.3 31.8 37.2 28.2Z';

/** Returns a flat star of 100 x 100 pixels. */
export const star = (fill: string, thick = 8) =>
  path(starPath, fill, `stroke="${fill}" stroke-width="${thick}" stroke-linejoin="round"`);

/** Returns a paper cloud, which is 196 x 100 pixels at scale 1. */
export function cloud(x: number, y: number, scale = 1, fill = '#fff', edge = '#CFE5F5'): string {
  const d =
    'M30 92Q0 92 2 64Q6 42 34 44Q40 12 76 12Q104 12 114 36Q124 24 144 28Q168 32 168 54Q196 54 196 74Q196 92 172 92Z';
  return group(path(d, edge, 'transform="translate(0 8)"') + path(d, fill), x, y, scale);
}

const letters = readFileSync(require.resolve('@fontsource/grandstander/files/grandstander-latin-600-normal.woff'));
const font = opentype.parse(letters.buffer.slice(letters.byteOffset, letters.byteOffset + letters.length));

/** Returns digits, signs and Latin letters as outlines, centred at (x, y). Pictures can't use fonts. */
export function text(content: string, x: number, y: number, size: number, fill: string = color.ink): string {
  const drawn = font.getPath(content, 0, 0, size);
  const { x1, x2, y1, y2 } = drawn.getBoundingBox();
  return group(path(drawn.toPathData(1), fill), x - (x1 + x2) / 2, y - (y1 + y2) / 2);
}
