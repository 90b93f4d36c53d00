import { isCalm } from './calm';
import type { Node, Point } from './node';
import { arc, land, settleDown, swell } from './pose';
import { stage } from './stage';
import { call, to, together, type Ease } from './steps';
import { timers } from './timers';
import { leastDrag, SLIP, type Touch } from './touch';
import { animate, stopTweens, type Tween } from './tween';

/** Share of the smaller box that must overlap the target. It is low because children don't aim exactly. */
const HIT = 0.2;
/** Duration of the flight to a target, and of the flight home, in milliseconds. */
const FLIGHT = 250;
const RETURN = 300;
/**
 * Flights home that are longer than `from` follow an arc. Its height is this share of the distance, at most `most`, in
 * stage pixels.
 */
const ARC = { from: 120, share: 0.16, most: 90 };
const GLIDE = 500;

export interface DragOptions {
  /** Returns the node's home. Default: where it was picked up. Needed if a node can be caught while it moves. */
  home?: () => Point;
  /** Returns the possible targets. */
  onto?: () => readonly Node[];
  /** Returns the nodes that move along, for example joined pieces of a jigsaw. */
  group?: () => readonly Node[];
  /** Called when a drag begins. */
  lift?: () => void;
  /** Called when the node gets over another target, or over none. */
  over?: (target?: Node) => void;
  /**
   * Called when the node is dropped on a target, or on none. `true` centres it on the target, `false` takes it home,
   * and `undefined` leaves it where it is. Without `drop`, the node is centred on its target, or goes home if there are
   * targets and it is on none.
   */
  drop?: (target?: Node) => boolean | void;
  /**
   * Ends the drag near the edge of the stage. `share` is the distance from the node's middle to the edge, as a share of
   * the node's size. After `ms` the node is dropped. Without `ms` it glides home immediately, and `drop` isn't called.
   */
  edge?: { share: number; ms?: number };
  /** Lets a second finger turn the node. On release it turns to the next multiple of this angle, in degrees. */
  turn?: number;
}

const isOpen = (node?: Node): boolean => !node || (node.mouseEnabled !== false && isOpen(node.parent));

const area = (width: number, height: number) => Math.max(0, width) * Math.max(0, height);

/** Returns the overlap of two boxes as a share of the smaller one. */
function overlap(one: Node, other: Node): number {
  const [a, b] = [one.stageBox, other.stageBox];
  const wide = Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x);
  const high = Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y);
  return area(wide, high) / (Math.min(area(a.width, a.height), area(b.width, b.height)) || 1);
}

/** Counts touches. The node touched last is drawn above its equals, but below nodes with a higher `zOrder`. */
let touched = 0;

/** The drag that moved a node last. It keeps two fingers on joined pieces from moving them twice as far. */
const carriers = new WeakMap<Node, Drag>();

/** Lets a finger drag a node. Several nodes can be dragged at the same time, each by its own finger. */
export class Drag {
  enabled = true;
  /** Whether a finger is dragging the node. */
  held = false;
  private finger?: Touch;
  /** The finger's last position, in the node's parent. */
  private at: Point = { x: 0, y: 0 };
  /** Where the node was picked up. */
  private home: Point = { x: 0, y: 0 };
  private flight?: Tween;
  private target?: Node;
  /** The finger that turns the node, and the node's angle relative to the line between both fingers. */
  private second?: Touch;
  private lead = 0;
  /** Whether the node is near the edge and will soon be dropped. */
  private slips = false;

  constructor(
    readonly node: Node,
    private readonly options: DragOptions = {},
  ) {
    node.on('press', this, this.press).on('move', this, this.move).on('release', this, this.release);
  }

  /** Whether a finger is on the node, even if it hasn't moved yet. */
  get touched(): boolean {
    return this.finger !== undefined;
  }

  /** Moves the node back to its home. */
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
      // The node's board may have closed since the press. Then the node stays where it is.
      if (!isOpen(this.node)) return void (this.finger = undefined);
      if (this.carried.some((node) => carriers.get(node)?.held)) {
        this.at = next;
        return;
      }
      if (Math.hypot(next.x - at.x, next.y - at.y) < (this.node.listens('click') ? leastDrag() : SLIP)) return;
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

  /**
   * Converts the finger's position to the node's parent. It is limited to the stage, so that a node can't get lost
   * outside.
   */
  private place({ x, y }: Touch): Point {
    const inside = [Math.max(0, Math.min(stage.width, x)), Math.max(0, Math.min(stage.height, y))] as const;
    return this.node.parent!.fromStage(...inside);
  }

  private get line(): number {
    const [one, other] = [this.finger!, this.second!];
    return (Math.atan2(other.y - one.y, other.x - one.x) * 180) / Math.PI;
  }

  /** Returns the target that the node overlaps most. */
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

  /** Returns the node's position when it is centred on the target. */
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
