import type { Graphics } from 'pixi.js';

/** Draws a rectangle with round corners. The canvas renderer's own corners aren't quite round. */
export function roundRect(to: Graphics, x: number, y: number, width: number, height: number, corner: number): Graphics {
  const r = Math.min(corner, width / 2, height / 2);
  const quarter = Math.PI / 2;
  return to
    .moveTo(x + r, y)
    .arc(x + width - r, y + r, r, -quarter, 0)
    .arc(x + width - r, y + height - r, r, 0, quarter)
    .arc(x + r, y + height - r, r, quarter, 2 * quarter)
    .arc(x + r, y + r, r, 2 * quarter, 3 * quarter)
    .closePath();
}
