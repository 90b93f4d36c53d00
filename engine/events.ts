import type { Touch } from './touch';

/**
 * What each event brings along. Names of one's own may be used too; what they bring is up to who emits them, unless the
 * class lists them: `extends Emitter<{ over: [isWon: boolean] }>`, and in the same way `Node`, `Box` and `View`.
 */
export interface Events {
  press: [touch: Touch];
  release: [touch: Touch];
  click: [touch: Touch];
  move: [touch: Touch];
  out: [touch: Touch];
  resize: [];
  added: [];
  removed: [];
  scroll: [];
  focus: [];
  blur: [];
  complete: [];
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each kind of node says what has changed
  change: [value: any];
  input: [text: string];
  enter: [text: string];
  visibility: [visible: boolean];
  /** The graphics card is gone, or back. */
  sight: [isThere: boolean];
  /** It doesn't come back. */
  blind: [];
  /** A hardware key, by the browser's name for it. */
  keydown: [key: string];
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- handlers of any class, with any arguments
export type Method = (...args: any[]) => unknown;

interface Listener {
  owner: object;
  method: Method;
  args: unknown[];
  once: boolean;
  live: boolean;
}

/** What an event of one's own brings. */
type Own<List, K extends keyof List> = Extract<List[K], unknown[]>;
/** Names that nobody has listed: none, where there is a list. */
type Free<List, K> = object extends List ? (K extends keyof Events ? never : K) : never;

/** Emitters that outlive the screens: a destroyed node's handlers are taken off them. */
export const lasting = new Set<Emitter>();

/**
 * Calls listeners in the order in which they were added. A listener is known by its owner and method: adding it again
 * replaces the earlier one in its place, so that a screen may bind its handlers each round.
 */
export class Emitter<List extends object = object> {
  private listeners?: Map<string, Listener[]>;

  /** Calls `method` of `owner` on each event, with `args` before what the event brings. */
  on<K extends keyof Events, O extends object, A extends unknown[]>(
    event: K,
    owner: O,
    method: (this: O, ...args: [...A, ...Events[K]]) => unknown,
    ...args: A
  ): this;
  on<K extends keyof List, O extends object, A extends unknown[]>(
    event: K,
    owner: O,
    method: (this: O, ...args: [...A, ...Own<List, K>]) => unknown,
    ...args: A
  ): this;
  on<K extends string>(event: Free<List, K>, owner: object, method: Method, ...args: unknown[]): this;
  on(event: string, owner: object, method: Method, ...args: unknown[]): this {
    return this.put(event, owner, method, args, false);
  }

  /** As `on`, for the next event only. */
  once<K extends keyof Events, O extends object, A extends unknown[]>(
    event: K,
    owner: O,
    method: (this: O, ...args: [...A, ...Events[K]]) => unknown,
    ...args: A
  ): this;
  once<K extends keyof List, O extends object, A extends unknown[]>(
    event: K,
    owner: O,
    method: (this: O, ...args: [...A, ...Own<List, K>]) => unknown,
    ...args: A
  ): this;
  once<K extends string>(event: Free<List, K>, owner: object, method: Method, ...args: unknown[]): this;
  once(event: string, owner: object, method: Method, ...args: unknown[]): this {
    return this.put(event, owner, method, args, true);
  }

  /** Removes one listener, all of an owner, or all of the event. */
  off(event: string, owner?: object, method?: Method): this {
    this.drop((listener) => (!owner || listener.owner === owner) && (!method || listener.method === method), event);
    return this;
  }

  /** Removes the listeners of all events, or those of one owner. */
  offAll(owner?: object): this {
    this.drop((listener) => !owner || listener.owner === owner);
    return this;
  }

  /** Whether anybody listened. */
  emit<K extends keyof Events>(event: K, ...payload: Events[K]): boolean;
  emit<K extends keyof List>(event: K, ...payload: Own<List, K>): boolean;
  emit<K extends string>(event: Free<List, K>, ...payload: unknown[]): boolean;
  emit(event: string, ...payload: unknown[]): boolean {
    const list = this.listeners?.get(event);
    if (!list) return false;
    for (const listener of list) {
      if (!listener.live) continue;
      if (listener.once) this.drop((one) => one === listener, event);
      listener.method.call(listener.owner, ...listener.args, ...payload);
    }
    return true;
  }

  listens(event: string): boolean {
    return this.listeners?.has(event) ?? false;
  }

  get listenerCount(): number {
    let count = 0;
    for (const list of this.listeners?.values() ?? []) count += list.length;
    return count;
  }

  private put(event: string, owner: object, method: Method, args: unknown[], once: boolean): this {
    this.listeners ??= new Map();
    const list = this.listeners.get(event) ?? [];
    const listener: Listener = { owner, method, args, once, live: true };
    const place = list.findIndex((one) => one.owner === owner && one.method === method);
    // Lists are never changed in place: an event that is under way goes through the one it began with.
    if (place < 0) this.listeners.set(event, [...list, listener]);
    else {
      list[place]!.live = false;
      this.listeners.set(
        event,
        list.map((one, i) => (i === place ? listener : one)),
      );
    }
    return this;
  }

  private drop(test: (listener: Listener) => boolean, event?: string): void {
    for (const [name, list] of this.listeners ?? []) {
      if (event !== undefined && name !== event) continue;
      const rest = list.filter((listener) => !test(listener) || (listener.live = false));
      if (rest.length) this.listeners!.set(name, rest);
      else this.listeners!.delete(name);
    }
  }
}
