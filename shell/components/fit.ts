import type { Directive } from 'vue';

const SMALLEST = 28;
const any = [['', SMALLEST]] as const;
const whole = [['keep-all', 22], ...any] as const;

/**
 * Makes a label's text fit its box: smaller down to 70 %, then on two lines. Translations are often twice as long as
 * the Chinese text.
 */
function fit(element: HTMLElement) {
  const { style } = element;
  style.fontSize = style.whiteSpace = style.lineHeight = style.wordBreak = '';
  const room = element.clientWidth;
  if (!room || element.scrollWidth <= room) return;
  const size = Number.parseFloat(getComputedStyle(element).fontSize);
  const least = Math.max(SMALLEST, size * 0.7);
  for (let next = size - 2; next >= least; next -= 2) {
    style.fontSize = `${next}px`;
    if (element.scrollWidth <= room) return;
  }
  style.whiteSpace = 'normal';
  style.lineHeight = '0.95';
  // Japanese lines may break within a word: rather smaller than that.
  for (const [wordBreak, end] of element.matches(':lang(ja)') ? whole : any) {
    style.wordBreak = wordBreak;
    for (let next = least; next >= end; next -= 2) {
      style.fontSize = `${next}px`;
      if (element.scrollWidth <= room) return;
    }
  }
}

const watched = new WeakMap<HTMLElement, ResizeObserver>();

export const vFit: Directive<HTMLElement> = {
  mounted(element) {
    const observer = new ResizeObserver(() => fit(element));
    observer.observe(element);
    watched.set(element, observer);
    // Text is measured with the right letters only once their font is there.
    void document.fonts?.ready.then(() => fit(element));
  },
  updated: fit,
  unmounted(element) {
    watched.get(element)?.disconnect();
  },
};
