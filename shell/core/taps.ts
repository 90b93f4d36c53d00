import { watchFingers } from '../../protocol/browser/fingers';

/** Limits of a tap: how far a finger may move, in pixels of the window, and how long it may stay, in milliseconds. */
const SLIP = 15;
const LONG = 600;

const fields = 'input, textarea, select';

interface Finger {
  target: Element;
  x: number;
  y: number;
  since: number;
  isAlone: boolean;
}

/**
 * Passes a finger's touch event on to the game in a frame. While another finger rests on the app's own page, browsers
 * send the touch events of all fingers there. The game may also get the finger's pointer events.
 */
function passOn(name: string, frame: HTMLIFrameElement, id: number, x: number, y: number): void {
  const { left, top } = frame.getBoundingClientRect();
  const [clientX, clientY] = [x - left, y - top];
  const page = frame.contentDocument;
  const target = page?.elementFromPoint(clientX, clientY) ?? page?.body;
  const touches = [{ identifier: Math.abs(id), clientX, clientY, target }];
  // Safari can't create touch events. The event's time is measured by the clock of the window that created it.
  const event = page && new page.defaultView!.Event(name, { bubbles: true });
  if (event) target?.dispatchEvent(Object.assign(event, { changedTouches: touches, touches }));
}

/**
 * Creates the clicks of a second finger. Browsers only send a click for a single finger, but children often hold a
 * phone with a thumb on the screen's edge.
 */
export function watchTaps(): void {
  const fingers = new Map<number, Finger>();
  /** The last created click. */
  let created: Record<'x' | 'y' | 'at', number> | undefined;

  function tap({ target, x, y }: Finger, at: number): void {
    const end = document.elementFromPoint(x, y);
    let place: Element | null = target;
    while (place && !place.contains(end)) place = place.parentElement;
    // Browsers send no click to a disabled button, but one created here would be handled.
    if (!end || !place || place.closest(':disabled')) return;
    place.closest<HTMLElement>(fields)?.focus();
    const where = { clientX: x, clientY: y, detail: 1, view: window };
    created = { x, y, at };
    place.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, composed: true, ...where }));
  }

  watchFingers(window, {
    press(id, { clientX: x, clientY: y, target, timeStamp: since }, isAlone) {
      for (const other of fingers.values()) other.isAlone = false;
      // The next click comes from the browser and counts, even at the same place.
      if (isAlone) created = undefined;
      if (target instanceof Element) fingers.set(id, { target, x, y, since, isAlone });
      if (target instanceof HTMLIFrameElement) passOn('touchstart', target, id, x, y);
    },
    move(id, { clientX, clientY }) {
      const target = fingers.get(id)?.target;
      if (target instanceof HTMLIFrameElement) passOn('touchmove', target, id, clientX, clientY);
    },
    release(id, { clientX, clientY, timeStamp }, isCancelled) {
      const finger = fingers.get(id);
      fingers.delete(id);
      if (finger?.target instanceof HTMLIFrameElement)
        return passOn(isCancelled ? 'touchcancel' : 'touchend', finger.target, id, clientX, clientY);
      if (!finger || finger.isAlone || isCancelled || timeStamp - finger.since > LONG) return;
      if (Math.hypot(clientX - finger.x, clientY - finger.y) <= SLIP) tap(finger, timeStamp);
    },
  });
  // Beside a thumb that has scrolled, Firefox calls the next finger the first one, but sends no click for it.
  addEventListener(
    'touchstart',
    ({ touches }) => {
      if (touches.length > 1) for (const finger of fingers.values()) finger.isAlone = false;
    },
    { passive: true },
  );
  // Browsers may still send their own click right after the created one. It is dropped, because it would hit whatever
  // the created click has opened.
  addEventListener(
    'click',
    (event) => {
      if (!event.isTrusted || !event.detail || !created || event.timeStamp - created.at > 400) return;
      if (Math.hypot(event.clientX - created.x, event.clientY - created.y) > SLIP) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
}
