// Beads for the large number, the wooden board and the small plate, with their boards, rods and dots.
import { bead, beadOutline, beadStyles, circle, hollowBead, line, path, rect, svg } from '../../draw';
import { tokens } from '../../tokens';

const { abacus, color, night } = tokens;
const small = abacus.small;
const [smallWide, smallHigh] = small.bead;

/** Outline around the touched bead. */
const touched = () =>
  svg(238, 142, path(beadOutline(231, 135), 'none', 'stroke="#fff" stroke-width="7" transform="translate(3.5 3.5)"'));

/**
 * The small plate without rods and beam, because the code draws these for each digit. It is stretched sideways, with
 * borders of 50 pixels.
 */
const smallPlate = (frame: string, edge: string, face: string) =>
  svg(
    160,
    small.plateHeight,
    rect(0, 8, 160, small.plateHeight - 8, 26, edge) +
      rect(0, 0, 160, small.plateHeight - 10, 26, frame) +
      rect(14, 14, 132, small.plateHeight - 38, 16, face),
  );

/** The unit dot with its white ring. */
const dot = (radius: number, ring: number) => {
  const side = 2 * (radius + ring);
  return svg(side, side, circle(side / 2, side / 2, side / 2, '#fff') + circle(side / 2, side / 2, radius, abacus.dot));
};

/** A rod. It is stretched vertically, with borders of 16 pixels. */
const rod = (width: number, fill: string) => svg(width, 48, rect(0, 0, width, 48, width / 2, fill));

/** The long board with its rods. `frame` is the width of the frame around the beads. */
function board(rodX: readonly number[], frameFill: string = color.wood, frameEdge: string = color.woodEdge): string {
  const { frame, height, beam, beamTop, rodTop } = abacus.board;
  const width = rodX[0]! + abacus.board.bead[0] + rodX.at(-1)!;
  const middle = abacus.board.bead[0] / 2;
  return svg(
    width,
    height + 14,
    rect(0, 14, width, height, 30, frameEdge) +
      rect(0, 0, width, height, 30, frameFill) +
      rect(frame, frame, width - 2 * frame, height - 2 * frame, 18, '#FAE7C6') +
      rodX.map((x) => rect(x + middle - 6, rodTop, 12, height - 2 * rodTop, 0, '#D2A467')).join('') +
      rect(8, beamTop + frame, width - 16, beam, 0, frameEdge) +
      rect(8, beamTop + frame, width - 16, beam - 5, 0, frameFill),
  );
}

const [wide, high] = abacus.bead;
const [emptyWide, emptyHigh] = abacus.beadEmpty;
const [boardWide, boardHigh] = abacus.board.bead;

const pictures: Record<string, string> = {
  ...Object.fromEntries(
    beadStyles.flatMap((style) => [
      [`bead-${style}`, svg(wide, high, bead(wide, high, style))],
      [`bead-board-${style}`, svg(boardWide, boardHigh, bead(boardWide, boardHigh, style))],
      [`bead-small-${style}`, svg(smallWide, smallHigh, bead(smallWide, smallHigh, style))],
    ]),
  ),
  'bead-empty-night': svg(emptyWide, emptyHigh, hollowBead(emptyWide, emptyHigh, night.beadEmpty, night.beadEmptyLine)),
  'bead-empty-paper': svg(emptyWide, emptyHigh, hollowBead(emptyWide, emptyHigh, '#FBF1E0', '#C9AE80')),
  'bead-small-empty': svg(smallWide, smallHigh, hollowBead(smallWide, smallHigh, '#FBF1E0', '#C9AE80', 2)),
  'bead-touched': touched(),
  'board-9': board(abacus.board.rodX9),
  'board-11': board(abacus.board.rodX11),
  /** Paler boards for black beads. */
  'board-9-pale': board(abacus.board.rodX9, color.woodLight, color.wood),
  'board-11-pale': board(abacus.board.rodX11, color.woodLight, color.wood),
  'plate-abacus': smallPlate(color.wood, color.woodEdge, '#FFF6E4'),
  'plate-abacus-night': smallPlate(night.key, night.keyEdge, night.reply),
  'rod-night': rod(abacus.rod, night.rod),
  'rod-paper': rod(abacus.rod, '#D2A467'),
  'rod-small': svg(5, 48, rect(0, 0, 5, 48, 0, '#DFC194')),
  'beam-night': svg(48, abacus.beam, line(`M3 3H45`, night.beam, abacus.beam)),
  'beam-paper': svg(48, abacus.beam, line(`M3 3H45`, color.woodEdge, abacus.beam)),
  dot: dot(abacus.dotRadius, 3),
  'dot-small': dot(small.dotRadius, 2),
};

export default pictures;
