import { expect, test } from 'vitest';
import { boxOf, figures, outlinesOf, type Point } from '../../../art/games/tangram';
import { Tangram } from './rules';

/** Returns the distance of a point from a piece, negative if it is inside. All pieces are convex. */
function outside(outline: readonly Point[], [x, y]: Point): number {
  const away = outline.map(([ax, ay], i) => {
    const [bx, by] = outline[(i + 1) % outline.length]!;
    return ((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / Math.hypot(bx - ax, by - ay);
  });
  return Math.min(Math.max(...away), Math.max(...away.map((one) => -one)));
}

test('in every figure, the seven pieces are connected and hardly overlap', () => {
  expect(figures).toHaveLength(35);
  const step = 10;
  const faults = figures.flatMap((_, figure) => {
    const outlines = outlinesOf(figure);
    const { x, y, width, height } = boxOf(outlines.flat());
    const groups = outlines.map((_, i) => i);
    let [covered, twice] = [0, 0];
    for (let px = x; px < x + width; px += step)
      for (let py = y; py < y + height; py += step) {
        const away = outlines.map((outline) => outside(outline, [px, py]));
        const on = away.filter((far) => far < -2).length;
        if (on) covered++;
        if (on > 1) twice++;
        const [first, ...others] = away.flatMap((far, i) => (far < step ? [i] : []));
        for (const other of others) {
          const old = groups[other];
          groups.forEach((one, i) => one === old && (groups[i] = groups[first!]!));
        }
      }
    return new Set(groups).size > 1 || twice / covered > 0.01 ? [{ figure, groups, overlap: twice / covered }] : [];
  });
  expect(faults).toEqual([]);
});

test('a piece dropped near its place or its twin’s fits there, if the place is free', () => {
  // In the figure 7, both small triangles have the same rotation.
  const tangram = new Tangram(7);
  const [one, other] = [tangram.places[1]!, tangram.places[3]!];
  expect(tangram.drop(1, one.x + 91, one.y)).toBeUndefined();
  expect(tangram.drop(1, other.x + 60, other.y + 60)).toBe(other);
  expect(tangram.drop(3, other.x, other.y)).toBeUndefined();
  expect(tangram.placeFor(3)).toBe(one);
  expect(new Set(tangram.missing.map(({ place }) => place))).toEqual(
    new Set(tangram.places.filter((place) => place !== other)),
  );
  expect(tangram.drop(3, one.x, one.y)).toBe(one);
  expect([tangram.laid.size, tangram.qwrong]).toEqual([2, 2]);
  // In the fish they have different rotations.
  const fish = new Tangram(10);
  expect(fish.drop(1, fish.places[3]!.x, fish.places[3]!.y)).toBeUndefined();
});
