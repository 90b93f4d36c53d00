import { LOOK } from '../../protocol/sight';

const covers = 'dialog, iframe, .game-frames';

const marks = new Map<HTMLElement, number>();
let last = 0;

/** The time runs from the first frame that was drawn with it: a slow phone may be busy for a while before. */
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
 * Whoever taps twice means one thing: what has just come takes no finger until it could be seen, nor does what lay below
 * a dialog or a game that has just gone, nor the button that was tapped. Keys and steppers, which have `data-quick`, take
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
    // The keyboard presses without a pointer.
    if (button && detail && !button.hasAttribute('data-quick')) hold(button);
  };
  addEventListener('click', tapped, true);
}
