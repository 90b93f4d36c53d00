import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from './refusal';
import { Later, Turns } from './turns';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** Somebody who wants to log in. `device` is "" if the request doesn't name one. */
export interface Visitor {
  address: string;
  device: string;
  /** True if somebody has logged in to this account from this device before. */
  isKnown: boolean;
  /** Returns whether the connection was closed, so that nobody waits for the answer. */
  isGone?: () => boolean;
}

/**
 * Returns the key by which attempts are counted. A known device has its own. All other devices at one address share
 * one, because they could invent names.
 */
const whoIs = ({ address, device, isKnown }: Visitor) => JSON.stringify(isKnown ? ['device', device] : address);

/** Makes two hashes at a time at most, because they take long and block threads that also serve files. */
const hashes = new Turns<string>(Infinity, 2);
/** Milliseconds that the last hash took. */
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

/** Answers a login with a name that doesn't exist. It takes as long as a wrong password, but without the work. */
export async function isNobody(visitor: Visitor): Promise<false> {
  await hashes.take(whoIs(visitor), () => {}, { isGone: visitor.isGone });
  await sleep(usual);
  return false;
}

/**
 * Milliseconds. A wrong password is answered only after a multiple of this time, so that the delay doesn't reveal which
 * names exist.
 */
const STEP = 500;

/**
 * After this many wrong passwords in a row, each answer comes after a pause, and each pause is twice as long as the
 * last.
 */
const FREE = 5;
/** Longest pause in milliseconds. A phone waits long enough for ten of them. */
const LONGEST_PAUSE = 2000;
/** Most passwords from one device that may wait to be checked. Nobody can type more. */
const MOST_WAITING = 10;
const MOST_GUESSERS = 10_000;

interface Guesser {
  /** Number of wrong passwords in a row. */
  wrong: number;
  /** Checks one password of a device after the other, so that sending many at once doesn't help. */
  devices: Turns<string>;
}

/** Adds an entry as the newest one, and forgets the oldest if there are too many. */
function renew<Value>(entries: Map<string, Value>, key: string, value: Value): void {
  entries.delete(key);
  entries.set(key, value);
  const [oldest] = entries.keys();
  if (entries.size > MOST_GUESSERS) entries.delete(oldest!);
}

/**
 * Creates the order in which devices have their passwords checked. Every other turn goes to a device with the fewest
 * wrong ones. Everything else is random, because anybody can invent devices, and requests that came earlier shouldn't
 * keep anybody out.
 */
function lottery(wrongOf: (device: string) => number) {
  let isByWrong = false;
  return (devices: string[]): string[] => {
    isByWrong = !isByWrong;
    const places = new Map(devices.map((device) => [device, Math.random() + (isByWrong ? wrongOf(device) : 0)]));
    return devices.sort((one, other) => places.get(one)! - places.get(other)!);
  };
}

/** Slows down attempts to guess an account's password. Guesses from elsewhere don't lock out the pupil. */
export class Attempts {
  private readonly guessers = new Map<string, Guesser>();
  /** Number of wrong passwords from each device. A new phone goes before the devices of those who guess. */
  private readonly wrong = new Map<string, number>();

  constructor(private readonly pause = sleep) {}

  /** `account`: the user's id, or the name if there is no such user. */
  async check(account: string | number, visitor: Visitor, isRight: () => Promise<boolean>): Promise<boolean> {
    const who = `${account} ${whoIs(visitor)}`;
    const wrongOf = (device: string) => this.wrong.get(`${who} ${device}`) ?? 0;
    const guesser = this.guessers.get(who) ?? {
      wrong: 0,
      devices: new Turns<string>(MOST_WAITING, 1, undefined, lottery(wrongOf)),
    };
    renew(this.guessers, who, guesser);
    const began = performance.now();
    const guess = async () => {
      if (await isRight()) {
        guesser.wrong = 0;
        return true;
      }
      renew(this.wrong, `${who} ${visitor.device}`, wrongOf(visitor.device) + 1);
      const more = ++guesser.wrong - FREE;
      const pause = more < 0 ? 0 : Math.min(LONGEST_PAUSE, 1000 * 2 ** more);
      await this.pause(pause + STEP - ((performance.now() + pause - began) % STEP));
      return false;
    };
    try {
      return await guesser.devices.take(visitor.device, guess, { isGone: visitor.isGone });
    } catch (error) {
      if (!(error instanceof Later)) throw error;
      // Waits before refusing, because an immediate answer would bring an immediate next attempt.
      await this.pause(LONGEST_PAUSE);
      throw new Refusal('密码错误次数太多，请过一会儿再试');
    }
  }
}

export const newToken = () => randomBytes(32).toString('base64url');
/** Returns what the data file stores of a token. Somebody who reads the file can't log in with it. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');
