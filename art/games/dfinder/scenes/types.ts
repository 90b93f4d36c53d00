/**
 * What a scene shows at one of its differences: the first in the left picture, one of the others in the right one. The first
 * of these is as large as its place; all further ones are fine, in number, direction or place.
 */
export type Pick = <T>(patch: number, left: T, ...right: readonly T[]) => T;
