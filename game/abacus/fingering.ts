import { beadRules, rhymeOf } from '../../protocol/rhymes';

/** The four ways to divide the work between hands and fingers. */
export type Fingering = '1' | '2' | '3' | '4';
export type Hand = 'left' | 'right';
export type Finger = 'thumb' | 'index' | 'both';

/** Movement of one hand on one rod at one moment. */
export interface FingeringAction {
  /** Hand and fingers, for example "left-thumb". "0" moves nothing. */
  h: '0' | `${Hand}-${Finger}`;
  /** Moment of the action. Neighbouring actions with the same moment are played together by both hands. */
  o: number;
  /** Index of the rod, counted from the units. */
  rod: number;
  /** The upper bead moves to the beam (1), moves back (-1) or stays (0). */
  upper: -1 | 0 | 1;
  /** Number of lower beads that move to the beam. Negative if they move back. */
  lower: number;
}

/** One step of a calculation, which sets, adds or takes away one digit. */
export interface FingeringStep {
  a: FingeringAction[];
  /** Digits on the rods before the step, units first. */
  r: readonly number[];
  /** Index of the term. */
  t: number;
  /** Name of the bead rule as children learn it, if the step needs one. */
  rule?: string;
}

/** Returns the bead moves that change a rod from one digit to another. */
const moved = (from: number, to: number): Pick<FingeringAction, 'upper' | 'lower'> => ({
  upper: (Math.floor(to / 5) - Math.floor(from / 5)) as -1 | 0 | 1,
  lower: (to % 5) - (from % 5),
});

interface Part {
  rod: number;
  upper: -1 | 0 | 1;
  lower: number;
  /** Whether this is a carry or a borrow. The left hand does these in all four ways. */
  carry: boolean;
}

/** Adds a digit on one rod. Returns the bead moves, including all carries or borrows. */
function partsOf(digits: number[], rod: number, step: number): Part[] {
  const from = digits[rod]!;
  const sum = from + step;
  const to = (sum + 10) % 10;
  digits[rod] = to;
  const own: Part = { rod, ...moved(from, to), carry: false };
  if (sum >= 0 && sum <= 9) return [own];
  if (rod + 1 >= digits.length) throw new RangeError('the abacus has too few rods for the carry');
  return [own, ...partsOf(digits, rod + 1, Math.sign(step)).map((part) => ({ ...part, carry: true }))];
}

/**
 * Returns the finger for a move. The index finger moves upper beads, the thumb lower ones. Only in way 4 does the index
 * finger also move lower beads away from the beam.
 */
function fingerOf({ upper, lower }: Pick<Part, 'upper' | 'lower'>, way: Fingering): Finger {
  const lowerFinger = way === '4' && lower < 0 ? 'index' : 'thumb';
  if (!upper) return lowerFinger;
  return lower && lowerFinger === 'thumb' ? 'both' : 'index';
}

/**
 * Returns the hand that sets the digits of the first term, and adds those of the others. `place` is counted from the
 * highest digit.
 */
function handOf(way: Fingering, isFirst: boolean, place: number): Hand {
  if (way === '1') return place % 2 ? 'right' : 'left';
  if (way === '2') return 'right';
  if (way === '3') return isFirst ? 'right' : 'left';
  return isFirst && !place ? 'left' : 'right';
}

/**
 * Works a sum on the rods as children learn it: digit by digit from the highest place, with real bead moves for carries
 * and borrows.
 *
 * Terms are signed whole numbers, as text. Throws an error if the rods can't show the sum.
 */
export function planFingerings(terms: readonly string[], way: Fingering, rods: number): FingeringStep[] {
  const digits = Array<number>(rods).fill(0);
  const steps: FingeringStep[] = [];
  let total = 0n;
  terms.forEach((term, t) => {
    const [, sign, number] = /^([+-]?)0*(\d+)$/.exec(term) ?? [];
    if (!number) throw new RangeError(`not a whole number: ${term}`);
    total += BigInt(`${sign === '-' ? '-' : ''}${number}`);
    if (total < 0n || number.length > rods) throw new RangeError('the abacus cannot show this number');
    [...number].forEach((figure, place) => {
      const step = Number(figure) * (sign === '-' ? -1 : 1);
      if (!step) return;
      const rod = number.length - 1 - place;
      const before = [...digits];
      const rule = beadRules[rhymeOf(digits[rod]!, step)];
      const parts = partsOf(digits, rod, step);
      const isCarried = parts.length > 1;
      // The left hand already carries while the right one is still at its own rod.
      if (isCarried) parts.unshift(...parts.splice(1, 1));
      const a = parts.map(({ carry, ...part }, i): FingeringAction => {
        const hand = isCarried ? (carry ? 'left' : 'right') : handOf(way, t === 0, place);
        return { ...part, h: `${hand}-${fingerOf(part, way)}`, o: isCarried ? Math.max(0, i - 1) : 0 };
      });
      steps.push({ a, r: before, t, rule });
    });
  });
  return steps;
}
