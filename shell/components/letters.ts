import type { Directive } from 'vue';

const PATIENCE = 1000;

/** Resolves when the requested fonts have loaded, or after a time limit. */
export const lettersCome = () =>
  Promise.race([document.fonts.ready, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);

/**
 * Hides the text until its fonts have loaded. Otherwise a name with rare characters would first appear in another font.
 */
async function showWithLetters(element: HTMLElement) {
  if (!document.fonts) return;
  element.style.visibility = 'hidden';
  // Forces a layout, which makes the browser request missing fonts.
  void element.offsetWidth;
  await lettersCome();
  element.style.visibility = '';
}

export const vLetters: Directive<HTMLElement, string | undefined> = {
  mounted: showWithLetters,
  updated: (element, { value, oldValue }) => void (value !== oldValue && showWithLetters(element)),
};
