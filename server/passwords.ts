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
/** The others by address, then by device: they take turns, so that many requests of one hold up no other. */
const others = new Map<string, Map<string, Waiting[]>>();

function queue({ address, device }: Visitor, waiting: Waiting): void {
  const devices = others.get(address) ?? new Map<string, Waiting[]>();
  const own = devices.get(device) ?? [];
  others.set(address, devices.set(device, own));
  own.push(waiting);
}

function nextOther(): Waiting | undefined {
  for (const [address, devices] of others) {
    for (const [device, own] of devices) {
      // Both go to the end of their rows.
      others.delete(address);
      devices.delete(device);
      const next = own.shift()!;
      if (own.length) devices.set(device, own);
      if (devices.size) others.set(address, devices);
      if (!next.isInvented) return next;
      next.go();
      break;
    }
  }
  return undefined;
}

/** Resolves when there is a place. */
const turn = (visitor?: Visitor, isInvented = false): Promise<void> =>
  new Promise((go) => {
    if (visitor && !visitor.isKnown) queue(visitor, { go, isInvented });
    else first.push({ go, isInvented });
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

/** Wrong logins are answered at such steps: what they have taken tells nobody which names there are. */
const STEP = 500;
export const untilStep = (began: number): Promise<void> => sleep(STEP - ((performance.now() - began) % STEP));

/** After these wrong passwords in a row the next one is looked at only after a pause, each twice as long. */
const FREE = 5;
/** A phone waits for ten of them. */
const LONGEST_PAUSE = 2000;
/** New phones at one address whose guesses are looked at between two pauses: inventing names keeps nobody out for long. */
const TOGETHER = 5;
/** Wrong guesses that are remembered: the same one again costs nobody a turn. */
const MOST_KNOWN = 1000;
/** That may wait: of one device, and of all in a line. */
const MOST_GUESSES = { own: 10, all: 100 };
const MOST_LINES = 10_000;

interface Line {
  wrong: number;
  /** When the next password is looked at. */
  until: number;
  /** Devices that had their turn since the last pause. */
  seen: Set<string>;
  known: Set<string>;
  /** By device. They take turns: somebody who guesses all the time holds up another phone for one guess. */
  guesses: Map<string, (() => Promise<void>)[]>;
  isBusy: boolean;
}

/**
 * Slows down the guessing of an account's password. Each known device has a line of its own, and all others at one
 * address have one: whoever guesses elsewhere keeps nobody out.
 */
export class Attempts {
  private readonly lines = new Map<string, Line>();

  constructor(private readonly pause = sleep) {}

  /**
   * `account`: the user's id, or the name where there is none. One password after the other: many at once gain nothing.
   * `guess`: what is the same for the same password, as long as the account's own stays.
   */
  async check(
    account: string | number,
    visitor: Visitor,
    isRight: () => Promise<boolean>,
    guess = '',
  ): Promise<boolean> {
    const who = JSON.stringify([account, visitor.isKnown ? ['device', visitor.device] : visitor.address]);
    const line: Line = this.lines.get(who) ?? {
      ...{ wrong: 0, until: 0, isBusy: false },
      ...{ guesses: new Map(), seen: new Set(), known: new Set() },
    };
    const own = line.guesses.get(visitor.device) ?? [];
    const all = [...line.guesses.values()].reduce((sum, { length }) => sum + length, 0);
    if (own.length >= MOST_GUESSES.own || all >= MOST_GUESSES.all)
      throw new Refusal('密码错误次数太多，请过一会儿再试');
    this.lines.delete(who);
    this.lines.set(who, line);
    const [oldest] = this.lines.keys();
    if (this.lines.size > MOST_LINES) this.lines.delete(oldest!);
    return new Promise((resolve, reject) => {
      line.guesses.set(visitor.device, own);
      own.push(() => this.next(line, visitor.device, isRight, guess).then(resolve, reject));
      if (!line.isBusy) void this.work(line);
    });
  }

  private async work(line: Line): Promise<void> {
    line.isBusy = true;
    for (const [device, own] of line.guesses) {
      const guess = own.shift()!;
      line.guesses.delete(device);
      if (own.length) line.guesses.set(device, own);
      await guess();
    }
    line.isBusy = false;
  }

  private async next(line: Line, device: string, isRight: () => Promise<boolean>, guess: string): Promise<boolean> {
    if (line.known.has(guess)) return false;
    if (line.seen.has(device) || line.seen.size >= TOGETHER) {
      const pause = line.until - performance.now();
      if (pause > 0) await this.pause(pause);
      line.seen.clear();
    }
    line.seen.add(device);
    const right = await isRight();
    if (!right && guess && line.known.size < MOST_KNOWN) line.known.add(guess);
    line.wrong = right ? 0 : line.wrong + 1;
    line.until = line.wrong < FREE ? 0 : performance.now() + Math.min(LONGEST_PAUSE, 1000 * 2 ** (line.wrong - FREE));
    return right;
  }
}

const secret = randomBytes(32);
/** Tells the same guess at an account again; of no use outside this process. */
export const guessOf = (password: string, stored: string): string =>
  createHmac('sha256', secret).update(`${stored} ${password}`).digest('base64');

export const newToken = () => randomBytes(32).toString('base64url');
/** What the data file keeps of a token: of no use to somebody who reads it. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');
