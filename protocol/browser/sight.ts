/**
 * Milliseconds for which something must be visible before a tap on it counts. The app's own screens and the pages use
 * the same limit.
 */
export const LOOK = 400;

/** Longest time in milliseconds for which something new ignores a row of quick taps that began before it appeared. */
export const ROW = 1000;

/**
 * After a tap that has closed its screen, taps at the same place still mean that screen. This ends when the pupil pauses
 * for `pause` milliseconds, or `most` milliseconds after the tap. `pause` is short, because pupils who look before each
 * tap may tap every 600 milliseconds. Answers wait for a pause of `answer` milliseconds, because a wrong one costs a
 * heart.
 */
export const GO_ON = { pause: 530, answer: 900, most: 3000 };
