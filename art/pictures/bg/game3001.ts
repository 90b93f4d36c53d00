/*
 * Paints a wall and a wooden floor, then puts the plants on top at the far sides. The wood colours
 * come from the shared tokens.
 */
import { line, rect } from '../../draw';
import { plants, scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { wood, woodEdge, woodLight } = tokens.color;
const boards = [560, 720, 880, 1040];
/**
 * Joints span the 160 above their line. Odd rows move 300 to the right, so row 0 has one at 500
 * and row 1 at 800.
 */
const joints = boards.map((y, row) =>
  [-140, 500, 1140, 1780].map((x) => `M${x + (row % 2) * 300} ${y - 160}V${y}`).join(''),
);

export default {
  /** A games room with space for the table in the middle. */
  game3001: scene(
    rect(-240, 0, 2400, 1080, 0, '#FBEBD0') +
      line(Array.from({ length: 11 }, (_, i) => `M${i * 240 - 240} 0V400`).join(''), '#F3DFBB', 6) +
      rect(-240, 400, 2400, 680, 0, wood) +
      rect(-240, 392, 2400, 20, 0, woodLight) +
      line(boards.map((y) => `M-240 ${y}H2160`).join('') + joints.join(''), woodEdge, 5, 'opacity=".55"') +
      plants([
        { name: 'potted-plant', x: -150, y: 480, size: 190 },
        { name: 'potted-plant', x: 2070, y: 480, size: 190 },
      ]),
  ),
};
