import { shuffle } from '../../../engine';

/** A bead or two that went wrong at one place. */
const BEADS = [1, 2, 5] as const;

/**
 * The answer among others that a slip of the beads would give: all different by value, with as many decimals and the same
 * sign, in any order.
 */
export function slips(answer: string, count = 4): string[] {
  const [, head = '', whole = '0', rest = '', tail = ''] = /^(.*?)(\d+)(?:\.(\d+))?(\D*)$/.exec(answer) ?? [];
  const digits = whole + rest;
  const value = BigInt(digits);
  const write = (other: bigint) => {
    const text = String(other).padStart(rest.length + 1, '0');
    const at = text.length - rest.length;
    return head + text.slice(0, at) + (rest && `.${text.slice(at)}`) + tail;
  };
  // Nobody writes a last decimal of 0.
  const isFair = (other: bigint) =>
    other !== value && (head === '-' ? other > 0n : other >= 0n) && !(rest && other % 10n === 0n);

  const near = [...digits].flatMap((_, place) =>
    BEADS.flatMap((beads) => [
      value + BigInt(beads) * 10n ** BigInt(place),
      value - BigInt(beads) * 10n ** BigInt(place),
    ]),
  );
  if (digits.length === 1) near.push(value + 10n);
  else near.push(BigInt(digits.slice(0, -2) + digits.at(-1)! + digits.at(-2)!));
  const chosen = new Set(shuffle([...new Set(near)].filter(isFair)).slice(0, count - 1));
  for (let far = 1n; chosen.size < count - 1; far++) {
    for (const other of [value + far, value - far]) if (isFair(other) && chosen.size < count - 1) chosen.add(other);
  }
  return shuffle([answer, ...[...chosen].map(write)]);
}
