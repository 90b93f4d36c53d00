import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from './refusal';
import { Later, Turns } from './turns';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** Who wants to log in: `device` is empty where none was named. */
export interface Visitor {
  address: string;
  device: string;
  /** Somebody has logged in to this account from there before. */
  isKnown: boolean;
  /** Nobody waits for the answer any more. */
  isGone?: () => boolean;
}

/** A known device counts alone, all others at one address together, whatever they call themselves. */
const whoIs = ({ address, device, isKnown }: Visitor) => JSON.stringify(isKnown ? ['device', device] : address);

/** Hashes take long, and the threads that make them also serve files: no more than two at once. */
const hashes = new Turns<string>(Infinity, 2);
/** What the last one took. */
let usual = 50;

const hash = (password: string, salt: Buffer, visitor?: Visitor): Promise<Buffer> =>
  hashes.take(
    visitor ? whoIs(visitor) : '',
    async () => {
      const began = performance.now();
      const made = await derive(password, salt, 32);
      usual = performance.now() - began;
      return made;
    },
    { isGone: visitor?.isGone },
  );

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
  await hashes.take(whoIs(visitor), () => {}, { isGone: visitor.isGone });
  await sleep(usual);
  return false;
}

/** Wrong passwords are answered at such steps: what they have taken tells nobody which names there are. */
const STEP = 500;

/** After these wrong passwords in a row each next one is answered only after a pause, twice as long as the last. */
const FREE = 5;
/** A phone waits for ten of them. */
const LONGEST_PAUSE = 2000;
/** Passwords that one device may have waiting: more than any finger can type. */
const MOST_WAITING = 10;
const MOST_GUESSERS = 10_000;

interface Guesser {
  /** Wrong passwords in a row. */
  wrong: number;
  /** One password after the other: many at once gain nothing. */
  devices: Turns<string>;
}

/** Slows down the guessing of an account's password. Whoever guesses elsewhere keeps nobody out. */
export class Attempts {
  private readonly guessers = new Map<string, Guesser>();

  constructor(private readonly pause = sleep) {}

  /** `account`: the user's id, or the name where there is none. */
  async check(account: string | number, visitor: Visitor, isRight: () => Promise<boolean>): Promise<boolean> {
    const who = `${account} ${whoIs(visitor)}`;
    const guesser = this.guessers.get(who) ?? { wrong: 0, devices: new Turns<string>(MOST_WAITING) };
    this.guessers.delete(who);
    this.guessers.set(who, guesser);
    const [oldest] = this.guessers.keys();
    if (this.guessers.size > MOST_GUESSERS) this.guessers.delete(oldest!);
    const began = performance.now();
    const guess = async () => {
      if (await isRight()) {
        guesser.wrong = 0;
        return true;
      }
      const more = ++guesser.wrong - FREE;
      const pause = more < 0 ? 0 : Math.min(LONGEST_PAUSE, 1000 * 2 ** more);
      await this.pause(pause + STEP - ((performance.now() + pause - began) % STEP));
      return false;
    };
    try {
      return await guesser.devices.take(visitor.device, guess, { isGone: visitor.isGone });
    } catch (error) {
      if (!(error instanceof Later)) throw error;
      // Who is told at once comes back at once.
      await this.pause(LONGEST_PAUSE);
      throw new Refusal('密码错误次数太多，请过一会儿再试');
    }
  }
}

export const newToken = () => randomBytes(32).toString('base64url');
/** What the data file keeps of a token: of no use to somebody who reads it. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');
