export interface Level {
  /** Who is at home at first: from, to. */
  home: readonly [number, number];
  moves: number;
  /** At most so many sprites at once. */
  group: number;
  /** Milliseconds from one move to the next. */
  every: number;
  /** Some leave too; in the first levels everybody only comes. */
  leave: boolean;
  /** At each so many moves some come by the door while others leave by the chimney. */
  chimney?: number;
}

/** The second half is played by moonlight. */
export const isNight = (level: number) => level > 12;

const slow = [1500, 1200, 900] as const;
const quick = [1300, 1050, 800] as const;

type Row = Omit<Level, 'every' | 'leave'> & { pace: readonly number[] };
/** Three levels to a row: each one is faster than the last. */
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
