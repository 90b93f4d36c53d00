import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { Refusal } from './refusal';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** Hashes take long, and the threads that make them also serve files: no more than these at once, the others wait. */
const atOnce = 2;
const mostWaiting = 200;
let running = 0;
const waiting: (() => void)[] = [];

async function hash(password: string, salt: Buffer): Promise<Buffer> {
  if (waiting.length >= mostWaiting) throw new Refusal('现在登录的人太多，请稍后再试');
  if (running >= atOnce) await new Promise<void>((resolve) => waiting.push(resolve));
  else running++;
  try {
    return await derive(password, salt, 32);
  } finally {
    // The next one takes over the place.
    const next = waiting.shift();
    if (next) next();
    else running--;
  }
}

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await hash(password, salt)).toString('hex')}`;
}

/** Takes as long when nothing is stored: the time must not tell which accounts there are. */
export async function isPassword(password: string, stored = `${'0'.repeat(32)}:`): Promise<boolean> {
  const [salt = '', expected = ''] = stored.split(':');
  const found = await hash(password, Buffer.from(salt, 'hex'));
  return expected.length === 64 && timingSafeEqual(found, Buffer.from(expected, 'hex'));
}

/** After these wrong passwords in a row the account takes the next only after a pause, each twice as long. */
const free = 5;
const longestPause = 60_000;
const mostAccounts = 10_000;

/** Slows down password guessing. */
export class Attempts {
  private readonly wrong = new Map<string | number, { count: number; until: number }>();

  constructor(private readonly time: () => number = Date.now) {}

  /** `account`: the user's id, or the name where there is none. Refuses while it rests. Counts as wrong until it proves right, so that many at once gain nothing. */
  async check(account: string | number, isRight: () => Promise<boolean>): Promise<boolean> {
    const now = this.time();
    const { count, until } = this.wrong.get(account) ?? { count: 0, until: 0 };
    if (now < until) throw new Refusal('密码错误次数太多，请过一会儿再试');
    const pause = count + 1 < free ? 0 : Math.min(longestPause, 1000 * 2 ** (count + 1 - free));
    this.wrong.delete(account);
    this.wrong.set(account, { count: count + 1, until: now + pause });
    const [oldest] = this.wrong.keys();
    if (this.wrong.size > mostAccounts) this.wrong.delete(oldest!);
    const right = await isRight();
    if (right) this.wrong.delete(account);
    return right;
  }
}

export const newToken = () => randomBytes(32).toString('base64url');
/** What the data file keeps of a token: of no use to somebody who reads it. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');
