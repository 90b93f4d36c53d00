import { onDraw } from './clock';

interface Held {
  parent?: Held;
}

/** How many hold it. */
const held = new Map<object, number>();
let released: object[] = [];

/**
 * Lets a node stand still with all that is in it: its timers, tweens and animations wait, while the rest of the page goes
 * on. Returns what lets it go on from where it was; the node may be gone by then.
 */
export function hold(node: object): () => void {
  held.set(node, (held.get(node) ?? 0) + 1);
  let isOver = false;
  return () => {
    if (!isOver) released.push(node);
    isOver = true;
  };
}

// The time since the last frame still belongs to the wait.
onDraw(() => {
  for (const node of released) {
    const count = held.get(node)! - 1;
    if (count) held.set(node, count);
    else held.delete(node);
  }
  released = [];
});

/** For the engine's own parts: whether the owner of a timer or tween stands still. */
export function isHeld(owner: object): boolean {
  if (!held.size) return false;
  for (let one: Held | undefined = owner; one; one = one.parent) if (held.has(one)) return true;
  return false;
}

const awake = new Set<object>();

/**
 * These nodes and all that is in them go on while the page stands still, as the dialog does that stopped it. Returns what
 * ends this.
 */
export function keepAwake(...nodes: object[]): () => void {
  for (const node of nodes) awake.add(node);
  return () => nodes.forEach((node) => awake.delete(node));
}

export const isAnyAwake = (): boolean => awake.size > 0;

/** For the engine's own parts: whether the owner of a timer or tween goes on while the page stands still. */
export function isAwake(owner: object): boolean {
  if (!awake.size) return false;
  for (let one: Held | undefined = owner; one; one = one.parent) if (awake.has(one)) return true;
  return false;
}
