import { clock, guarded, onDraw, onStep } from './clock';
import { isAwake, isHeld } from './hold';

/**
 * Longest delay in milliseconds that is caught up. After a longer one, for example when the page was asleep, a timer
 * continues from now.
 */
const MAX_LAG = 250;

/** Frames that take longer than this many milliseconds count as hitches. */
const HITCH = 40;

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- methods of any class, with any arguments
type Method = (...args: any[]) => void;

interface Timer {
  owner: object;
  method: Method;
  args: unknown[];
  /** Period in milliseconds, or 0 for a single call. */
  every: number;
  due: number;
  live: boolean;
}

/** Holds one callback for each owner and method. A new one replaces the old one. */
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
  /** Only for `timers.seen`: the milliseconds left, and the last frame drawn before they count. */
  seen?: { left: number; after: number; isNew: boolean };
}

const table = new Table<Timer>();
/** Sorted by due time. Timers with equal times keep the order in which they were set. */
let queue: Timer[] = [];

const frameTable = new Table<Call>();
let frames: Call[] = [];

const laterTable = new Table<Call>();
let laters: Call[] = [];

/** When the running timer was due. New timers count from then, so chains keep their pace at any frame rate. */
let dueNow: number | undefined;

/** Start time of the current frame, and the number of frames drawn. */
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

/** Moves the timers of some owners by this many milliseconds. */
function shift(test: (owner: object) => boolean, ms: number): void {
  const moved = ms ? queue.filter(({ owner }) => test(owner)) : [];
  if (!moved.length) return;
  for (const timer of moved) timer.due += ms;
  queue.sort((a, b) => a.due - b.due);
}

/**
 * Counts down a `timers.seen` call. The first frame counts at most as a normal one, because it may have been drawn only
 * at the end of a hitch.
 */
function look(call: Call, seen: NonNullable<Call['seen']>, passed: number): void {
  if (drawn === seen.after) return;
  const usual = Math.min(passed, HITCH);
  seen.left -= seen.isNew ? usual : passed;
  seen.isNew = false;
  // Calls the method in the frame nearest to the due time.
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
  // Removes cleared timers, which could otherwise keep their owners in memory for a long time.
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
  // Calls that these methods request belong to the same draw. The limit stops methods that always request more.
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

/** A timer is identified by its owner and method. Setting it again replaces the running one. */
export const timers = {
  /** Calls the method once, after `ms` milliseconds. */
  once<O extends object, A extends unknown[]>(ms: number, owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    arm(ms, 0, owner, method, args);
  },

  /**
   * Calls the method every `ms` milliseconds. If the period is shorter than a frame, it is called several times per
   * frame.
   */
  loop<O extends object, A extends unknown[]>(ms: number, owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    arm(ms, Math.max(1, ms), owner, method, args);
  },

  /** Calls the method in each frame, with the milliseconds since the last one. */
  frame<O extends object>(owner: O, method: (this: O, passed: number) => void) {
    const call: Call = { owner, method, args: [], live: true };
    frameTable.set(owner, method, call);
    frames = [...frames, call];
  },

  /**
   * Calls the method once the current content has been visible for `ms` milliseconds. The time begins with the frame
   * that draws it, and at least that frame shows it. Several calls in a row keep their rhythm, unless the page hitches.
   */
  seen<O extends object, A extends unknown[]>(ms: number, owner: O, method: (this: O, ...args: A) => void, ...args: A) {
    const late = dueNow === undefined ? 0 : frameNow - dueNow;
    const seen = { left: ms - (late > HITCH ? 0 : late), after: drawn, isNew: true };
    const call: Call = { owner, method, args, live: true, seen };
    frameTable.set(owner, method, call);
    frames = [...frames, call];
  },

  /** Calls the method once before the next draw, even if requested several times. It doesn't replace other timers. */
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

  /** Number of active timers. */
  get count(): number {
    return table.size + frameTable.size + laterTable.size;
  },
};

/** Test builds: clears all timers. */
export function clearAllTimers(): void {
  for (const one of [table, frameTable, laterTable]) one.clear();
}
