/** So long something must have been in sight before a tap can be meant for it. */
const LOOK = 400;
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

/** The second half of a double tap on one button; what has `data-quick`, such as keys, takes every tap. */
function isSecond({ target, detail, timeStamp }: MouseEvent): boolean {
  const button = target instanceof Element && !(target instanceof HTMLInputElement) && target.closest('button, label');
  // The keyboard presses without a pointer.
  if (!button || !detail || button.hasAttribute('data-quick')) return false;
  const isAgain = button === tapped.button && timeStamp - tapped.at < LOOK;
  tapped = { button, at: timeStamp };
  return isAgain;
}
let tapped = { button: undefined as Element | undefined, at: 0 };

/**
 * Whoever taps twice means one thing: what has just come takes no finger until it could be seen, nor does what lay below
 * a dialog or a game that has just gone.
 */
export function watchSight() {
  new MutationObserver((changes) => {
    const came = changes.flatMap(({ addedNodes }) => [...addedNodes]);
    const gone = changes.flatMap(({ removedNodes }) => [...removedNodes]);
    if (gone.some((node) => node instanceof HTMLElement && node.matches(covers))) hold(document.body);
    for (const node of came) if (node instanceof HTMLElement && node.isConnected) hold(node);
  }).observe(document.body, { childList: true, subtree: true });
  const stop = (event: MouseEvent) => {
    if (!isSecond(event)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  addEventListener('click', stop, true);
}
