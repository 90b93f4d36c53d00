// Draws the pictures with differences, and cuts each one out of a second drawing. Build time only.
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

/** What a picture shows at a patch: 0 as on the left, else one of the things that may be there on the right. */
type Shown = (patch: number) => number;

const draw = (set: number, shown: Shown) =>
  scenes[set - 1]!((patch, left, ...right) => right[shown(patch) - 1] ?? left);
/** Its corners are as round as the card's on which it lies. */
const rounded = (drawn: string, y: number, high: number, radius: number) =>
  `<clipPath id="card"><rect y="${y}" width="${width}" height="${high}" rx="${radius}"/></clipPath><g clip-path="url(#card)">${drawn}</g>`;

/** One of the pictures, numbered from 1: the left one, or with some of what differs in the right one. */
export const whole = (set: number, shown: Shown = () => 0): string =>
  svg(width, height, rounded(draw(set, shown), 0, height, 42));

/** How many things each patch may show. */
export function countShown(set: number): Map<number, number> {
  const counts = new Map<number, number>();
  scenes[set - 1]!((patch, left, ...right) => {
    counts.set(patch, Math.max(counts.get(patch) ?? 0, right.length));
    return left;
  });
  return counts;
}

/** The right picture's part at each difference, by the patch's name. */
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

/** For choosing a picture, and for the title. */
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
