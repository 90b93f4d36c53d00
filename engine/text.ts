import { tokens } from '../art/tokens';

/** How text is set. */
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

/** "title", "body" and "tvhand" (numbers) are the style's fonts; any other name means plain text. */
const families = new Map([
  ['title', list(tokens.type.title)],
  ['body', list(tokens.type.body)],
  ['tvhand', list(tokens.type.digits)],
]);

/** For a script with letters of its own: before the stage starts. */
export function useFonts({ title, body }: { title: readonly string[]; body: readonly string[] }): void {
  families.set('title', list(title)).set('body', list(body));
}

export const cssFont = ({ font = 'body', fontSize = tokens.type.size.body, bold, italic }: TextStyle): string =>
  `${italic ? 'italic ' : ''}${weight(font, bold)} ${fontSize}px ${families.get(font) ?? families.get('body')}`;

// The title fonts have one weight each; a browser would smear a bold one.
const weight = (font: string, bold?: boolean): number =>
  font === 'title' ? 600 : font === 'tvhand' ? 400 : bold ? 700 : 500;

let change = (text: string): string => text;

/** Sets how texts are changed when they are measured and drawn. The nodes keep their own texts. */
export const changeDrawnTexts = (how: typeof change): void => void (change = how);

export const drawnText = (text: string | number): string => change(String(text));

let context: CanvasRenderingContext2D | undefined;

/** The one canvas on which text is measured. */
function ruler(font: string): CanvasRenderingContext2D {
  context ??= document.createElement('canvas').getContext('2d')!;
  if (context.font !== font) context.font = font;
  return context;
}

const widths = new Map<string, Map<string, number>>();

/** The width of one line. */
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
  /** Texts that were measured before have to be measured again when this changes. */
  version: 0,
  /** Whether the numbers have their own font already. */
  digits: false,
};

/** After fonts have come. */
export function forgetWidths(): void {
  fonts.version++;
  fonts.digits = document.fonts.check(cssFont({ font: 'tvhand', fontSize: 40 }), '0');
  widths.clear();
  middles.clear();
}

interface Painted {
  repaint(): void;
}

/** All nodes with texts, without keeping alive those that are dropped undestroyed. */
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

/** Measures and draws all texts again: fonts have come, or the screen has another resolution. */
export function repaintTexts(): void {
  for (const ref of painted) {
    const node = ref.deref();
    if (node) node.repaint();
    else painted.delete(ref);
  }
}

/** Fonts have come. */
export function renewTexts(): void {
  forgetWidths();
  repaintTexts();
}

const wide = /[\u2e80-\ud7ff\uf900-\ufaff\uff00-\uffef]/;
const middles = new Map<string, number>();

/**
 * How far above the baseline the middle of the drawn signs lies. It goes by the script and not by the text, so that
 * lines beside each other stay level.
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

/** Height of a line without leading. */
export const lineHeight = (fontSize: number): number => Math.round(fontSize * 1.2);

/** The size of a text that isn't wrapped; the same in both renderers, and at once. */
export function measureText(text: string, style: TextStyle = {}): TextSize {
  const font = cssFont(style);
  const lines = drawnText(text).split('\n');
  return {
    width: Math.max(...lines.map((line) => lineWidth(line, font))),
    height: lines.length * lineHeight(style.fontSize ?? tokens.type.size.body),
  };
}

// A line may break after a blank or a hyphen and around each Chinese or Japanese sign, but not before closing marks
// and small kana, nor at the narrow blank within a number.
const closing = '，。、；：？！）》」』】”’…,.;:?!)%ーぁぃぅぇぉっゃゅょァィゥェォッャュョ';
const unit = new RegExp(
  `(?:[^\\S\\u202f]+|[“‘（《「『【(]*(?:[\\u2e80-\\uabff\\uf900-\\ufaff\\uff00-\\uffef]|(?:\\u202f|[^\\s\\u2e80-\\uabff\\uf900-\\ufaff\\uff00-\\uffef-])+-?|-)[${closing}]*)`,
  'gu',
);

/** Breaks a text into lines that are no wider than `room`; a word that is wider by itself is broken within. */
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

/** Two lines part where a Chinese phrase ends, if both fit: 答对了3题，|再想一想！ */
function byPhrase([first = '', second = '']: readonly string[], fits: (line: string) => boolean): string[] {
  const [, whole, begun = ''] = phrases.exec(first) ?? [];
  return whole && fits(begun + second) ? [whole, begun + second] : [first, second];
}

declare global {
  /** Fonts that the page's head has asked for. */
  var letters: Promise<unknown>[] | undefined;
  /** Asks for those of later screens. */
  var laterLetters: (() => Promise<unknown>[]) | undefined;
}

/**
 * Waits for the fonts that the page is written with, so that texts are measured with them. One that doesn't come leaves
 * the next one of its list.
 */
export async function loadFonts(limit = 5000): Promise<void> {
  const load = (font: string) => document.fonts.load(cssFont({ font, fontSize: 40 }), '0国');
  await settled(globalThis.letters ?? [...families.keys()].map(load), limit);
}

let later: Promise<void> | undefined;

/** The same for later screens, and for texts that came from elsewhere: a first screen may have some. */
export function loadLaterFonts(limit = 5000): Promise<void> {
  if (later) return later;
  const jobs = globalThis.laterLetters?.() ?? [];
  void Promise.allSettled(jobs).then(renewTexts);
  return (later = settled(jobs, limit));
}

async function settled(jobs: Promise<unknown>[], limit: number): Promise<void> {
  if (jobs.length) await Promise.race([Promise.allSettled(jobs), new Promise((resolve) => setTimeout(resolve, limit))]);
}
