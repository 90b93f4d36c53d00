/** Positions of the ten stars around the sleeping panda's head, from ear to ear, in pixels of its picture. */
export const pandaStars = [
  { x: 120, y: 190 },
  { x: 205, y: 84 },
  { x: 310, y: 128 },
  { x: 450, y: 128 },
  { x: 555, y: 84 },
  { x: 640, y: 190 },
  { x: 672, y: 370 },
  { x: 520, y: 548 },
  { x: 240, y: 548 },
  { x: 88, y: 370 },
] as const;
export const pandaSize = { width: 760, height: 620 };
