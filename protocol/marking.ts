import type { QuestionKindRow } from './kinds';
import type { Reply } from './records';

/** Stored as the answer when a question's time has run out. */
export const TIME_IS_UP = '超时未作答'; // not translated: kept by the server

/** Removes trailing zeros. Not with a regex, because that restarts at every zero and takes an hour on a long text. */
export function trimZeros(digits: string): string {
  let end = digits.length;
  while (digits[end - 1] === '0') end--;
  return digits.slice(0, end);
}

/** Normalises a decimal text: "-007.50" becomes "-7.5". It stays text, so that long numbers lose no digits. */
export function normalizeAnswer(text: string): string {
  const [whole = '', decimals = ''] = text.replace('-', '').split('.');
  const digits = whole.replace(/^0+(?=\d)/, '') || '0';
  const rest = trimZeros(decimals);
  const number = rest ? `${digits}.${rest}` : digits;
  return text.startsWith('-') && number !== '0' ? `-${number}` : number;
}

export const isNumber = (text: string): boolean => /^-?(\d+(\.\d*)?|\.\d+)$/.test(text);

/** Removes the sign, because beads don't show it. */
export const unsigned = (text: string): string => text.replace(/^[+-]/, '');

/**
 * Parses a list of choices from `a`, `o` or `u`. It is JSON text, and the whole text or its entries may be URI-encoded.
 */
export function choicesOf(text: string | undefined): string[] {
  for (const read of [(coded: string) => coded, decodeURIComponent]) {
    try {
      const list: unknown = JSON.parse(read(text ?? ''));
      if (Array.isArray(list)) return list.map((entry) => decode(String(entry)));
    } catch {
      // Not in this format, so the other one is tried.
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

/** Returns all attempts at a question. Not reaching it in time counts as one, so that a later attempt isn't the first. */
export const attemptsOf = ({ h, u, r, m }: Reply): Reply[] => h ?? [{ u, r, m }];

/** Whether two texts are equal or represent the same number. */
export const isSame = (a: string, u: string): boolean =>
  u === a || (isNumber(u) && isNumber(a) && normalizeAnswer(u) === normalizeAnswer(a));

/**
 * Whether `u` is the right answer to a question whose answer is `a`. `compared` comes from the question's kind. Numbers
 * are compared by their exact value, however long they are and however they are written. In a list, each number is
 * compared separately. Everything else is compared as text. An empty answer is never right.
 */
export function isRight(a: string, u: string, compared?: QuestionKindRow['answer']): boolean {
  if (!u) return false;
  // The choices may be in any order.
  if (compared === 'choices') return inOrder(a) !== '' && inOrder(a) === inOrder(u);
  const read = compared === 'board' ? unsigned : String;
  const [right, given] = [a, u].map((list) => list.split(',')) as [string[], string[]];
  return right.length === given.length && right.every((part, i) => isSame(read(part), read(given[i]!)));
}
