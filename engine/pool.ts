/** An object that can be reused. `recycle` removes it from its parent and resets it. */
export interface Poolable {
  recycle(): void;
}

const shelves = new Map<string, Poolable[]>();

/** Keeps nodes that appear and disappear many times per second, by a name for each kind. */
export const pool = {
  /** Returns a used node, or a new one if there is none. */
  take<T extends Poolable>(name: string, create: () => T): T {
    return (shelves.get(name)?.pop() as T | undefined) ?? create();
  },

  /** Puts a node back. It loses its listeners, timers, tweens and data. */
  give(name: string, node: Poolable): void {
    let shelf = shelves.get(name);
    if (!shelf) shelves.set(name, (shelf = []));
    if (shelf.includes(node)) return;
    node.recycle();
    shelf.push(node);
  },

  /** Drops all nodes with this name. */
  clear(name: string): void {
    shelves.delete(name);
  },
};
