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

/** Layout of a node in one direction: its size, its anchor, and its distances from the parent's edges or middle. */
interface Extent {
  size?: number;
  anchor: number;
  start?: number;
  end?: number;
  centre?: number;
  /** Size after the last layout. */
  known: number;
}

const cacheOptions = () => ({ resolution: screen.resolution, antialias: true });

/** Called by the stage when the screen's resolution has changed or the renderer has lost its bitmaps. */
export function refreshCached(): void {
  for (const { pixi } of cachedNodes) pixi.cacheAsTexture(cacheOptions());
}

/**
 * Largest node that grows when pressed, in stage pixels. Larger ones are boards and backgrounds, which a finger doesn't
 * cover.
 */
const LARGEST_PRESSED = 460;

/** Limit of nested size changes. A layout that exceeds it would never end. */
const MOST_RESIZES = 50;

const touchEvents = ['press', 'release', 'click', 'move', 'out'] as const;

const waiting = new Set<Node>();
const cachedNodes = new Set<Node>();

onDraw(() => {
  // Work that these calls request is done before the same draw. The limit stops calls that always request more.
  for (let round = 0; waiting.size && round < 8; round++) {
    const nodes = [...waiting];
    waiting.clear();
    for (const node of nodes) node.runChores();
  }
  for (const { pixi } of cachedNodes) if (hasChanged(pixi.renderGroup)) pixi.updateCacheTexture();
});

/** Number of existing nodes and of label bitmaps. Tests check that screens leave none behind. */
export const census = { nodes: 0, bitmaps: 0 };

/**
 * An object on the stage. Its box (`width`, `height`) doesn't depend on its scale. A node without a size is as large as
 * its children. `x` and `y` are the position of its anchor in the parent.
 */
export class Node<List extends object = object> extends Emitter<List> {
  name = '';
  parent?: Node;
  destroyed = false;

  /** Number of times that touches were disabled. A finger that pressed the node before that no longer clicks it. */
  refusals = 0;
  /** Lets touches pass through empty areas, so that only children and pictures react. */
  mouseThrough = false;
  /** Size of the touch area relative to the box, from its middle. */
  hitScale = 1;

  /** Contains the children and the node's own pictures. Panels and buttons move it inside the node. */
  protected innerLayer: Container;

  readonly #nodes: Node[] = [];
  readonly #extents: Record<Axis, Extent> = { x: { anchor: 0, known: 0 }, y: { anchor: 0, known: 0 } };
  #record?: Record<string, unknown>;
  /** Number of the node's own pictures among the renderer's children. They are below the child nodes. */
  #pictures = 0;
  #ruledChildren = false;
  #busy = false;
  /** Whether 'resize' must still be emitted, once the node has a parent. */
  #late = false;
  /** Number of 'resize' events emitted inside another one, while its listeners still did their layout. */
  #resizes = 0;
  #chores?: Set<() => void>;
  #order = 0;
  #sorts = false;
  #sorted?: readonly Node[];
  #maskNode?: Node;
  /** The frame in which the node began to belong to another question. */
  #renewed?: number;
  /** The frames in which the node last appeared and disappeared. */
  #came = 0;
  #went = -Infinity;
  #mouseEnabled?: boolean;

  /** `pixi` is the renderer's object. Only the engine may use it. */
  constructor(public pixi: Container = new Container()) {
    super();
    this.innerLayer = pixi;
    census.nodes++;
  }

  /** Sets several properties, with only one layout and one redraw. */
  set(props: Props<this>): this;
  // Inside a class, TypeScript doesn't know the properties of `this` completely.
  set(props: Props<Node>): this;
  set(props: object): this {
    this.#busy = true;
    Object.assign(this, props);
    this.#busy = false;
    this.contentChanged();
    return this;
  }

  // ---- position and size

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

