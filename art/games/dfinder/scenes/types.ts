/**
 * Returns what a scene shows at a patch: the first variant in the left picture, one of the others in the right one. The
 * first variant for the right picture is a clear difference. All further ones are small: another number, direction or
 * position.
 */
export type Pick = <T>(patch: number, left: T, ...right: readonly T[]) => T;
