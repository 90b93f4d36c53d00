// The two hands that show how to move beads. Thumb and index finger are separate pictures, because the code places them
// between the hand and the beads.
import { beadOutline, group, line, path, rect, svg } from '../../draw';
import { tokens } from '../../tokens';

const { abacus, color } = tokens;
const [skin, shade, fold] = ['#FFD08A', '#F4B45F', '#D98A3A'];
const RIM = 9;

/** Returns a finger seen from above, which points up. The nail is at its tip, and the part below can be stretched. */
const finger = (width: number) =>
  svg(
    width,
    160,
    rect(0, 0, width, 160, width / 2, shade) +
      rect(0, 0, width - 7, 160, (width - 7) / 2, skin) +
      rect(width * 0.24, 8, width * 0.42, 27, width * 0.19, '#FFEBD0'),
  );
const rim = (width: number) => svg(width + 2 * RIM, 160, rect(0, 0, width + 2 * RIM, 160, width / 2 + RIM, '#fff'));

/** Returns the back of a right hand with three bent fingers and a sleeve. */
function palm(sleeve: string, sleeveEdge: string): string {
  const hand = 'M34 70Q28 26 70 22Q92 0 118 20Q146 10 156 36Q182 40 180 70Q196 132 150 160Q96 186 58 148Q34 122 34 70Z';
  const arm = 'M92 138L166 106L262 246L180 290Z';
  const white = `stroke="#fff" stroke-width="${2 * RIM}" stroke-linejoin="round"`;
  return svg(
    270,
    300,
    path(arm, '#fff', white) +
      path(hand, '#fff', white) +
      path(arm, sleeveEdge) +
      path('M92 138L166 106L248 226L168 270Z', sleeve) +
      line('M92 140L168 108', '#fff', 16) +
      path(hand, shade) +
      path(
        'M34 70Q28 26 70 22Q92 0 118 20Q146 10 156 36Q176 40 172 68Q184 126 142 150Q96 172 58 140Q36 116 34 70Z',
        skin,
      ) +
      line('M84 24Q92 44 84 62M124 22Q134 42 128 62M158 40Q162 56 152 74', fold, 6),
  );
}

const [wide, high] = abacus.board.bead;

export default {
  thumb: finger(58),
  'thumb-rim': rim(58),
  index: finger(48),
  'index-rim': rim(48),
  'palm-right': palm(color.skyBright, color.sky),
  'palm-left': palm(color.coralBright, color.coral),
  /** Outline of a bead while it is moved. */
  held: svg(
    wide + 24,
    high + 24,
    group(
      path(beadOutline(wide + 8, high + 8), 'none', `stroke="#fff" stroke-width="16"`) +
        path(beadOutline(wide + 8, high + 8), 'none', `stroke="${color.ink}" stroke-width="7"`),
      8,
      8,
    ),
  ),
};
