import { clock } from './clock';
import type { Emitter, Events } from './events';
import type { Node, Point } from './node';
import { GO_ON, LOOK, ROW } from '../protocol/browser/sight';
import { isNew, thisFrame } from './sight';
import { SLIP, Touch } from './touch';

/** Largest distance between two taps at the same place, in stage pixels. */
const SAME_PLACE = 120;

/** Id of the finger that presses nodes for the keyboard. */
const KEY = -Infinity;

/** Whether the point is on the node: in its box, or on its pictures and children if the box doesn't count. */
function covers(node: Node, at: Point): boolean {
  if (node.hasBox && !node.mouseThrough) return node.contains(at);
  if (node.hasPicture && node.contains(at)) return true;
  return node.children.some((child) => child.visible && covers(child, child.fromParent({ ...at })));
}

const isOpen = (node: Node): boolean => node.visible && node.mouseEnabled !== false;

const wantsTouches = (node: Node): boolean => isOpen(node) && (node.touchable || node.children.some(wantsTouches));

/** Returns the topmost node that takes a touch at a point in its parent's box. */
export function nodeAt(node: Node, point: Point): Node | undefined {
  if (!isOpen(node)) return undefined;
  const at = node.fromParent({ ...point });
  if (node.clipsChildren && !node.contains(at)) return undefined;
  const { drawn } = node;
  for (let i = drawn.length - 1; i >= 0; i--) {
    const found = nodeAt(drawn[i]!, at);
    if (found) return found;
  }
  if (node.touchable) return covers(node, at) ? node : undefined;
  // A screen blocks touches beside its buttons for the nodes below. A decoration doesn't.
  return node.hasBox && !node.mouseThrough && node.contains(at) && wantsTouches(node) ? node : undefined;
}

const refusalsOf = (path: readonly Node[]) => path.reduce((sum, { refusals }) => sum + refusals, 0);

interface Finger {
  touch: Touch;
  /** The pressed node and its ancestors. */
  path: Node[];
  /** Nodes of the path that the finger has left. */
  left: Set<Node>;
  /** Whether the touch came too soon and is ignored. */
  isLost: boolean;
  /** The frame of the press. */
  from: number;
  /** Sum of the path's `refusals` at the time of the press. */
  refusals: number;
}

interface Tap extends Point {
  target: Node;
  box: Node['stageBox'];
  screen?: Node;
  /** The frames of the press and of the release. */
  from: number;
  till: number;
}

const isIn = (box: Tap['box'], { x, y }: Point) =>
  x >= box.x && x <= box.x + box.width && y >= box.y && y <= box.y + box.height;

/** Whether a node covers the whole stage, so that no touch reaches anything below it. */
function coversStage(node: Node, stage: Node): boolean {
  const { width, height } = node.stageBox;
  return node.hasBox && !node.mouseThrough && width >= stage.width && height >= stage.height;
}

/** Returns the screen or dialog that contains a node. Whatever covers the stage is one, such as a contest's result. */
function screenOf(node: Node, stage: Node): Node {
  const { parent } = node;
  return !parent || parent.isLayer || coversStage(node, stage) ? node : screenOf(parent, stage);
}

/**
 * Turns fingers into touch events of nodes. A finger belongs to the node that it pressed. That node gets 'move' and
 * 'release' even if the finger has slid off, so that nothing stays pressed.
 *
 * Children tap twice, and go on tapping when something else has appeared. `isTooSoon` decides which taps they can't have
 * meant. Each of its rules ends after a fixed time, so that ignored taps never prolong anything.
 */
export class Pointer {
  private readonly fingers = new Map<number, Finger>();
  /** When something was last pressed, also if the touch was ignored. */
  touchedAt = -Infinity;
  /** The last tap that counted. */
  private last?: Tap;
  /** The frames of the first and the last tap in a row of quick taps. Ignored taps belong to it. */
  private row?: { first: number; last: number };

  /** `stage` also gets each event, unless a node has stopped it. */
  constructor(
    private readonly root: Node,
    private readonly stage: Emitter,
  ) {}

  get touches(): readonly Touch[] {
    return [...this.fingers.values()].map((finger) => finger.touch);
  }

  /** `delay`: how many milliseconds ago the finger went down. */
  press(id: number, x: number, y: number, target = nodeAt(this.root, { x, y }), delay = 0): void {
    if (this.fingers.has(id)) this.release(id, x, y, true);
    const touch = new Touch(id);
    touch.x = x;
    touch.y = y;
    touch.target = target;
    const path: Node[] = [];
    // A key can't hit anything else by mistake, so it counts immediately.
    const isLost = id !== KEY && this.isTooSoon(touch.target, touch, delay);
    if (!isLost && !touch.target?.swallowsTouches)
      for (let node = touch.target; node && node !== this.root; node = node.parent) path.push(node);
    const now = thisFrame();
    this.touchedAt = clock.now();
    if (id !== KEY) this.row = { first: this.rowBegan, last: now };
    const finger = { touch, path, left: new Set<Node>(), isLost, from: now, refusals: refusalsOf(path) };
    this.fingers.set(id, finger);
    if (isLost) return;
    const screen = target && screenOf(target, this.root);
    this.last = target && { target, box: target.stageBox, screen, x, y, from: now, till: now };
    this.tell('press', finger);
  }

  /** Presses a node in its middle, for a key of the keyboard. */
  pressByKey(node: Node): void {
    const { x, y } = node.toStage(node.width / 2, node.height / 2);
    this.press(KEY, x, y, node);
  }

