// Line icons in dark ink for light backgrounds, and in white for dark ones.
import { heard } from '../../figures/ear';
import { line, svg } from '../../draw';
import { icons } from '../../icons';
import { tokens } from '../../tokens';

/** Size on the largest button, in pixels. */
const SIZE = 58;
const icon = (drawing: string) => svg(SIZE, SIZE, drawing, '0 0 48 48');

export default {
  ...Object.fromEntries(
    Object.entries(icons).flatMap(([name, d]) => [
      [`icon-${name}`, icon(line(d, tokens.color.ink, 5.5))],
      [`icon-${name}-white`, icon(line(d, tokens.color.white, 5.5))],
    ]),
  ),
  'icon-ear': icon(heard(24, 24, 24)),
  'icon-ear-white': icon(heard(24, 24, 24)),
};
