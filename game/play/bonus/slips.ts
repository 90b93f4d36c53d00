import { random } from '../../../engine';
import { nearNumbers } from '../../../protocol/choices';

/**
 * Returns the answer together with wrong ones that misplaced beads would give, in random order. All have different
 * values, but the same sign and number of decimals.
 */
export function slips(answer: string, count = 4): string[] {
  const [, head = '', whole = '0', rest = '', tail = ''] = /^(.*?)(\d+)(?:\.(\d+))?(\D*)$/.exec(answer) ?? [];
  const value = BigInt(whole + rest);
  const write = (other: bigint) => {
    const text = String(other).padStart(rest.length + 1, '0');
    const at = text.length - rest.length;
    return head + text.slice(0, at) + (rest && `.${text.slice(at)}`) + tail;
  };
  // Leaves out decimals that end in 0, because nobody writes that last 0.
  const isFair = (other: bigint) => (head === '-' ? other > 0n : other >= 0n) && !(rest && other % 10n === 0n);
  return nearNumbers(value, count, random, isFair).map((other) => (other === value ? answer : write(other)));
}
