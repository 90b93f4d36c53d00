import { pick, random, randomInt, shuffle } from '../../../engine';
import { thousandSeparator } from '../../kit/format';

const DIGITS = '0123456789';

/** Four numbers in any order: the given one, and three that look like it. Short ones may come twice. */
export function creatAns(text: string): string[] {
  const last = text.at(-1)!;
  const digits = [...DIGITS].filter((digit) => digit !== last);
  if (text.length === 1 || text.includes('.')) digits.shift();
  const others = shuffle(digits)
    .slice(0, 3)
    .map((digit) => text.slice(0, -1) + digit);
  // One or two of them begin differently instead.
  const count = randomInt(1, 2);
  const pivot = pick([text, ...others]);
  const first = shuffle([...DIGITS.slice(1)].filter((digit) => digit !== pivot[0]))
    .slice(0, count)
    .map((digit) => digit + pivot.slice(1));
  return shuffle([...first, ...others.slice(0, 3 - count), text]);
}

/** So many different numbers that resemble the given one: first those of its kind, then shorter and longer ones. */
export function decoysOf(term: string, count: number): string[] {
  // "12²=" ends in no digit.
  const [text, end] = term.split(/(?=\D+$)/) as [string, string?];
  const decoys = new Set(creatAns(text).map((one) => one + (end ?? '')));
  while (decoys.size < count) decoys.add(thousandSeparator(creatAns(String(10 ** (decoys.size - 3)))[0]!));
  return [...decoys].slice(0, count);
}

/** What a decoy becomes from time to time. */
export const anyNumber = (): string => thousandSeparator(Math.ceil(random() * 10_000) || 1);
