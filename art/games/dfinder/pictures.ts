// Draws the "find the differences" pictures, and cuts each difference out of a second drawing. Only used by the art
// build.
import { differences, patchName, PICTURE } from '.';
import { svg } from '../../draw';
import aquarium from './scenes/aquarium';
import attic from './scenes/attic';
import classroom from './scenes/classroom';
import farmyard from './scenes/farmyard';
import harbour from './scenes/harbour';
import kitchen from './scenes/kitchen';
import market from './scenes/market';
import winter from './scenes/winter';

const { width, height } = PICTURE;
const scenes = [kitchen, harbour, aquarium, winter, classroom, attic, farmyard, market];

/** Returns what a patch shows: 0 for the left picture, otherwise the number of a variant in the right one. */
type Shown = (patch: number) => number;

const draw = (set: number, shown: Shown) =>
  scenes[set - 1]!((patch, left, ...right) => right[shown(patch) - 1] ?? left);
/** Rounds the corners like those of the card behind the picture. */
const rounded = (drawn: string, y: number, high: number, radius: number) =>
  `<clipPath id="card"><rect y="${y}" width="${width}" height="${high}" rx="${radius}"/></clipPath><g clip-path="url(#card)">${drawn}</g>`;

/** Returns a picture, numbered from 1. Without `shown` this is the left one. */
export const whole = (set: number, shown: Shown = () => 0): string =>
  svg(width, height, rounded(draw(set, shown), 0, height, 42));

/** Returns the number of variants of each patch. */
export function countShown(set: number): Map<number, number> {
  const counts = new Map<number, number>();
  scenes[set - 1]!((patch, left, ...right) => {
    counts.set(patch, Math.max(counts.get(patch) ?? 0, right.length));
    return left;
  });
  return counts;
}

/** Returns the right picture's part for each difference, by the name of the patch. */
export const patches = (set: number): Record<string, string> =>
  Object.fromEntries(
    differences[set - 1]!.map(({ patch, shows, x, y, width, height }) => [
      patchName(patch, shows),
      svg(
        width,
        height,
        rounded(
          draw(set, (one) => (one === patch ? shows : 0)),
          0,
          PICTURE.height,
          42,
        ),
        `${x} ${y} ${width} ${height}`,
      ),
    ]),
  );

/** Returns a small picture for the menu and the title. */
export const thumbnail = (set: number, differs = false): string =>
  svg(
    394,
    260,
    rounded(
      draw(set, () => (differs ? 1 : 0)),
      150,
      587,
      76,
    ),
    `0 150 ${width} 587`,
  );
