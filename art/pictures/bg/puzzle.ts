/*
 * Paints a plain wooden floor with a rug in the middle, layer upon layer from the boards up.
 */
import { line, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const boards = Array.from({ length: 9 }, (_, i) => {
  const y = i * 126;
  const joints = [0, 1, 2, 3].map((at) => `M${at * 640 + (i % 3) * 210 - 200} ${y}V${y + 126}`).join('');
  return line(`M-240 ${y}H2160${joints}`, '#E2C592', 6);
}).join('');
/**
 * Strands run 34 to the left of x. They are painted before the rug, which covers their inner ends
 * by 6.
 */
const fringe = (x: number) =>
  line(Array.from({ length: 19 }, (_, i) => `M${x} ${250 + i * 39}h-34`).join(''), '#FFF6E4', 12);

/** A rug on wooden boards, seen from above. */
export default {
  puzzle: scene(
    rect(-240, 0, 2400, 1080, 0, '#F3DFBB') +
      boards +
      fringe(440) +
      fringe(1514) +
      rect(434, 228, 1052, 760, 40, '#5E9BCD') +
      rect(434, 220, 1052, 756, 40, '#6DBBF2') +
      rect(462, 248, 996, 700, 26, '#DDEFFC') +
      rect(482, 268, 956, 660, 16, '#BFE3F7'),
  ),
};
