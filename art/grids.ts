/**
 * The pictures that may be stretched, by the beginning of their names: top, right, bottom and left border, and the
 * height of the hard edge below the face.
 */
const faces: readonly (readonly [start: string, grid: string, edge: number])[] = [
  // The bead's ends keep their shape; its height is scaled as a whole.
  ['common/main-', '0,60,0,150', 12],
  ['common/round-', '', 10],
  ['common/option-wrong', '', 0],
  ['common/plate-', '44,44,44,44', 10],
  ['common/option-', '44,44,44,44', 10],
  ['common/tab-', '44,44,44,44', 10],
  ['common/key-', '44,44,44,44', 10],
  ['common/card', '70,70,70,70', 12],
  ['common/stepper-value', '30,30,30,30', 6],
];

const faceOf = (picture: string) => faces.find(([start]) => picture.startsWith(start));

/** "top,right,bottom,left", or '' for a picture that is stretched as a whole. */
export const gridOf = (picture: string): string => faceOf(picture)?.[1] ?? '';

/** What is written on the picture stands in the middle of its face, above the edge. */
export const edgeOf = (picture: string): number => faceOf(picture)?.[2] ?? 0;
