/** What one request for questions may ask for, so that nobody's holds up the class. */
export const questionLimits = {
  questions: 1000,
  /** Digits of one question, and of all together. */
  digits: 5000,
  allDigits: 300_000,
};

/** What a record of a paper or a round may hold. It is measured once, before anything is marked or kept. */
export const recordLimits = {
  questions: questionLimits.questions,
  /** Characters of everything together: the longest paper that can be asked for, with its answers, has fewer. */
  text: 1_500_000,
  /** Characters of one question, and of one answer: a table with all its cells. */
  question: 20_000,
  answer: 50_000,
  /** Attempts at one question. */
  attempts: 200,
  /** Characters of what records are found by: game, mode, level, moment. */
  key: 100,
  /** A paper may be about many rhymes at once. */
  refId: 2000,
};

/** Characters of a message to the school, by its fields. */
export const messageLimits = { title: 100, content: 2000, mobile: 30, realname: 50 };

/** A column of a table of sums: its terms, and the characters of each. Longer ones no screen shows. */
export const columnLimits = { terms: 100, term: 100 };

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
