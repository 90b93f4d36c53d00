import { Matrix, type Container } from 'pixi.js';
import { tokens } from '../art/tokens';
import { isCalm } from './calm';
import type { Node } from './node';
import { call, to } from './steps';
import { animate, isMoving, stopTweens, tween } from './tween';

const { press, settle, pressGrowth } = tokens.motion;

interface Tracked {
  /** The transform without the pose. Touches and layout use this one. */
  unposed?: Matrix;
  /** The renderer's own counters, which tell when a transform has to be recalculated. */
  _didLocalTransformChangeId: number;
  _didContainerChangeTick: number;
  _onUpdate(): void;
}

/**
 * Draws a node larger, smaller or higher for a moment. Its own position and scale don't change, so its layout and its
 * other movements aren't affected.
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

  /** Height above the node's own position, in the parent's pixels. */
  get lift(): number {
    return this.#lift;
  }
  set lift(value: number) {
    this.#lift = value;
    this.#tracked._onUpdate();
  }
}

/** Returns the transform from the node's own position and scale, without its pose. */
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

/** Enlarges a pressed node. Shrinking it would hide it under the finger. */
export function swell(node: Node): void {
  if (!isCalm()) tween(poseOf(node), { size: pressGrowth }, press, 'cubicOut');
}

/** Returns a node to its normal size after the release. */
export function settleDown(node: Node): void {
  const pose = poses.get(node);
  // After a very short tap, the node may only be about to grow.
  if (pose && (pose.size !== 1 || isMoving(pose))) tween(pose, { size: 1 }, settle, 'backOut');
}

/** Squeezes a node briefly, like a thing that stops suddenly. */
export function land(node: Node): void {
  if (isCalm()) return;
  const pose = poseOf(node);
  animate(pose, to(pose, { size: 0.92 }, 90, 'cubicOut'), to(pose, { size: 1 }, 140, 'backOut'));
}

/** Lifts a node and lowers it again. `far` is in the parent's pixels. */
export function arc(node: Node, far: number, ms: number, done: () => void = () => {}): void {
  const pose = poseOf(node);
  animate(pose, to(pose, { lift: far }, ms / 2, 'quadOut'), to(pose, { lift: 0 }, ms / 2, 'quadIn'), call(done));
}

/** Called when a node is destroyed or reused. */
export function endPose(node: Node): void {
  const pose = poses.get(node);
  if (!pose) return;
  stopTweens(pose);
  pose.size = 1;
  pose.lift = 0;
}
