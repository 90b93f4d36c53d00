/** The level tables from the first steps to long decimals: number 1 of the road is table 17. */
export const levelRoad = [
  17, 22, 15, 27, 14, 6, 25, 20, 8, 19, 4, 1, 7, 24, 9, 28, 21, 29, 30, 11, 23, 18, 13, 5, 16, 26, 2, 10, 12, 3,
] as const;

/** A table's place on the road, from 1. */
export const roadNumber = (table: number) => levelRoad.findIndex((one) => one === table) + 1;
