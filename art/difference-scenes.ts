// Draws the pictures with differences, and cuts each one out of a second drawing. Build time only.
import { differences, PICTURE } from './differences';
import { svg } from './draw';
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

const draw = (set: number, differs: (patch: number) => boolean) =>
  scenes[set - 1]!((patch, left, right) => (differs(patch) ? right : left));
/** Its corners are as round as the card's on which it lies. */
const rounded = (drawn: string, y: number, high: number, radius: number) =>
  `<clipPath id="card"><rect y="${y}" width="${width}" height="${high}" rx="${radius}"/></clipPath><g clip-path="url(#card)">${drawn}</g>`;

/** One of the pictures, numbered from 1: the left one, or with some of what differs in the right one. */
export const whole = (set: number, differs: (patch: number) => boolean = () => false): string =>
  svg(width, height, rounded(draw(set, differs), 0, height, 42));

/** The right picture's part at each difference, by the patch's number. */
export const patches = (set: number): Record<string, string> => {
  const drawn = rounded(
    draw(set, () => true),
    0,
    height,
    42,
  );
  return Object.fromEntries(
    differences[set - 1]!.map(({ patch, x, y, width, height }) => [
      String(patch),
      svg(width, height, drawn, `${x} ${y} ${width} ${height}`),
    ]),
  );
};

/** For choosing a picture, and for the title. */
export const thumbnail = (set: number, differs = false): string =>
  svg(
    394,
    260,
    rounded(
      draw(set, () => differs),
      150,
      587,
      76,
    ),
    `0 150 ${width} 587`,
  );
