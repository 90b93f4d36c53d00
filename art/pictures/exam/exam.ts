// Pictures that only the question player needs.
import { group, line, sticker, tile, type Tile } from '../../draw';
import { tokens } from '../../tokens';

const { night } = tokens;

/** Tall buttons at both edges, which scroll a wide row of abaci. */
const side = (d: string) => (look: Partial<Tile>, ink: string) => {
  const size = { width: 106, height: 281, radius: 36, face: '', edge: night.keyEdge, ...look };
  const plate = tile(size);
  return plate.replace('</svg>', `${group(line(d, ink, 5.5), 24, 106 + (look.sink ?? 0), 1.2)}</svg>`);
};
const sides = Object.fromEntries(
  Object.entries({ left: 'M29 10L14 24L29 38', right: 'M19 10L34 24L19 38' }).flatMap(([name, d]) => [
    [`side-${name}-normal`, side(d)({ face: night.key }, '#fff')],
    [`side-${name}-pressed`, side(d)({ face: night.keySoft, sink: 7 }, '#fff')],
    [`side-${name}-disabled`, side(d)({ face: night.disabledFace, depth: 4, room: 6 }, night.disabledText)],
  ]),
);

export default {
  ...sides,
  // Signs for the two questions that are asked at the same time, to show which numbers belong together.
  'side-panda': sticker('panda', { size: 150 }),
  'side-fox': sticker('fox', { size: 150 }),
};
