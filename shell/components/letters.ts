import type { Directive } from 'vue';

const PATIENCE = 1000;

/** Letters that were asked for are there, or don't come soon. */
export const lettersCome = () =>
  Promise.race([document.fonts.ready, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);

/** A name may have characters whose font is still to come: it shows with them, not in another font before. */
async function showWithLetters(element: HTMLElement) {
  if (!document.fonts) return;
  element.style.visibility = 'hidden';
  // Laying it out asks for what it lacks.
  void element.offsetWidth;
  await lettersCome();
  element.style.visibility = '';
}

export const vLetters: Directive<HTMLElement, string | undefined> = {
  mounted: showWithLetters,
  updated: (element, { value, oldValue }) => void (value !== oldValue && showWithLetters(element)),
};
