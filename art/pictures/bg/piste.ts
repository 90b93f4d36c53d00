/*
 * Builds a snowy slope with peaks behind it, pines along it and short ski tracks. Hills, pines and
 * tracks all descend towards the right, so a change to the slope has to be carried through the
 * three of them.
 */
import { circle, line, path } from '../../draw';
import { landscape, plants, type Plant } from '../../draw/landscape';

/**
 * The point given is the summit, and both sides fall at 45 degrees. The snow cap uses 0.42 for
 * both axes, which keeps its outer corners exactly on those sides.
 */
const peak = (x: number, y: number, size: number, fill: string) =>
  path(`M${x - size} ${y + size}L${x} ${y}L${x + size} ${y + size}Z`, fill) +
  path(
    `M${x - size * 0.42} ${y + size * 0.42}L${x} ${y}L${x + size * 0.42} ${y + size * 0.42}L${x + size * 0.2} ${y + size * 0.34}L${x + size * 0.06} ${y + size * 0.46}L${x - size * 0.16} ${y + size * 0.33}Z`,
    '#fff',
  );
/**
 * A row holds x, y and size, and must have all three, because the assertions below drop the check.
 */
const pines: Plant[] = [
  [-160, 560, 150],
  [-60, 574, 110],
  [90, 590, 140],
  [980, 700, 120],
  [1090, 716, 160],
  [1380, 750, 130],
  [1500, 770, 170],
  [1760, 800, 150],
  [1900, 824, 190],
  [2080, 850, 150],
].map(([x, y, size]) => ({ name: 'evergreen-tree', x: x!, y: y!, size: size! }));
const tracks = Array.from({ length: 12 }, (_, i) => {
  const x = -200 + ((i * 487) % 2300);
  // The factor 0.16 equals 24 / 150, the slope of a track itself. Track 1 starts at x 287 and y
  // 785.
  const y = 700 + 0.16 * (x - 200) + ((i * 71) % 300);
  return line(`M${x} ${y}L${x + 150} ${y + 24}`, '#D3E6F5', 8);
}).join('');

/** A ski slope that falls to the right. */
export default {
  piste: landscape('snow', {
    behind:
      peak(260, 330, 330, '#B9D3EA') +
      peak(760, 380, 360, '#A6C5E2') +
      peak(1500, 350, 420, '#B9D3EA') +
      peak(2000, 420, 360, '#A6C5E2'),
    shapes: {
      far: [
        [-240, 470],
        [300, 520],
        [1100, 640],
        [2160, 800],
      ],
      middle: [
        [-240, 560],
        [200, 606],
        [900, 716],
        [1500, 800],
        [2160, 900],
      ],
      near: [
        [-240, 1000],
        [500, 1030],
        [1200, 1064],
        [2160, 1078],
      ],
    },
    middle: plants(pines) + tracks + circle(-300, 0, 1, '#fff'),
  }),
};
