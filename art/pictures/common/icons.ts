// Line icons, in ink for paper and gold, in white for night.
import { line, svg } from '../../draw';
import { icons } from '../../icons';
import { tokens } from '../../tokens';

/** As large as the largest button shows them. */
const size = 58;
const icon = (d: string, fill: string) => svg(size, size, line(d, fill, 5.5), '0 0 48 48');

export default Object.fromEntries(
  Object.entries(icons).flatMap(([name, d]) => [
    [`icon-${name}`, icon(d, tokens.color.ink)],
    [`icon-${name}-white`, icon(d, tokens.color.white)],
  ]),
);
