import { watchFingers } from '../../protocol/fingers';

/** A finger that moves further, in the window's pixels, or lies longer, in milliseconds, taps nothing. */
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
 * While a finger lies on a list that it has scrolled, browsers tell only the list's own page of further ones: what comes
 * down on a game is passed on to it.
 */
function passOn(name: string, frame: HTMLIFrameElement, pointerId: number, x: number, y: number): void {
  const { left, top } = frame.getBoundingClientRect();
  const [clientX, clientY] = [x - left, y - top];
  const at = { pointerId, pointerType: 'touch', clientX, clientY, bubbles: true, cancelable: true };
  const inside = frame.contentDocument;
  (inside?.elementFromPoint(clientX, clientY) ?? inside?.body)?.dispatchEvent(new PointerEvent(name, at));
}

/**
 * Browsers send a click only for a finger that is alone, and children hold phones with a thumb on the screen's edge: the
 * tap of another finger gets its click here.
 */
export function watchTaps(): void {
  const fingers = new Map<number, Finger>();
  let given: { place: Element; at: number } | undefined;

  function tap({ target, x, y }: Finger): void {
    const end = document.elementFromPoint(x, y);
    let place: Element | null = target;
    while (place && !place.contains(end)) place = place.parentElement;
    // Browsers send no click to a grey button; one made here would be heard.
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
  // Should a browser send its own one nevertheless, it comes right behind.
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
