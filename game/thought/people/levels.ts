export interface Level {
  /** Lowest and highest number of sprites in the house at the beginning. */
  home: readonly [number, number];
  moves: number;
  /** Largest number of sprites that come or leave together. */
  group: number;
  /** Milliseconds from one move to the next. */
  every: number;
  /** Whether sprites also leave. In the first levels they only come. */
  leave: boolean;
  /**
   * At every move with a multiple of this number, some come through the door while others leave through the chimney.
   */
  chimney?: number;
}

/** Whether the level takes place at night, as the second half does. */
export const isNight = (level: number) => level > 12;

const slow = [1500, 1200, 900] as const;
const quick = [1300, 1050, 800] as const;

type Row = Omit<Level, 'every' | 'leave'> & { pace: readonly number[] };
/** The levels in groups of three. Each level of a group is faster than the one before. */
const rows: readonly Row[] = [
  { home: [0, 2], moves: 3, group: 1, pace: slow },
  { home: [2, 4], moves: 4, group: 1, pace: slow },
  { home: [2, 5], moves: 5, group: 2, pace: slow },
  { home: [2, 5], moves: 6, group: 2, pace: slow },
  { home: [2, 6], moves: 7, group: 3, pace: quick },
  { home: [3, 6], moves: 8, group: 3, pace: quick },
  { home: [3, 6], moves: 8, group: 3, pace: quick, chimney: 3 },
  { home: [3, 6], moves: 10, group: 3, pace: quick, chimney: 2 },
];

export const levels: readonly Level[] = rows.flatMap(({ pace, ...row }, i) =>
  pace.map((every) => ({ ...row, every, leave: i > 0 })),
);
