/** Position of a finger, and the time of the event. A busy page may receive it later. */
export type Place = Pick<MouseEvent, 'clientX' | 'clientY' | 'target' | 'timeStamp'>;

export interface Hands {
  /** `isAlone` means that no other finger is on the screen. */
  press(id: number, at: Place, isAlone: boolean): void;
  move?(id: number, at: Place): void;
  release(id: number, at: Place, isCancelled: boolean): void;
}

/**
 * Whether this is a phone or a tablet, and no computer. If a mouse or pen is attached, a tablet may call that its main
 * pointer. iPads report that they are Macs, but Macs have no touch screen.
 */
export const isHandheld = (): boolean =>
  (globalThis.matchMedia?.('(pointer: coarse)').matches ?? true) ||
  (navigator.maxTouchPoints > 0 && /Android|Mac/.test(navigator.userAgent));

/** Id of a finger that is only known from touch events. Pointer ids are never negative. */
const idOf = ({ identifier }: Touch) => -1 - identifier;
const placeOf = ({ clientX, clientY, target }: Touch, { timeStamp }: Event): Place => ({
  clientX,
  clientY,
  target,
  timeStamp,
});
const distance = (one: Place, other: Place) => Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);

/**
 * Calls `press` once for each press of a finger, a pen or the first button of the mouse. Browsers send a pointer event
 * and then a touch event for the same press. Sometimes only one of them arrives, for example while another finger rests
 * on a list that it has scrolled. If `press` returns false, both events stop at `surface`.
 */
export function watchPresses(
  surface: EventTarget,
  press: (id: number, at: Place, isAlone: boolean) => boolean | void,
  capture = false,
): void {
  /** Fingers and pens on the surface, by pointer id, and whether their press counted. */
  const down = new Map<number, { at: Place; counts: boolean }>();
  /** The last presses that are only known from touch events, newest first. */
  let touched: { at: Place; counts: boolean }[] = [];
  surface.addEventListener(
    'pointerdown',
    (event) => {
      const at = event as PointerEvent;
      const isMouse = at.pointerType === 'mouse';
      if (isMouse && at.button) return;
      // WebKit on Linux sends no pointer events for a finger, but a press of the mouse when the finger is lifted.
      const isSame = (one: { at: Place }) => at.timeStamp - one.at.timeStamp < 1000 && distance(one.at, at) <= 15;
      const known = isMouse ? touched.find(isSame) : undefined;
      const counts = known?.counts ?? press(at.pointerId, at, at.isPrimary) !== false;
      if (!counts) event.stopPropagation();
      if (!isMouse) down.set(at.pointerId, { at, counts });
    },
    capture,
  );
  for (const name of ['pointerup', 'pointercancel'])
    surface.addEventListener(name, (event) => down.delete((event as PointerEvent).pointerId), capture);
  surface.addEventListener(
    'touchstart',
    (event) => {
      const { changedTouches, touches } = event as TouchEvent;
      for (const touch of changedTouches) {
        const at = placeOf(touch, event);
        const known = [...down.values()].find((one) => distance(one.at, at) <= 2);
        const counts = known?.counts ?? press(idOf(touch), at, touches.length === 1) !== false;
        if (!known) touched = [{ at, counts }, ...touched.slice(0, 4)];
        if (!counts) event.stopPropagation();
      }
    },
    { passive: true, capture },
  );
  // When a page in a frame closes, its window releases the fingers. Otherwise Chromium would treat all later fingers as
  // second fingers, and send no pointer events for some of them.
  surface.addEventListener('pagehide', () => {
    for (const [id, { at }] of down) {
      const target = at.target as Element;
      if (target.hasPointerCapture(id)) target.releasePointerCapture(id);
    }
  });
}

/**
 * Reports every finger, and the first button of the mouse. A finger pressed on `surface` is also followed outside it.
 */
export function watchFingers(surface: EventTarget, hands: Hands): void {
  /** Fingers that are only known from touch events. */
  const touches = new Set<number>();
  watchPresses(surface, (id, at, isAlone) => {
    hands.press(id, at, isAlone && !touches.size);
    if (id < 0) touches.add(id);
  });
  addEventListener('pointermove', (event) => hands.move?.(event.pointerId, event));
  for (const name of ['pointerup', 'pointercancel'] as const)
    addEventListener(name, (event) => hands.release(event.pointerId, event, name === 'pointercancel'));

  const options = { passive: true };
  const follow = (run: (id: number, at: Place) => void) => (event: TouchEvent) => {
    for (const touch of event.changedTouches) if (touches.has(idOf(touch))) run(idOf(touch), placeOf(touch, event));
  };
  addEventListener(
    'touchmove',
    follow((id, at) => hands.move?.(id, at)),
    options,
  );
  for (const name of ['touchend', 'touchcancel'] as const)
    addEventListener(
      name,
      follow((id, at) => {
        touches.delete(id);
        hands.release(id, at, name === 'touchcancel');
      }),
      options,
    );
}
