import type { Button } from '../../engine/button';
import type { Method } from '../../engine/events';
import type { Node } from '../../engine/node';
import { platform } from './platform';
import { $_configs, type Configs } from './records';
import { SoundManager } from './SoundManager';

export const CLICK = 'common/click';

const isButton = (node: Node): node is Button => 'labelSize' in node;
const buttonsIn = (parent: Node): Button[] => parent.children.filter(isButton);

/** Width / height, rounded up to hundredths. */
export const getScreenScale = (width: number, height: number): number => Math.ceil((width / height) * 100) / 100;

/** The layout class for a screen: from 1.56 up 1.6, from 1.7 up 1.78, from 1.9 up 2, below them 1.34. */
export function getScreenAdapt(scale = $_configs.screenScale): Configs['screenAdapt'] {
  const far = (ratio: number) => Math.abs(scale - ratio);
  let found: Configs['screenAdapt'] = 1.78;
  for (const ratio of [2, 1.6, 1.34] as const) if (far(ratio) < far(1.78)) found = ratio;
  return found;
}

/** The size for which a page's screens are laid out. */
export const design: { width: number; height?: number } = { width: 1920 };

const hangs = (node: Node) => (node.left ?? node.right ?? node.centerX) !== undefined;

/**
 * Centres a screen that was laid out for the design size; its child "bg" covers the stage. Children that hang on an
 * edge find their place themselves. Holds again when the stage changes.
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

/** It clicks when pressed down: one click, even if two callers ask for it. */
export const clicks = (button: Node): void => void button.on('press', CLICKER, playClick);
const CLICKER = {};
export const noClick = (button: Node): void => void button.off('press', CLICKER);

/** Every button of the screen clicks. */
export function onClickPlaySound(view: Node): void {
  for (const node of view.children) {
    if (isButton(node)) clicks(node);
    else onClickPlaySound(node);
  }
}

/** One handler for all buttons that lie directly in a container. */
export function onAll(parent: Node, event: string, caller: object, listener: Method, ...args: unknown[]): void {
  for (const button of buttonsIn(parent)) button.on<string>(event, caller, listener, ...args);
}

/** What a press does to a button, as data: pages that are written to the kit hand it on. */
const effectJson = <Runtime extends string>(runtime: Runtime) =>
  ({ type: 'Script', props: { playEvent: 'mousedown', runtime } }) as const;
export const effectZoomInJson = effectJson('ui.BtnZoomInUI');
export const effectZoomOutJson = effectJson('ui.BtnZoomOutUI');

/** Gives a button one of these effects. It changes its size about its middle and stays in its place. */
export function effect0(button: Button, { props }: typeof effectZoomInJson | typeof effectZoomOutJson): void {
  button.effect = props.runtime === effectZoomInJson.props.runtime ? 'zoom' : 'shrink';
}

const buttonsOf = (node: Node) => (isButton(node) ? [node] : buttonsIn(node));
/** Buttons that grow while they are pressed: one, or all that lie directly in a container. */
export const zoomInEffect = (node: Node): void =>
  buttonsOf(node).forEach((button) => effect0(button, effectZoomInJson));
/** The same for buttons that get smaller. */
export const zoomOutEffect = (node: Node): void =>
  buttonsOf(node).forEach((button) => effect0(button, effectZoomOutJson));
