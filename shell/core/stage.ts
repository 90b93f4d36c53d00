import { reactive } from 'vue';
import { notchOf, onNotchMoved } from '../../protocol/browser/notch';

/**
 * The app's screens are drawn on a stage that is 1080 pixels high. Its width follows the window's ratio, and the
 * browser scales it as a whole, so sizes in style sheets are pixels of the stage.
 *
 * Game frames are outside the stage and have the window's real size. Windows narrower than 4:3 leave space above and
 * below, which the screens' backgrounds fill.
 */
export const stage = reactive({
  width: 1920,
  height: 1080,
  scale: 1,
  top: 0,
  portrait: false,
  /** The window is taller than wide, but it shows a landscape screen. */
  upright: false,
  /** The window is wider than tall, but it shows a portrait game as a narrow strip. */
  lying: false,
  /** A game covers the screens, so the keyboard and screen readers must skip them. */
  covered: false,
  /** The loading screen is opening over a screen or page, which stays visible until it is covered. */
  opening: false,
});

const MIN_WIDTH = 1440;

export function fitStage(windowWidth: number, windowHeight: number, portrait = false) {
  if (!windowWidth || !windowHeight) return;
  const notch = notchOf();
  const [width, height] = [windowWidth - notch.left - notch.right, windowHeight - notch.top];
  // While a portrait game is open, only the back button and the loading screen are drawn on the stage.
  const scale = portrait && height > width ? width / 1080 : Math.min(height / 1080, width / MIN_WIDTH);
  const high = portrait && height > width ? height / scale : 1080;
  stage.width = width / scale;
  stage.height = high;
  stage.scale = scale;
  stage.top = notch.top + (height - high * scale) / 2;
  stage.portrait = portrait;
  stage.upright = !portrait && height > width;
  stage.lying = portrait && width > height;
  const { style } = document.documentElement;
  style.setProperty('--stage-width', `${stage.width}px`);
  style.setProperty('--stage-height', `${stage.height}px`);
  style.setProperty('--stage-top', `${stage.top}px`);
  style.setProperty('--stage-scale', `${scale}`);
  // Scenes are 1920 pixels wide, and shrink as a whole on narrower stages.
  style.setProperty('--scene-scale', `${Math.min(1, stage.width / 1920)}`);
}

/** Sets CSS variables for sizes from a 1920x1080 and a 2336x1098 design, limited by the window's height or width. */
export function updateAspectRatio(width = window.innerWidth, height = window.innerHeight) {
  const text = (width / height).toFixed(2);
  const ratio = Number(text);
  const { style } = document.body;
  style.setProperty('--screen-aspect-ratio', text);
  style.setProperty('--screen-adapter-type-16-9', ratio >= 16 / 9 ? `${100 / 1080}vh` : `${100 / 1920}vw`);
  style.setProperty('--screen-adapter-type-2336-1098', ratio >= 2.1275 ? `${100 / 1098}vh` : `${100 / 2336}vw`);
}

const writes = (element: Element | null) =>
  element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement;

/** Moves the stage up, so that the phone's keyboard doesn't cover the focused field. */
function showField() {
  const { style } = document.documentElement;
  style.setProperty('--stage-top', `${stage.top}px`);
  const { bottom, height } = document.activeElement!.getBoundingClientRect();
  const hidden = Math.max(0, bottom + height / 2 - innerHeight);
  style.setProperty('--stage-top', `${stage.top - hidden}px`);
}

/** Lets a mouse wheel scroll rows that move sideways. */
function scrollSideways({ target, deltaX, deltaY, deltaMode }: WheelEvent) {
  if (deltaX) return;
  for (let element = target as Element | null; element; element = element.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(element);
    if (overflowY === 'auto') return;
    if (overflowX !== 'auto') continue;
    element.scrollLeft += (deltaY * (deltaMode ? 40 : 1)) / stage.scale;
    return;
  }
}

export function watchWindow() {
  let width = 0;
  const fit = () => {
    // If only the height has changed, it is the phone's keyboard. The screen isn't shrunk then, because that would hide
    // the text being typed.
    if (innerWidth === width && writes(document.activeElement)) return showField();
    width = innerWidth;
    fitStage(innerWidth, innerHeight, stage.portrait);
    updateAspectRatio();
  };
  addEventListener('resize', fit);
  onNotchMoved(fit);
  addEventListener('wheel', scrollSideways, { passive: true });
  document.addEventListener('focusin', () => writes(document.activeElement) && showField());
  document.addEventListener('focusout', () => setTimeout(fit, 100));
  fit();
}
