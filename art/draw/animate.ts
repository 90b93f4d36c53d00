// Helpers for frame animations. They return parts of a timeline and are only used by the art build.
import type { Picture } from '../addresses';
import type { TimelineKey, TimelinePart } from '../types';

/** Returns a picture with its keyframes. Their times count from `from`, and the picture is hidden before that. */
export function part(picture: Picture, keys: readonly TimelineKey[], from = 0): TimelinePart {
  const [first, ...rest] = keys;
  const start: TimelineKey = { alpha: 1, ease: 'step', ...first, at: from, picture };
  const hidden: TimelineKey[] = from ? [{ at: 0, alpha: 0 }] : [];
  return { keys: [...hidden, start, ...rest.map((key) => ({ ...key, at: key.at + from }))] };
}

const snippets = ['red', 'green', 'blue', 'grape', 'coral', 'gold'] as const;

/** Returns confetti that bursts out of (x, y) and falls. It is the same every time. */
export function burst(x: number, y: number, { count = 10, reach = 160, from = 0, ms = 900 } = {}): TimelinePart[] {
  return Array.from({ length: count }, (_, i) => {
    const angle = -Math.PI / 2 + (((i * 7) % count) / (count - 1) - 0.5) * 3.4;
    const far = reach * (0.7 + ((i * 5) % 4) / 10);
    const [dx, dy] = [Math.cos(angle) * far, Math.sin(angle) * far];
    const turn = (i % 2 ? 1 : -1) * (90 + 40 * (i % 4));
    return part(
      `common/snippet-${snippets[i % snippets.length]!}`,
      [
        { at: 0, x, y, scale: 0.4, rotation: turn / 3, alpha: 1, ease: 'step' },
        { at: ms * 0.4, x: x + dx, y: y + dy, scale: 0.8, rotation: turn, ease: 'cubicOut' },
        { at: ms * 0.7, alpha: 1 },
        { at: ms, x: x + dx * 1.15, y: y + dy + reach * 0.7, rotation: turn * 2, alpha: 0, ease: 'quadOut' },
      ],
      from,
    );
  });
}