  /** Scale in both directions. */
  get scale(): number {
    return this.pixi.scale.x;
  }
  set scale(value: number) {
    this.#setScale('x', value);
    this.#setScale('y', value);
  }

  /** Rotation around the anchor, in degrees clockwise. */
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

  /**
   * Distance from the parent's left edge. `left` and `right` together stretch the box. These distances are kept when
   * the parent's size changes.
   */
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

  /** Distance from the parent's middle. */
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

  // ---- appearance

  get alpha(): number {
    return this.pixi.alpha;
  }
  set alpha(value: number) {
    this.pixi.alpha = value;
  }

  /** Multiplies the colours of the node and its children. White changes nothing. It doesn't slow down drawing. */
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

  /** Hides the node for a while without any other effect: it keeps its place in the layout and its timers. */
  get veiled(): boolean {
    return !this.pixi.renderable;
  }
  set veiled(value: boolean) {
    this.pixi.renderable = !value;
  }

  /**
   * Children with a higher number are drawn above the others. Equal ones are drawn in the order in which they were
   * added.
   */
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

  /**
   * Shows only the parts inside another node, which is placed in this node's box. The mask is a drawing, or a picture's
   * opaque parts.
   */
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

  /**
   * Draws the node and its children as one bitmap. Useful for complex pictures that seldom change, because each change
   * redraws the bitmap.
   */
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

  /** The child nodes in the order in which they were added, regardless of `zOrder`. */
  get children(): readonly Node[] {
    return this.#nodes;
  }

  /** Returns the direct child with this name. */
  child<T extends Node = Node>(name: string): T | undefined {
    return this.#nodes.find((node) => node.name === name) as T | undefined;
  }

  /** Adds the nodes as the topmost children. Nodes that are already children move to the top. */
  add(...nodes: Node[]): this {
    for (const node of nodes) this.insert(node, Infinity);
    return this;
  }

  /** Whether the node is a descendant of another one. */
  isInside(node: Node): boolean {
    return this.parent !== undefined && (this.parent === node || this.parent.isInside(node));
  }

  insert(node: Node, index: number): this {
    if (node === this || this.isInside(node))
      throw new Error("A node can't be added to itself or its own descendants.");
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

  /** Removes the node from its parent. It isn't destroyed and can be added again. */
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

  /** Destroys the node and its children, with all their timers, tweens and listeners. */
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
    // A late callback may still set a property. With this empty container it has no effect, instead of failing.
    this.pixi = this.innerLayer = new Container();
    census.nodes--;
  }

