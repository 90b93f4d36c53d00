/*
 * Draws a garden with a shed and vegetable beds at the sides, which leave the middle free from
 * about x 246 to 1720. Beds and shed are placed by their left edge, and their parts are painted
 * back to front: the soil before the plants, the wall before the roof, door and window.
 */
import { group, line, path, picture, rect } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/** Distant rows of vegetables. */
const rows = (x: number, y: number, name: string, count: number) =>
  rect(x - 20, y + 28, count * 62 + 30, 26, 13, '#A87449') +
  Array.from({ length: count }, (_, i) => group(picture(name), x + i * 62, y - 12, 1.6)).join('');

/** A shed with a round window. */
const shed = (x: number, y: number) =>
  rect(x, y, 200, 170, 6, '#D99B5C') +
  line([40, 80, 120, 160].map((at) => `M${x + at} ${y + 10}V${y + 165}`).join(''), '#C98A4B', 5) +
  path(`M${x - 26} ${y + 10}L${x + 100} ${y - 84}L${x + 226} ${y + 10}Z`, '#B5523F') +
  rect(x + 112, y + 60, 60, 110, 8, '#9A6230') +
  `<circle cx="${x + 54}" cy="${y + 72}" r="26" fill="#FFE9AE" stroke="#9A6230" stroke-width="8"/>`;

/**
 * A bed grows with its count: six plants, 62 apart, get soil 402 wide. The bed at -200 therefore
 * covers x from -220 to 182, and the one at 1740 from 1720 to 2122.
 */
export default {
  /** A garden behind the house. */
  sudoku: landscape('meadow', {
    shapes: {
      far: [
        [-240, 270],
        [300, 215],
        [900, 262],
        [1500, 208],
        [2160, 262],
      ],
      middle: [
        [-240, 372],
        [400, 392],
        [1000, 368],
        [1600, 394],
        [2160, 370],
      ],
      near: [
        [-240, 1000],
        [300, 1030],
        [960, 1044],
        [1600, 1028],
        [2160, 996],
      ],
    },
    behind: plants([
      { name: 'deciduous-tree', x: 1770, y: 390, size: 230 },
      { name: 'evergreen-tree', x: -150, y: 400, size: 230 },
    ]),
    middle:
      shed(20, 250) +
      rows(-200, 560, 'leafy-green', 6) +
      rows(-200, 700, 'carrot', 6) +
      rows(1740, 520, 'tulip', 6) +
      rows(1740, 660, 'leafy-green', 6),
    front: plants([
      { name: 'sunflower', x: -60, y: 1030, size: 190 },
      { name: 'sunflower', x: 1990, y: 1030, size: 200 },
      { name: 'tulip', x: 1850, y: 1050, size: 110 },
    ]),
  }),
};
