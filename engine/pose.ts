import { Matrix, type Container } from 'pixi.js';
import { tokens } from '../art/tokens';
import { isCalm } from './calm';
import type { Node } from './node';
import { call, to } from './steps';
import { animate, stopTweens, tween } from './tween';

const { press, settle, pressGrowth } = tokens.motion;

interface Tracked {
  /** The transform without the pose, for touches and layout. */
  unposed?: Matrix;
  /** The renderer's own notes on when it has to work out a transform anew. */
  _didLocalTransformChangeId: number;
  _didContainerChangeTick: number;
  _onUpdate(): void;
}

/**
 * How a node is drawn for a moment: larger or smaller about its middle, or lifted. Its own place and scale don't change,
 * so neither its layout nor its other movements notice.
 */
class Pose {
  #size = 1;
  #lift = 0;
  readonly #tracked: Tracked;

  constructor(node: Node) {
    const view: Container = node.pixi;
    const tracked = (this.#tracked = view as unknown as Tracked);
    tracked.unposed = new Matrix();
    tracked._onUpdate();
    const update = view.updateLocalTransform;
    view.updateLocalTransform = () => {
      if (tracked._didLocalTransformChangeId === tracked._didContainerChangeTick) return;
      update.call(view);
      tracked.unposed!.copyFrom(view.localTransform);
      const size = this.#size;
      const { localTransform: place } = view;
      const [x, y] = [node.width / 2, node.height / 2];
      place.tx += (1 - size) * (place.a * x + place.c * y);
      place.ty += (1 - size) * (place.b * x + place.d * y) - this.#lift;
      for (const key of ['a', 'b', 'c', 'd'] as const) place[key] *= size;
    };
  }

  get size(): number {
    return this.#size;
  }
  set size(value: number) {
    this.#size = value;
    this.#tracked._onUpdate();
  }

  /** Pixels of the parent. */
  get lift(): number {
    return this.#lift;
  }
  set lift(value: number) {
    this.#lift = value;
    this.#tracked._onUpdate();
  }
}

/** The transform that a node's own place and scale make. */
export function transformOf(view: Container): Matrix {
  view.updateLocalTransform();
  return (view as unknown as Tracked).unposed ?? view.localTransform;
}

const poses = new WeakMap<Node, Pose>();

function poseOf(node: Node): Pose {
  const pose = poses.get(node) ?? new Pose(node);
  poses.set(node, pose);
  return pose;
}

/** Grows under the finger, which would hide whatever shrinks. */
export function swell(node: Node): void {
  if (!isCalm()) tween(poseOf(node), { size: pressGrowth }, press, 'cubicOut');
}

/** The finger has let go. */
export function settleDown(node: Node): void {
  const pose = poses.get(node);
  if (pose && pose.size !== 1) tween(pose, { size: 1 }, settle, 'backOut');
}

/** Gives way a little, once, as a thing does that stops suddenly. */
export function land(node: Node): void {
  if (isCalm()) return;
  const pose = poseOf(node);
  animate(pose, to(pose, { size: 0.92 }, 90, 'cubicOut'), to(pose, { size: 1 }, 140, 'backOut'));
}

/** Lifts a node and lets it down again; `far` is in pixels of its parent. */
export function arc(node: Node, far: number, ms: number, done: () => void = () => {}): void {
  const pose = poseOf(node);
  animate(pose, to(pose, { lift: far }, ms / 2, 'quadOut'), to(pose, { lift: 0 }, ms / 2, 'quadIn'), call(done));
}

/** For a node that ends or is used again. */
export function endPose(node: Node): void {
  const pose = poses.get(node);
  if (!pose) return;
  stopTweens(pose);
  pose.size = 1;
  pose.lift = 0;
}
