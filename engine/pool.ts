/** What can be kept for later use: `recycle` takes it off its parent and makes it as good as new. */
export interface Poolable {
  recycle(): void;
}

const shelves = new Map<string, Poolable[]>();

/** Keeps nodes that come and go many times a second, by a name for each kind. */
export const pool = {
  /** One that was given back, or a new one. */
  take<T extends Poolable>(name: string, create: () => T): T {
    return (shelves.get(name)?.pop() as T | undefined) ?? create();
  },

  /** Gives one back; its listeners, timers, tweens and data are gone then. */
  give(name: string, node: Poolable): void {
    let shelf = shelves.get(name);
    if (!shelf) shelves.set(name, (shelf = []));
    if (shelf.includes(node)) return;
    node.recycle();
    shelf.push(node);
  },

  /** Forgets what is kept under the name. */
  clear(name: string): void {
    shelves.delete(name);
  },
};
