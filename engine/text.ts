import { tokens } from '../art/tokens';

/** Font, size and style of a text. */
export interface TextStyle {
  font?: string;
  fontSize?: number;
  bold?: boolean;
  italic?: boolean;
}

export interface TextSize {
  width: number;
  height: number;
}

const list = (fonts: readonly string[]) => fonts.map((font) => (font === 'sans-serif' ? font : `"${font}"`)).join(', ');

/** Fonts by name: "title", "body" and "tvhand" (numbers). Any other name means "body". */
const families = new Map([
  ['title', list(tokens.type.title)],
  ['body', list(tokens.type.body)],
  ['tvhand', list(tokens.type.digits)],
]);

/** Sets the fonts of a language with its own script. Must be called before the stage starts. */
export function useFonts({ title, body }: { title: readonly string[]; body: readonly string[] }): void {
  families.set('title', list(title)).set('body', list(body));
}

export const cssFont = ({ font = 'body', fontSize = tokens.type.size.body, bold, italic }: TextStyle): string =>
  `${italic ? 'italic ' : ''}${weight(font, bold)} ${fontSize}px ${families.get(font) ?? families.get('body')}`;

// The title fonts have only one weight. A browser would fake a bold one by smearing it.
const weight = (font: string, bold?: boolean): number =>
  font === 'title' ? 600 : font === 'tvhand' ? 400 : bold ? 700 : 500;

let change = (text: string): string => text;

/** Sets a function that changes texts when they are measured and drawn. The nodes keep their original texts. */
export const changeDrawnTexts = (how: typeof change): void => void (change = how);

export const drawnText = (text: string | number): string => change(String(text));

let context: CanvasRenderingContext2D | undefined;

/** Returns the canvas on which texts are measured. */
function ruler(font: string): CanvasRenderingContext2D {
  context ??= document.createElement('canvas').getContext('2d')!;
  if (context.font !== font) context.font = font;
  return context;
}

const widths = new Map<string, Map<string, number>>();

/** Returns the width of one line. */
export function lineWidth(text: string, font: string): number {
  let known = widths.get(font);
  if (!known) widths.set(font, (known = new Map()));
  let width = known.get(text);
  if (width === undefined) {
    if (known.size > 2000) known.clear();
    known.set(text, (width = ruler(font).measureText(text).width));
  }
  return width;
}

export const fonts = {
  /** Increases whenever measured texts have to be measured again. */
  version: 0,
  /** Whether the number font has loaded. */
  digits: false,
};

/** Called after fonts have loaded. */
export function forgetWidths(): void {
  fonts.version++;
  fonts.digits = document.fonts.check(cssFont({ font: 'tvhand', fontSize: 40 }), '0');
  widths.clear();
  middles.clear();
}

interface Painted {
  repaint(): void;
}

/** All nodes with texts. Weak references, so that nodes that were never destroyed can still be freed. */
const painted = new Set<WeakRef<Painted>>();
const refs = new WeakMap<Painted, WeakRef<Painted>>();

export function keepPainted(node: Painted): void {
  const ref = new WeakRef(node);
  refs.set(node, ref);
  painted.add(ref);
}

export function dropPainted(node: Painted): void {
  painted.delete(refs.get(node)!);
}

/** Measures and draws all texts again, after fonts have loaded or the screen's resolution has changed. */
export function repaintTexts(): void {
  for (const ref of painted) {
    const node = ref.deref();
    if (node) node.repaint();
    else painted.delete(ref);
  }
}

/** Called after fonts have loaded. */
export function renewTexts(): void {
  forgetWidths();
  repaintTexts();
}

const wide = /[\u2e80-\ud7ff\uf900-\ufaff\uff00-\uffef]/;
const middles = new Map<string, number>();

/**
 * Returns how far the middle of the characters is above the baseline. It depends on the script and not on the text, so
 * that texts side by side are level.
 */
