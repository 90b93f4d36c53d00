/*
 * Checks the planner by replaying its bead moves on simulated rods. The replay stops at the first
 * mismatch or impossible move and returns a message, which then fails the comparison with the
 * expected total. Fixed examples cover rule names, the order of a long carry, and rejected sums.
 */
import { expect, test } from 'vitest';
import { planFingerings, type Fingering, type FingeringStep } from './fingering';

const ways: Fingering[] = ['1', '2', '3', '4'];

/** Plays the steps on beads. Each move has to be possible with real beads. */
function play(steps: readonly FingeringStep[], rods: number): string {
  const upper = Array<number>(rods).fill(0);
  const lower = Array<number>(rods).fill(0);
  const digits = () => upper.map((one, rod) => 5 * one + lower[rod]!);
  for (const { a, r } of steps) {
    // `r` holds the digits before the step, so this also catches an earlier step whose moves gave
    // a wrong digit.
    if (digits().join() !== r.join()) return "the beads don't match the step";
    for (const move of a) {
      const up = (upper[move.rod]! += move.upper);
      const down = (lower[move.rod]! += move.lower);
      const isLegal = (move.upper || move.lower) && up >= 0 && up <= 1 && down >= 0 && down <= 4;
      if (!isLegal) return `impossible move ${JSON.stringify(move)}`;
    }
  }
  // Rods count from the units, so they are reversed for reading. `Number` drops the zeros of empty
  // rods.
  return String(Number(digits().reverse().join('')));
}

test('1,000 sums reach their answer by possible bead moves in every fingering', () => {
  let seed = 7;
  // The fixed seed repeats the same sums in each run. Products stay below 2^53, so they are exact.
  const chance = (below: number) => (seed = (seed * 48_271) % 2_147_483_647) % below;
  for (let i = 0; i < 1000; i++) {
    const terms: string[] = [];
    let total = 0;
    for (let n = 2 + chance(9); n > 0; n--) {
      // At most ten terms of up to seven digits total 99,999,990, which fits on nine rods.
      const number = chance(10 ** (1 + chance(7)));
      const isMinus = total >= number && chance(2) === 0;
      total += isMinus ? -number : number;
      terms.push(`${isMinus ? '-' : terms.length ? '+' : ''}${number}`);
    }
    for (const way of ways) expect(play(planFingerings(terms, way, 9), 9), terms.join('')).toBe(String(total));
  }
});

test('each step has the name of its bead rule, and a carry through nines moves from rod to rod', () => {
  const rules = (...terms: string[]) => planFingerings(terms, '2', 9).map(({ rule }) => rule);
  expect(rules('4', '+1', '-1', '+5', '+1', '+6')).toEqual([
    undefined,
    '加一满五',
    '破五减一',
    undefined,
    '减九进一',
    undefined,
  ]);
  expect(rules('6', '+6', '-6')).toEqual([undefined, '上六进一', '退一下六']);
  const [, , , last] = planFingerings(['999', '+1'], '2', 9);
  // Rod 1 is cleared by the left hand while the right clears the units, both at moment 0.
  expect(last!.a.map(({ h, o, rod }) => [h, o, rod])).toEqual([
    ['left-both', 0, 1],
    ['right-both', 0, 0],
    ['left-both', 1, 2],
    ['left-thumb', 2, 3],
  ]);
});

test('the four fingerings differ, and sums that the rods can’t show are rejected', () => {
  // No step here carries or borrows, because then the hands would be the same in all four ways.
  const plans = ways.map((way) => planFingerings(['23', '+41', '-12'], way, 9).map(({ a }) => a.map(({ h }) => h)));
  expect(new Set(plans.map((plan) => JSON.stringify(plan))).size).toBe(4);
  for (const terms of [['3', '-4'], ['999999999', '+1'], ['1.5'], ['12*3']])
    expect(() => planFingerings(terms, '1', 9)).toThrow(RangeError);
});
