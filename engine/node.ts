import { Container, type Filter } from 'pixi.js';
import { hasChanged } from './changes';
import { onDraw } from './clock';
import { Emitter, lasting, type Events } from './events';
import { endPose, settleDown, swell, transformOf } from './pose';
import { screen } from './screen';
import { thisFrame } from './sight';
import { timers } from './timers';
import type { Props } from './tree';
import type { Touch } from './touch';
import { stopTweens } from './tween';

export type Axis = 'x' | 'y';

export interface Point {
  x: number;
  y: number;
}

/** What a node knows of one direction: its size, its anchor, and the rules that tie it to its parent's edges. */
interface Extent {
  size?: number;
  anchor: number;
  start?: number;
  end?: number;
  centre?: number;
  /** The size that the last layout found. */
  known: number;
}

const cacheOptions = () => ({ resolution: screen.resolution, antialias: true });

/** For the stage: the screen has another resolution, or the renderer has lost its bitmaps. */
export function refreshCached(): void {
  for (const { pixi } of cachedNodes) pixi.cacheAsTexture(cacheOptions());
}

/** Stage pixels. Larger things are boards and grounds, which a finger doesn't cover. */
const LARGEST_PRESSED = 460;

/** A layout that changes its own size more often than this would go on for ever. */
const MOST_RESIZES = 50;

const touchEvents = ['press', 'release', 'click', 'move', 'out'] as const;

const waiting = new Set<Node>();
const cachedNodes = new Set<Node>();

onDraw(() => {
  // What such work asks for belongs to the same draw, unless it never comes to rest.
  for (let round = 0; waiting.size && round < 8; round++) {
    const nodes = [...waiting];
    waiting.clear();
    for (const node of nodes) node.runChores();
  }
  for (const { pixi } of cachedNodes) if (hasChanged(pixi.renderGroup)) pixi.updateCacheTexture();
});

/** How many nodes exist, and bitmaps of their own: the tests look whether screens leave any behind. */
export const census = { nodes: 0, bitmaps: 0 };

/**
 * A thing on the stage. Its box (`width`, `height`) is its own and independent of its scale; a node without a size is as
 * large as its children. `x` and `y` are the place of its anchor inside the parent.
 */
export class Node<List extends object = object> extends Emitter<List> {
  name = '';
  parent?: Node;
  destroyed = false;

  /** How often it has ceased to take touches: fingers that lay on it then click it no more. */
  refusals = 0;
  /** Touches pass through its empty parts and reach only its children and pictures. */
  mouseThrough = false;
  /** The area for touches in relation to the box, from its middle. */
  hitScale = 1;

  /** Where the children and the node's own pictures lie: panels and buttons move them inside the node. */
  protected innerLayer: Container;

  readonly #nodes: Node[] = [];
  readonly #extents: Record<Axis, Extent> = { x: { anchor: 0, known: 0 }, y: { anchor: 0, known: 0 } };
  #record?: Record<string, unknown>;
  /** How many of the renderer's children are the node's own pictures; they lie below the child nodes. */
  #pictures = 0;
  #ruledChildren = false;
  #busy = false;
  /** Its 'resize' waits until it has a parent. */
  #late = false;
  /** How often 'resize' has come while its listeners were still laying out. */
  #resizes = 0;
  #chores?: Set<() => void>;
  #order = 0;
  #sorts = false;
  #sorted?: readonly Node[];
  #maskNode?: Node;
  /** The frame in which it came, and the one in which it went. */
  #came = 0;
  #went = -Infinity;
  #mouseEnabled?: boolean;

  /** `pixi` is what the renderer draws; only the engine's own parts touch it. */
  constructor(public pixi: Container = new Container()) {
    super();
    this.innerLayer = pixi;
    census.nodes++;
  }

  /** Sets several properties at once; the node is laid out and drawn once for all. */
  set(props: Props<this>): this;
  // Inside a class its own properties aren't known for sure.
  set(props: Props<Node>): this;
  set(props: object): this {
    this.#busy = true;
    Object.assign(this, props);
    this.#busy = false;
    this.contentChanged();
    return this;
  }

