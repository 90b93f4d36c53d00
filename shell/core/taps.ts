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
 * Passes a finger's event on to the game in a frame. While another finger rests on a list that it has scrolled,
 * browsers report further fingers only to the list's own page.
 */
function passOn(name: string, frame: HTMLIFrameElement, pointerId: number, x: number, y: number): void {
  const { left, top } = frame.getBoundingClientRect();
  const [clientX, clientY] = [x - left, y - top];
  const at = { pointerId, pointerType: 'touch', clientX, clientY, bubbles: true, cancelable: true };
  const inside = frame.contentDocument;
  (inside?.elementFromPoint(clientX, clientY) ?? inside?.body)?.dispatchEvent(new PointerEvent(name, at));
}

/**
 * Creates the clicks of a second finger. Browsers only send a click for a single finger, but children often hold a
 * phone with a thumb on the screen's edge.
 */
export function watchTaps(): void {
  const fingers = new Map<number, Finger>();
  let given: { place: Element; at: number } | undefined;

  function tap({ target, x, y }: Finger): void {
    const end = document.elementFromPoint(x, y);
    let place: Element | null = target;
    while (place && !place.contains(end)) place = place.parentElement;
    // Browsers send no click to a disabled button, but one created here would be handled.
    if (!end || !place || place.closest(':disabled')) return;
    place.closest<HTMLElement>(fields)?.focus();
    const where = { clientX: x, clientY: y, detail: 1, view: window };
    place.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, composed: true, ...where }));
    given = { place, at: performance.now() };
  }

  watchFingers(window, {
    press(id, { clientX: x, clientY: y, target, timeStamp: since }, isAlone) {
      for (const other of fingers.values()) other.isAlone = false;
      if (target instanceof Element) fingers.set(id, { target, x, y, since, isAlone });
      if (target instanceof HTMLIFrameElement) passOn('pointerdown', target, id, x, y);
    },
    move(id, { clientX, clientY }) {
      const target = fingers.get(id)?.target;
      if (target instanceof HTMLIFrameElement) passOn('pointermove', target, id, clientX, clientY);
    },
    release(id, { clientX, clientY, timeStamp }, isCancelled) {
      const finger = fingers.get(id);
      fingers.delete(id);
      if (finger?.target instanceof HTMLIFrameElement)
        return passOn(isCancelled ? 'pointercancel' : 'pointerup', finger.target, id, clientX, clientY);
      if (!finger || finger.isAlone || isCancelled || timeStamp - finger.since > LONG) return;
      if (Math.hypot(clientX - finger.x, clientY - finger.y) <= SLIP) tap(finger);
    },
  });
  // Some browsers may still send their own click right after the created one. It is dropped.
  addEventListener(
    'click',
    (event) => {
      if (!event.isTrusted || !event.detail || !given || performance.now() - given.at > 400) return;
      if (!(event.target instanceof Node) || !given.place.contains(event.target)) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
}
