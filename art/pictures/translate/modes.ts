/*
 * Draws one wide picture per exercise mode, with the question on the left, an arrow and the answer
 * on the right. Numbers appear either as text on a card or as beads on a small abacus, and both
 * are drawn around their middle so that mode can place them alike.
 */
import { bead, group, line, rect, svg, text } from '../../draw';
import { heard } from '../../figures/ear';
import { tokens } from '../../tokens';

const { color, abacus } = tokens;
const { bead: size, pitch, lowerTop, upperTop, beamY } = abacus.small;
const WIDTH = 900;
const HEIGHT = 190;

/** Returns a small abacus that shows the digits, drawn around its middle. */
function board(digits: string): string {
  // Each digit takes one rod, and 17 pixels remain on either side.
  const wide = digits.length * pitch + 34;
  const rods = [...digits].map((sign, i) => {
    const digit = Number(sign);
    const x = 17 + i * pitch + (pitch - size[0]) / 2;
    // A digit from 5 up gets one upper bead, and the rest modulo 5 gives the lower ones: 7 is one
    // upper and two lower beads, and 0 leaves the rod empty.
    const lines = [...(digit >= 5 ? [upperTop] : []), ...Array.from({ length: digit % 5 }, (_, j) => lowerTop + j * size[1])]; // prettier-ignore
    return (
      line(`M${x + size[0] / 2} 14V181`, color.woodLight, 5) +
      lines.map((y) => group(bead(size[0], size[1]), x, y)).join('')
    );
  });
  return group(
    rect(0, 0, wide, 195, 24, color.woodEdge) +
      rect(0, 0, wide, 188, 24, color.wood) +
      rect(10, 10, wide - 20, 168, 16, '#FFF6E4') +
      rods.join('') +
      rect(14, beamY - 3, wide - 28, 8, 4, color.woodEdge),
    -wide / 2,
    -92,
    0.96,
  );
}

const card = (content: string, wide = 190) =>
  rect(-wide / 2, -62, wide, 136, 32, color.paperEdge) +
  rect(-wide / 2, -70, wide, 134, 32, color.white) +
  text(content, 0, -3, 92);

const arrow = line('M-44 0H40M14 -28L42 0L14 28', color.leaf, 16);

const mode = (given: string, answer: string) =>
  svg(WIDTH, HEIGHT, group(given, 270, 92) + group(arrow, 500, 92) + group(answer, 680, 92));

/** Each mode with its question and its answer. */
export default {
  'how-watch': mode(card('27'), board('27')),
  'how-write': mode(board('27'), card('27')),
  'how-listen': mode(heard(-170, 0, 58) + card('27'), board('27')),
  'how-wsrs': mode(group(card('4027', 290), -30), card('4', 130)),
  'how-tzys': mode(heard(-170, 0, 58) + board('27'), card('27')),
};
