import type { QuestionKindRow } from './kinds';
import type { Reply } from './records';

/** Stands as the answer to a question whose time has run out. */
export const TIME_IS_UP = '超时未作答'; // not translated: kept by the server

/** Without the zeros at its end. A pattern would start anew at each zero on the way: an hour for a long text. */
export function trimZeros(digits: string): string {
  let end = digits.length;
  while (digits[end - 1] === '0') end--;
  return digits.slice(0, end);
}

/**
 * A decimal text without needless zeros: -007.50 is -7.5. Works on the text, so no digit is lost in long numbers or
 * small decimals.
 */
export function normalizeAnswer(text: string): string {
  const [whole = '', decimals = ''] = text.replace('-', '').split('.');
  const digits = whole.replace(/^0+(?=\d)/, '') || '0';
  const rest = trimZeros(decimals);
  const number = rest ? `${digits}.${rest}` : digits;
  return text.startsWith('-') && number !== '0' ? `-${number}` : number;
}

export const isNumber = (text: string): boolean => /^-?(\d+(\.\d*)?|\.\d+)$/.test(text);

/** Beads show no sign. */
export const unsigned = (text: string): string => text.replace(/^[+-]/, '');

/** A list of choices, as `a`, `o` and `u` hold it: JSON whose text or entries may be URI-encoded. */
export function choicesOf(text: string | undefined): string[] {
  for (const read of [(coded: string) => coded, decodeURIComponent]) {
    try {
      const list: unknown = JSON.parse(read(text ?? ''));
      if (Array.isArray(list)) return list.map((entry) => decode(String(entry)));
    } catch {
      // Not this form.
    }
  }
  return [];
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

const inOrder = (list: string) => choicesOf(list).sort().join('|');

/** Every attempt at a question so far; one that time didn't reach has had none. */
export const attemptsOf = ({ h, u, r, m }: Reply): Reply[] => h ?? (m ? [{ u, r, m }] : []);

/** The same number, however it is written, or the same text. */
export const isSame = (a: string, u: string): boolean =>
  u === a || (isNumber(u) && isNumber(a) && normalizeAnswer(u) === normalizeAnswer(a));

/**
 * Whether `u` answers a question whose answer is `a`; `compared` is as its kind says. Numbers count by their exact value,
 * however many digits they have and however they are written, each of a list by its own; everything else counts as text.
 * No answer is never right.
 */
export function isRight(a: string, u: string, compared?: QuestionKindRow['answer']): boolean {
  if (!u) return false;
  // Any number of choices, in any order.
  if (compared === 'choices') return inOrder(a) !== '' && inOrder(a) === inOrder(u);
  const read = compared === 'board' ? unsigned : String;
  const [right, given] = [a, u].map((list) => list.split(',')) as [string[], string[]];
  return right.length === given.length && right.every((part, i) => isSame(read(part), read(given[i]!)));
}
