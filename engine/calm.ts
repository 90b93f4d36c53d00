/** Whether the system asks for less motion. Things then fade, or are in their new place immediately. */
export const isCalm = (): boolean => globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false;
