import { isCalm } from './calm';
import type { Node, Point } from './node';
import { arc, land, settleDown, swell } from './pose';
import { stage } from './stage';
import { call, to, together, type Ease } from './steps';
import { timers } from './timers';
import { SLIP, type Touch } from './touch';
import { animate, stopTweens, type Tween } from './tween';

/** How much of the smaller box must lie on the other for a hit: children aren't exact. */
const HIT = 0.2;
/** Milliseconds to a target, and back home. */
const FLIGHT = 250;
const RETURN = 300;
/** Longer ways home are arcs, this much of the way high, in stage pixels. */
const ARC = { from: 120, share: 0.16, most: 90 };
const GLIDE = 500;

export interface DragOptions {
  /** Where it belongs, also if it is caught on its way there; else that is where it was lifted from. */
  home?: () => Point;
  /** Where it belongs. */
  onto?: () => readonly Node[];
  /** What moves along with it, as the joined pieces of a jigsaw do. */
  group?: () => readonly Node[];
  /** It has been lifted. */
  lift?: () => void;
  /** It comes to lie over another target, or over none. */
  over?: (target?: Node) => void;
  /**
   * It was let go over a target, or over none: `true` puts it into the target's middle, `false` takes it back to where it
   * was, and without an answer it stays. If nobody asks, it stays only on targets.
   */
  drop?: (target?: Node) => boolean | void;
  /**
   * Carried so close to the stage's edge, in shares of its size from its middle, it falls out of the hand after `ms`;
   * without a time it glides back at once, and was let go nowhere.
   */
  edge?: { share: number; ms?: number };
  /** A second finger on it turns it; let go, it rests at the next multiple of these degrees. */
  turn?: number;
}

const isOpen = (node?: Node): boolean => !node || (node.mouseEnabled !== false && isOpen(node.parent));

const area = (width: number, height: number) => Math.max(0, width) * Math.max(0, height);

/** How much of the smaller of two boxes lies on the other. */
function overlap(one: Node, other: Node): number {
  const [a, b] = [one.stageBox, other.stageBox];
  const wide = Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x);
  const high = Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y);
  return area(wide, high) / (Math.min(area(a.width, a.height), area(b.width, b.height)) || 1);
}

/** What was touched last lies above its equals, and below what has a higher order by design. */
let touched = 0;

/** Who carried a node last: two fingers on joined pieces don't carry them twice as far. */
const carriers = new WeakMap<Node, Drag>();

/** Lets fingers carry a node. Several can be carried at once, each by a finger of its own. */
export class Drag {
  enabled = true;
  /** A finger carries it. */
  held = false;
  private finger?: Touch;
  /** Where the finger was last, in the node's parent. */
  private at: Point = { x: 0, y: 0 };
  /** Where it was lifted from. */
  private home: Point = { x: 0, y: 0 };
  private flight?: Tween;
  private target?: Node;
  /** The finger that turns it, and how far it is turned against the line between the two. */
  private second?: Touch;
  private lead = 0;
  /** It is at the edge and about to fall. */
  private slips = false;

  constructor(
    readonly node: Node,
    private readonly options: DragOptions = {},
  ) {
    node.on('press', this, this.press).on('move', this, this.move).on('release', this, this.release);
  }

  /** A finger lies on it, whether it carries it or may only tap. */
  get touched(): boolean {
    return this.finger !== undefined;
  }

  /** Back to where it was lifted from. */
  goHome(): void {
    this.fly(this.options.home?.() ?? this.home, RETURN);
  }

  private get carried(): readonly Node[] {
    return [...new Set([this.node, ...(this.options.group?.() ?? [])])];
  }

  private press(touch: Touch): void {
    if (!this.enabled) return;
    if (!this.finger) {
      this.finger = touch;
      this.at = this.place(touch);
      touched++;
      for (const node of this.carried) swell(node);
      for (const node of this.carried) node.zOrder = Math.floor(node.zOrder) + touched / 1e6;
    } else if (this.options.turn && !this.second) {
      this.second = touch;
      this.lead = this.node.rotation - this.line;
    }
  }