export function glyphMiddle(text: string, font: string): number {
  const sample = wide.test(text) ? '国' : '8';
  const key = sample + font;
  let middle = middles.get(key);
  if (middle === undefined) {
    const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = ruler(font).measureText(sample);
    middles.set(key, (middle = (up - down) / 2));
  }
  return middle;
}

/** Returns the height of a line without extra spacing. */
export const lineHeight = (fontSize: number): number => Math.round(fontSize * 1.2);

/** Returns the size of a text that isn't wrapped. It is the same with both renderers. */
export function measureText(text: string, style: TextStyle = {}): TextSize {
  const font = cssFont(style);
  const lines = drawnText(text).split('\n');
  return {
    width: Math.max(...lines.map((line) => lineWidth(line, font))),
    height: lines.length * lineHeight(style.fontSize ?? tokens.type.size.body),
  };
}

// A line may break after a space or hyphen and around each Chinese or Japanese character. It can't break before closing
// punctuation and small kana, at the narrow space within a number, or after a minus.
const closing = '，。、；：？！）》」』】”’…,.;:?!)%ーぁぃぅぇぉっゃゅょァィゥェォッャュョ';
const unit = new RegExp(
  `(?:[^\\S\\u202f]+|[“‘（《「『【(]*(?:[\\u2e80-\\uabff\\uf900-\\ufaff\\uff00-\\uffef]|(?:\\u202f|[^\\s\\u2e80-\\uabff\\uf900-\\ufaff\\uff00-\\uffef-])+-?|-\\d*)[${closing}]*)`,
  'gu',
);

/** Breaks a text into lines no wider than `room`. A word that is too wide is split. */
export function wrapText(text: string, room: number, width: (line: string) => number): string[] {
  const lines: string[] = [];
  const fits = (line: string) => width(line) <= room;
  for (const paragraph of text.split('\n')) {
    const before = lines.length;
    let line = '';
    for (const part of paragraph.match(unit) ?? []) {
      if (fits((line + part).trimEnd())) {
        line += part;
        continue;
      }
      if (line.trim()) lines.push(line.trimEnd());
      line = '';
      for (const sign of part.trimStart()) {
        if (line && !fits(line + sign)) {
          lines.push(line);
          line = '';
        }
        line += sign;
      }
    }
    lines.push(line.trimEnd());
    if (lines.length - before === 2) lines.splice(before, 2, ...byPhrase(lines.slice(before), fits));
  }
  return lines;
}

const phrases = new RegExp(`^(.*[，。；！？][${closing}]*)([^${closing}][^，。；！？]*)$`, 'u');

/** Breaks two lines at the end of a Chinese phrase, if both still fit: 答对了3题，|再想一想！ */
function byPhrase([first = '', second = '']: readonly string[], fits: (line: string) => boolean): string[] {
  const [, whole, begun = ''] = phrases.exec(first) ?? [];
  return whole && fits(begun + second) ? [whole, begun + second] : [first, second];
}

declare global {
  /** Fonts that the page's HTML has already requested. */
  var letters: Promise<unknown>[] | undefined;
  /** Requests the fonts of later screens. */
  var laterLetters: (() => Promise<unknown>[]) | undefined;
}

/**
 * Waits for the page's fonts, so that texts are measured with them. If one doesn't load within `limit` milliseconds,
 * the next font of its list is used.
 */
export async function loadFonts(limit = 5000): Promise<void> {
  const load = (font: string) => document.fonts.load(cssFont({ font, fontSize: 40 }), '0国');
  await settled(globalThis.letters ?? [...families.keys()].map(load), limit);
}

let later: Promise<void> | undefined;

/** Loads the fonts of later screens. Texts from other sources may need them on the first screen too. */
export function loadLaterFonts(limit = 5000): Promise<void> {
  if (later) return later;
  const jobs = globalThis.laterLetters?.() ?? [];
  void Promise.allSettled(jobs).then(renewTexts);
  return (later = settled(jobs, limit));
}

async function settled(jobs: Promise<unknown>[], limit: number): Promise<void> {
  if (jobs.length) await Promise.race([Promise.allSettled(jobs), new Promise((resolve) => setTimeout(resolve, limit))]);
}
