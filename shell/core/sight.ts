import { LOOK } from '../../protocol/browser/sight';
import { layers } from './notice';
import { stage } from './stage';

const covers = 'dialog, iframe, .game-frames';
const screens = '.screen, dialog';

/**
 * Area around the last tap where a new screen ignores taps: its radius in pixels of the stage, and how long it does so,
 * in milliseconds.
 */
const SAME_PLACE = { radius: 120, ms: 700 };

const marks = new Map<HTMLElement, number>();
let last = 0;
let lastTap: { x: number; y: number } | undefined;

/** Calls `run` after this time, counted from the next frame that is drawn, because a slow phone may draw it late. */
const afterFrame = (ms: number, run: () => void) =>
  requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(run, ms)));

/** Ignores touches on an element until it has been visible for a moment. */
function hold(element: HTMLElement) {
  const mark = ++last;
  marks.set(element, mark);
  element.dataset.unseen = '';
  afterFrame(LOOK, () => {
    if (marks.get(element) !== mark) return;
    marks.delete(element);
    delete element.dataset.unseen;
  });
}

/**
 * Covers the place of the last tap after a change of screens, because children often tap twice. Taps elsewhere count
 * immediately.
 */
function coverLastTap() {
  if (!lastTap) return;
  const cover = document.createElement('i');
  const radius = SAME_PLACE.radius * stage.scale;
  cover.className = 'last-tap';
  Object.assign(cover.style, {
    left: `${lastTap.x - radius}px`,
    top: `${lastTap.y - radius}px`,
    width: `${2 * radius}px`,
    height: `${2 * radius}px`,
  });
  (layers.at(-1) ?? document.body).append(cover);
  afterFrame(SAME_PLACE.ms, () => cover.remove());
}

/** Also notes taps on a game in a frame, because another screen follows when it closes. */
export function watchFrame(frame: HTMLIFrameElement | undefined) {
  const noteTap = ({ clientX, clientY }: PointerEvent) => {
    const { left, top } = frame!.getBoundingClientRect();
    lastTap = { x: left + clientX, y: top + clientY };
  };
  // A page of another origin, for example an error page, has no document here.
  frame?.contentDocument?.addEventListener('pointerdown', noteTap, true);
}

/**
 * Prevents double taps from pressing two things. Touches are ignored for a moment on new elements, on everything after
 * a dialog or game has closed, and on the button that was just tapped. Keys and steppers have `data-quick` and accept
 * every tap. A new screen only ignores touches near the last tap.
 */
export function watchSight() {
  new MutationObserver((changes) => {
    const came = changes.flatMap(({ addedNodes }) => [...addedNodes]);
    const gone = changes.flatMap(({ removedNodes }) => [...removedNodes]);
    const isAny = (nodes: Node[], names: string) =>
      nodes.some((node) => node instanceof HTMLElement && node.matches(names));
    if (isAny(gone, covers)) hold(document.body);
    if (isAny(came, screens) || isAny(gone, covers)) coverLastTap();
    for (const node of came)
      if (node instanceof HTMLElement && node.isConnected && !node.matches('.screen, .last-tap')) hold(node);
  }).observe(document.body, { childList: true, subtree: true });
  const tapped = ({ target, detail }: MouseEvent) => {
    const button = target instanceof Element && target.closest<HTMLElement>('button, label');
    // Clicks from the keyboard have a `detail` of 0 and aren't held back.
    if (button && detail && !button.hasAttribute('data-quick')) hold(button);
  };
  addEventListener('click', tapped, true);
  addEventListener('pointerdown', ({ clientX: x, clientY: y }) => (lastTap = { x, y }), true);
}