  private move(touch: Touch): void {
    if (this.second) this.node.rotation = this.lead + this.line;
    if (touch !== this.finger) return;
    const { at } = this;
    const next = this.place(touch);
    if (!this.held) {
      // What lies on a board that has closed meanwhile stays there.
      if (!isOpen(this.node)) return void (this.finger = undefined);
      if (this.carried.some((node) => carriers.get(node)?.held)) {
        this.at = next;
        return;
      }
      if (Math.hypot(next.x - at.x, next.y - at.y) < SLIP) return;
      this.held = true;
      touch.take(this.node);
      if (!this.flight) this.home = { x: this.node.x, y: this.node.y };
      if (this.options.home) stopTweens(this.node);
      this.flight?.stop();
      this.flight = undefined;
      this.options.lift?.();
    }
    for (const node of this.carried) {
      carriers.set(node, this);
      node.x += next.x - at.x;
      node.y += next.y - at.y;
    }
    this.at = next;
    if (this.options.over) this.aim(this.below());
    const { edge } = this.options;
    const isAtEdge = !!edge && this.isAtEdge(edge.share);
    if (isAtEdge && edge.ms === undefined) return this.glideHome();
    if (!isAtEdge) timers.clear(this, this.release);
    else if (!this.slips) timers.once(edge.ms!, this, this.release, touch);
    this.slips = isAtEdge;
  }

  private glideHome(): void {
    this.finger = this.second = undefined;
    this.held = false;
    this.aim();
    this.fly(this.options.home?.() ?? this.home, GLIDE, 'backOut');
  }

  private isAtEdge(share: number): boolean {
    const { x, y, width, height } = this.node.stageBox;
    const [middleX, middleY] = [x + width / 2, y + height / 2];
    const near = (at: number, size: number, end: number) => Math.min(at, end - at) <= size * share;
    return near(middleX, width, stage.width) || near(middleY, height, stage.height);
  }

  private release(touch: Touch): void {
    const { node, options } = this;
    if (this.second && (touch === this.second || touch === this.finger)) {
      this.second = undefined;
      const step = options.turn!;
      animate(node, to(node, { rotation: Math.round(node.rotation / step) * step }, FLIGHT / 2, 'cubicOut'));
    }
    if (touch !== this.finger) return;
    this.finger = undefined;
    for (const one of this.carried) settleDown(one);
    this.slips = false;
    timers.clear(this, this.release);
    if (!this.held) return;
    this.held = false;
    const target = this.below();
    this.aim();
    const answer = options.drop ? options.drop(target) : options.onto && Boolean(target);
    if (answer === false) this.goHome();
    else if (answer && target) this.fly(this.middleOf(target));
  }

  /** The finger in the node's parent. What is carried can't get lost beyond the stage. */
  private place({ x, y }: Touch): Point {
    const inside = [Math.max(0, Math.min(stage.width, x)), Math.max(0, Math.min(stage.height, y))] as const;
    return this.node.parent!.fromStage(...inside);
  }

  private get line(): number {
    const [one, other] = [this.finger!, this.second!];
    return (Math.atan2(other.y - one.y, other.x - one.x) * 180) / Math.PI;
  }

  /** The target on which most of it lies. */
  private below(): Node | undefined {
    let best = HIT;
    let found: Node | undefined;
    for (const target of this.options.onto?.() ?? []) {
      const share = target === this.node ? 0 : overlap(this.node, target);
      if (share > best) [best, found] = [share, target];
    }
    return found;
  }

  private aim(target?: Node): void {
    if (target === this.target) return;
    this.target = target;
    this.options.over?.(target);
  }

  /** Where the node is when the middles of both boxes meet. */
  private middleOf(target: Node): Point {
    const { node } = this;
    const [from, to] = [node, target].map((one) => {
      const { x, y } = one.toStage(one.width / 2, one.height / 2);
      return node.parent!.fromStage(x, y);
    }) as [Point, Point];
    return { x: node.x + to.x - from.x, y: node.y + to.y - from.y };
  }

  private fly(place: Point, ms = FLIGHT, ease: Ease = 'cubicOut'): void {
    const { node } = this;
    const [dx, dy] = [place.x - node.x, place.y - node.y];
    const { carried } = this;
    const length = Math.hypot(dx, dy);
    const time = isCalm() || !length ? 1 : ms;
    const ways = carried.map((one) => to(one, { x: one.x + dx, y: one.y + dy }, time, ease));
    this.home = place;
    this.flight = animate(
      node,
      together(...ways),
      call(() => {
        this.flight = undefined;
        if (length) carried.forEach(land);
      }),
    );
    const [from, end] = [node.parent!.toStage(node.x, node.y), node.parent!.toStage(place.x, place.y)];
    const far = Math.hypot(end.x - from.x, end.y - from.y);
    if (ms !== RETURN || time === 1 || far < ARC.from) return;
    const lift = (Math.min(ARC.most, far * ARC.share) / far) * length;
    for (const one of carried) arc(one, lift, time);
  }
}
