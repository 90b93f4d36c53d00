import { LOOK } from '../../protocol/browser/sight';
import { stage } from './stage';

const covers = 'dialog, iframe, .game-frames';
const screens = '.screen, dialog';

/**
 * Area around the last tap where a new screen ignores taps: its radius in pixels of the stage, and how long it does so,
 * in milliseconds.
 */
const SAME_PLACE = { radius: 120, ms: 700 };

interface Tap {
  x: number;
  y: number;
  /** Label of a button with a picture, such as the back button. */
  label?: string | null;
  /** Whether the screen after this tap has been visible for a moment. */
  isSeen?: boolean;
}

const marks = new Map<HTMLElement, number>();
let last = 0;
let lastTap: Tap | undefined;
/** The last tap on the previous screen, while the new one still ignores its place. */
let before: Tap | undefined;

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

/** Ignores the place of the last tap after a change of screens, because children often tap twice. */
function ignoreLastPlace() {
  if (!lastTap) return;
  const tap = { ...lastTap };
  before = tap;
  // Browser tests wait until this is gone.
  const { dataset } = document.documentElement;
  dataset.changed = '';
  afterFrame(LOOK, () => (tap.isSeen = true));
  afterFrame(SAME_PLACE.ms, () => {
    if (before !== tap) return;
    before = undefined;
    delete dataset.changed;
  });
}

const labelOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest('button')?.getAttribute('aria-label') : undefined;

/**
 * Whether a tap was meant for the previous screen. The back button is at the same place on all screens, and pupils press
 * it several times to get home, so the same button counts sooner.
 */
function isSecond({ x, y, label }: Tap): boolean {
  if (!before || Math.hypot(x - before.x, y - before.y) > SAME_PLACE.radius * stage.scale) return false;
  return !(before.isSeen && label && label === before.label);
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
    if (isAny(came, screens) || isAny(gone, covers)) ignoreLastPlace();
    for (const node of came)
      if (node instanceof HTMLElement && node.isConnected && !node.matches('.screen')) hold(node);
  }).observe(document.body, { childList: true, subtree: true });
  let isIgnored = false;
  const pressed = (event: PointerEvent) => {
    const { clientX: x, clientY: y, target } = event;
    const tap = { x, y, label: labelOf(target) };
    isIgnored = isSecond(tap);
    // The finger can still scroll.
    if (isIgnored) event.stopPropagation();
    else lastTap = tap;
  };
  const tapped = (event: MouseEvent) => {
    const { target, detail } = event;
    // A key press has no position.
    if (isIgnored && detail) {
      event.preventDefault();
      return event.stopPropagation();
    }
    const button = target instanceof Element && target.closest<HTMLElement>('button, label');
    // Clicks from the keyboard have a `detail` of 0 and aren't held back.
    if (button && detail && !button.hasAttribute('data-quick')) hold(button);
  };
  addEventListener('click', tapped, true);
  addEventListener('pointerdown', pressed, true);
}
