// Paper tags with a hole, a string, and the necklaces that are made from it.
import { bead, circle, cutOut, group, line, path, roundedPolygon, svg, type BeadStyle } from '../../../draw';
import { tokens } from '../../../tokens';

const { color } = tokens;
const [WIDE, HIGH] = [250, 205];

/** Returns the outline of a tag, `by` pixels inside its outer edge. */
const outline = (by: number) =>
  roundedPolygon(
    [
      [58, by],
      [192, by],
      [WIDE - 6 - by, 46],
      [WIDE - 6 - by, HIGH - 12 - by],
      [6 + by, HIGH - 12 - by],
      [6 + by, 46],
    ],
    [22, 22, 22, 26, 26, 22],
  );

const tag = (face: string, rim: string, edge: string, more = '') =>
  svg(
    WIDE,
    HIGH,
    path(outline(0), edge, 'transform="translate(0 11)"') +
      path(outline(0), rim) +
      path(outline(9), face) +
      more +
      circle(125, 16, 13, '#C98A4B') +
      circle(125, 16, 7, '#5B3C26'),
  );

const dashes = `stroke="${color.wrong}" stroke-width="8" stroke-dasharray="20 17" stroke-linecap="round"`;

const beads: readonly BeadStyle[] = ['red', 'gold', 'green'];

/** A necklace of beads that hangs from both sides of a body 250 pixels wide. */
const necklace = (style: BeadStyle, deep: number) => {
  const points = Array.from({ length: 11 }, (_, i) => {
    const share = i / 10;
    return [20 + 250 * share, 14 + 4 * deep * share * (1 - share)] as const;
  });
  const body =
    line(`M${points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}`, '#F4523F', 5) +
    points.map(([x, y]) => group(bead(36, 24, style, { light: false }), x - 18, y - 12)).join('');
  return cutOut(300, deep + 50, body, `-5 -8 300 ${deep + 50}`, 5);
};

export default {
  tag: tag(color.white, '#E4D6F2', '#BBA4D6'),
  'tag-chosen': tag('#FFFBEE', color.gold, color.goldEdge),
  'tag-right': tag(color.rightTint, color.right, '#0B5C41'),
  'tag-wrong': tag(color.white, '#F3DCD8', '#D9A9A2', path(outline(5), 'none', dashes)),
  ...Object.fromEntries(beads.map((style, i) => [`necklace-${i}`, necklace(style, 92 + i * 34)])),
  /** A pin at the start and end of the string. */
  pin: svg(44, 52, circle(22, 28, 20, '#8E2419') + circle(22, 22, 20, '#F4523F') + circle(16, 15, 6, '#FF9C8A')),
};
