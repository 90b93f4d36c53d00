/** The goat's way from the foot of the mountain to its flat top, in pixels of the mountain's picture. */
export const climb = [
  { x: 60, y: 850 },
  { x: 420, y: 790 },
  { x: 70, y: 700 },
  { x: 400, y: 615 },
  { x: 90, y: 530 },
  { x: 385, y: 445 },
  { x: 105, y: 360 },
  { x: 368, y: 280 },
  { x: 312, y: 188 },
] as const;
