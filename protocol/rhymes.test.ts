/*
 * Compares `rhymeOf` with a separate model of the beads for all ten digits and eighteen steps.
 */
import { expect, test } from 'vitest';
import { rhymeOf } from './rhymes';

/** Returns the rhyme by moving the beads themselves: lower beads, the upper bead, then the next rod. */
function byHand(digit: number, step: number): string {
  const direct = (n: number) => {
    // Truncation and remainder keep the sign: -7 moves the upper bead by -1 and the lower beads by
    // -2.
    const up = (digit >= 5 ? 1 : 0) + Math.trunc(n / 5);
    const low = (digit % 5) + (n % 5);
    return up >= 0 && up <= 1 && low >= 0 && low <= 4;
  };
  const text = (n: number) => (n > 0 ? `+${n}` : `${n}`);
  const way = Math.sign(step);
  if (direct(step)) return way > 0 ? '+' : '-';
  if (Math.abs(step) < 5 && direct(5 * way) && digit + step >= 0 && digit + step <= 9)
    return `${text(step)}=${text(5 * way)}${text(step - 5 * way)}`;
  // 7 + 5 takes away 5 directly. 6 + 6 can't take away 4 with one lower bead set, so it falls
  // through.
  if (direct(step - 10 * way)) return `${text(step)}=${text(10 * way)}${text(step - 10 * way)}`;
  return `6-9:${text(step)}`;
}

test('the rhyme for each digit and step matches the movement of the beads', () => {
  const used = new Set<string>();
  for (let digit = 0; digit < 10; digit++) {
    for (const step of [1, 2, 3, 4, 5, 6, 7, 8, 9].flatMap((n) => [n, -n])) {
      const rhyme = rhymeOf(digit, step);
      expect(`${digit} ${step} ${rhyme}`).toBe(`${digit} ${step} ${byHand(digit, step)}`);
      used.add(rhyme);
    }
  }
  // 2 direct, 8 with five, 18 with ten, 8 with both.
  expect(used.size).toBe(36);
});
