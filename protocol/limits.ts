/** What one request for questions may ask for, so that nobody's holds up the class. */
export const questionLimits = {
  questions: 1000,
  /** Digits of one question, and of all together. */
  digits: 5000,
  allDigits: 300_000,
};

interface Sum {
  /** Terms, and the digits of the longest. */
  ncount: number;
  maxBit: number;
  /** Places, 9 for any. */
  decimal: number;
}

/** Digits of one question. */
export const digitsOf = ({ ncount, maxBit, decimal }: Sum): number =>
  ncount * Math.max(1, maxBit + Math.max(0, decimal % 9));
