/*
 * Draws a floor from above by joining one long path for the board lines with a rug, bricks and
 * toys. The pieces are painted from the floor upwards, and the wooden edge at the bottom comes
 * last.
 */
import { circle, group, line, path, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const boards = Array.from({ length: 15 }, (_, i) => {
  const y = i * 76;
  // The remainder shifts the joints from row to row so that they don't line up: rows 0 to 3 start
  // 0, 230, 460 and 130 further right.
  const ends = [0, 1, 2, 3, 4].map((j) => `M${j * 560 - 240 + ((i * 230) % 560)} ${y}v76`).join('');
  return `M-240 ${y}H2160${ends}`;
}).join('');

/** A toy brick seen from above. */
const brick = (x: number, y: number, turn: number, face: string, edge: string) =>
  group(
    rect(0, 8, 150, 78, 14, edge) +
      rect(0, 0, 150, 78, 14, face) +
      [39, 111].map((at) => circle(at, 42, 22, edge) + circle(at, 37, 22, face)).join(''),
    x,
    y,
    1,
    turn,
  );

/**
 * The rug is a stack of rounded rectangles. Insets of 26 and 20 also come off the radius (230,
 * 204, 184), which keeps the borders equally wide around the ends.
 */
export default {
  /** The floor of a child's room seen from above, with boards and a large rug. */
  game2002: scene(
    rect(-240, 0, 2400, 1080, 0, '#F3DFBB') +
      line(boards, '#E3C998', 5) +
      rect(330, 330, 1260, 462, 231, '#3F8F8B') +
      rect(330, 322, 1260, 460, 230, '#6FC3B8') +
      rect(356, 348, 1208, 408, 204, '#FBEBD0') +
      rect(376, 368, 1168, 368, 184, '#8AD3C8') +
      brick(60, 360, -14, '#FF9A76', '#C4502A') +
      brick(96, 560, 24, '#6DBBF2', '#2270B5') +
      brick(1700, 640, 12, '#FFD563', '#D98A0B') +
      group(picture('teddy-bear'), 1660, 330, 6.4, 14) +
      group(picture('pencil'), 100, 690, 3.4) +
      rect(-240, 806, 2400, 274, 0, '#9A6230') +
      rect(-240, 794, 2400, 30, 0, '#E0AC72') +
      rect(-240, 824, 2400, 256, 0, '#C98A4B') +
      path('M-240 824H2160V834H-240Z', '#9A6230'),
  ),
};
