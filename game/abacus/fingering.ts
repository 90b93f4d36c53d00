import { beadRules, rhymeOf } from '../../protocol/rhymes';

/** The four ways of sharing the work between hands and fingers. */
export type Fingering = '1' | '2' | '3' | '4';
export type Hand = 'left' | 'right';
export type Finger = 'thumb' | 'index' | 'both';

/** What one hand does on one rod at one moment. */
export interface FingeringAction {
  /** Hand and fingers: "left-thumb". "0" moves nothing. */
  h: '0' | `${Hand}-${Finger}`;
  /** The moment: neighbours with the same one are played at once, by both hands. */
  o: number;
  /** Counted from the units' rod. */
  rod: number;
  /** The upper bead goes to the beam (1), back (-1), or stays. */
  upper: -1 | 0 | 1;
  /** So many lower beads go to the beam, or back when it is negative. */
  lower: number;
}

/** One digit set, added or taken away. */
export interface FingeringStep {
  a: FingeringAction[];
  /** Digits on the rods before the step, units first. */
  r: readonly number[];
  /** Index of the term. */
  t: number;
  /** Name of the bead rule in the words that children learn, where the step needs one. */
  rule?: string;
}

/** How a rod gets from one digit to another. */
const moved = (from: number, to: number): Pick<FingeringAction, 'upper' | 'lower'> => ({
  upper: (Math.floor(to / 5) - Math.floor(from / 5)) as -1 | 0 | 1,
  lower: (to % 5) - (from % 5),
});

interface Part {
  rod: number;
  upper: -1 | 0 | 1;
  lower: number;
  /** Carries and borrows belong to the left hand in every way. */
  carry: boolean;
}

/** Adds a digit on one rod, with all carries or borrows that follow from it. */
function partsOf(digits: number[], rod: number, step: number): Part[] {
  const from = digits[rod]!;
  const sum = from + step;
  const to = (sum + 10) % 10;
  digits[rod] = to;
  const own: Part = { rod, ...moved(from, to), carry: false };
  if (sum >= 0 && sum <= 9) return [own];
  if (rod + 1 >= digits.length) throw new RangeError('the abacus has too few rods');
  return [own, ...partsOf(digits, rod + 1, Math.sign(step)).map((part) => ({ ...part, carry: true }))];
}

/**
 * Way 4 raises lower beads with the thumb and lowers them with the index finger; in the others they are the thumb's
 * alone. Upper beads are always the index finger's.
 */
function fingerOf({ upper, lower }: Pick<Part, 'upper' | 'lower'>, way: Fingering): Finger {
  const lowerFinger = way === '4' && lower < 0 ? 'index' : 'thumb';
  if (!upper) return lowerFinger;
  return lower && lowerFinger === 'thumb' ? 'both' : 'index';
}

/** Whose hand sets the digits of the first term and adds those of the others. `place` counts from the highest digit. */
function handOf(way: Fingering, isFirst: boolean, place: number): Hand {
  if (way === '1') return place % 2 ? 'right' : 'left';
  if (way === '2') return 'right';
  if (way === '3') return isFirst ? 'right' : 'left';
  return isFirst && !place ? 'left' : 'right';
}

/**
 * Works a sum on the rods, digit by digit from the highest place, as a child is taught it: carries and borrows go
 * through the real bead moves. Terms are signed whole numbers in digits. Throws where the rods can't show the sum.
 */
export function planFingerings(terms: readonly string[], way: Fingering, rods: number): FingeringStep[] {
  const digits = Array<number>(rods).fill(0);
  const steps: FingeringStep[] = [];
  let total = 0n;
  terms.forEach((term, t) => {
    const [, sign, number] = /^([+-]?)0*(\d+)$/.exec(term) ?? [];
    if (!number) throw new RangeError(`not a whole number: ${term}`);
    total += BigInt(`${sign === '-' ? '-' : ''}${number}`);
    if (total < 0n || number.length > rods) throw new RangeError('the abacus has no beads for that');
    [...number].forEach((figure, place) => {
      const step = Number(figure) * (sign === '-' ? -1 : 1);
      if (!step) return;
      const rod = number.length - 1 - place;
      const before = [...digits];
      const rule = beadRules[rhymeOf(digits[rod]!, step)];
      const parts = partsOf(digits, rod, step);
      const isCarried = parts.length > 1;
      // The left hand carries while the right one is still at its own rod.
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
