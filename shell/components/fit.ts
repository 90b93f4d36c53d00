import { watch, type Directive } from 'vue';
import { phraseBreak } from '../../lang/phrases';
import { stage } from '../core/stage';

const SMALLEST = 28;
/** Zero-width space, which allows a line break. */
const BREAK = '\u200b';

/**
 * Japanese has no spaces, so this marks the place between two phrases where a line may break. With `isWanted` false it
 * removes the mark. Returns whether the text can break.
 */
function markPhrases({ childNodes }: HTMLElement, isWanted: boolean): boolean {
  const [node, more] = [...childNodes].filter(({ textContent }) => textContent);
  if (more || !(node instanceof Text)) return false;
  const text = node.data.replace(BREAK, '');
  const place = isWanted ? phraseBreak(text) : 0;
  const marked = place ? text.slice(0, place) + BREAK + text.slice(place) : text;
  if (node.data !== marked) node.data = marked;
  return place > 0 || text.includes(' ');
}

/**
 * Makes a label's text fit its box: first smaller, down to 70 %, then on two lines. Translations are often twice as
 * long as the Chinese text.
 */
function fit(element: HTMLElement) {
  const { style } = element;
  // Names aren't translated, and have no phrases to break between.
  const isName = !element.translate;
  const isJapanese = element.matches(':lang(ja)') && !isName;
  if (isJapanese) markPhrases(element, false);
  style.fontSize = style.whiteSpace = style.textWrap = style.lineHeight = style.wordBreak = style.overflowWrap = '';
  const room = element.clientWidth;
  if (!room || element.scrollWidth <= room) return;
  const size = Number.parseFloat(getComputedStyle(element).fontSize);
  const shrink = (from: number, to: number) => {
    for (let next = from; next >= to; next -= 2) {
      style.fontSize = `${next}px`;
      if (element.scrollWidth <= room) return true;
    }
    return false;
  };
  const least = Math.max(SMALLEST, size * 0.7);
  if (shrink(size - 2, least)) return;
  // Japanese breaks between phrases. A single phrase shrinks a little more rather than break inside.
  const hasPhrases = isJapanese && markPhrases(element, true);
  if ((isJapanese || isName) && !hasPhrases && shrink(least, SMALLEST - 4)) return;
  style.whiteSpace = 'normal';
  // Two even lines break short Chinese names between their words: 数码 / 秒记.
  style.textWrap = 'balance';
  style.lineHeight = '0.95';
  style.wordBreak = hasPhrases ? 'keep-all' : '';
  if (shrink(least, SMALLEST - (hasPhrases ? 4 : 0))) return;
  style.wordBreak = '';
  // A long word shrinks a little more rather than break inside.
  if (shrink(least, SMALLEST - 4)) return;
  // Otherwise it has to break, because it would cover what is beside it.
  style.overflowWrap = 'break-word';
  style.fontSize = `${SMALLEST}px`;
}

const watched = new Map<HTMLElement, ResizeObserver>();

// A button that is as wide as its text doesn't grow with the window, so its observer isn't called.
watch(
  () => stage.width,
  () => {
    for (const element of watched.keys()) if (element.style.fontSize) fit(element);
  },
  { flush: 'post' },
);

export const vFit: Directive<HTMLElement> = {
  mounted(element) {
    const observer = new ResizeObserver(() => fit(element));
    observer.observe(element);
    watched.set(element, observer);
    // Fits the text again once its font has loaded, because its width changes.
    void document.fonts?.ready.then(() => fit(element));
  },
  updated: fit,
  unmounted(element) {
    watched.get(element)?.disconnect();
    watched.delete(element);
  },
};
