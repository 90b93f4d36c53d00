// Finds the texts that are visible on the stage, with their sizes and positions. Tests check them.
import type { Graphics } from 'pixi.js';
import { Drawing } from './drawing';
import { Image } from './image';
import { Input } from './input';
import type { Align, Valign } from './label';
import { Label } from './label';
import type { Node } from './node';
import { sides } from './pieces';
import { stage } from './stage';
import { measureText } from './text';
import { isMoving } from './tween';

export interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A visible text. Its sizes are in pixels of a stage that is 1080 pixels high. */
export interface VisibleText {
  text: string;
  lines: readonly string[];
  size: number;
  /** Area of the characters, without the space around them. */
  area: Area;
  /** Boxes that the text must stay in: its own, and the one of its button. */
  boxes: readonly Area[];
  /** Whether the text is cut off at an edge that doesn't scroll. */
  isCut?: boolean;
  /** Whether the text is moving. */
  moves?: boolean;
  /** Name of the node that covers a part of the text. */
  below?: string;
}

/** Height of the characters as a share of the font size. */
const INK = 0.7;

interface Texted {
  text?: unknown;
  label?: unknown;
  font?: string;
  bold?: boolean;
  labelFont?: string;
  fontSize?: number;
  labelSize?: number;
  align?: Align;
  valign?: Valign;
  padding?: string | number;
  labelPadding?: string | number;
  skin?: string;
}

/** Returns the intersection of two areas. If there is none, its width or height is negative. */
export function common(a: Area, b: Area): Area {
  const [x, y] = [Math.max(a.x, b.x), Math.max(a.y, b.y)];
  return {
    x,
    y,
    width: Math.min(a.x + a.width, b.x + b.width) - x,
    height: Math.min(a.y + a.height, b.y + b.height) - y,
  };
}

/** Converts an area from the node's own pixels to the stage. */
function onStage(node: Node, { x, y, width, height }: Area): Area {
  const [from, to] = [node.toStage(x, y), node.toStage(x + width, y + height)];
  return {
    x: Math.min(from.x, to.x),
    y: Math.min(from.y, to.y),
    width: Math.abs(to.x - from.x),
    height: Math.abs(to.y - from.y),
  };
}

/** Returns the area of a node's characters, in the node's own pixels. */
function inked(node: Node & Texted, lines: readonly string[], size: number): Area {
  const { font = node.labelFont, bold } = node;
  const isButton = 'label' in node;
  const { width, height } = measureText(lines.join('\n'), { font, bold, fontSize: size });
  const [top, right, bottom, left] = sides((isButton ? node.labelPadding : node.padding) ?? 0);
  const share = isButton ? 0.5 : { left: 0, center: 0.5, right: 1 }[node.align ?? 'left'];
  const drop = isButton ? 0.5 : { top: 0, middle: 0.5, bottom: 1 }[node.valign ?? 'top'];
  const tall = height - size * (1.2 - INK);
  return {
    x: left + share * (node.width - left - right - width),
    y: top + drop * (node.height - top - bottom - height) + (height - tall) / 2,
    width,
    height: tall,
  };
}

type Found = VisibleText & { path: readonly Node[] };

const isSheet = (node: Node): boolean =>
  /^common\/(card|bubble)$/.test((node as Texted).skin ?? '') && node.alpha > 0.5;
const isFace = (node: Node): boolean => node.touchable && Boolean((node as Texted).skin);

/** Whether the node hides everything below it, like a shade or the background of the next screen. */
const hides = (node: Node): boolean => {
  if (!node.hasPicture || node.alpha < 0.5) return false;
  const isGround = node.mouseEnabled === true || node.name === 'shade' || (node as Texted).skin?.startsWith('bg/');
  if (!isGround) return false;
  const { x, y, width, height } = node.stageBox;
  return x <= 1 && y <= 1 && x + width >= stage.width - 1 && y + height >= stage.height - 1;
};

/** Whether the node hides the whole text, as a pop-up does. If it only covers a part, that is noted in `below`. */
function lieOver(word: Found, node: Node, path: readonly Node[]): boolean {
  if (path.includes(word.path.at(-1)!) || word.path.includes(node)) return false;
  const { width, height } = common(word.area, node.stageBox);
  if (width < 3 || height < 3) return false;
  if (width > word.area.width - 3 && height > word.area.height - 3) return true;
  word.below ??= node.name || node.constructor.name;
  return false;
}

/**
 * `shown` are all visible nodes from bottom to top, each with its ancestors. With `outer`, only texts inside that node
 * are returned, without those on buttons.
 */
export function visibleTexts(shown: Iterable<{ node: Node; path: readonly Node[] }>, outer?: Node): VisibleText[] {
  let found: Found[] = [];
  for (const { node, path } of shown) {
    if (hides(node)) found = [];
    if (isFace(node) || isSheet(node)) found = found.filter((word) => !lieOver(word, node, path));
    const { text, label, fontSize, labelSize } = node as Node & Texted;
    const words = text ?? label ?? '';
    const size = fontSize ?? labelSize;
    // Nodes that pass their text to a label don't draw it themselves.
    if (!node.hasPicture || typeof words === 'object' || !String(words).trim() || !size) continue;
    const lines = node instanceof Label ? node.lines : String(words).split('\n');
    const [from, to] = [node.toStage(), node.toStage(0, 100)];
    const seenSize = (size * Math.hypot(to.x - from.x, to.y - from.y)) / 100;
    let area = onStage(node, inked(node, lines, size));
    // A field only shows the end of a long answer.
    if (node instanceof Input) area = common(area, node.stageBox);
    const whole = area.width;
    let isCut = false;
    for (const outer of path) {
      if (!outer.clipsChildren || outer === node) continue;
      const seen = common(area, outer.stageBox);
      const { scroll } = outer as Node & { scroll?: string };
      isCut ||= (scroll !== 'x' && seen.width < area.width - 2) || (scroll !== 'y' && seen.height < area.height - 2);
      area = seen;
    }
    // Scrolling the panel shows the rest.
    if (area.width < Math.min(seenSize / 2, whole / 2) || area.height < 4) continue;
    const button = path.findLast(isFace);
    found.push({
      text: String(words),
      lines,
      size: seenSize,
      area,
      boxes: button && button !== node ? [node.stageBox, button.stageBox] : [node.stageBox],
      isCut,
      moves: path.some(isMoving),
      path,
    });
  }
  if (outer) found = found.filter(({ path }) => path.includes(outer) && !path.some(isFace));
  return found.map(({ path: _path, ...word }) => word);
}

/** A drawn line, sign or bead. */
export interface Shape {
  skin?: string;
  area: Area;
}

/** Returns the lines, signs and beads that aren't on buttons. Together with the texts they form a calculation. */
export function shapes(shown: Iterable<{ node: Node; path: readonly Node[] }>): Shape[] {
  return [...shown].flatMap(({ node, path }) => {
    if (path.some(isFace)) return [];
    if (node instanceof Image) return node.skin ? [{ skin: node.skin, area: node.stageBox }] : [];
    if (!(node instanceof Drawing)) return [];
    const { minX: x, minY: y, maxX, maxY } = (node.pixi.children[0] as Graphics).bounds;
    return maxX > x ? [{ area: onStage(node, { x, y, width: maxX - x, height: maxY - y }) }] : [];
  });
}
