/** Each one's share of something that all need: a supply that fills up again by itself. */
export class Shares<Who extends string | number> {
  /** When each one's supply is full again, by a clock that nobody sets. Who isn't here has all of it. */
  private readonly full = new Map<Who, number>();

  constructor(
    private readonly most: number,
    private readonly perSecond: number,
  ) {}

  /** Milliseconds until there is something left; 0 when there is. */
  wait(who: Who): number {
    const missing = (this.full.get(who) ?? 0) - performance.now();
    return Math.max(0, Math.ceil(missing - (1000 * this.most) / this.perSecond));
  }

  /** The last taking may be more than what was left: the next ones wait for it. */
  take(who: Who, amount: number): void {
    const now = performance.now();
    const full = Math.max(now, this.full.get(who) ?? 0) + (1000 * amount) / this.perSecond;
    this.full.delete(who);
    this.full.set(who, full);
    for (const [one, until] of this.full) {
      if (until > now) break;
      this.full.delete(one);
    }
  }
}

/** The share is used up for now: the same request will succeed later. Phones keep their results until then. */
export class Later extends Error {}

/**
 * A pupil's share of the server's time, in milliseconds. Whoever needs more than a quarter of it for himself waits
 * between his requests, and the others' come in between.
 */
const times = new Shares<number>(200, 250);
/** His requests that may wait for that. */
const MOST_WAITING = 30;
const waiting = new Map<number, number>();

export const hasTime = (pupil: number): boolean => !times.wait(pupil);

/** Does a pupil's work, and counts how long it holds up others. */
export function counted<Result>(pupil: number, work: () => Result): Result {
  const began = performance.now();
  try {
    return work();
  } finally {
    times.take(pupil, performance.now() - began);
  }
}

/** Until a pupil has time left. `hasBegun`: what was let in is never turned away. */
async function ownTurn(pupil: number, hasBegun = false): Promise<void> {
  if (hasTime(pupil)) return;
  const others = waiting.get(pupil) ?? 0;
  if (others >= MOST_WAITING && !hasBegun) throw new Later();
  waiting.set(pupil, others + 1);
  for (let ms = times.wait(pupil); ms; ms = times.wait(pupil)) await new Promise((resolve) => setTimeout(resolve, ms));
  const left = waiting.get(pupil)! - 1;
  if (left) waiting.set(pupil, left);
  else waiting.delete(pupil);
}

/** Does a pupil's work when it is his turn. */
export async function inTurn<Result>(pupil: number, work: () => Result): Promise<Awaited<Result>> {
  await ownTurn(pupil);
  return await counted(pupil, work);
}

let last: Promise<unknown> = Promise.resolve();

/**
 * For work that may take long: however many ask for it, it is done one after the other, and what has come from others
 * meanwhile goes first.
 */
export async function inLine<Result>(pupil: number, work: () => Result, hasBegun = false): Promise<Awaited<Result>> {
  await ownTurn(pupil, hasBegun);
  const own = last.then(() => new Promise((resolve) => setImmediate(resolve))).then(() => counted(pupil, work));
  last = own.then(
    () => {},
    () => {},
  );
  return await own;
}

/** Milliseconds of a long list that are made at a time. */
const PIECE = 4;

/** By pupils: the long list that is being made, and those behind it. */
const lists = new Map<number, { last: Promise<unknown>; count: number }>();

/** Makes a list piece by piece, the first one at once: most have no more. */
export async function inPieces<Entry>(pupil: number, entries: Iterable<Entry>): Promise<Entry[]> {
  const made: Entry[] = [];
  const iterator = entries[Symbol.iterator]();
  const piece = (): boolean => {
    for (const end = performance.now() + PIECE; performance.now() < end;) {
      const { done, value } = iterator.next();
      if (done) return true;
      made.push(value);
    }
    return false;
  };
  if (piece()) return made;
  const rest = async () => {
    while (!(await inLine(pupil, piece, true)));
  };
  const own = lists.get(pupil) ?? { last: Promise.resolve(), count: 0 };
  if (own.count >= MOST_WAITING) throw new Later();
  own.count++;
  lists.set(pupil, own);
  const list = own.last.then(rest);
  own.last = list.catch(() => {});
  try {
    await list;
  } finally {
    if (!--own.count) lists.delete(pupil);
  }
  return made;
}

/**
 * A pupil's share of the disk, in bytes: ten thousand rounds at once, and thousands more every day. A child that plays
 * from morning to evening needs a tenth of it. All who haven't logged in have one together (0).
 */
const room = new Shares<number>(30e6, 15e6 / 86_400);

export const hasRoom = (pupil: number): boolean => !room.wait(pupil);

/** Whoever writes asks for room first, except for what is written anyway. */
export const chargeRoom = (pupil: number, length: number): void => room.take(pupil, length);
