/*
 * Draws a dashed rectangle with round corners as separate short open lines. The border is treated
 * as one closed path, and an inner function turns a distance along it into a point.
 */
import type { Drawing, Pen } from '../../engine';

interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

const DASH = 12;
const GAP = 8;

/** Draws a dashed border of any size. A stretched picture would stretch the dashes, too. */
export function dashes(drawing: Drawing, { x, y, width, height }: Frame, radius: number, pen: Pen): void {
  // Neither is negative as long as `radius` is at most half the shorter side.
  const straight = [width - 2 * radius, height - 2 * radius] as const;
  const arc = (Math.PI / 2) * radius;
  const length = 2 * (straight[0] + straight[1]) + 4 * arc;
  // A whole number of dashes makes the last gap end where the first dash starts. For 200 by 100
  // with radius 20, the length is about 566, which gives 28 steps of 20.2.
  const count = Math.max(8, Math.round(length / (DASH + GAP)));
  const sides = [
    { from: [x + radius, y], towards: [1, 0] },
    { from: [x + width, y + radius], towards: [0, 1] },
    { from: [x + width - radius, y + height], towards: [-1, 0] },
    { from: [x, y + height - radius], towards: [0, -1] },
  ] as const;
  /** Returns the point at this distance along the border, clockwise. */
  const at = (way: number): [number, number] => {
    let left = way % length;
    for (const [i, { from, towards }] of sides.entries()) {
      const run = straight[i % 2]!;
      const [dx, dy] = towards;
      const along = Math.min(left, run);
      const place = [from[0] + dx * along, from[1] + dy * along] as [number, number];
      if (left <= run) return place;
      left -= run;
      // The point is on the curve of a corner.
      if (left <= arc) {
        // `left / radius` is the angle turned so far. With radius 0 this is never reached, since
        // `left` is above 0 here.
        const [ahead, inwards] = [radius * Math.sin(left / radius), radius * (1 - Math.cos(left / radius))];
        return [place[0] + dx * ahead - dy * inwards, place[1] + dy * ahead + dx * inwards];
      }
      left -= arc;
    }
    return [x + radius, y];
  };
  const step = length / count;
  const long = (step * DASH) / (DASH + GAP);
  for (let i = 0; i < count; i++) {
    // The middle point lets a dash bend round a corner.
    const points = [0, 0.5, 1].flatMap((part) => at(i * step + part * long));
    drawing.poly(points, { ...pen, open: true });
  }
}
