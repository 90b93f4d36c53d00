/**
 * So long something must have been in sight before a tap can be meant for it, in milliseconds. The app's own screens and
 * the pages keep the same rule.
 */
export const LOOK = 400;
