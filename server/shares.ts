/** Each one's share of something that all need: a supply that fills up again by itself. */
export class Shares<Who extends string | number> {
  /** When each one's supply is full again, by a clock that nobody sets. Who isn't here has all of it. */
  private readonly full = new Map<Who, number>();

  /** Milliseconds in which an empty supply is full again. */
  readonly longest: number;

  constructor(
    most: number,
    private readonly perSecond: number,
  ) {
    this.longest = (1000 * most) / perSecond;
  }

  /** Milliseconds until there is something left; 0 when there is. */
  wait(who: Who): number {
    const missing = (this.full.get(who) ?? 0) - performance.now();
    return Math.max(0, Math.ceil(missing - this.longest));
  }

  /** Milliseconds until the supply is full again: the more was taken lately, the longer. */
  used = (who: Who): number => Math.max(0, (this.full.get(who) ?? 0) - performance.now());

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
 * A pupil's share of the server's time, in milliseconds: opening the app needs a fifth of it. Whoever has used it up waits
 * in one line with all others who have.
 */
const times = new Shares<number>(200, 50);

export const hasTime = (pupil: number): boolean => !times.wait(pupil);

/** Milliseconds of work after which everybody who has come meanwhile is heard. */
const PIECE = 4;
/** Those who have used up their share get half of the server's time, all together: after each work the others' follows. */
let restUntil = 0;
/** What was done at once since then. */
let spent = 0;

/** Does a pupil's work, and counts how long it holds up others. */
export function counted<Result>(pupil: number, work: () => Result): Result {
  const began = performance.now();
  try {
    return work();
  } finally {
    const took = performance.now() - began;
    times.take(pupil, took);
    if (!hasTime(pupil)) restUntil = Math.max(restUntil, performance.now()) + took;
    if (!spent) setImmediate(() => (spent = 0));
    spent += took;
  }
}

/** Does a part of something; true when it was the last one. */
type Job = () => boolean;

/** All work that waits, by pupil. Whoever has used least goes first, so that nobody's many requests hold up another's. */
const line = new Map<number, Job[]>();
/** Each pupil's places in it. */
const MOST_WAITING = 30;

/** Something that a pupil has sent hasn't had its turn yet. */
export const isWaiting = (pupil: number): boolean => line.has(pupil);

/** A phone's new line is taken up only once in a turn of the server: while some come, the turns are short. */
let cameAt = -Infinity;
const COMING = 5;
export const noteLine = (): void => void (cameAt = performance.now());
/** Who has used more than this part of the share then waits, but no longer than this. */
const [SMALL_PART, LONGEST_REST] = [0.25, 1000];

let isWoken = false;
let rest: NodeJS.Timeout | undefined;

function wake(): void {
  if (isWoken) return;
  isWoken = true;
  clearTimeout(rest);
  setImmediate(serve);
}

function serve(): void {
  isWoken = false;
  for (const end = performance.now() + PIECE; line.size && performance.now() < end;) {
    const pupil = [...line.keys()].reduce((a, b) => (times.used(b) < times.used(a) ? b : a));
    const began = performance.now();
    const areComing = began < cameAt + COMING && began < restUntil + LONGEST_REST;
    const isLate = !hasTime(pupil) || (areComing && times.used(pupil) > SMALL_PART * times.longest);
    if (isLate && (areComing || began < restUntil)) {
      rest = setTimeout(wake, Math.max(COMING, restUntil - began));
      return;
    }
    const own = line.get(pupil)!;
    if (counted(pupil, own[0]!)) own.shift();
    if (!own.length) line.delete(pupil);
  }
  if (line.size) wake();
}

/** `isPart`: of something that was let in; it is never turned away. */
function enter(pupil: number, job: Job, isPart = false): Promise<void> {
  const own = line.get(pupil) ?? [];
  if (!isPart && own.length >= MOST_WAITING && !hasTime(pupil)) throw new Later();
  return new Promise((resolve, reject) => {
    const step = () => {
      try {
        if (!job()) return false;
        resolve();
      } catch (error) {
        reject(error);
      }
      return true;
    };
    // What has begun is ended before the next one begins: half-made lists take memory.
    own.splice(isPart ? 1 : own.length, 0, step);
    line.set(pupil, own);
    wake();
  });
}

/** For work that may take long: it waits for its turn, however little its pupil has asked for. */
export async function inLine<Result>(pupil: number, work: () => Result): Promise<Awaited<Result>> {
  let result: Result;
  await enter(pupil, () => {
    result = work();
    return true;
  });
  return await result!;
}

/** The next part of something that was let in. */
export const inParts = (pupil: number, work: () => void): Promise<void> =>
  enter(
    pupil,
    () => {
      work();
      return true;
    },
    true,
  );

/** Does a pupil's work: at once, as long as there is time for it. */
export async function inTurn<Result>(pupil: number, work: () => Result): Promise<Awaited<Result>> {
  const isFree = spent < PIECE && !isWaiting(pupil) && hasTime(pupil);
  return await (isFree ? counted(pupil, work) : inLine(pupil, work));
}

/** Makes a long list piece by piece, the first one at once: most have no more. */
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
  if (!piece()) await enter(pupil, piece, true);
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
