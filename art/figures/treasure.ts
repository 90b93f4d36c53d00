// Treasures at the bottom of the sea. Only used by the art build.
import { circle, cutOut, path, rect } from '../draw';

const wood = ['#B87B45', '#8F5A2E', '#D9A066'] as const;
const iron = '#FFC533';

/**
 * Shared by both states of the chest. The top board comes last because it has to cover the upper
 * ends of the iron bands.
 */
const box =
  path('M12 92H168V150Q168 164 154 164H26Q12 164 12 150Z', wood[0]) +
  rect(12, 122, 156, 8, 0, wood[1]) +
  rect(30, 92, 18, 72, 0, iron) +
  rect(132, 92, 18, 72, 0, iron) +
  rect(8, 84, 164, 18, 6, wood[1]);

/** Returns a treasure chest, closed or open with gold inside. */
export const chest = (isOpen: boolean, size = 1): string => {
  // The back row of five comes first, so the front four overlap it. The lighter discs sit 3 higher
  // than the dark one, which leaves a dark edge of 4 below each coin.
  const gold = [
    [40, 74],
    [66, 64],
    [92, 58],
    [118, 66],
    [142, 76],
    [54, 84],
    [80, 78],
    [106, 78],
    [130, 86],
  ]
    .map(
      ([x, y]) => circle(x!, y!, 17, '#E09A1F') + circle(x!, y! - 3, 16, '#FFD84D') + circle(x!, y! - 3, 9, '#FFC533'),
    )
    .join('');
  // The box is painted after the gold, so the coins seem to lie inside it. The lock follows the
  // box because it overlaps its top board.
  const drawing = isOpen
    ? path('M14 78L30 8Q90 -16 150 8L166 78Z', wood[1]) +
      path('M26 78L40 20Q90 0 140 20L154 78Z', '#6E4322') +
      gold +
      path('M84 34l6 -18l6 18l18 6l-18 6l-6 18l-6 -18l-18 -6Z', '#FFF6D6') +
      box
    : path('M12 88V70Q20 32 90 30T168 70V88Z', wood[0]) +
      path('M12 70Q20 32 90 30T168 70V76Q150 44 90 44T12 76Z', wood[2]) +
      path('M30 88V48Q38 40 48 38V88ZM132 88V38Q142 40 150 48V88Z', iron) +
      box +
      rect(76, 78, 28, 36, 7, iron) +
      circle(90, 92, 6, wood[1]);
  // The view starts at -22 because the open lid rises above y = 0.
  return cutOut(200 * size, 200 * size, drawing, '-10 -22 200 200');
};
