/** Width of the areas that a phone's camera covers at the window's edges, in CSS pixels. */
export interface Notch {
  left: number;
  right: number;
  top: number;
}

/**
 * Returns the notch of the phone. Backgrounds continue under it, everything else stays beside it. Browsers only tell
 * the outermost page, so a page in the app's frame reads the values there. Shell and pages define them as `--notch-...`
 * in their styles.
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

/**
 * Calls `run` when the notch has moved. If a phone is turned upside down, the notch changes sides while the window
 * keeps its size. Some phones report that late, so it is checked twice.
 */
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
