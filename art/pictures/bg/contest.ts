import { rect } from '../../draw';
import { rays, scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { color } = tokens;
const [left, width] = [-240, 2400];

/** A wooden beam across the whole room. */
const rail = (y: number, height: number) =>
  rect(left, y, width, height, 0, color.woodEdge) +
  rect(left, y, width, height - 12, 0, color.wood) +
  rect(left, y, width, 9, 0, color.woodLight);

/** The ready room is a large abacus: players hang on its rods. The floor before it belongs to the mascot. */
function room(decks: string): string {
  let wall = rect(left, 0, width, 1080, 0, '#FBEBD0');
  for (let x = left; x <= left + width; x += 240) wall += rect(x - 3, 0, 6, 158, 0, '#F3DFBB');
  let floor = rect(left, 848, width, 232, 0, '#E8C594');
  for (const [y, from] of [
    [950, 180],
    [1052, 460],
  ] as const) {
    floor += rect(left, y - 3, width, 6, 0, '#D9B07A');
    for (let x = from - 640; x < left + width; x += 640) floor += rect(x - 3, y - 90, 6, 90, 0, '#D9B07A');
  }
  return scene(wall + floor + decks + rail(136, 40) + rail(840, 40));
}

export default {
  'contest-room': room(rect(left, 158, width, 690, 0, '#FFF4DF')),
  'contest-teams': room(
    rect(left, 158, width, 270, 0, '#DDEFFC') + rect(left, 574, width, 274, 0, '#FDE3DD') + rail(428, 146),
  ),
  /** The winners' stairs stand on the meadow. */
  'contest-end': rays(460, 700),
};
