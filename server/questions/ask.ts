import type { Sort } from '../../protocol/sorts';

/** What a question is to be made of, whether a settings page, a level or a paper's template says so. */
export interface Ask {
  /** Digits of a term, from and to. */
  minBit: number;
  maxBit: number;
  /** Number of terms. */
  ncount: number;
  /** Digits of each term, where they are given one by one; they hold over the three above. */
  terms?: readonly number[];
  /** Digits of the first term; 0: as the others. */
  placeFirst: number;
  /** The term with the most digits stands first. */
  biggestFirst?: boolean;
  /** Numbers of one repeated digit. */
  same?: boolean;
  decimal: number;
  op1: number;
  op2: number;
  /** `op1` and `op2` are factors in divisions too: the quotient's digits and the divisor's. */
  byFactors?: boolean;
  decimal1: number;
  decimal2: number;
  op1Same: boolean;
  op2Same: boolean;
  /** The one-digit factors or divisors to practise. */
  nums: readonly number[];
  /** 1: the factor of `nums` stands second, 2: first. */
  qorder: number;
  /** "-3" exact, "0" terminating, "-1" endless; none: exact for whole numbers, else rounded. */
  divisible?: string;
  /** Decimals that a rounded answer keeps. */
  ansDecimal: number;
  /** Digits of the number that is raised, or of the root. */
  place: number;
  /** Square roots by their first pair of digits: "ge25", "lt25" or both. */
  limit: readonly string[];
}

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

/** A question before it gets its number: its sort, its signed terms and the answer. */
export interface Made {
  t: Sort | 'number';
  terms: string[];
  a: string;
}
