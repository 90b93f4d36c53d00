export interface Level {
  rows: number;
  columns: number;
  holes: number;
}

const level = (rows: number, columns: number, holes: number): Level => ({ rows, columns, holes });

export const levels: readonly Level[] = [
  level(3, 3, 2),
  level(3, 4, 2),
  level(4, 4, 3),
  level(4, 5, 3),
  level(4, 6, 4),
  level(5, 6, 5),
  level(5, 7, 5),
  level(6, 7, 6),
  level(6, 8, 6),
  level(6, 9, 6),
];

/** Returns the time limit in milliseconds. */
export const limitOf = (stars: number): number => (30 + 3 * stars) * 1000;

/** Colours of the lines, used in turn. */
export const colors = ['#24eded', '#2761ff', '#bb27ff', '#64ed57', '#ffa127', '#ff7dda', '#ff4040'] as const;
