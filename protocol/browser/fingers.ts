/** Position of a finger, and the time of the event. A busy page may receive it later. */
type Place = Pick<MouseEvent, 'clientX' | 'clientY' | 'target' | 'timeStamp'>;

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

/**
 * Reports every finger, and the first button of the mouse. Browsers sometimes send only touch events and no pointer
 * events. That happens after a touch without a proper end, for example on a removed frame or a scrolling list. In that
 * case the touch events are used. A finger pressed on `surface` is also followed outside it.
 */
export function watchFingers(surface: EventTarget, hands: Hands): void {
  /** Positions of pointers whose touch event hasn't arrived yet. */
  const told = new Map<number, Place>();
  /** Fingers that are only known from touch events. */
  const touches = new Set<number>();
  const idOf = ({ identifier }: Touch) => -1 - identifier;
  const placeOf = ({ clientX, clientY, target }: Touch, { timeStamp }: Event) => ({
    clientX,
    clientY,
    target,
    timeStamp,
  });

  surface.addEventListener('pointerdown', (event) => {
    const { pointerId, pointerType, isPrimary, button } = event as PointerEvent;
    if (pointerType === 'mouse' && button) return;
    if (pointerType !== 'mouse') told.set(pointerId, event as PointerEvent);
    hands.press(pointerId, event as PointerEvent, isPrimary && !touches.size);
  });
  addEventListener('pointermove', (event) => hands.move?.(event.pointerId, event));
  for (const name of ['pointerup', 'pointercancel'] as const)
    addEventListener(name, (event) => {
      told.delete(event.pointerId);
      hands.release(event.pointerId, event, name === 'pointercancel');
    });

  const options = { passive: true };
  const isTold = ({ clientX, clientY }: Touch) => {
    for (const [id, place] of told) {
      if (Math.hypot(place.clientX - clientX, place.clientY - clientY) > 2) continue;
      return told.delete(id);
    }
    return false;
  };
  surface.addEventListener(
    'touchstart',
    (event) => {
      const { changedTouches, touches: all } = event as TouchEvent;
      for (const touch of changedTouches) {
        if (isTold(touch)) continue;
        touches.add(idOf(touch));
        hands.press(idOf(touch), placeOf(touch, event), all.length === 1);
      }
    },
    options,
  );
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
