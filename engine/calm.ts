/** Whether the system asks for reduced motion. Things then fade or jump instead of moving. */
export const isCalm = (): boolean => globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false;
