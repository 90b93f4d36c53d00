import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await derive(password, salt, 32)).toString('hex')}`;
}

export async function isPassword(password: string, stored: string): Promise<boolean> {
  const [salt = '', hash = ''] = stored.split(':');
  const expected = Buffer.from(hash, 'hex');
  return expected.length === 32 && timingSafeEqual(await derive(password, Buffer.from(salt, 'hex'), 32), expected);
}

export const newToken = () => randomBytes(32).toString('base64url');
/** What the data file keeps of a token: of no use to somebody who reads it. */
export const hashToken = (token: string) => createHash('sha256').update(token).digest('base64url');
