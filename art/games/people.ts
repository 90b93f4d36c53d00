/**
 * Middles of the round windows in the mushroom house, in pixels of its wall. The people who live there look out of
 * them.
 */
export const houseWindows = [
  [132, 196],
  [278, 206],
  [422, 206],
  [568, 196],
  [98, 340],
  [204, 348],
  [496, 348],
  [602, 340],
] as const;
