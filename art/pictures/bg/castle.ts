/*
 * Paints a castle courtyard at night, from the sky to the ground. The wall is drawn after the
 * stars and the battlements and hides what reaches below y 206, and the ground in turn covers the
 * feet of the two towers.
 */
import { circle, line, path, rect, star, group } from '../../draw';
import { lighter, palettes, scattered, scene } from '../../draw/landscape';

const [sky, far, wall, near] = palettes.space;

/** Battlements along the top of a wall. */
const teeth = (from: number, to: number, y: number, fill: string) =>
  Array.from({ length: Math.floor((to - from) / 120) + 1 }, (_, i) =>
    rect(from + i * 120, y - 44, 70, 60, 8, fill),
  ).join('');

/**
 * The whole roof is painted first and its left half again in a lighter violet, as if lit from that
 * side.
 */
const tower = (x: number) =>
  rect(x - 110, 170, 220, 900, 0, far) +
  path(`M${x - 140} 176L${x} -40L${x + 140} 176Z`, near) +
  path(`M${x - 140} 176L${x} -40L${x} 176Z`, '#8A72D6') +
  rect(x - 32, 260, 64, 100, 32, '#FFC533') +
  line(`M${x} 262V360M${x - 30} 316H${x + 30}`, '#9A6230', 7);

const stones = Array.from({ length: 46 }, (_, i) => {
  const [column, row] = [i % 8, Math.floor(i / 8)];
  // Odd rows move by 150, half a column, as in brickwork. Stone 10 is in column 2 of row 1: x is
  // -200 + 600 + 150 + 10 = 560.
  const x = -200 + column * 300 + (row % 2 ? 150 : 0) + ((i * 37) % 60);
  // The remainder is 0 for every third stone, which leaves gaps in the pattern.
  return (i * 7) % 3 ? rect(x, 250 + row * 116 + ((i * 29) % 30), 96, 40, 12, '#1B4267') : '';
}).join('');

const stars = scattered(26, 190)
  .map(([x, y], i) => (i % 5 ? circle(x, y, 3 + (i % 3), '#8FA9C3') : group(star('#FFE28F'), x, y, 0.22)))
  .join('');

export default {
  /** A courtyard inside the castle's walls, at night. */
  castle: scene(
    rect(-240, 0, 2400, 1080, 0, sky) +
      stars +
      teeth(-240, 2160, 216, lighter(wall, 0.12)) +
      rect(-240, 206, 2400, 880, 0, wall) +
      rect(-240, 206, 2400, 12, 0, lighter(wall, 0.2)) +
      stones +
      tower(-90) +
      tower(2010) +
      rect(-240, 968, 2400, 112, 0, '#3E3A80') +
      rect(-240, 968, 2400, 12, 0, lighter('#3E3A80', 0.25)) +
      [-160, 180, 560, 900, 1260, 1600, 1960]
        .map((x, i) => rect(x, 1002 + (i % 2) * 34, 150, 20, 10, '#4D4896'))
        .join(''),
  ),
};
