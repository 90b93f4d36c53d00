/**
 * Milliseconds for which something must be visible before a tap on it counts. The app's own screens and the pages use
 * the same limit.
 */
export const LOOK = 400;

/** Longest time in milliseconds for which something new ignores a row of quick taps that began before it appeared. */
export const ROW = 1000;

/**
 * After a tap that has closed its screen, taps at the same place still mean that screen. This ends when the pupil pauses
 * for `pause` milliseconds, or `most` milliseconds after the tap. In games, only answers wait that long, because a wrong
 * one costs a heart. For everything else `calm` milliseconds are enough: pupils who look before each tap need at least
 * 600.
 */
export const GO_ON = { calm: 530, pause: 900, most: 3000 };
