import type { Touch } from './touch';

/**
 * Arguments of each event. Other event names may be used too, with any arguments. A class can also declare its own
 * events: `extends Emitter<{ over: [isWon: boolean] }>`. `Node`, `Box` and `View` take the same parameter.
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
  /** The graphics context was lost, or is back. */
  sight: [isThere: boolean];
  /** The graphics context was lost for good. */
  blind: [];
  /** A key of a computer's keyboard was pressed, outside text fields. */
  keydown: [event: KeyboardEvent];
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

/** Arguments of an event that the class declares. */
type Own<List, K extends keyof List> = Extract<List[K], unknown[]>;
/** Undeclared event names. Not allowed if the class declares its events. */
type Free<List, K> = object extends List ? (K extends keyof Events ? never : K) : never;

/** Emitters that exist longer than any screen. When a node is destroyed, its handlers are removed from them. */
export const lasting = new Set<Emitter>();

/**
 * Calls listeners in the order in which they were added. A listener is identified by its owner and method. Adding it
 * again replaces the earlier one in its place, so a screen may add its handlers in every round.
 */
export class Emitter<List extends object = object> {
  private listeners?: Map<string, Listener[]>;

  /** Calls `method` of `owner` on each event. It gets `args` first, then the event's arguments. */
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

  /** Like `on`, but only for the next event. */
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

  /** Removes one listener, all listeners of an owner, or all listeners of the event. */
  off(event: string, owner?: object, method?: Method): this {
    this.drop((listener) => (!owner || listener.owner === owner) && (!method || listener.method === method), event);
    return this;
  }

  /** Removes the listeners of all events, or only those of one owner. */
  offAll(owner?: object): this {
    this.drop((listener) => !owner || listener.owner === owner);
    return this;
  }

  /** Returns whether there was a listener. */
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
    // Always makes a new list, because an event may be looping over the old one.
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