  // ---- place and size

  get x(): number {
    return this.pixi.x;
  }
  set x(value: number) {
    if (value === this.pixi.x) return;
    this.pixi.x = value;
    this.#tellParent(false);
  }

  get y(): number {
    return this.pixi.y;
  }
  set y(value: number) {
    if (value === this.pixi.y) return;
    this.pixi.y = value;
    this.#tellParent(false);
  }

  get width(): number {
    return this.#sizeOf('x');
  }
  set width(value: number | undefined) {
    this.#setExtent('x', 'size', value);
  }

  get height(): number {
    return this.#sizeOf('y');
  }
  set height(value: number | undefined) {
    this.#setExtent('y', 'size', value);
  }

  get scaleX(): number {
    return this.pixi.scale.x;
  }
  set scaleX(value: number) {
    this.#setScale('x', value);
  }

  get scaleY(): number {
    return this.pixi.scale.y;
  }
  set scaleY(value: number) {
    this.#setScale('y', value);
  }

  /** Both scales at once. */
  get scale(): number {
    return this.pixi.scale.x;
  }
  set scale(value: number) {
    this.#setScale('x', value);
    this.#setScale('y', value);
  }

  /** In degrees, clockwise, about the anchor. */
  get rotation(): number {
    return this.pixi.angle;
  }
  set rotation(value: number) {
    this.pixi.angle = value;
  }

  get anchorX(): number {
    return this.#extents.x.anchor;
  }
  set anchorX(value: number) {
    this.#setExtent('x', 'anchor', value);
  }

  get anchorY(): number {
    return this.#extents.y.anchor;
  }
  set anchorY(value: number) {
    this.#setExtent('y', 'anchor', value);
  }

  /** Distance from the parent's left edge; with `right` it stretches the box. Rules hold after every resize. */
  get left(): number | undefined {
    return this.#extents.x.start;
  }
  set left(value: number | undefined) {
    this.#setExtent('x', 'start', value);
  }

  get right(): number | undefined {
    return this.#extents.x.end;
  }
  set right(value: number | undefined) {
    this.#setExtent('x', 'end', value);
  }

  get top(): number | undefined {
    return this.#extents.y.start;
  }
  set top(value: number | undefined) {
    this.#setExtent('y', 'start', value);
  }

  get bottom(): number | undefined {
    return this.#extents.y.end;
  }
  set bottom(value: number | undefined) {
    this.#setExtent('y', 'end', value);
  }

  /** Distance of the middle from the parent's middle. */
  get centerX(): number | undefined {
    return this.#extents.x.centre;
  }
  set centerX(value: number | undefined) {
    this.#setExtent('x', 'centre', value);
  }

  get centerY(): number | undefined {
    return this.#extents.y.centre;
  }
  set centerY(value: number | undefined) {
    this.#setExtent('y', 'centre', value);
  }

  // ---- look

  get alpha(): number {
    return this.pixi.alpha;
  }
  set alpha(value: number) {
    this.pixi.alpha = value;
  }

  /** Its colours and its children's are multiplied by this one; white leaves them as they are. Costs nothing to draw. */
  get tint(): number {
    return this.pixi.tint;
  }
  set tint(value: number | string) {
    this.pixi.tint = value;
  }

  get visible(): boolean {
    return this.pixi.visible;
  }
  set visible(value: boolean) {
    if (value === this.pixi.visible) return;
    this.pixi.visible = value;
    if (this.parent) this.#comeOrGo(value);
    this.#tellParent(true);
  }

  /** Out of sight for a while, and otherwise as it is: it keeps its place, its size and what it is about to do. */
  get veiled(): boolean {
    return !this.pixi.renderable;
  }
  set veiled(value: boolean) {
    this.pixi.renderable = !value;
  }