  destroyChildren(): void {
    for (const node of [...this.#nodes].reverse()) node.destroy();
  }

  /** Resets the node, so that the pool can reuse it. */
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

  /** Any data that the page wants to keep with the node. */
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

  /** Whether the node itself takes touches. Listening for a touch event is enough. */
  get touchable(): boolean {
    return this.mouseEnabled === true || touchEvents.some((event) => this.listens(event));
  }

  /** Handles a touch before the node's listeners do. */
  feel(event: keyof Events, touch: Touch): void {
    if (event === 'press' && !touch.answered && this.answersFingers) {
      touch.answered = true;
      swell(this);
    } else if (event === 'release' || event === 'out') settleDown(this);
  }

  /**
   * Whether the node grows when pressed. Small things that can be tapped do, but nothing that can be dragged or drawn
   * on.
   */
  protected get answersFingers(): boolean {
    if (this.listens('move') || !(this.listens('click') || this.listens('press'))) return false;
    const { width, height } = this.stageBox;
    return Math.max(width, height) < LARGEST_PRESSED;
  }

  /** Handles the mouse wheel. Returns `true` if the node has used it. */
  useWheel(_distance: number): boolean {
    return false;
  }

  /** Whether the node's box counts for touches: it shows a picture, or its size was set. */
  get hasBox(): boolean {
    return this.hasPicture || (this.hasOwn('x') && this.hasOwn('y'));
  }

  /** Whether a point, in the node's own pixels, is inside its touch area. */
  contains({ x, y }: Point): boolean {
    const { width, height } = this;
    const reach = (this.hitScale - 1) / 2;
    return x >= -reach * width && x < (1 + reach) * width && y >= -reach * height && y < (1 + reach) * height;
  }

  /** Whether the node takes touches without passing them on, like a disabled button. */
  get swallowsTouches(): boolean {
    return false;
  }

  /** Whether children are cut off at its edges. */
  get clipsChildren(): boolean {
    return false;
  }

  /**
   * `false`: neither the node nor its children take touches. `true`: the node takes touches even without listeners, for
   * example a shade behind a dialog.
   */
  get mouseEnabled(): boolean | undefined {
    return this.#mouseEnabled;
  }
  set mouseEnabled(value: boolean | undefined) {
    this.#mouseEnabled = value;
    if (value === false) this.refuseTouches();
  }

  /** Fingers that are already on the node don't click it any more, for example because it now shows something else. */
  refuseTouches(): void {
    this.refusals++;
  }

  /**
   * Call this when answers to choose from belong to another question. Touches on the node that have already begun are
   * ignored, and so are those that begin before the pupil has had time to see the question.
   */
  renew(): void {
    this.refuseTouches();
    this.#renewed = thisFrame();
  }

  /** The frame of the last `renew`. */
  get renewed(): number | undefined {
    return this.#renewed;
  }

  /** The frame in which the node was added or shown. Moving it to another parent doesn't count. */
  get came(): number {
    return this.#came;
  }

  /** Whether a tap on the node answers a question. */
  get isAnswer(): boolean {
    return false;
  }

  /** Whether the node and everything in it ignore taps until the pupil has had time to see them. True for screens. */
  get leadsOn(): boolean {
    return false;
  }

  /** Whether it is one of the stage's layers. */
  get isLayer(): boolean {
    return false;
  }

  /** Converts a point in this node's box to stage coordinates. */
  toStage(x = 0, y = 0): Point {
    const point = { x, y };
    this.#outward(point);
    for (let node = this.parent; node; node = node.parent) node.#outward(point);
    return point;
  }

  /** The node's upright bounding box on the stage, also if the node is rotated. Used to find overlaps. */
  get stageBox(): { x: number; y: number; width: number; height: number } {
    const { width, height } = this;
    const corners = [this.toStage(), this.toStage(width, 0), this.toStage(0, height), this.toStage(width, height)];
    const [x, y] = [Math.min(...corners.map((one) => one.x)), Math.min(...corners.map((one) => one.y))];
    const [farX, farY] = [Math.max(...corners.map((one) => one.x)), Math.max(...corners.map((one) => one.y))];
    return { x, y, width: farX - x, height: farY - y };
  }

  /** The area that is really drawn, in the node's own pixels, whatever size was set. Masks cut it off. */
  get drawnBox(): { x: number; y: number; width: number; height: number } {
    const { x, y, width, height } = this.pixi.getLocalBounds();
    return { x, y, width, height };
  }

  /** Converts stage coordinates to a point in this node's box. */
  fromStage(x: number, y: number): Point {
    const point = this.parent?.fromStage(x, y) ?? { x, y };
    return this.fromParent(point);
  }

  /** Converts a point in the parent's box to this node's box. Changes `point`. */
  fromParent(point: Point): Point {
    if (this.parent && this.parent.innerLayer !== this.parent.pixi)
      transformOf(this.parent.innerLayer).applyInverse(point, point);
    return transformOf(this.pixi).applyInverse(point, point);
  }

  /** The children from bottom to top, as they are drawn. */
  get drawn(): readonly Node[] {
    if (!this.#sorts) return this.#nodes;
    return (this.#sorted ??= [...this.#nodes].sort((a, b) => a.#order - b.#order));
  }

  /** Whether the node shows something itself, besides its children. */
  get hasPicture(): boolean {
    return this.#pictures > 0;
  }

  // ---- for subclasses

  /** Whether the size in this direction was set, and doesn't come from the content. */
  protected hasOwn(axis: Axis): boolean {
    return Boolean(this.#extents[axis].size);
  }

  /** Adds one of the node's own pictures, below its children. */
  protected addPart<T extends Container>(view: T, index = this.#pictures): T {
    this.innerLayer.addChildAt(view, index);
    this.#pictures++;
    return view;
  }

  protected removePart(view: Container): void {
    this.#pictures--;
    view.destroy({ children: true });
  }

  /** Calls the method once before the next draw. Clearing the node's timers doesn't cancel it. */
  protected beforeDraw(chore: () => void): void {
    this.#chores ??= new Set();
    this.#chores.add(chore);
    waiting.add(this);
  }

  /** Called by the frame loop. */
  runChores(): void {
    const chores = this.#chores;
    this.#chores = undefined;
    if (!this.destroyed) for (const chore of chores ?? []) chore.call(this);
  }

  /** Returns the size of the content. */
  protected naturalSize(axis: Axis): number {
    let far = 0;
    for (const node of this.#nodes) {
      const extent = node.#extents[axis];
      // Nodes placed from the far edge or the centre depend on this size, so they don't count towards it.
      if (!node.pixi.visible || extent.end !== undefined || extent.centre !== undefined) continue;
      far = Math.max(far, node.pixi[axis] + node.#edge(axis) + Math.abs(node.pixi.scale[axis]) * node.#sizeOf(axis));
    }
    return far;
  }

  /** Whether the node has its final size, so that 'resize' can be emitted. */
  protected get hasRoom(): boolean {
    return true;
  }

  /** Draws the content after its size or anything else has changed. */
  protected drawContent(): void {}

  /** Frees everything that the renderer doesn't free, for example the node's own textures. */
  protected freeContent(): void {}

  /** Returns the shape that the renderer uses when this node is a mask. */
  protected maskShape(): Container {
    return this.pixi;
  }

  /** Must be called after the content has changed, because the size may have changed too. */
  protected contentChanged(): void {
    this.updateLayout(true);
  }

  /** Updates the node's size and position. If the size has changed, the children are updated too. */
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

  // ---- internal

  #comeOrGo(comes: boolean): void {
    const now = thisFrame();
    if (!comes) this.#went = now;
    else if (now - this.#went > 1) this.#came = now;
  }

  /** Listeners may change the size again, but not endlessly. */
  #tellResize(): void {
    this.#late = !this.hasRoom;
    if (this.#late) return;
    if (this.#resizes > MOST_RESIZES)
      throw new Error(`The layout of ${this.name || this.constructor.name} never settles: its size keeps changing.`);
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

  /** Returns the distance from the anchor to the box's left or top edge, in the parent's pixels. */
  #edge(axis: Axis): number {
    const scale = this.pixi.scale[axis];
    const length = scale * this.#sizeOf(axis);
    const { anchor } = this.#extents[axis];
    return Math.min(-anchor * length, (1 - anchor) * length);
  }

  /** Whether the node's position or size depends on the parent's size. Screens always fill the stage. */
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

  /**
   * Called when a child's position or size has changed. If this node has no fixed size, its own size may have changed
   * too.
   */
  #childChanged(atOnce: boolean): void {
    const { x, y } = this.#extents;
    if (x.size && y.size) return;
    if (!(x.anchor || y.anchor || this.#ruledChildren || this.#ruled || this.listens('resize'))) {
      this.#tellParent(atOnce);
    } else if (atOnce) this.updateLayout();
    // Waits until the next draw, because children can move hundreds of times in a frame.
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

  #letGo(): void {
    timers.clear(this);
    stopTweens(this);
    this.offAll();
    for (const emitter of lasting) emitter.offAll(this);
  }
}
