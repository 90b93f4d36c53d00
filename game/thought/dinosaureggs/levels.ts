export type Kind = 'multiple' | 'factor';

export interface Level {
  kind: Kind;
  /** The numbers that the mother may call. */
  numbers: readonly number[];
  /** Number of right eggs among the six. */
  right: number;
  /**
   * Range of the right values. For multiples: the lowest and highest multiplier. For factors: `slice` arguments for the
   * sorted list of factors.
   */
  from: number;
  to: number;
  /** Seconds in which a flyer crosses the screen. */
  flight: number;
}

const multiples = (right: number, flight: number, from: number, to: number, numbers: readonly number[]): Level => ({
  kind: 'multiple',
  numbers,
  right,
  from,
  to,
  flight,
});
/** Makes a level about factors. 1 and the number itself are left out unless `all` is true. */
const factors = (right: number, flight: number, numbers: readonly number[], all = false): Level => ({
  kind: 'factor',
  numbers,
  right,
  from: all ? 0 : 1,
  to: all ? 0 : -1,
  flight,
});

export const levels: readonly Level[] = [
  multiples(2, 10, 1, 10, [2, 5, 10]),
  multiples(2, 9, 2, 10, [3, 4]),
  multiples(3, 9, 2, 10, [6, 7, 8, 9]),
  multiples(3, 8, 2, 9, [11, 12, 13, 15, 18, 25]),
  factors(2, 10, [8, 9, 10, 12, 14, 15], true),
  factors(3, 9, [16, 18, 20, 24]),
  factors(3, 9, [28, 30, 32, 36, 40, 42, 45, 48]),
  factors(4, 8, [54, 56, 60, 63, 64, 72, 75, 80, 84, 90, 96, 100]),
];
