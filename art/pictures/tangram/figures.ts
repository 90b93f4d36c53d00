/*
 * Turns each figure of the game into a card-sized silhouette with eyes, exported under its index.
 * Every figure needs an entry in eyes, since a missing one throws while loading.
 */
import { circle, group, path, svg } from '../../draw';
import { boxOf, eyes, figures, outlinesOf, pieces } from '../../games/tangram';

const CARD = { width: 390, height: 258 };
const RIM = 14;

/** Returns a figure's outline in one colour, so that it doesn't show how the pieces are laid. */
function shadow(figure: number): string {
  const outlines = outlinesOf(figure);
  const { x, y, width, height } = boxOf(outlines.flat());
  // The tighter side decides: a figure of 400 by 400 gets 230 / 400 = 0.575.
  const scale = Math.min((CARD.width - 2 * RIM) / width, (CARD.height - 2 * RIM) / height);
  const d = outlines.map((points) => `M${points.map((one) => one.map(Math.round).join(' ')).join('L')}Z`).join('');
  const { color, edge } = pieces[(figure * 3) % pieces.length]!;
  // The outline also closes the seams between pieces. The offset is divided by the scale, so the
  // lower edge is always 6 pixels thick.
  const sheet = (fill: string, lower = 0) =>
    group(path(d, fill, `stroke="${fill}" stroke-width="10" stroke-linejoin="round"`), -x, -y + lower);
  const [left, top] = [(CARD.width - width * scale) / 2, (CARD.height - height * scale) / 2 - 3];
  const sight = eyes[figure]!.map(
    ([px, py]) => circle(px - x, py - y, 24, '#fff') + circle(px - x, py - y, 14, '#1B3350'),
  );
  return svg(CARD.width, CARD.height, group(sheet(edge, 6 / scale) + sheet(color) + sight.join(''), left, top, scale));
}

export default Object.fromEntries(figures.map((_, figure) => [`figure-${figure}`, shadow(figure)]));
