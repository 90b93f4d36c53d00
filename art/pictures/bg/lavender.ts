/*
 * Builds an evening landscape whose middle is a purple field with rows of dots fanning out from
 * the horizon. The rows are joined into one string when the module loads. The field's rectangle
 * precedes them in that string, so the dots lie on top of it.
 */
import { cloud, line } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/** Rows of lavender that meet at the horizon. Nearer blossoms are larger. */
const rows = Array.from({ length: 25 }, (_, i) => {
  const far = 960 + (i - 12) * 62;
  const near = 960 + (i - 12) * 260;
  return Array.from({ length: 6 }, (_, step) => {
    // The power of 1.6 packs the steps near the horizon: the first sixth runs from y 470 to 506,
    // the last from 948 to 1110.
    const at = (share: number) => [far + (near - far) * share ** 1.6, 470 + 640 * share ** 1.6] as const;
    const [x, y] = at(step / 6);
    const [toX, toY] = at((step + 1) / 6);
    const size = 7 + step * 5;
    const purple = ['#A98BD0', '#9C7CC8', '#B79BDB'][(i + step) % 3]!;
    // Dashes of length zero show as dots only under a round or square line cap.
    return line(
      `M${x.toFixed(0)} ${y.toFixed(0)}L${toX.toFixed(0)} ${toY.toFixed(0)}`,
      purple,
      size,
      `stroke-dasharray="0 ${size * 1.5}"`,
    );
  }).join('');
}).join('');

export default {
  lavender: landscape('evening', {
    sky:
      '<circle cx="1480" cy="250" r="120" fill="#FFF3D6"/>' +
      cloud(180, 110, 1, '#FFF2E2', '#FFD3AE') +
      cloud(900, 60, 0.9, '#FFF2E2', '#FFD3AE') +
      cloud(1980, 170, 0.8, '#FFF2E2', '#FFD3AE'),
    behind: plants([
      { name: 'evergreen-tree', x: 60, y: 430, size: 150 },
      { name: 'evergreen-tree', x: 150, y: 440, size: 110 },
      { name: 'house-with-garden', x: 1860, y: 440, size: 170 },
    ]),
    shapes: {
      middle: [
        [-240, 440],
        [400, 450],
        [1000, 440],
        [1600, 455],
        [2160, 440],
      ],
      near: [
        [-240, 1100],
        [960, 1100],
        [2160, 1100],
      ],
    },
    middle: `<rect x="-240" y="470" width="2400" height="620" fill="#8467AE"/>${rows}`,
  }),
};
