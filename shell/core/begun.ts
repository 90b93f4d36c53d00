import type { Begun } from '../../protocol/messages';
import type { Paper } from './paper';

/** A paper in the middle, as the phone keeps it: an app may be closed at any moment. */
export interface BegunPaper extends Begun {
  /** The runner's address, which names the paper. */
  address: string;
  paper: Paper;
}

/** One for each pupil: whoever leaves a paper on purpose, or begins another one, gives it up. */
const keyOf = (userId: number) => `paper-begun:${userId}`;

export function keepBegun(userId: number, begun: BegunPaper) {
  try {
    localStorage.setItem(keyOf(userId), JSON.stringify(begun));
  } catch (error) {
    console.warn('[begun]', error);
  }
}

export function findBegun(userId: number, address: string): BegunPaper | undefined {
  try {
    const begun = JSON.parse(localStorage.getItem(keyOf(userId)) ?? 'null') as BegunPaper | null;
    return begun?.address === address ? begun : undefined;
  } catch {
    return undefined;
  }
}

export const forgetBegun = (userId: number) => localStorage.removeItem(keyOf(userId));
