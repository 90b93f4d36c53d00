import { LOOK } from '../../protocol/browser/sight';

const covers = 'dialog, iframe, .game-frames';

const marks = new Map<HTMLElement, number>();
let last = 0;

/**
 * Ignores touches on an element until it has been visible for a moment. The time starts with the first frame that shows
 * it, because a slow phone may draw it late.
 */
function hold(element: HTMLElement) {
  const mark = ++last;
  marks.set(element, mark);
  element.dataset.unseen = '';
  const free = () => {
    if (marks.get(element) !== mark) return;
    marks.delete(element);
    delete element.dataset.unseen;
  };
  requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(free, LOOK)));
}

/**
 * Prevents double taps from pressing two things. Touches are ignored for a moment on new elements, on everything after
 * a dialog or game has closed, and on the button that was just tapped. Keys and steppers have `data-quick` and accept
 * every tap.
 */
export function watchSight() {
  new MutationObserver((changes) => {
    const came = changes.flatMap(({ addedNodes }) => [...addedNodes]);
    const gone = changes.flatMap(({ removedNodes }) => [...removedNodes]);
    if (gone.some((node) => node instanceof HTMLElement && node.matches(covers))) hold(document.body);
    for (const node of came) if (node instanceof HTMLElement && node.isConnected) hold(node);
  }).observe(document.body, { childList: true, subtree: true });
  const tapped = ({ target, detail }: MouseEvent) => {
    const button = target instanceof Element && target.closest<HTMLElement>('button, label');
    // Clicks from the keyboard have a `detail` of 0 and aren't held back.
    if (button && detail && !button.hasAttribute('data-quick')) hold(button);
  };
  addEventListener('click', tapped, true);
}
