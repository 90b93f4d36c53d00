import { createHash, createHmac, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from './refusal';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** Who wants to log in: `device` is empty where none was named. */
export interface Visitor {
  address: string;
  device: string;
  /** Somebody has logged in to this account from there before. */
  isKnown: boolean;
  /** Nobody waits for the answer any more. */
  isGone?(): boolean;
}

/** Hashes take long, and the threads that make them also serve files: no more than these at once, the others wait. */
const AT_ONCE = 2;
let running = 0;
/** What the last one took. */
let usual = 50;

interface Waiting {
  go(): void;
  /** A name that doesn't exist waits like any other, but its turn takes no time: nobody has to wait for it. */
  isInvented: boolean;
}
/** Known devices come first, but not alone: a new phone gets every fourth place, whoever logs in again and again. */
const first: Waiting[] = [];
const SHARED = 4;
let places = 0;
/** The others by address: they take turns, so that many requests of one hold up no other. */
const others = new Map<string, Waiting[]>();

function nextOther(): Waiting | undefined {
  for (const [address, own] of others) {
    let next = own.shift();
    for (; next?.isInvented; next = own.shift()) next.go();
    // To the end of the row.
    others.delete(address);
    if (own.length) others.set(address, own);
    if (next) return next;
  }
  return undefined;
}

/** Resolves when there is a place. */
const turn = (visitor?: Visitor, isInvented = false): Promise<void> =>
  new Promise((go) => {
    const own = visitor && !visitor.isKnown ? (others.get(visitor.address) ?? []) : first;
    own.push({ go, isInvented });
    if (own !== first) others.set(visitor!.address, own);
  });

async function hash(password: string, salt: Buffer, visitor?: Visitor): Promise<Buffer> {
  if (running < AT_ONCE) running++;
  else await turn(visitor);
  const began = performance.now();
  try {
    return await derive(password, salt, 32);
  } finally {
    usual = performance.now() - began;
    // The next one takes over the place.
    const next = ++places % SHARED ? (first.shift() ?? nextOther()) : (nextOther() ?? first.shift());
    if (next) next.go();
    else running--;
  }
}

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await hash(password, salt)).toString('hex')}`;
}

const sleep = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

export async function isPassword(password: string, stored: string, visitor?: Visitor): Promise<boolean> {
  const [salt = '', expected = ''] = stored.split(':');
  const found = await hash(password, Buffer.from(salt, 'hex'), visitor);
  return expected.length === 64 && timingSafeEqual(found, Buffer.from(expected, 'hex'));
}

/** For a name that doesn't exist: takes as long as a wrong password, but no work. */
export async function isNobody(visitor: Visitor): Promise<false> {
  if (running >= AT_ONCE) await turn(visitor, true);
  await sleep(usual);
  return false;
}

/** Wrong passwords are answered at such steps: what they have taken tells nobody which names there are. */
const STEP = 500;

/** After these wrong passwords in a row each next one is answered only after a pause, twice as long as the last. */
const FREE = 5;
/** A phone waits for ten of them. */
const LONGEST_PAUSE = 2000;
/** Wrong guesses that are remembered: the same one again costs nobody a turn. */
const MOST_KNOWN = 100;
/** That may wait in a line: of a known device, and of an address. */
const MOST_GUESSES = { own: 10, all: 1000 };
const MOST_LINES = 10_000;

interface Guess extends Pick<Visitor, 'isGone'> {
  began: number;
  isRight: () => Promise<boolean>;
  /** What is the same for the same password. */
  key: string;
  resolve(right: boolean): void;
  reject(error: Error): void;
}

interface Line {
  wrong: number;
  known: Set<string>;
  guesses: Guess[];
  isBusy: boolean;
}

/**
 * Slows down the guessing of an account's password. Each known device has a line of its own, and all others at one
 * address have one, whatever they call themselves: whoever guesses elsewhere keeps nobody out.
 */
export class Attempts {
  private readonly lines = new Map<string, Line>();

  constructor(private readonly pause = sleep) {}

  /**
   * `account`: the user's id, or the name where there is none. One password after the other: many at once gain nothing.
   * `key`: what is the same for the same password, as long as the account's own stays.
   */
  async check(account: string | number, visitor: Visitor, isRight: () => Promise<boolean>, key = ''): Promise<boolean> {
    const who = JSON.stringify([account, visitor.isKnown ? ['device', visitor.device] : visitor.address]);
    const line: Line = this.lines.get(who) ?? { wrong: 0, known: new Set(), guesses: [], isBusy: false };
    this.lines.delete(who);
    this.lines.set(who, line);
    const [oldest] = this.lines.keys();
    if (this.lines.size > MOST_LINES) this.lines.delete(oldest!);
    return new Promise((resolve, reject) => {
      const most = MOST_GUESSES[visitor.isKnown ? 'own' : 'all'];
      if (line.guesses.length === most && !this.sift(line)) void this.turnAway(line.guesses.shift()!);
      line.guesses.push({ began: performance.now(), isRight, key, resolve, reject, isGone: visitor.isGone });
      if (!line.isBusy) void this.work(line);
    });
  }

  /** Later than a wrong one: who is told at once comes back at once. */
  private async turnAway({ reject }: Guess): Promise<void> {
    await this.pause(LONGEST_PAUSE);
    reject(new Refusal('密码错误次数太多，请过一会儿再试'));
  }

  /** Drops those whose senders have hung up; true if there were any. */
  private sift(line: Line): boolean {
    const all = line.guesses;
    line.guesses = all.filter(({ isGone, resolve }) => !isGone?.() || resolve(false));
    return line.guesses.length < all.length;
  }

  /**
   * A pupil's new phone is in after a pause or two, though somebody guesses with many. If those wait for their answers,
   * which they hear only when the next guess has its turn, the pupil's is the newest. If they don't, it's the oldest.
   */
  private async work(line: Line): Promise<void> {
    line.isBusy = true;
    while (line.guesses.length) {
      const guess = this.sift(line) ? line.guesses.shift() : line.guesses.pop();
      if (guess) await this.next(line, guess);
    }
    line.isBusy = false;
  }

  private async next(line: Line, { began, isRight, key, resolve, reject }: Guess): Promise<void> {
    const untilStep = (pause: number) => pause + STEP - ((performance.now() + pause - began) % STEP);
    try {
      if (line.known.has(key)) return void this.pause(untilStep(0)).then(() => resolve(false));
      if (await isRight()) {
        line.wrong = 0;
        return resolve(true);
      }
      if (key && line.known.size < MOST_KNOWN) line.known.add(key);
      const more = ++line.wrong - FREE;
      await this.pause(untilStep(more < 0 ? 0 : Math.min(LONGEST_PAUSE, 1000 * 2 ** more)));
      resolve(false);
    } catch (error) {
      reject(error as Error);
    }
  }
}

const secret = randomBytes(32);
/** Tells the same guess at an account again; of no use outside this process. */
export const guessOf = (password: string, stored: string): string =>
  createHmac('sha256', secret).update(`${stored} ${password}`).digest('base64');

export const newToken = () => randomBytes(32).toString('base64url');
/** What the data file keeps of a token: of no use to somebody who reads it. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');
