/** What a phone's camera takes of the window's sides, in CSS pixels. */
export interface Notch {
  left: number;
  right: number;
  top: number;
}

/**
 * Backgrounds go on under it, all else stays beside it. Browsers tell only the outermost page, so pages in the app's
 * frame ask that one. Both name the sides in their styles.
 */
export function notchOf(): Notch {
  if (typeof getComputedStyle !== 'function') return { left: 0, right: 0, top: 0 };
  const frame = window.frameElement;
  const outer = frame?.ownerDocument.defaultView ?? window;
  const style = getComputedStyle(outer.document.documentElement);
  const size = (side: keyof Notch) => Number.parseFloat(style.getPropertyValue(`--notch-${side}`)) || 0;
  const place = frame?.getBoundingClientRect() ?? { left: 0, right: outer.innerWidth, top: 0 };
  const taken = (side: keyof Notch, distance: number) => Math.max(0, size(side) - distance);
  return {
    left: taken('left', place.left),
    right: taken('right', outer.innerWidth - place.right),
    top: taken('top', place.top),
  };
}

/** Turned upside down, a phone has its notch at the other side of a window of the same size, and some tell it late. */
export function onNotchMoved(run: () => void): void {
  let known = JSON.stringify(notchOf());
  const look = () => {
    const now = JSON.stringify(notchOf());
    if (now === known) return;
    known = now;
    run();
  };
  const lookSoon = () => [50, 500].forEach((ms) => setTimeout(look, ms));
  addEventListener('resize', lookSoon);
  globalThis.screen?.orientation?.addEventListener('change', lookSoon);
}
