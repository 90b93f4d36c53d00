// Number steppers: two light-blue beads on a rod, with the value on a tag between them.
import { bead, fadedBead, group, line, rect, svg, tile, type BeadColors } from '../../draw';
import { tokens } from '../../tokens';

/**
 * Renamed, because `bead` is already the imported drawing function.
 */
const { bead: beads, color } = tokens;
/**
 * The size of the bead alone. The picture is 4 pixels higher, 80 in all, so that the pressed bead
 * can sink by 4 without being cut off.
 */
const [width, height] = [104, 76];
const signs = { minus: 'M38 36H66', plus: 'M38 36H66M52 22V50' };

const looks: Record<string, [style: BeadColors, sign: string, sink: number]> = {
  normal: [beads.blue, color.ink, 0],
  pressed: [{ ...beads.blue, face: beads.blue.shade, shade: '#9CCAEC' }, color.ink, 4],
  disabled: [fadedBead, '#94866C', 0],
};

/**
 * Two signs times three looks give six pictures, such as `stepper-minus-pressed`. Bead and sign
 * sit in one group, so they sink together.
 */
export default {
  ...Object.fromEntries(
    Object.entries(signs).flatMap(([name, sign]) =>
      Object.entries(looks).map(([state, [style, ink, sink]]) => [
        `stepper-${name}-${state}`,
        svg(width, height + 4, group(bead(width, height, style) + line(sign, ink, 8), 0, sink)),
      ]),
    ),
  ),
  'stepper-rod': svg(48, 12, rect(0, 0, 48, 12, 0, color.wood)),
  'stepper-value': tile({
    width: 100,
    height: 86,
    radius: 22,
    face: color.paper,
    border: color.paperEdge,
    edge: color.paperEdge,
    depth: 4,
  }),
};
