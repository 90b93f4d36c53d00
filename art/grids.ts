/** The pictures that may be stretched, by the beginning of their names: top, right, bottom and left border. */
const grids: readonly (readonly [start: string, grid: string])[] = [
  // The bead's ends keep their shape; its height is scaled as a whole.
  ['common/main-', '0,60,0,150'],
  ['common/plate-', '44,44,44,44'],
  ['common/option-wrong', ''],
  ['common/option-', '44,44,44,44'],
  ['common/tab-', '44,44,44,44'],
  ['common/key-', '44,44,44,44'],
  ['common/card', '70,70,70,70'],
];

/** "top,right,bottom,left", or '' for a picture that is stretched as a whole. */
export const gridOf = (picture: string): string => grids.find(([start]) => picture.startsWith(start))?.[1] ?? '';
