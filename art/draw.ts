// Drawing helpers for scenes and stickers: pure functions that return SVG text. Sizes are stage pixels.
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

type Point = readonly [x: number, y: number];

const round = (n: number) => Math.round(n * 10) / 10;

interface IconSet {
  icons: Record<string, { body: string }>;
  aliases: Record<string, { parent: string; hFlip?: boolean }>;
}
let set: IconSet | undefined;

/** The inside of a picture of the icon set: 32 x 32 units. */
export function picture(name: string): string {
  set ??= JSON.parse(
    readFileSync(createRequire(import.meta.url).resolve('@iconify-json/fluent-emoji-flat/icons.json'), 'utf8'),
  ) as IconSet;
  const alias = set.aliases[name];
  const icon = set.icons[alias?.parent ?? name];
  if (!icon) throw new Error(`no picture named "${name}"`);
  return alias?.hFlip ? `<g transform="translate(32 0) scale(-1 1)">${icon.body}</g>` : icon.body;
}

/** A picture without rim: for landscape. */
export const plain = (name: string, size = 160) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 32 32">${picture(name)}</svg>`;

/** Room around a sticker for its rim, in the picture's units. */
const room = 3.2;

/**
 * A picture as a paper sticker: white rim and a short hard shadow. For everything that lives or can be touched.
 * `rim` is the rim's width in the picture's units: 1.5 for big houses, 1.8 for cards, 2.1 for animals. The file is a
 * fifth larger than `size`: a tenth on each side.
 */
export function sticker(name: string, { size = 160, rim = 2.1, shadow = true } = {}): string {
  const body = picture(name);
  const shape = body
    .replace(/<(mask|clipPath|defs|linearGradient|radialGradient|filter)\b[\s\S]*?<\/\1>/g, '')
    .replace(/ (id|mask|clip-path|filter|opacity|fill-opacity|stroke-width)="[^"]*"/g, '');
  const flat = (colour: string) => shape.replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${colour}"`);
  const stroke = (colour: string) =>
    `stroke="${colour}" stroke-width="${rim * 2}" stroke-linejoin="round" stroke-linecap="round"`;
  const side = round((size / 32) * (32 + 2 * room));
  const box = `${-room} ${-room} ${32 + 2 * room} ${32 + 2 * room}`;
  const under = shadow ? `<g transform="translate(0 1)" opacity=".2" ${stroke('#1B3350')}>${flat('#1B3350')}</g>` : '';
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${side}" height="${side}" viewBox="${box}">` +
    `${under}<g ${stroke('#fff')}>${flat('#fff')}</g>${body}</svg>`
  );
}

/** Puts a whole SVG into another one. `size` is its width there; its height follows. */
export function place(svg: string, x: number, y: number, size?: number): string {
  const wide = Number(/ width="([\d.]+)"/.exec(svg)?.[1]);
  const high = Number(/ height="([\d.]+)"/.exec(svg)?.[1]);
  const width = size ?? wide;
  return svg
    .replace(/ width="[^"]*"/, ` width="${width}"`)
    .replace(/ height="[^"]*"/, ` height="${round((high / wide) * width)}" x="${x}" y="${y}" overflow="visible"`);
}

/** A closed polygon with rounded corners; `radius` is one number or one per corner. */
export function roundedPolygon(points: readonly Point[], radius: number | readonly number[]): string {
  const n = points.length;
  let d = '';
  points.forEach((p, i) => {
    const towards = (q: Point) => {
      const length = Math.hypot(q[0] - p[0], q[1] - p[1]);
      const r = Math.min(typeof radius === 'number' ? radius : radius[i]!, length / 2);
      return [round(p[0] + ((q[0] - p[0]) / length) * r), round(p[1] + ((q[1] - p[1]) / length) * r)];
    };
    const before = towards(points[(i + n - 1) % n]!);
    const after = towards(points[(i + 1) % n]!);
    d += `${i ? 'L' : 'M'}${before.join(' ')}Q${round(p[0])} ${round(p[1])} ${after.join(' ')}`;
  });
  return `${d}Z`;
}

/** The shape of beads, main buttons and levels. `tip` is how far the ends run out, as a share of the width. */
export function beadOutline(width: number, height: number, tip = 0.245): string {
  const [left, right, middle] = [width * tip, width * (1 - tip), height * 0.49];
  const end = height * 0.15;
  const side = height * 0.2;
  return roundedPolygon(
    [
      [0, middle],
      [left, 0],
      [right, 0],
      [width, middle],
      [right, height],
      [left, height],
    ],
    [end, side, side, end, side, side],
  );
}

/** One layer of landscape: a sheet of cut paper along `points` (left to right), with its light edge showing. */
export function land(points: readonly Point[], fill: string, edge: string, { bottom = 1080, rim = 10 } = {}): string {
  let line = `M${points[0]!.join(' ')}`;
  for (let i = 0; i < points.length - 1; i++) {
    const [b, c] = [points[i]!, points[i + 1]!];
    const a = points[i - 1] ?? b;
    const d = points[i + 2] ?? c;
    const out = [round(b[0] + (c[0] - a[0]) / 6), round(b[1] + (c[1] - a[1]) / 6)];
    const into = [round(c[0] - (d[0] - b[0]) / 6), round(c[1] - (d[1] - b[1]) / 6)];
    line += `C${out.join(' ')} ${into.join(' ')} ${c.join(' ')}`;
  }
  const sheet = `${line}L${points.at(-1)![0]} ${bottom}L${points[0]![0]} ${bottom}Z`;
  return `<path d="${sheet}" fill="${edge}"/><path d="${sheet}" fill="${fill}" transform="translate(0 ${rim})"/>`;
}

/** A paper cloud, 196 x 92 at scale 1. */
export function cloud(x: number, y: number, scale = 1, fill = '#fff', edge = '#CFE5F5'): string {
  const d =
    'M30 92Q0 92 2 64Q6 42 34 44Q40 12 76 12Q104 12 114 36Q124 24 144 28Q168 32 168 54Q196 54 196 74Q196 92 172 92Z';
  return (
    `<g transform="translate(${x} ${y}) scale(${scale})"><path d="${d}" fill="${edge}" transform="translate(0 8)"/>` +
    `<path d="${d}" fill="${fill}"/></g>`
  );
}
