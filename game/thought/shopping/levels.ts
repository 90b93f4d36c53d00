interface Level {
  /** The quantity of each good on the list. */
  quantities: readonly number[];
  /** Seconds to look at the list, and seconds to shop. */
  rememberLimit: number;
  finishLimit: number;
}

const level = (rememberLimit: number, finishLimit: number, ...quantities: number[]): Level => ({
  quantities,
  rememberLimit,
  finishLimit,
});

export const levels: readonly Level[] = [
  level(20, 90, 1, 1),
  level(24, 90, 1, 1, 1),
  level(24, 90, 2, 1, 1),
  level(28, 100, 2, 1, 1, 1),
  level(28, 100, 2, 2, 1, 1),
  level(30, 110, 3, 2, 1, 1, 1),
  level(30, 120, 3, 2, 2, 1, 1, 1),
  level(30, 130, 4, 3, 2, 1, 1, 1),
  level(30, 150, 4, 3, 2, 2, 1, 1, 1),
  level(32, 180, 5, 4, 3, 2, 2, 1, 1, 1),
];