  /** Children with a higher number are drawn above; equal ones in the order of the children. */
  get zOrder(): number {
    return this.#order;
  }
  set zOrder(value: number) {
    if (value === this.#order) return;
    this.#order = value;
    if (!this.parent) return;
    this.parent.#sorts = true;
    this.parent.#childrenChanged();
  }

  /** Shows only what lies inside the other node (a drawing, or a picture's opaque parts), placed in this node's box. */
  get mask(): Node | undefined {
    return this.#maskNode;
  }
  set mask(mask: Node | undefined) {
    if (mask === this.#maskNode) return;
    const old = this.#maskNode;
    this.pixi.mask = null;
    this.#maskNode = mask;
    if (old) {
      old.pixi.removeFromParent();
      old.destroy();
    }
    if (!mask) return;
    mask.remove();
    this.pixi.addChild(mask.pixi);
    this.pixi.setMask({ mask: mask.maskShape(), channel: 'alpha' });
  }

  /** The whole subtree as one bitmap, for rich pictures that seldom change; a change redraws it. */
  get cached(): boolean {
    return this.pixi.isCachedAsTexture;
  }
  set cached(value: boolean) {
    if (value === this.cached) return;
    this.pixi.cacheAsTexture(value && cacheOptions());
    if (value) cachedNodes.add(this);
    else cachedNodes.delete(this);
  }

  /** Redraws the bitmap of a cached node. */
  refresh(): void {
    this.pixi.updateCacheTexture();
  }

  get filters(): readonly Filter[] {
    return this.pixi.filters ?? [];
  }
  set filters(value: readonly Filter[]) {
    this.pixi.filters = [...value];
  }

  // ---- children

  /** The child nodes in the order in which they were added, whatever their `zOrder`. */
  get children(): readonly Node[] {
    return this.#nodes;
  }

  /** The direct child with this name. */
  child<T extends Node = Node>(name: string): T | undefined {
    return this.#nodes.find((node) => node.name === name) as T | undefined;
  }

  /** Puts the nodes on top; one that is a child already comes to the top. */
  add(...nodes: Node[]): this {
    for (const node of nodes) this.insert(node, Infinity);
    return this;
  }

  insert(node: Node, index: number): this {
    if (node === this || this.#isInside(node)) throw new Error('A node cannot lie inside itself.');
    node.remove();
    const place = Math.max(0, Math.min(index, this.#nodes.length));
    this.#nodes.splice(place, 0, node);
    this.innerLayer.addChildAt(node.pixi, Math.min(this.#pictures + place, this.innerLayer.children.length));
    node.parent = this;
    if (node.visible) node.#comeOrGo(true);
    if (node.#order) this.#sorts = true;
    this.#childrenChanged();
    if (node.#ruled) this.#ruledChildren = true;
    if (node.#ruled || node.#late) node.updateLayout();
    this.#childChanged(true);
    node.emit('added');
    return this;
  }

  /** Takes the node off its parent; it stays as it is and can be added again. */
  remove(): this {
    const parent = this.parent;
    if (!parent) return this;
    parent.#nodes.splice(parent.#nodes.indexOf(this), 1);
    this.pixi.removeFromParent();
    this.parent = undefined;
    if (this.visible) this.#comeOrGo(false);
    parent.#childrenChanged();
    parent.#childChanged(true);
    this.emit('removed');
    return this;
  }

  removeChildren(): this {
    for (const node of [...this.#nodes]) node.remove();
    return this;
  }

  /** Ends the node and its children for good, with all their timers, tweens and listeners. */
  destroy(): void {
    if (this.destroyed) return;
    this.remove();
    this.destroyed = true;
    this.destroyChildren();
    this.#letGo();
    this.mask = undefined;
    endPose(this);
    this.freeContent();
    cachedNodes.delete(this);
    this.pixi.destroy({ children: true });
    // A late callback may still set a property: it then has no effect, instead of failing.
    this.pixi = this.innerLayer = new Container();
    census.nodes--;
  }

  destroyChildren(): void {
    for (const node of [...this.#nodes].reverse()) node.destroy();
  }

  /** Makes the node as good as new, for the pool. */
  recycle(): void {
    this.remove();
    this.#letGo();
    this.#record = undefined;
    endPose(this);
    this.scale = this.alpha = 1;
    this.rotation = this.zOrder = 0;
    this.visible = true;
    this.mouseEnabled = undefined;
    this.mouseThrough = false;
  }

  /** Free for the user of the node. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- its user knows what lies in it
  get data(): any {
    return (this.#record ??= {});
  }
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  set data(value: any) {
    this.#record = value;
  }

  // ---- the stage

  get onStage(): boolean {
    return this.parent?.onStage ?? false;
  }

  /** Whether it wants touches by itself; a node that listens for them gets them too. */
  get touchable(): boolean {
    return this.mouseEnabled === true || touchEvents.some((event) => this.listens(event));
  }

  /** Touches reach the node itself here, before its listeners. */
  feel(event: keyof Events, touch: Touch): void {
    if (event === 'press' && !touch.answered && this.answersFingers) {
      touch.answered = true;
      swell(this);
    } else if (event === 'release' || event === 'out') settleDown(this);
  }

  /** Whether it grows under a finger: small things that can be tapped do. What is drawn or dragged on has its own way. */
  protected get answersFingers(): boolean {
    if (this.listens('move') || !(this.listens('click') || this.listens('press'))) return false;
    const { width, height } = this.stageBox;
    return Math.max(width, height) < LARGEST_PRESSED;
  }

  /** The mouse's wheel; true if it is used here. */
  useWheel(_distance: number): boolean {
    return false;
  }

  /** Whether it has a box that counts by itself: a picture's, or a size that was set. */
  get hasBox(): boolean {
    return this.hasPicture || (this.hasOwn('x') && this.hasOwn('y'));
  }

  /** Whether a place in the node's own pixels lies in its box. */
  contains({ x, y }: Point): boolean {
    const { width, height } = this;
    const reach = (this.hitScale - 1) / 2;
    return x >= -reach * width && x < (1 + reach) * width && y >= -reach * height && y < (1 + reach) * height;
  }

  /** Whether it swallows touches without telling anybody, as a disabled button does. */
  get swallowsTouches(): boolean {
    return false;
  }

  /** Whether children are cut off at its edges. */
  get clipsChildren(): boolean {
    return false;
  }

  /** False: takes no touches, and neither do its children. True: takes them even if nobody listens, as a shade does. */
  get mouseEnabled(): boolean | undefined {
    return this.#mouseEnabled;
  }
  set mouseEnabled(value: boolean | undefined) {
    this.#mouseEnabled = value;
    if (value === false) this.refusals++;
  }

  /** The frame in which it was added or shown; one that only changed its place was there before. */
  get came(): number {
    return this.#came;
  }

  /** Whether it leads on, as screens and their buttons do: having just come, it takes no tap. */
  get leadsOn(): boolean {
    return false;
  }

  /** Whether it is one of the stage's layers. */
  get isLayer(): boolean {
    return false;
  }

  /** A place in this node's box as a place on the stage. */
  toStage(x = 0, y = 0): Point {
    const point = { x, y };
    this.#outward(point);
    for (let node = this.parent; node; node = node.parent) node.#outward(point);
    return point;
  }

  /** The upright area of the stage that its box takes, however it is turned: to see what meets what. */
  get stageBox(): { x: number; y: number; width: number; height: number } {
    const { width, height } = this;
    const corners = [this.toStage(), this.toStage(width, 0), this.toStage(0, height), this.toStage(width, height)];
    const [x, y] = [Math.min(...corners.map((one) => one.x)), Math.min(...corners.map((one) => one.y))];
    const [farX, farY] = [Math.max(...corners.map((one) => one.x)), Math.max(...corners.map((one) => one.y))];
    return { x, y, width: farX - x, height: farY - y };
  }

  /** The area in this node's own pixels that is really drawn, whatever size was set; masks cut it off. */
  get drawnBox(): { x: number; y: number; width: number; height: number } {
    const { x, y, width, height } = this.pixi.getLocalBounds();
    return { x, y, width, height };
  }

  /** A place on the stage as a place in this node's box. */
  fromStage(x: number, y: number): Point {
    const point = this.parent?.fromStage(x, y) ?? { x, y };
    return this.fromParent(point);
  }

  /** Turns a place in the parent's box into one in this node's. */
  fromParent(point: Point): Point {
    if (this.parent && this.parent.innerLayer !== this.parent.pixi)
      transformOf(this.parent.innerLayer).applyInverse(point, point);
    return transformOf(this.pixi).applyInverse(point, point);
  }

  /** The children from the bottom to the top as they are drawn. */
  get drawn(): readonly Node[] {
    if (!this.#sorts) return this.#nodes;
    return (this.#sorted ??= [...this.#nodes].sort((a, b) => a.#order - b.#order));
  }

  /** Whether it shows something of its own, besides its children. */
  get hasPicture(): boolean {
    return this.#pictures > 0;
  }

  // ---- for the kinds of nodes

  /** Whether the size in this direction was set, and isn't the content's. */
  protected hasOwn(axis: Axis): boolean {
    return Boolean(this.#extents[axis].size);
  }

  /** Puts a picture of the node's own below its children. */
  protected addPart<T extends Container>(view: T, index = this.#pictures): T {
    this.innerLayer.addChildAt(view, index);
    this.#pictures++;
    return view;
  }

  protected removePart(view: Container): void {
    this.#pictures--;
    view.destroy({ children: true });
  }

  /** Calls the method once before the next draw. Clearing the node's timers doesn't touch it. */
  protected beforeDraw(chore: () => void): void {
    this.#chores ??= new Set();
    this.#chores.add(chore);
    waiting.add(this);
  }

  /** For the frame loop. */
  runChores(): void {
    const chores = this.#chores;
    this.#chores = undefined;
    if (!this.destroyed) for (const chore of chores ?? []) chore.call(this);
  }

  /** The size that the content has by itself. */
  protected naturalSize(axis: Axis): number {
    let far = 0;
    for (const node of this.#nodes) {
      const extent = node.#extents[axis];
      // What hangs on the far edge or the middle follows this size and can't make it.
      if (!node.pixi.visible || extent.end !== undefined || extent.centre !== undefined) continue;
      far = Math.max(far, node.pixi[axis] + node.#edge(axis) + Math.abs(node.pixi.scale[axis]) * node.#sizeOf(axis));
    }
    return far;
  }

  /** Whether those who lay out its content may already do so. */
  protected get hasRoom(): boolean {
    return true;
  }

  /** Draws the content for the new size. */
  protected drawContent(): void {}

  /** Gives back what isn't the renderer's, as textures of its own. */
  protected freeContent(): void {}

  /** What the renderer takes as the shape when this node is a mask. */
  protected maskShape(): Container {
    return this.pixi;
  }

  /** To be called when the content is another, and with it perhaps the size. */
  protected contentChanged(): void {
    this.updateLayout(true);
  }

  /** Holds to the rules and, if the size is another, lets the children hold to theirs. */
  protected updateLayout(redraw = false): void {
    if (this.destroyed || this.#busy) return;
    this.#stretch('x');
    this.#stretch('y');
    const { x, y } = this.#extents;
    const width = this.#sizeOf('x');
    const height = this.#sizeOf('y');
    const changed = width !== x.known || height !== y.known;
    x.known = width;
    y.known = height;
    this.pixi.pivot.set(x.anchor * width, y.anchor * height);
    this.#hold('x');
    this.#hold('y');
    if (changed || redraw) this.drawContent();
    if (changed && this.#ruledChildren) for (const node of this.#nodes) if (node.#ruled) node.updateLayout();
    if (changed || this.#late) this.#tellResize();
    if (changed) this.#tellParent(true);
  }

  // ---- inner workings

  #comeOrGo(comes: boolean): void {
    const now = thisFrame();
    if (!comes) this.#went = now;
    else if (now - this.#went > 1) this.#came = now;
  }

  /** What is laid out may change the size once more, but has to come to rest. */
  #tellResize(): void {
    this.#late = !this.hasRoom;
    if (this.#late) return;
    if (this.#resizes > MOST_RESIZES)
      throw new Error(`The layout of ${this.name || this.constructor.name} never comes to rest.`);
    const isFirst = !this.#resizes++;
    try {
      this.emit('resize');
    } finally {
      if (isFirst) this.#resizes = 0;
    }
  }

  #sizeOf(axis: Axis): number {
    const { size } = this.#extents[axis];
    return size || (size === 0 && this.hasPicture ? 0 : this.naturalSize(axis));
  }

  /** From the anchor's place to the box's near edge, in the parent's pixels. */
  #edge(axis: Axis): number {
    const scale = this.pixi.scale[axis];
    const length = scale * this.#sizeOf(axis);
    const { anchor } = this.#extents[axis];
    return Math.min(-anchor * length, (1 - anchor) * length);
  }

  /** Its place or size depends on the parent's size. Screens are as large as the stage. */
  get #ruled(): boolean {
    const { x, y } = this.#extents;
    return this.parent?.isLayer || (x.start ?? x.end ?? x.centre ?? y.start ?? y.end ?? y.centre) !== undefined;
  }

  #setExtent(axis: Axis, key: 'size' | 'anchor' | 'start' | 'end' | 'centre', value: number | undefined): void {
    const extent = this.#extents[axis];
    if (extent[key] === value) return;
    extent[key] = value as number;
    if (this.parent && key !== 'size' && key !== 'anchor') this.parent.#ruledChildren = true;
    this.updateLayout();
  }

  #setScale(axis: Axis, value: number): void {
    if (value === this.pixi.scale[axis]) return;
    this.pixi.scale[axis] = value;
    if (this.#ruled) this.updateLayout();
    this.#tellParent(false);
  }

  #stretch(axis: Axis): void {
    const extent = this.#extents[axis];
    if (!this.parent || extent.start === undefined || extent.end === undefined) return;
    const room = this.parent.#sizeOf(axis) - extent.start - extent.end;
    extent.size = Math.max(0, room) / (Math.abs(this.pixi.scale[axis]) || 1);
  }

  #hold(axis: Axis): void {
    const { start, end, centre } = this.#extents[axis];
    if (!this.parent || (start ?? end ?? centre) === undefined) return;
    const room = this.parent.#sizeOf(axis) - Math.abs(this.pixi.scale[axis]) * this.#sizeOf(axis);
    const near = centre !== undefined ? room / 2 + centre : (start ?? room - end!);
    this.pixi[axis] = near - this.#edge(axis);
  }

  /** A child has another place or size, so that a box without a size may have changed too. */
  #childChanged(atOnce: boolean): void {
    const { x, y } = this.#extents;
    if (x.size && y.size) return;
    if (!(x.anchor || y.anchor || this.#ruledChildren || this.#ruled || this.listens('resize'))) {
      this.#tellParent(atOnce);
    } else if (atOnce) this.updateLayout();
    // Moves come by the hundred in each frame.
    else this.beforeDraw(this.updateLayout);
  }

  #tellParent(atOnce: boolean): void {
    if (this.parent) this.parent.#childChanged(atOnce);
  }

  #childrenChanged(): void {
    if (!this.#sorts) return;
    this.#sorted = undefined;
    this.beforeDraw(this.#arrange);
  }

  #arrange(): void {
    this.drawn.forEach((node, i) => (node.pixi.zIndex = i + 1));
  }

  #outward(point: Point): void {
    transformOf(this.pixi).apply(point, point);
    if (this.parent && this.parent.innerLayer !== this.parent.pixi)
      transformOf(this.parent.innerLayer).apply(point, point);
  }

  #isInside(node: Node): boolean {
    return this.parent !== undefined && (this.parent === node || this.parent.#isInside(node));
  }

  #letGo(): void {
    timers.clear(this);
    stopTweens(this);
    this.offAll();
    for (const emitter of lasting) emitter.offAll(this);
  }
}
