// Decorations for pop-ups and rewards: rays, confetti, tape, notes, speech bubbles and the pointing hand.
import { group, path, plain, rect, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { color } = tokens;

/** Rays that turn slowly behind the mascot. */
function rays(size: number, count: number): string {
  const [middle, step] = [size / 2, (2 * Math.PI) / count];
  const at = (angle: number) =>
    `${(middle + middle * Math.cos(angle)).toFixed(1)} ${(middle + middle * Math.sin(angle)).toFixed(1)}`;
  const wedges = Array.from({ length: count }, (_, i) => {
    const from = i * step;
    return `M${middle} ${middle}L${at(from)}A${middle} ${middle} 0 0 1 ${at(from + step / 2)}Z`;
  });
  return svg(size, size, path(wedges.join(''), color.goldLight, 'opacity=".3"'));
}

const tape = (fill: string) =>
  svg(
    220,
    52,
    path('M4 0L217 0L220 9L215 17L220 26L215 35L220 44L216 52L3 52L0 43L5 35L0 26L5 17L0 9Z', fill, 'opacity=".88"') +
      '<path d="M14 16H206M14 36H206" stroke="#fff" stroke-width="5" opacity=".45" stroke-dasharray="14 12"/>',
  );

const snippets = {
  red: tokens.bead.red.face,
  green: color.rightBright,
  blue: color.skyBright,
  grape: color.grapeBright,
  coral: color.coralBright,
  gold: color.gold,
};

export default {
  rays: rays(720, 16),
  ...Object.fromEntries(
    Object.entries(snippets).map(([name, fill]) => [`snippet-${name}`, svg(38, 20, rect(0, 0, 38, 20, 6, fill))]),
  ),
  stopwatch: plain('stopwatch', 64),
  flash: plain('high-voltage', 64),
  target: plain('bullseye', 64),
  trophy: plain('trophy', 64),
  'tape-blue': tape('#8FCBF5'),
  'tape-yellow': tape('#FFD97A'),
  /** A note, with borders of 30 pixels. */
  note: svg(120, 120, rect(0, 8, 120, 112, 12, '#E3CB7C') + rect(0, 0, 120, 112, 12, '#FFF0B8')),
  /**
   * A speech bubble, with borders of 50 pixels. Its tail is on the left and covers 16 pixels of the bubble's edge. It
   * is mirrored for the right side.
   */
  bubble: svg(130, 130, rect(0, 8, 130, 122, 44, color.paperEdge) + rect(0, 0, 130, 122, 44, '#fff')),
  'bubble-tail': svg(
    66,
    66,
    path('M66 0L0 44L66 50Z', color.paperEdge, 'transform="translate(0 8)"') + path('M66 0L0 44L66 50Z', '#fff'),
  ),
  /** A hand that points at the next button. The tip of its finger is at the top left. */
  hand: svg(162, 150, group(stickerBody('backhand-index-pointing-up'), 3, 14, 3.875, -18), '-6 -6 162 150'),
};
