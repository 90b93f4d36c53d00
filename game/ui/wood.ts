import { Drawing } from '../../engine';
import { tokens } from '../../art/tokens';

const { color } = tokens;
const INSIDE = '#FAE7C6';

export interface WoodFrame {
  x?: number;
  y?: number;
  width: number;
  height: number;
  /** Width of the frame. */
  frame?: number;
  radius?: number;
  fill?: string;
}

/** Draws a board with a wooden frame. It is lit from above and has a hard lower edge. */
export function drawFrame(
  to: Drawing,
  { x = 0, y = 0, width, height, frame = 40, radius = 64, fill = INSIDE }: WoodFrame,
) {
  to.rect(x, y + 16, width, height, { fill: color.woodEdge, radius });
  to.rect(x, y, width, height, { fill: color.wood, radius });
  to.rect(x + radius, y + frame * 0.35, width - 2 * radius, Math.min(7, frame * 0.2), {
    fill: color.woodLight,
    radius: 3,
  });
  to.rect(x + frame, y + frame, width - 2 * frame, height - 2 * frame, { fill, radius: radius - frame * 0.6 });
}
