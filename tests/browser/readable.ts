// Checks whether children can read the texts on a screen.
import { tokens } from '../../art/tokens';
import type { Frame, Page } from 'playwright-core';
import type {} from '../../engine/testing';
import type { Area, VisibleText } from '../../engine/visible-text';

/** Smallest text size. It corresponds to ten points on a phone. */
export const SMALLEST = tokens.type.minimum;

/** Smallest size of single digits, such as pencil marks and seat numbers, which are easier to recognise than words. */
const SMALLEST_DIGIT = 24;

interface Screen {
  words: VisibleText[];
  width: number;
  height: number;
}

/** Does the same for an HTML page as `engine/visible-text.ts` does for the stage. Runs in the browser. */
function writtenInPage(): Screen {
  const scale = Number(getComputedStyle(document.documentElement).getPropertyValue('--stage-scale')) || 1;
  const toArea = ({ x, y, width, height }: DOMRect): Area => ({
    x: x / scale,
    y: y / scale,
    width: width / scale,
    height: height / scale,
  });
  /** Whether the element is invisible at this point, and only takes touches there for a button beside it. */
  const isTouchArea = (element: Element, x: number, y: number) => {
    const { left, right, top, bottom } = element.getBoundingClientRect();
    if (x > left && x < right && y > top && y < bottom) return false;
    const parts = ['::before', '::after'].map((part) => getComputedStyle(element, part));
    const shown = parts.filter(({ content }) => !/^(none|normal)$/.test(content));
    return (
      shown.length > 0 &&
      shown.every(
        ({ content, backgroundColor, backgroundImage }) =>
          content === '""' && backgroundImage === 'none' && backgroundColor === 'rgba(0, 0, 0, 0)',
      )
    );
  };
  const words: VisibleText[] = [];
  const add = (element: Element, text: string, rects: DOMRect[], lines: string[]) => {
    const style = getComputedStyle(element);
    let sized: Element | null = element;
    while (sized && !(sized instanceof HTMLElement && sized.offsetHeight)) sized = sized.parentElement;
    const own = sized as HTMLElement;
    const enlarged =
      element instanceof SVGGraphicsElement
        ? Math.abs(element.getScreenCTM()!.d)
        : own.getBoundingClientRect().height / own.offsetHeight;
    const size = (Number.parseFloat(style.fontSize) * enlarged) / scale;
    const [x, y] = [Math.min(...rects.map((one) => one.left)), Math.min(...rects.map((one) => one.top))];
    const [right, bottom] = [Math.max(...rects.map((one) => one.right)), Math.max(...rects.map((one) => one.bottom))];
    const whole = toArea(new DOMRect(x, y, right - x, bottom - y));
    const air = Math.max(0, (whole.height / lines.length - size * 0.7) / 2);
    let area = { ...whole, y: whole.y + air, height: whole.height - 2 * air };
    let isCut = false;
    for (let outer: Element | null = element; outer && outer !== document.body; outer = outer.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(outer);
      if (overflowX === 'visible' && overflowY === 'visible') continue;
      const edge = toArea(outer.getBoundingClientRect());
      const [left, top] = [Math.max(area.x, edge.x), Math.max(area.y, edge.y)];
      const width = Math.min(area.x + area.width, edge.x + edge.width) - left;
      const height = Math.min(area.y + area.height, edge.y + edge.height) - top;
      const scrolls = (overflow: string) => /auto|scroll/.test(overflow);
      if (width <= 0 || height <= 0) return;
      if (width < area.width - 2) {
        if (!scrolls(overflowX)) isCut = true;
        else if (width < size) return;
      }
      if (height < area.height - 2) {
        if (!scrolls(overflowY)) isCut = true;
        else if (height < size / 2) return;
      }
      area = { x: left, y: top, width, height };
    }
    // Finds the element that covers the text: a game, a dialog, or one that shouldn't be there.
    const first = rects[0]!;
    const middle = [first.left + first.width / 2, first.top + first.height / 2] as const;
    const found = document.elementsFromPoint(...middle).find((one) => !isTouchArea(one, ...middle));
    // If the hit element is the `<svg>` itself and none of its shapes, the drawing is transparent there.
    const top = found instanceof SVGSVGElement ? found.parentElement : found;
    const over = top && !top.contains(element) && !element.contains(top) ? top : undefined;
    for (let cover = over; cover && !cover.contains(element); cover = cover.parentElement ?? undefined) {
      const { width, height } = cover.getBoundingClientRect();
      if (width > innerWidth - 2 && height > innerHeight - 2) return;
    }
    const face = element.closest('button, .tile, .pill, .card, label, td, th');
    words.push({
      text,
      lines,
      size,
      area,
      boxes: face ? [toArea(face.getBoundingClientRect())] : [],
      isCut,
      below: over && `${over.tagName.toLowerCase()}.${String(over.getAttribute('class'))}`,
    });
  };
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const element = node.parentElement!;
    const text = node.textContent!;
    if (!text.trim() || /^(script|style|noscript|option)$/i.test(element.tagName)) continue;
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    if (element.closest('.visually-hidden')) continue;
    const range = document.createRange();
    const lines: string[] = [];
    const rects: DOMRect[] = [];
    for (let i = 0, low = -Infinity; i < text.length; i++) {
      range.setStart(node, i);
      range.setEnd(node, i + 1);
      const rect = [...range.getClientRects()].at(-1);
      if (!rect?.width) continue;
      rects.push(rect);
      const goesOn = rect.top < low - rect.height / 3;
      lines.push((goesOn ? lines.pop()! : '') + text[i]!);
      if (!goesOn) low = rect.bottom;
    }
    if (rects.length) add(element, text.trim(), rects, lines);
  }
  for (const field of document.querySelectorAll('input, textarea')) {
    const { value, placeholder } = field as HTMLInputElement;
    const text = value || placeholder;
    if (!text || !field.checkVisibility({ opacityProperty: true })) continue;
    if (!/^(text|password|tel|number|search|textarea)$/.test((field as HTMLInputElement).type)) continue;
    add(field, text, [field.getBoundingClientRect()], [text]);
    words.at(-1)!.isCut ||= field.scrollWidth > field.clientWidth + 1;
  }
  return { words, width: innerWidth / scale, height: innerHeight / scale };
}

