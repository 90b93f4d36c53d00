import { clock, guarded, onDraw, onStep } from './clock';
import { isAwake, isHeld } from './hold';

/** What is later than this (the page slept) isn't made up for: it goes on from now. */
const MAX_LAG = 250;

/** Frames that take longer than this are hitches. */
const HITCH = 40;

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- methods of any class, with any arguments
type Method = (...args: any[]) => void;

interface Timer {
  owner: object;
  method: Method;
  args: unknown[];
  /** 0 = once. */
  every: number;
  due: number;
  live: boolean;
}

/** One callback for each (owner, method), so that arming again replaces. */
class Table<T extends { live: boolean }> {
  private owners = new Map<object, Map<Method, T>>();
  size = 0;

  set(owner: object, method: Method, entry: T): void {
    this.delete(owner, method);
    let methods = this.owners.get(owner);
    if (!methods) this.owners.set(owner, (methods = new Map()));
    methods.set(method, entry);
    this.size++;
  }

  get(owner: object, method: Method): T | undefined {
    return this.owners.get(owner)?.get(method);
  }

  delete(owner: object, method?: Method): void {
    const methods = this.owners.get(owner);
    if (!methods) return;
    for (const [key, entry] of methods) {
      if (method && key !== method) continue;
      entry.live = false;
      methods.delete(key);
      this.size--;
    }
    if (!methods.size) this.owners.delete(owner);
  }

  clear(): void {
    for (const owner of [...this.owners.keys()]) this.delete(owner);
  }
}

interface Call {
  owner: object;
  method: Method;
  args: unknown[];
  live: boolean;
  /** Of what has to be seen for some time: how much of it is left, and the last frame without it. */
  seen?: { left: number; after: number; isNew: boolean };
}

const table = new Table<Timer>();
/** Sorted by due time; equal times keep the order of arming. */
let queue: Timer[] = [];

const frameTable = new Table<Call>();
let frames: Call[] = [];

const laterTable = new Table<Call>();
let laters: Call[] = [];

/** While a timer's method runs: when it was due. Chains of timers thus keep their pace at any frame rate. */
let dueNow: number | undefined;

/** When the present frame began, and how many have been drawn. */
let frameNow = 0;
let drawn = 0;

function enqueue(timer: Timer): void {
  let low = 0;
  let high = queue.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((queue[middle] as Timer).due <= timer.due) low = middle + 1;
    else high = middle;
  }
  queue.splice(low, 0, timer);
}

function arm(ms: number, every: number, owner: object, method: Method, args: unknown[]): void {
  const timer: Timer = { owner, method, args, every, due: (dueNow ?? clock.now()) + Math.max(1, ms), live: true };
  table.set(owner, method, timer);
  enqueue(timer);
}

/** Moves the timers of some owners by so much time. */
function shift(test: (owner: object) => boolean, ms: number): void {
  const moved = ms ? queue.filter(({ owner }) => test(owner)) : [];
  if (!moved.length) return;
  for (const timer of moved) timer.due += ms;
  queue.sort((a, b) => a.due - b.due);
}

/** What came with the last frame may have been drawn only at the end of a hitch. */
function look(call: Call, seen: NonNullable<Call['seen']>, passed: number): void {
  if (drawn === seen.after) return;
  const usual = Math.min(passed, HITCH);
  seen.left -= seen.isNew ? usual : passed;
  seen.isNew = false;
  // The frame that is nearest.
  if (seen.left > usual / 2) return;
  frameTable.delete(call.owner, call.method);
  dueNow = passed > HITCH ? frameNow : frameNow + seen.left;
  guarded(() => call.method.apply(call.owner, call.args));
  dueNow = undefined;
}

onStep((now, passed, ahead) => {
  frameNow = now;
  shift(isHeld, passed);
  shift(isAwake, -ahead);
  for (let timer = queue[0]; timer && timer.due <= now; timer = queue[0]) {
    queue.shift();
    if (!timer.live) continue;
    dueNow = now - timer.due > MAX_LAG ? now : timer.due;
    if (timer.every) {
      timer.due = dueNow + timer.every;
      enqueue(timer);
    } else {
      table.delete(timer.owner, timer.method);
    }
    const { owner, method, args } = timer;
    guarded(() => method.apply(owner, args));
    dueNow = undefined;
  }
  // Cleared timers far in the future would otherwise keep their owners alive.
  if (queue.length > 2 * table.size + 16) queue = queue.filter((timer) => timer.live);

  frames = frames.filter((call) => call.live);
  for (const call of frames) {
    const { live, owner, method, seen } = call;
    const time = ahead && isAwake(owner) ? passed + ahead : passed;
    if (!live || !time || isHeld(owner)) continue;
    if (seen) look(call, seen, time);
    else guarded(() => method.call(owner, time));
  }
});

onDraw(() => {
  drawn++;
  // What such a call asks for belongs to the same draw, unless it never comes to rest.
  for (let round = 0; laters.length && round < 8; round++) {
    const calls = laters;
    laters = [];
    for (const call of calls) {
      if (!call.live) continue;
      laterTable.delete(call.owner, call.method);
      guarded(() => call.method.apply(call.owner, call.args));
    }
  }
});

/** Each timer belongs to its owner and method: arming it again replaces the one that runs. */
export const timers = {
  /** Calls the method once, after `ms`. */
  once<O extends object, A extends unknown[]>(ms: number, owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    arm(ms, 0, owner, method, args);
  },

  /** Calls the method every `ms`, by time and not by frame: a period shorter than a frame has several turns in it. */
  loop<O extends object, A extends unknown[]>(ms: number, owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    arm(ms, Math.max(1, ms), owner, method, args);
  },

  /** Calls the method each frame with the milliseconds since the last one. */
  frame<O extends object>(owner: O, method: (this: O, passed: number) => void) {
    const call: Call = { owner, method, args: [], live: true };
    frameTable.set(owner, method, call);
    frames = [...frames, call];
  },

  /**
   * Calls the method once, when what was shown just now has been seen for `ms`: these begin with the frame that draws it,
   * and at least that one shows it. One after the other they keep their rhythm, as long as the page doesn't hitch.
   */
  seen<O extends object, A extends unknown[]>(ms: number, owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    const late = dueNow === undefined ? 0 : frameNow - dueNow;
    const seen = { left: ms - (late > HITCH ? 0 : late), after: drawn, isNew: true };
    const call: Call = { owner, method, args, live: true, seen };
    frameTable.set(owner, method, call);
    frames = [...frames, call];
  },

  /** Calls the method once before the next draw, even if requested several times; it doesn't replace other timers. */
  later<O extends object, A extends unknown[]>(owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    const waiting = laterTable.get(owner, method);
    if (waiting) {
      waiting.args = args;
      return;
    }
    const call: Call = { owner, method, args, live: true };
    laterTable.set(owner, method, call);
    laters.push(call);
  },

  /** Clears one of the owner's timers, or all of them. */
  clear(owner: object, method?: Method) {
    table.delete(owner, method);
    frameTable.delete(owner, method);
    laterTable.delete(owner, method);
  },

  /** How many are armed. */
  get count(): number {
    return table.size + frameTable.size + laterTable.size;
  },
};

/** Test builds: clears all of them. */
export function clearAllTimers(): void {
  for (const one of [table, frameTable, laterTable]) one.clear();
}
