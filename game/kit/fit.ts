import { getLang, getLangArr, type LangOptions } from '../../lang/lookup';
import { phraseBreak } from '../../lang/phrases';
import { countStrToBit, platform } from './platform';
import { FONT_TYPE } from './records';

export { countStrToBit };

interface Sized {
  width: number;
  height: number;
}
export interface ButtonNode extends Sized {
  label: string | number;
  labelSize: number;
  labelFont: string;
  /** Part of the button's face that an icon or the button's shape takes: "top,right,bottom,left". */
  labelPadding?: string | number;
}
export interface TextNode extends Sized {
  text: string | number;
  fontSize: number;
  font: string;
  bold?: boolean;
}
interface Parent {
  children?: readonly object[];
}
type AnyNode = ButtonNode | TextNode | Parent;

const isButton = (node: object): node is ButtonNode => 'labelSize' in node;
const isText = (node: object): node is TextNode => 'fontSize' in node;

/** Gives buttons and text nodes the same interface for their text and size. */
function wordsOf(node: object) {
  if (isButton(node)) {
    return {
      get text() {
        return String(node.label);
      },
      set text(text) {
        node.label = text;
      },
      get size() {
        return node.labelSize;
      },
      set size(size) {
        node.labelSize = size;
      },
      style: { font: node.labelFont, bold: false },
    };
  }
  if (!isText(node)) return undefined;
  return {
    get text() {
      return String(node.text);
    },
    set text(text) {
      node.text = text;
    },
    get size() {
      return node.fontSize;
    },
    set size(size) {
      node.fontSize = size;
    },
    style: { font: node.font, bold: node.bold },
  };
}

export interface FitOptions {
  /** Also fits Chinese texts. By default these keep their designed size. */
  isAcceptCN?: boolean;
  /** Default: the node's width. */
  max_width?: number;
  /** Smallest font size. It overrides all other limits. */
  min_size?: number;
  /** Whether one line break may be inserted. */
  autoWarp?: boolean;
  /** The designed font size. A line break is tried if the text would be less than half this size. */
  originFontSize?: number;
  /** Tries a line break at this size or smaller, instead of half the designed size. */
  wrapOnFontSizeLessThan?: number;
  /** Largest font size after a line break, usually half the node's height. */
  max_size_when_wrap?: number;
}

/**
 * Finds the space nearest to the middle of a text. Returns its number, counted from 1 (0 = no space), and the shorter
 * and the longer part.
 */
export function findCenterSpace(text: string): { index: number; shortStr: string; longStr: string } {
  const line = text.trim();
  const centre = Math.floor(line.length / 2);
  const left = line.lastIndexOf(' ', centre);
  const right = line.indexOf(' ', centre);
  if (left < 0 && right < 0) return { index: 0, shortStr: line.slice(0, -1), longStr: line };
  const place = left < 0 || (right >= 0 && right - centre < centre - left) ? right : left;
  const sides = [line.slice(0, place), line.slice(place + 1)] as const;
  const [longStr, shortStr] = sides[0].length > sides[1].length ? sides : [sides[1], sides[0]];
  return { index: line.slice(0, place + 1).split(' ').length - 1, shortStr: shortStr.trim(), longStr: longStr.trim() };
}

/** Share of a button's height that two lines may take. */
const FACE = 0.8;

/** Replaces the n-th space with a line break, or inserts one after the first occurrence of a text. */
export function breakLine(text: string, wrap: number | string): string {
  if (typeof wrap === 'string') return text.replace(wrap, () => `${wrap}\n`);
  let count = 0;
  return text.replace(/ /g, (blank) => (++count === wrap ? '\n' : blank));
}

export const wordWrap2 = (text: string, wrap: number | string): string | undefined =>
  FONT_TYPE === 'CN' ? undefined : breakLine(text, wrap);

/**
 * Like `wordWrap2`, but changes the node's text directly. If the text has too few spaces, neither the text nor any
 * other setting changes.
 */
export function wordWrap(
  node: (ButtonNode | (TextNode & { align?: string })) & { x?: number },
  wrap: number | string,
  size?: number,
  { align, x }: { align?: string; x?: number } = {},
): void {
  const words = wordsOf(node);
  if (FONT_TYPE === 'CN' || !words) return;
  if (typeof wrap === 'number' && words.text.split(' ').length - 1 < wrap) return;
  if (align !== undefined && !isButton(node)) node.align = align;
  if (x !== undefined) node.x = x;
  if (size) words.size = size;
  words.text = breakLine(words.text, wrap);
}