  /** Returns the node that a finger would touch in the middle of one of these children, instead of the parent's own. */
  coverOf(parent: Node, children: readonly Node[]): Node | undefined {
    for (const child of children) {
      const top = nodeAt(this.root, child.toStage(child.width / 2, child.height / 2)) ?? this.root;
      let node: Node | undefined = top;
      while (node && node !== parent) node = node.parent;
      if (!node) return top;
    }
    return undefined;
  }

  releaseKey(): void {
    const touch = this.fingers.get(KEY)?.touch;
    if (touch) this.release(KEY, touch.x, touch.y);
  }

  /** Whether a touch came so soon that it can't have been meant for this node. */
  isTooSoon(target: Node | undefined, at: Point, delay = 0): boolean {
    const { last, row, rowBegan } = this;
    const isSamePlace = !!last && Math.hypot(at.x - last.x, at.y - last.y) <= SAME_PLACE;
    const goesOn = isSamePlace && !this.isSeen(last.screen) && isNew(last.till, GO_ON.most);
    if (goesOn && row && isNew(row.last, target?.isAnswer ? GO_ON.answer : GO_ON.pause)) return true;
    let leadsOn = false;
    let came = 0;
    for (let node = target; node && node !== this.root; node = node.parent) {
      leadsOn ||= node.leadsOn;
      came = Math.max(came, node.came);
      const since = Math.max(node.renewed ?? -Infinity, leadsOn ? node.came : -Infinity);
      if (isNew(since, LOOK, delay) || (rowBegan <= since && isNew(since, ROW))) return true;
    }
    if (!isSamePlace || !target || target === last.target || !isNew(last.till) || !isIn(last.box, at)) return false;
    return came >= last.from || !this.isSeen(last.target);
  }

  /** The frame in which the current row of quick taps began. */
  private get rowBegan(): number {
    const { row } = this;
    return row && isNew(row.last) ? row.first : thisFrame();
  }

  move(id: number, x: number, y: number): void {
    const finger = this.fingers.get(id);
    if (!finger) {
      const touch = new Touch(id);
      touch.x = x;
      touch.y = y;
      this.stage.emit('move', touch);
      return;
    }
    finger.touch.x = x;
    finger.touch.y = y;
    this.leave(finger, (node) => !this.holds(node, x, y));
    this.tell('move', finger);
  }

  /** Releases a finger. A cancelled touch isn't a click. */
  release(id: number, x: number, y: number, cancelled = false): void {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    const { touch, left } = finger;
    const { target } = touch;
    if (this.last && this.last.target === target) this.last.till = thisFrame();
    touch.x = x;
    touch.y = y;
    const isClick = !cancelled && this.isAsPressed(finger);
    this.tell('release', finger);
    if (isClick && !touch.taker && !left.has(target!)) this.tell('click', finger);
  }

  /**
   * Completes the taps of all other fingers. Pupils who type with two thumbs press a key before they have lifted the
   * other thumb, and what was pressed first counts first.
   */
  completeTaps(touch: Touch): void {
    for (const { touch: other, path } of [...this.fingers.values()])
      if (other !== touch && !other.taker && path.some((node) => node.listens('click')))
        this.release(other.id, other.x, other.y);
  }

  useWheel(x: number, y: number, distance: number): void {
    for (let node = nodeAt(this.root, { x, y }); node; node = node.parent) if (node.useWheel(distance)) return;
  }

  releaseAll(): void {
    for (const { touch } of [...this.fingers.values()]) this.release(touch.id, touch.x, touch.y, true);
  }

  private holds(node: Node, x: number, y: number): boolean {
    if (node.destroyed) return false;
    const at = node.fromStage(x, y);
    if (covers(node, at)) return true;
    const { width, height } = node;
    return at.x > -SLIP && at.x < width + SLIP && at.y > -SLIP && at.y < height + SLIP;
  }

  /**
   * Whether the pressed node can still be clicked. It may have been hidden, disabled, covered or changed since the
   * press.
   */
  private isAsPressed({ touch, path, from, refusals }: Finger): boolean {
    if (!path.length || !this.isSeen(path[0])) return false;
    // A thumb that has rested on an answer since the last question doesn't answer the new one.
    if (refusalsOf(path) > refusals || path.some(({ came }) => came > from)) return false;
    // Nodes that only move across don't count as a cover. Otherwise nobody could tap a fish among others.
    for (let node = nodeAt(this.root, touch); node && node !== this.root && !path.includes(node); node = node.parent)
      if (node.came >= from) return false;
    return true;
  }

  private isSeen(node?: Node): boolean {
    return node === this.root || (node !== undefined && node.visible && this.isSeen(node.parent));
  }

  private leave(finger: Finger, test: (node: Node) => boolean): void {
    for (const node of finger.path) {
      if (finger.left.has(node) || !test(node)) continue;
      finger.left.add(node);
      this.send('out', finger.touch, node);
    }
  }

  private send(event: keyof Events, touch: Touch, node: Node): void {
    touch.currentTarget = node;
    node.feel(event, touch);
    node.emit(event, touch);
  }

  private tell(event: 'press' | 'release' | 'click' | 'move', finger: Finger): void {
    const { touch } = finger;
    if (finger.isLost) return;
    touch.stopped = false;
    for (const node of finger.path) {
      this.send(event, touch, node);
      if (touch.stopped) break;
      if (touch.taker && finger.path.length > 1) {
        const { taker } = touch;
        this.leave(finger, (one) => one !== taker);
        finger.path = [taker];
        break;
      }
    }
    touch.currentTarget = undefined;
    if (!touch.stopped) this.stage.emit(event, touch);
  }
}
