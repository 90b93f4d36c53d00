import type { Sort } from '../../protocol/sorts';

/** Describes the question to make, whether the request comes from a settings page, a level or a paper's template. */
export interface Ask {
  /** Smallest and largest number of digits in a term. */
  minBit: number;
  maxBit: number;
  /** Number of terms. */
  ncount: number;
  /**
   * Digits of each term, if they are given one by one. They override the three values above. 2.1 means two digits before
   * the point and one after it.
   */
  terms?: readonly number[];
  /** The same for the factors of a chain such as 3 × 12 × 4. */
  factors?: readonly number[];
  /** Digits of the first term, or 0 if it is like the others. */
  placeFirst: number;
  /** True if the term with the most digits comes first. */
  biggestFirst?: boolean;
  /** True for numbers of one repeated digit, such as 77. */
  same?: boolean;
  decimal: number;
  op1: number;
  op2: number;
  /** True if `op1` and `op2` are factors in divisions, too: the quotient and the divisor. */
  byFactors?: boolean;
  decimal1: number;
  decimal2: number;
  op1Same: boolean;
  op2Same: boolean;
  /** One-digit factors or divisors to practise. */
  nums: readonly number[];
  /** Position of the factor from `nums`: 1 for the second place, 2 for the first. */
  qorder: number;
  /**
   * "-3" for exact quotients, "0" for terminating ones, "-1" for endless ones. Without it, whole numbers give exact
   * quotients, and decimals rounded ones.
   */
  divisible?: string;
  /** Number of decimals in a rounded answer. */
  ansDecimal: number;
  /** Digits of the number that is raised to a power, or of the root. */
  place: number;
  /** First pair of digits in square roots: "ge25" (25 or more), "lt25" (less) or both. */
  limit: readonly string[];
}

/** Returns the digits after the point of a term of `terms`: 0 or 1. */
export const decimalsOf = (digits: number): number => (Number.isInteger(digits) ? 0 : 1);

export const plainAsk: Ask = {
  minBit: 1,
  maxBit: 1,
  ncount: 2,
  placeFirst: 0,
  decimal: 0,
  op1: 2,
  op2: 1,
  decimal1: 0,
  decimal2: 0,
  op1Same: false,
  op2Same: false,
  nums: [],
  qorder: 1,
  ansDecimal: 1,
  place: 2,
  limit: [],
};

/** A question that has no number yet: its sort, its signed terms and the answer. */
export interface Made {
  t: Sort | 'number';
  terms: string[];
  a: string;
}
