import { onDraw } from './clock';

interface Held {
  parent?: Held;
}

/** Number of holds on each node. */
const held = new Map<object, number>();
let released: object[] = [];

/**
 * Pauses a node and everything in it: its timers, tweens and animations wait while the rest of the page continues.
 * Returns a function that lets the node continue. It may be called even after the node was destroyed.
 */
export function hold(node: object): () => void {
  held.set(node, (held.get(node) ?? 0) + 1);
  let isOver = false;
  return () => {
    if (!isOver) released.push(node);
    isOver = true;
  };
}

// Releases nodes only before a draw, so that the time since the last frame still counts as paused.
onDraw(() => {
  for (const node of released) {
    const count = held.get(node)! - 1;
    if (count) held.set(node, count);
    else held.delete(node);
  }
  released = [];
});

/** Engine-internal: whether the owner of a timer or tween is paused by `hold`. */
export function isHeld(owner: object): boolean {
  if (!held.size) return false;
  for (let one: Held | undefined = owner; one; one = one.parent) if (held.has(one)) return true;
  return false;
}

const awake = new Set<object>();

/**
 * Keeps these nodes and everything in them running while the page is paused, for example the dialog that paused it.
 * Returns a function that ends this.
 */
export function keepAwake(...nodes: object[]): () => void {
  for (const node of nodes) awake.add(node);
  return () => nodes.forEach((node) => awake.delete(node));
}

export const isAnyAwake = (): boolean => awake.size > 0;

/** Engine-internal: whether the owner of a timer or tween keeps running while the page is paused. */
export function isAwake(owner: object): boolean {
  if (!awake.size) return false;
  for (let one: Held | undefined = owner; one; one = one.parent) if (awake.has(one)) return true;
  return false;
}
