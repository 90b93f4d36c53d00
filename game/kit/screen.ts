import type { Button } from '../../engine/button';
import type { Method } from '../../engine/events';
import type { Node } from '../../engine/node';
import { platform } from './platform';
import { $_configs, type Configs } from './records';
import { SoundManager } from './SoundManager';

export const CLICK = 'common/click';

const isButton = (node: Node): node is Button => 'labelSize' in node;
const buttonsIn = (parent: Node): Button[] => parent.children.filter(isButton);

/** Returns width / height, rounded up to two decimals. */
export const getScreenScale = (width: number, height: number): number => Math.ceil((width / height) * 100) / 100;

/** Returns the layout class whose ratio is nearest to the screen's: 2, 1.78, 1.6 or 1.34. */
export function getScreenAdapt(scale = $_configs.screenScale): Configs['screenAdapt'] {
  const far = (ratio: number) => Math.abs(scale - ratio);
  let found: Configs['screenAdapt'] = 1.78;
  for (const ratio of [2, 1.6, 1.34] as const) if (far(ratio) < far(1.78)) found = ratio;
  return found;
}

/** Screen size that the page's layouts are designed for. */
export const design: { width: number; height?: number } = { width: 1920 };

const hangs = (node: Node) => (node.left ?? node.right ?? node.centerX) !== undefined;

/**
 * Centres a screen that was designed for `design`. Its child "bg" covers the whole stage. Children with distances to an
 * edge or the middle aren't moved. The layout is updated whenever the stage's size changes.
 */
export function adapterScreen(view: Node): void {
  const moved = { x: 0, y: 0 };
  const bg = view.child('bg');
  const start = bg && { x: bg.x, y: bg.y, scale: bg.scale };
  const place = () => {
    const x = (platform.width - design.width) / 2;
    const y = design.height ? (platform.height - design.height) / 2 : 0;
    for (const node of view.children) {
      if (node === bg || hangs(node)) continue;
      node.x += x - moved.x;
      node.y += y - moved.y;
    }
    moved.x = x;
    moved.y = y;
    if (!bg || !start || hangs(bg)) return;
    const left = start.x + x;
    const stretch = left > 0 ? platform.width / (platform.width - 2 * left) : 1;
    bg.scale = start.scale * stretch;
    bg.x = left > 0 ? 0 : left;
    bg.y = left > 0 ? (platform.height - platform.height * stretch) / 2 : start.y + y;
  };
  place();
  view.on('resize', view, place);
}

const playClick = () => void SoundManager.playSound(CLICK);

/** Adds a click sound to the press of a button. Adding it twice still plays one sound. */
export const clicks = (button: Node): void => void button.on('press', CLICKER, playClick);
const CLICKER = {};
export const noClick = (button: Node): void => void button.off('press', CLICKER);

/** Adds a click sound to every button of the screen. */
export function onClickPlaySound(view: Node): void {
  for (const node of view.children) {
    if (isButton(node)) clicks(node);
    else onClickPlaySound(node);
  }
}

/** Adds one handler to all buttons that are direct children of a container. */
export function onAll(parent: Node, event: string, caller: object, listener: Method, ...args: unknown[]): void {
  for (const button of buttonsIn(parent)) button.on<string>(event, caller, listener, ...args);
}

/** Press effects of a button as data. External pages pass them on. */
const effectJson = <Runtime extends string>(runtime: Runtime) =>
  ({ type: 'Script', props: { playEvent: 'mousedown', runtime } }) as const;
export const effectZoomInJson = effectJson('ui.BtnZoomInUI');
export const effectZoomOutJson = effectJson('ui.BtnZoomOutUI');

/** Sets one of these effects on a button. The button grows or shrinks around its middle. */
export function effect0(button: Button, { props }: typeof effectZoomInJson | typeof effectZoomOutJson): void {
  button.effect = props.runtime === effectZoomInJson.props.runtime ? 'zoom' : 'shrink';
}

const buttonsOf = (node: Node) => (isButton(node) ? [node] : buttonsIn(node));
/** Makes buttons grow while pressed: one button, or all direct children of a container. */
export const zoomInEffect = (node: Node): void =>
  buttonsOf(node).forEach((button) => effect0(button, effectZoomInJson));
/** Like `zoomInEffect`, but the buttons shrink. */
export const zoomOutEffect = (node: Node): void =>
  buttonsOf(node).forEach((button) => effect0(button, effectZoomOutJson));