/** Returns all texts of a frame, which is a game or the app's own screen. */
export async function screenOf(frame: Frame): Promise<Screen> {
  const isGame = await frame.evaluate(() => Boolean(globalThis.__page));
  if (isGame) return frame.evaluate(() => globalThis.__page!.written());
  // The compiler inserts calls of `__name` into this function, but the page doesn't have that helper.
  await frame.evaluate('globalThis.__name ??= (named) => named');
  return frame.evaluate(writtenInPage);
}

const letter = /\p{L}/u;
/** Codes with letters and digits, such as a device's id, which may break anywhere. */
const code = /\p{L}\d|\d\p{L}/u;
/** Scripts whose lines may break between any two characters. */
const free = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;

/** Whether a line break splits a word. */
function brokenWord(text: string, lines: readonly string[]): boolean {
  let at = 0;
  return lines.some((line, i) => {
    const place = text.indexOf(line.trim(), at);
    at = place + line.trim().length;
    const [last, next] = [line.trim().at(-1) ?? '', lines[i + 1]?.trim()[0] ?? ''];
    if (!letter.test(last) || !letter.test(next) || free.test(last + next)) return false;
    return place >= 0 && text[at] === next;
  });
}

const overlap = (a: Area, b: Area): boolean => {
  const wide = Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x);
  const tall = Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y);
  return wide > 4 && tall > 0.15 * Math.min(a.height, b.height);
};

export interface Fault {
  kind: 'small' | 'broken' | 'lone sign' | 'cut' | 'off the screen' | 'out of its box' | 'covered' | 'overlaps' | 'raw';
  text: string;
  detail?: string;
}

/** Whether the text is only decoration: a moving number, a single flickering digit, or a sign. */
const isFleeting = ({ text, moves }: VisibleText): boolean => !letter.test(text) && (moves || !/\d.*\d/s.test(text));

/** Whether the second text shows the points just gained, which briefly cover the total. */
const isGain = (points: string, gain: string): boolean => /^\d+$/.test(points) && /^\+\d+0$/.test(gain);

const isDigit = ({ text }: VisibleText): boolean => /^\d(\s+\d)*\s*$/.test(text);

/**
 * Whether the text is a level's number outside the screen, because rows of levels can scroll. The second box is the
 * level's bead.
 */
const isLevelBeyond = ({ text, boxes: [, bead] }: VisibleText, width: number): boolean =>
  /^\d\d$/.test(text) && bead !== undefined && (bead.x < 0 || bead.x + bead.width > width);

export function faultsOf({ words, width, height }: Screen): Fault[] {
  const faults: Fault[] = [];
  // If digits flicker behind a number, they may have any size.
  const flickers = words.filter(isDigit).length > 100;
  words.forEach((word, i) => {
    const { text, lines, size, area, boxes, isCut, below } = word;
    const add = (kind: Fault['kind'], detail?: string) => faults.push({ kind, text, detail });
    const smallest = !isDigit(word) ? SMALLEST : flickers ? 0 : SMALLEST_DIGIT;
    if (size < smallest - 0.5) add('small', String(Math.round(size)));
    if (/【-|undefined|NaN|\[object|null/.test(text)) add('raw');
    if (isFleeting(word)) return;
    if (!code.test(text) && brokenWord(text, lines)) add('broken', lines.join(' / '));
    if (lines.length > 1 && !code.test(text) && lines.some((line) => line.trim().length === 1 && !/\d/.test(line)))
      add('lone sign', lines.join(' / '));
    if (isCut) add('cut');
    const isOff = area.x < -1 || area.y < -1 || area.x + area.width > width + 1 || area.y + area.height > height + 1;
    if (isOff && !isLevelBeyond(word, width)) add('off the screen');
    const isOut = (box: Area) =>
      area.x < box.x - 2 ||
      area.x + area.width > box.x + box.width + 2 ||
      area.y < box.y - 4 ||
      area.y + area.height > box.y + box.height + 4;
    if (boxes.some(isOut)) add('out of its box');
    if (below) add('covered', below);
    const other = words.find(
      (one, j) => j > i && one.text !== text && !isFleeting(one) && !isGain(text, one.text) && overlap(one.area, area),
    );
    if (other) add('overlaps', other.text);
  });
  return faults;
}

/** Returns everything that a pupil can't read well on the current screens, each problem once. */
export async function unreadable(page: Page): Promise<string[]> {
  const found = new Set<string>();
  for (const frame of page.frames()) {
    const screen = await screenOf(frame).catch(() => undefined);
    for (const { kind, text, detail } of screen ? faultsOf(screen) : [])
      found.add(`${kind}: ${text}${detail ? ` (${detail})` : ''}`);
  }
  return [...found];
}
