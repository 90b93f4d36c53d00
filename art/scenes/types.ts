/** What a scene shows at one of its differences: the first in the left picture, the second in the right one. */
export type Pick = <T>(patch: number, left: T, right: T) => T;
