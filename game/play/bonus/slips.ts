import { random } from '../../../engine';
import { nearNumbers } from '../../../protocol/choices';

/**
 * The answer among others that slips of the beads would give: all different by value, with as many decimals and the same
 * sign, in any order.
 */
export function slips(answer: string, count = 4): string[] {
  const [, head = '', whole = '0', rest = '', tail = ''] = /^(.*?)(\d+)(?:\.(\d+))?(\D*)$/.exec(answer) ?? [];
  const value = BigInt(whole + rest);
  const write = (other: bigint) => {
    const text = String(other).padStart(rest.length + 1, '0');
    const at = text.length - rest.length;
    return head + text.slice(0, at) + (rest && `.${text.slice(at)}`) + tail;
  };
  // Nobody writes a last decimal of 0.
  const isFair = (other: bigint) => (head === '-' ? other > 0n : other >= 0n) && !(rest && other % 10n === 0n);
  return nearNumbers(value, count, random, isFair).map((other) => (other === value ? answer : write(other)));
}
