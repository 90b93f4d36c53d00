/**
 * The level tables in the order of the road, from the first steps to long decimals. The road's first level is table 17.
 */
export const levelRoad = [
  17, 22, 15, 27, 14, 6, 25, 20, 8, 19, 4, 1, 7, 24, 9, 28, 21, 29, 30, 11, 23, 18, 13, 5, 16, 26, 2, 10, 12, 3,
] as const;

/** Returns a table's number on the road, counted from 1. */
export const roadNumber = (table: number) => levelRoad.findIndex((one) => one === table) + 1;
