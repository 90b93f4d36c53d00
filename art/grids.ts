/**
 * Pictures that can be stretched, by the beginning of their names. Each has its top, right, bottom and left border, and
 * the height of the hard edge below the face.
 */
const faces: readonly (readonly [start: string, grid: string, edge: number])[] = [
  // The ends of the bead keep their shape. Its height is scaled as a whole.
  ['common/main-', '0,60,0,150', 12],
  ['common/round-', '', 10],
  ['common/option-wrong', '', 0],
  ['common/plate-abacus', '0,50,0,50', 0],
  ['common/plate-', '44,44,44,44', 10],
  ['common/option-', '44,44,44,44', 10],
  ['common/tab-', '44,44,44,44', 10],
  ['common/key-', '44,44,44,44', 10],
  ['common/card', '70,70,70,70', 12],
  ['common/panel-', '60,60,60,60', 0],
  ['common/well-', '44,44,44,44', 0],
  ['common/field-', '44,44,44,44', 0],
  ['common/cell-', '30,30,30,30', 0],
  ['common/head-', '0,50,0,50', 6],
  ['common/table-', '32,32,32,32', 0],
  ['boxes/plate', '26,26,26,26', 0],
  ['sudoku/cell-', '24,24,24,24', 6],
  ['exam/side-left', '', 10],
  ['exam/side-right', '', 10],
  ['common/answer-right', '30,30,30,30', 0],
  ['common/pill-paper', '0,46,0,46', 8],
  ['common/pill-night', '0,46,0,46', 0],
  ['common/toast-', '36,36,36,60', 10],
  ['common/sign', '30,30,30,30', 8],
  ['common/note', '30,30,30,30', 0],
  ['common/bubble-tail', '', 0],
  ['common/bubble', '50,50,50,50', 0],
  ['common/stepper-value', '30,30,30,30', 6],
  ['common/bar-', '0,14,0,14', 0],
  ['common/rod-steps-', '0,4,0,4', 0],
  ['common/rod-', '16,0,16,0', 0],
  ['contest/row', '34,34,34,34', 0],
  ['contest/pennant-', '0,12,0,30', 0],
  ['contest/sea-frame', '36,36,36,36', 0],
  ['contest/name-', '30,40,36,40', 9],
];

const faceOf = (picture: string) => faces.find(([start]) => picture.startsWith(start));

/** Returns the borders as "top,right,bottom,left", or '' for a picture that is stretched as a whole. */
export const gridOf = (picture: string): string => faceOf(picture)?.[1] ?? '';

/** Returns the height of the edge below the face. Text is centred on the face, above the edge. */
export const edgeOf = (picture: string): number => faceOf(picture)?.[2] ?? 0;
