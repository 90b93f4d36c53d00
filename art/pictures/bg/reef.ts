/*
 * Paints an underwater scene from back to front: water, two reefs, beams of light, weed, a tilted
 * abacus, sand and finally corals and shells. The pieces are strings built at load time and joined
 * in the export. The sand must follow the weed and the abacus, because it buries their lower ends.
 */
import { bead, circle, group, land, line, path, rect } from '../../draw';
import { lighter, plants, scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

const { color } = tokens;
/**
 * Beams lean left and widen from 120 or more at the surface to 280 at the bottom.
 */
const rays = [-60, 380, 900, 1330, 1820]
  .map((x, i) => path(`M${x} 0H${x + 120 + i * 8}L${x - 20} 1080H${x - 300}Z`, '#fff', 'opacity=".09"'))
  .join('');

const weed = (x: number, y: number, size: number, fill: string) =>
  [-1, 0, 1]
    .map((side) => {
      // The outer blades reach 0.72 of the full size: for size 320 on y 960 the middle one ends at
      // 640, the others near 730.
      const [foot, top] = [x + side * 22, y - size * (side ? 0.72 : 1)];
      const swing = size * 0.14;
      // The T command mirrors the previous control point, so the upper half bends the other way
      // and the blade forms an S.
      return line(`M${foot} ${y}Q${foot - swing} ${y - size * 0.25} ${foot + side * 8} ${(y + top) / 2}T${foot + side * 18} ${top}`, fill, 17); // prettier-ignore
    })
    .join('');

/** An abacus that has sunk with its ship. */
const sunken = group(
  rect(-190, -120, 380, 216, 24, color.woodEdge) +
    rect(-190, -128, 380, 216, 24, color.wood) +
    rect(-166, -104, 332, 168, 10, '#3C88B0') +
    rect(-166, -52, 332, 10, 0, color.wood) +
    [-130, -78, -26, 26, 78, 130]
      .map(
        (x, i) =>
          rect(x - 4, -104, 8, 168, 0, color.woodEdge) +
          [-92 + (i % 2) * 14, 40 - (i % 3) * 8, 14 - (i % 3) * 8, -12 - (i % 3) * 8]
            .map((y) => group(bead(46, 26, i === 3 ? 'red' : 'gold', { light: false }), x - 23, y - 2))
            .join(''),
      )
      .join(''),
  520,
  960,
  1,
  -13,
);

/**
 * The beams come after both reefs but before the weed, so they brighten the distance and leave the
 * nearer things unchanged.
 */
export default {
  reef: scene(
    rect(-240, 0, 2400, 1080, 0, '#7CCBEA') +
      land(
        [
          [-240, 250],
          [300, 190],
          [1000, 280],
          [1600, 200],
          [2160, 270],
        ],
        '#5DB6DC',
        '#9BD8F0',
      ) +
      land(
        [
          [-240, 640],
          [160, 520],
          [560, 690],
          [1100, 610],
          [1560, 720],
          [1900, 540],
          [2160, 620],
        ],
        '#45A0CB',
        lighter('#45A0CB', 0.3),
      ) +
      rays +
      weed(-150, 960, 320, '#3B9E86') +
      weed(90, 980, 230, '#4DB597') +
      weed(1700, 980, 300, '#3B9E86') +
      weed(1900, 990, 380, '#4DB597') +
      weed(1240, 990, 190, '#3B9E86') +
      sunken +
      land(
        [
          [-240, 930],
          [240, 972],
          [820, 950],
          [1400, 985],
          [2160, 935],
        ],
        '#F0D797',
        '#F9EBC4',
      ) +
      plants([
        { name: 'coral', x: 260, y: 1020, size: 150 },
        { name: 'coral', x: 1600, y: 1016, size: 190 },
        { name: 'coral', x: -120, y: 1030, size: 180 },
        { name: 'spiral-shell', x: 900, y: 1040, size: 80 },
        { name: 'rock', x: 1380, y: 1030, size: 110 },
        { name: 'rock', x: 2040, y: 1040, size: 150 },
      ]) +
      [120, 420, 700, 1080, 1250, 1780].map((x, i) => circle(x, 1030 + (i % 3) * 14, 6, '#D4B468')).join(''),
  ),
};
