import { watchPresses, type Place } from '../../protocol/browser/fingers';
import { GO_ON, LOOK, ROW } from '../../protocol/browser/sight';
import { stage } from './stage';
import { useUser } from './stores/user';

/** Greatest distance between two taps at the same place, in pixels of the stage. */
const RADIUS = 120;

const covers = 'dialog, iframe, .game-frames';
const screens = '.screen, dialog';

interface Tap {
  x: number;
  y: number;
  /** Time of the latest tap at this place, also if it was ignored. */
  at: number;
  /** Label of a button with a picture, such as the back button. */
  label?: string | null;
  /** When the tapped screen was replaced or covered. */
  goneAt?: number;
}

/** When elements appeared. */
const came = new WeakMap<Node, number>();
/** The last tap that counted. */
let last: Tap | undefined;
/** The last press whose click doesn't count, because the tap was ignored or was on a page that may close meanwhile. */
let withoutClick: Tap | undefined;
/** The first and the latest of several taps that are less than `LOOK` apart. */
let row = { from: 0, till: 0 };
/** The last button that was tapped. */
let done: { button: Element; at: number } | undefined;
/** Number of changes that still make the page ignore some taps. */
let changes = 0;

/**
 * Calls `set` with the time at which a change is drawn, because a slow phone may draw it late. Until then, the time is
 * Infinity. `ms` is how long taps may be ignored after that.
 */
function whenDrawn(ms: number, set: (at: number) => void) {
  const { dataset } = document.documentElement;
  set(Infinity);
  changes++;
  // Browser tests wait until this is gone.
  dataset.changed = '';
  const drawn = () => {
    set(performance.now());
    setTimeout(() => --changes || delete dataset.changed, ms);
  };
  requestAnimationFrame(() => requestAnimationFrame(drawn));
}

const appear = (element: HTMLElement) => whenDrawn(LOOK, (at) => came.set(element, at));

/** Returns when an element appeared, alone or with the screen or dialog around it. */
function cameAt(element: Node | null): number {
  let at = 0;
  for (let node = element; node; node = node.parentNode) at = Math.max(at, came.get(node) ?? 0);
  return at;
}

/** Whether an element appeared so recently that the pupil can't have looked at it yet. */
export const isNew = (element: Element): boolean => performance.now() - cameAt(element) < LOOK;

const isNear = (one: Tap | undefined, { x, y }: Tap): one is Tap =>
  !!one && Math.hypot(x - one.x, y - one.y) <= RADIUS * stage.scale;

const buttonAt = (target: EventTarget | null) =>
  target instanceof Element ? target.closest<HTMLElement>('button, label') : null;

/**
 * Whether a tap was meant for something else than what is there now. `pause` is how long the pupil must pause before taps
 * at the same place no longer mean the last screen.
 */
function isStray(tap: Tap, target: Node, pause = GO_ON.pause): boolean {
  const { at, label } = tap;
  const since = cameAt(target);
  if (at - since < LOOK) return true;
  if (isNear(last, tap) && last.goneAt !== undefined) {
    // The back button is at the same place on all screens, and pupils press it several times to get home.
    if (label && label === last.label) return at - last.goneAt < LOOK;
    if (at - last.at < pause && at - last.goneAt < GO_ON.most) return true;
  }
  if (since > row.from && at - row.till < LOOK && at - since < ROW) return true;
  return target === done?.button && at - done.at < LOOK && !done.button.hasAttribute('data-quick');
}

function note(tap: Tap, isLost = false) {
  const { at } = tap;
  row = { from: at - row.till < LOOK ? row.from : at, till: at };
  if (!isLost) last = tap;
  else if (isNear(last, tap)) last.at = at;
}

/** Notes that the screen of the last tap was replaced or covered. `ms` is how long taps may be ignored after that. */
function leaveScreen(ms = GO_ON.pause) {
  const tap = last;
  if (tap) whenDrawn(ms, (at) => (tap.goneAt = at));
}

/** Notes that a page's loading screen disappears. */
export function uncover(frame: HTMLIFrameElement) {
  appear(frame);
  // A page's first answers need a longer pause since the last tap.
  if (last) leaveScreen(last.at + GO_ON.answer - performance.now());
}

/**
 * Notes taps on a page in a frame, because another screen follows when it closes. The page doesn't get taps that were
 * meant for the screen or dialog before, because only the app knows that.
 */
export function watchFrame(frame: HTMLIFrameElement | undefined) {
  // A page of another origin, for example an error page, has no document here.
  const page = frame?.contentDocument?.defaultView;
  if (!page) return;
  const judge = (id: number, { clientX, clientY, timeStamp }: Place) => {
    const { left, top } = frame.getBoundingClientRect();
    // The frame has a clock of its own.
    const at = performance.now() - page.performance.now() + timeStamp;
    const tap = { x: left + clientX, y: top + clientY, at };
    // While a finger rests on the page, the page also gets the touch events of fingers on the app's buttons above it.
    if (id < 0 && document.elementFromPoint(tap.x, tap.y) !== frame) return false;
    // Only a page's first answers need the longer pause. Later, only a dialog can have covered the page, and the pupil
    // already knows the question below it.
    const isAnswer = useUser().antiAddictionStopped && at - (came.get(frame) ?? 0) < GO_ON.most;
    const isLost = isStray(tap, frame, isAnswer ? GO_ON.answer : GO_ON.pause);
    note(tap, isLost);
    withoutClick = tap;
    return !isLost;
  };
  watchPresses(page, judge, true);
}

/**
 * Ignores taps that were meant for something else: on things that have just appeared, where a button of the last screen
 * was, and the second tap of a double tap. Keys and steppers have `data-quick` and accept every tap. A finger can always
 * scroll.
 */
export function watchSight() {
  new MutationObserver((records) => {
    const added = records.flatMap(({ addedNodes }) => [...addedNodes]);
    const removed = records.flatMap(({ removedNodes }) => [...removedNodes]);
    const isAny = (nodes: Node[], names: string) =>
      nodes.some((node) => node instanceof HTMLElement && node.matches(names));
    // A game has covered everything, but below a dialog the screen stays visible.
    if (isAny(removed, 'iframe, .game-frames')) appear(document.body);
    for (const node of added) if (node instanceof HTMLElement && node.isConnected) appear(node);
    if (isAny(added, screens) || isAny(removed, covers)) leaveScreen();
  }).observe(document.body, { childList: true, subtree: true });

  const judge = (_: number, { clientX: x, clientY: y, target, timeStamp: at }: Place) => {
    // `watchFrame` judges taps on pages.
    if (target instanceof HTMLIFrameElement) return true;
    const button = buttonAt(target);
    const tap: Tap = { x, y, at, label: button?.getAttribute('aria-label') };
    const isLost = isStray(tap, button ?? (target as Node));
    note(tap, isLost);
    if (isLost) withoutClick = tap;
    else if (isNear(withoutClick, tap)) withoutClick = undefined;
    return !isLost;
  };
  const tapped = (event: MouseEvent) => {
    const { clientX: x, clientY: y, target, detail, timeStamp: at } = event;
    // Clicks from the keyboard have a `detail` of 0 and always count.
    if (!detail) return;
    if (isNear(withoutClick, { x, y, at })) {
      event.preventDefault();
      return event.stopPropagation();
    }
    const button = buttonAt(target);
    if (button) done = { button, at };
  };
  addEventListener('click', tapped, true);
  watchPresses(window, judge, true);
}
