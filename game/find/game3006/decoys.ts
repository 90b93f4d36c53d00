import { pick, random, randomInt, shuffle } from '../../../engine';
import { thousandSeparator } from '../../kit/format';

const DIGITS = '0123456789';

/** Returns the given number and three similar ones, in random order. Short numbers may occur twice. */
export function creatAns(text: string): string[] {
  const last = text.at(-1)!;
  const digits = [...DIGITS].filter((digit) => digit !== last);
  if (text.length === 1 || text.includes('.')) digits.shift();
  const others = shuffle(digits)
    .slice(0, 3)
    .map((digit) => text.slice(0, -1) + digit);
  // One or two of them differ in the first digit instead of the last.
  const count = randomInt(1, 2);
  const pivot = pick([text, ...others]);
  const first = shuffle([...DIGITS.slice(1)].filter((digit) => digit !== pivot[0]))
    .slice(0, count)
    .map((digit) => digit + pivot.slice(1));
  return shuffle([...first, ...others.slice(0, 3 - count), text]);
}

/** Splits off the end of a term without digits, such as "²=" in "12²=". Similar terms need the same end. */
function split(term: string): [text: string, end: string] {
  const length = term.match(/\D*$/)![0].length;
  return [term.slice(0, term.length - length), term.slice(term.length - length)];
}

/**
 * Returns `count` different numbers that look like the given one. If there aren't enough, shorter and longer ones are
 * added.
 */
export function decoysOf(term: string, count: number): string[] {
  const [text, end] = split(term);
  const decoys = new Set(creatAns(text).map((one) => one + end));
  while (decoys.size < count) decoys.add(thousandSeparator(creatAns(String(10 ** (decoys.size - 3)))[0]!) + end);
  return [...decoys].slice(0, count);
}

/** Returns a random number that replaces a similar one from time to time. */
export const anyNumber = (term: string): string =>
  thousandSeparator(Math.ceil(random() * 10_000) || 1) + split(term)[1];