/**
 * Sets and returns the largest font size, up to `maxSize`, at which the text fits the node's width. Chinese texts are
 * only fitted with `isAcceptCN`.
 */
export function fontSizeChangeByBitAuto(
  node: AnyNode,
  text: string | number,
  maxSize: number,
  options: FitOptions = {},
): number | undefined {
  const words = wordsOf(node);
  if (!words || (FONT_TYPE === 'CN' && !options.isAcceptCN)) return undefined;
  const width = options.max_width ?? (node as Sized).width;
  // Some fonts have characters wider than half an em, so the measured width also counts.
  const fitting = (line: string | number): number => {
    const byUnits = (2 * width) / ((typeof line === 'number' ? line : countStrToBit(line)) || 1);
    const drawn = typeof line === 'number' ? 0 : platform.measure(line, { ...words.style, fontSize: 100 }).width;
    return Math.floor(drawn ? Math.min(byUnits, (width * 100) / drawn) : byUnits);
  };

  let size = typeof text === 'string' ? Math.min(...text.split('\n').map(fitting)) : fitting(text);
  const { originFontSize = 0, wrapOnFontSizeLessThan, max_size_when_wrap = Infinity } = options;
  const small = wrapOnFontSizeLessThan === undefined ? size < originFontSize / 2 : size <= wrapOnFontSizeLessThan;
  if (options.autoWarp && originFontSize > 0 && typeof text === 'string' && size < maxSize && small) {
    const whole = words.text;
    if (!whole.includes('\n')) {
      const { index } = findCenterSpace(text);
      const hyphened = () => /^.*?\p{L}-(?=\p{L})/u.exec(text)?.[0].length ?? 0;
      const phrase = index ? 0 : FONT_TYPE === 'JA' ? phraseBreak(text) : hyphened();
      if (index) words.text = breakLine(whole.trim(), index);
      else if (phrase) words.text = breakLine(whole, text.slice(0, phrase));
    }
    if (words.text.includes('\n')) {
      const tall = platform.measure(words.text, { ...words.style, fontSize: 100 }).height / 100;
      const room = (node as Sized).height * (isButton(node) ? FACE : 1);
      const broken = Math.min(
        ...words.text.split('\n').map(fitting),
        Math.floor(max_size_when_wrap),
        Math.floor(room / tall),
      );
      // Keeps one line if two lines would have to be even smaller.
      if (broken > size || whole === words.text) size = broken;
      else words.text = whole;
    }
  }
  words.size = Math.max(Math.min(size, maxSize), options.min_size ?? 0);
  return words.size;
}

/** Like `fontSizeChangeByBitAuto`, but for every language and without a line break. */
export function fontSizeChangeByBitAuto2(node: AnyNode, text: string, size: number, maxWidth?: number): void {
  fontSizeChangeByBitAuto(node, text, size, { isAcceptCN: true, max_width: maxWidth });
}

/**
 * Sets a font size by the length of the text, in half-width characters. It is `least` below the first threshold,
 * otherwise the size of the last threshold that the text reaches. With "reverse" the thresholds decrease, and a text
 * above the first one gets `least`.
 */
export function fontSizeChangeByBit(
  node: AnyNode,
  text: string,
  least: number,
  thresholds: readonly number[],
  sizes: readonly number[],
  { isAcceptCN, type }: { isAcceptCN?: boolean; type?: 'reverse' } = {},
): void {
  const words = wordsOf(node);
  if (!words || (FONT_TYPE === 'CN' && !isAcceptCN) || thresholds.length !== sizes.length) return;
  const units = countStrToBit(text);
  const missed = thresholds.findIndex((limit) => (type === 'reverse' ? units > limit : units < limit));
  words.size = sizes[(missed < 0 ? sizes.length : missed) - 1] ?? least;
}

/** Sets a translated text on a node, and optionally its size. */
export function fontChange(node: ButtonNode | TextNode, text: string, size?: number): void {
  const words = wordsOf(node);
  if (!words || FONT_TYPE === 'CN') return;
  words.text = text;
  if (size) words.size = size;
}

