// Buttons of the levels. They are in their own folder, because games that open with the levels need only these at
// first.
import { bead, circle, group, line, rect, svg } from '../../../draw';
import { tokens } from '../../../tokens';

const { color } = tokens;

export const lock = (x: number, y: number, size: number, fill: string, hole: string) =>
  group(
    line('M14 22V16A10 10 0 0 1 34 16V22', fill, 6) + rect(8, 21, 32, 25, 7, fill) + circle(24, 32, 4, hole),
    x,
    y,
    size,
  );

const won = { face: '#FFFFFF', shade: '#EAF1F8', edge: '#8FA9C2', light: '#FFFFFF' };
const closed = { face: '#EFE4D0', shade: '#E6D8BE', edge: '#BFA981', light: '#EFE4D0' };

/** The next level has a second rim, which is 20 pixels wider on all sides than the other levels. */
const next = () =>
  svg(
    312,
    238,
    group(
      bead(312, 232, { ...won, face: color.goldEdge, shade: color.goldEdge, edge: color.goldEdge }, { light: false }),
      0,
      4,
    ) +
      group(bead(296, 216, { ...won, shade: '#FFFFFF', edge: '#FFFFFF' }, { light: false }), 8, 12) +
      group(bead(272, 196, 'gold', { light: false }), 20, 20),
  );

export default {
  'level-won': svg(272, 196, bead(272, 196, won, { light: false })),
  'level-next': next(),
  'level-lock': svg(72, 76, lock(0, 0, 1.5, '#94805B', '#EFE4D0')),
  'level-closed': svg(272, 196, bead(272, 196, closed, { light: false }) + lock(100, 39, 1.5, '#94805B', '#EFE4D0')),
};
