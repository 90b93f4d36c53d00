export interface Level {
  calls: number;
  answers: number;
  /** Questions that the level may ask. `ends`: the first and the last animal. `place`: any position. */
  asks: readonly ('who' | 'ends' | 'place' | 'silent' | 'twice')[];
  /** Uses only animals with well-known calls. */
  isEasy?: boolean;
}

export const QUESTIONS = 6;
export const HEARTS = 3;

export const levels: readonly Level[] = [
  { calls: 1, answers: 3, asks: ['who'], isEasy: true },
  { calls: 2, answers: 3, asks: ['ends'], isEasy: true },
  { calls: 3, answers: 3, asks: ['ends'], isEasy: true },
  { calls: 3, answers: 4, asks: ['place'] },
  { calls: 4, answers: 4, asks: ['place'] },
  { calls: 4, answers: 4, asks: ['place', 'silent'] },
  { calls: 5, answers: 4, asks: ['place', 'silent'] },
  { calls: 5, answers: 4, asks: ['place', 'silent', 'twice'] },
  { calls: 6, answers: 4, asks: ['place', 'silent', 'twice'] },
  { calls: 7, answers: 4, asks: ['place', 'silent', 'twice'] },
];