/** Switches pictures that contain text to the page's language: "ui/go.png" becomes "ui/go_EN.png". */
export function imageLoadingChangeAll(images: readonly { skin: string }[]): void {
  if (FONT_TYPE === 'CN') return;
  for (const image of images) {
    const [name = '', ending] = image.skin.split('.');
    const own = name.endsWith(`_${FONT_TYPE}`) ? name : `${name}_${FONT_TYPE}`;
    image.skin = ending === undefined ? own : `${own}.${ending}`;
  }
}

/** Returns the largest font size, up to the designed one, at which a number fits its node. */
export function adaptNumberTextFontSize(node: TextNode, ratio = 1): number {
  const { font, bold } = node;
  const designed = designOf(node).originFontSize;
  const { width } = platform.measure(String(node.text), { font, bold, fontSize: 100 });
  return width ? Math.min(designed, Math.floor((node.width * ratio * 100) / width)) : designed;
}

/**
 * Fits an answer to its field. Short answers all get the same size, so that the digits don't jump while the pupil
 * types.
 */
export function adaptKeyboardReplyFontSize(input: TextNode, ratio = 0.92): void {
  const size = adaptNumberTextFontSize(input, ratio);
  const { length } = String(input.text);
  input.fontSize = length && length <= 13 ? Math.min(60, size) : size;
}

/** Text and size of a node before it was translated and fitted. */
export interface Design {
  originFontSize: number;
  /** The Chinese text. */
  origin: string;
}
const designs = new WeakMap<object, Design>();

export function designOf(node: ButtonNode | TextNode): Design {
  let design = designs.get(node);
  if (!design) {
    const words = wordsOf(node);
    designs.set(node, (design = { originFontSize: words?.size ?? 0, origin: words?.text ?? '' }));
  }
  return design;
}

/** Translates a text, or a list of texts, to the page's language. */
export function t(text: string, options?: LangOptions): string;
export function t(texts: readonly string[], options?: LangOptions): string[];
export function t(text: string | readonly string[], options?: LangOptions): string | string[] {
  return typeof text === 'string' ? getLang(FONT_TYPE, text, options) : getLangArr(FONT_TYPE, text, options);
}

/** Share of a node's width that its text may take. It is smaller for buttons because their ends are round. */
const ROOM = { text: 0.95, button: 0.88 };
/** Text shrinks to this share of its size before it is broken into two lines. It never gets smaller than `READABLE`. */
const SMALLEST = 0.7;
const READABLE = 28;
/** Narrow screens show most things smaller, so the limit is higher there. */
const readable = () => READABLE / Math.min(1, platform.width / 1920);

/** Returns how wide a node's text may be. */
function roomOf(node: ButtonNode | TextNode): number {
  if (!isButton(node)) return node.width * ROOM.text;
  const [top = 0, right = top, , left = right] = String(node.labelPadding ?? 0)
    .split(',')
    .map(Number);
  return Math.min(node.width * ROOM.button, node.width - left - right);
}

/** Fits a node after its text has changed, starting from its designed size. */
export function quicklyAdaptfontSize(node: ButtonNode | TextNode, extra?: FitOptions): void {
  const { originFontSize } = designOf(node);
  const words = wordsOf(node);
  if (!words?.text) return;
  fontSizeChangeByBitAuto(node, words.text, originFontSize, {
    autoWarp: true,
    originFontSize,
    wrapOnFontSizeLessThan: Math.max(originFontSize * SMALLEST, readable()),
    max_width: roomOf(node),
    max_size_when_wrap: isButton(node) ? node.height / 2 : undefined,
    ...extra,
  });
}

/**
 * Translates and fits all texts of a new screen. `extra` returns options for single nodes, for example a narrower
 * width.
 */
export function replaceTextAll(node: object, extra?: (node: ButtonNode | TextNode) => FitOptions | undefined): void {
  // Nodes with `words` translate and fit themselves.
  if ('words' in node) return;
  const words = wordsOf(node);
  if (!words) {
    for (const child of (node as Parent).children ?? []) replaceTextAll(child, extra);
    return;
  }
  const design = designOf(node as TextNode);
  // The same word on two buttons can have different meanings. The node's `TEP` chooses the translation.
  const { TEP } = (node as { data?: { TEP?: number } }).data ?? {};
  if (design.origin) words.text = t(design.origin, TEP ? { TEP } : undefined);
  quicklyAdaptfontSize(node as TextNode, extra?.(node as TextNode));
}
