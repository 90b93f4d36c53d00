/** Limits of one request for questions, so that a single pupil can't block the server for the class. */
export const questionLimits = {
  questions: 1000,
  /** Digits of one question: 500 terms with 15 digits and two decimal places, as the settings allow. */
  digits: 8500,
  /** Digits of all questions together. */
  allDigits: 300_000,
};

/** Limits of a paper's or round's record. They are checked once, before anything is marked or stored. */
export const recordLimits = {
  questions: questionLimits.questions,
  /** Characters of the whole record. The longest possible paper with its answers is shorter. */
  text: 1_500_000,
  /** Characters of one question, and of one answer. The longest answer is a table with all its cells. */
  question: 20_000,
  answer: 50_000,
  /** Number of attempts at one question. */
  attempts: 200,
  /** Characters of the fields that identify a record: game, mode, level and time. */
  key: 100,
  /** Characters of `refId`. It is long because a paper can practise many rhymes. */
  refId: 2000,
};

/** Longest text in each field of a message to the school, in characters. */
export const messageLimits = { title: 100, content: 2000, mobile: 30, realname: 50 };

/** Limits for a column in a table of sums: number of terms, and characters of each. No screen can show longer ones. */
export const columnLimits = { terms: 100, term: 100 };

/**
 * Returns the largest number of digits that the divisors of a table can have if its quotients aren't rounded. They are
 * whole, or have up to two decimal places.
 */
export const mostDivisorDigits = (dividendDigits: number, hasDecimals: boolean): number =>
  dividendDigits + (hasDecimals ? 2 : 0);

interface Sum {
  /** Number of terms, and digits of the longest term. */
  ncount: number;
  maxBit: number;
  /** Decimal places, or 9 for any number of them. */
  decimal: number;
}

/** Returns the largest number of digits in one question. */
export const digitsOf = ({ ncount, maxBit, decimal }: Sum): number =>
  ncount * Math.max(1, maxBit + Math.max(0, decimal % 9));
