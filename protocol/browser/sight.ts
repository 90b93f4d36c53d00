/**
 * Milliseconds for which something must be visible before a tap on it counts. The app's own screens and the pages use
 * the same limit.
 */
export const LOOK = 400;
