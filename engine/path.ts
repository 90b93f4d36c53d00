import type { Node, Point } from './node';
import { ease as easeAt, type Ease, type Step } from './steps';

/** Number of straight pieces in the curve between two points. */
const FINE = 12;

/** A path through points: straight lines, or with `round` a smooth curve. */
export class Path {
  readonly length: number;
  private readonly places: Point[] = [];
  /** Distance from the start to each point of `places`. */
  private readonly ways = [0];

  constructor(points: readonly Point[], { round = false, closed = false } = {}) {
    const all = closed ? [...points, points[0]!] : points;
    const near = (i: number) => {
      const last = all.length - 1;
      return all[closed ? (i + last) % last : Math.max(0, Math.min(last, i))]!;
    };
    const bend = (i: number, t: number, axis: 'x' | 'y') => {
      const [a, b, c, d] = [near(i - 1)[axis], all[i]![axis], all[i + 1]![axis], near(i + 2)[axis]];
      return b + (t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d)))) / 2;
    };
    for (let i = 0; i < all.length - 1; i++)
      for (let piece = 0; piece < (round ? FINE : 1); piece++)
        this.places.push({ x: bend(i, piece / FINE, 'x'), y: bend(i, piece / FINE, 'y') });
    this.places.push(all.at(-1)!);
    for (const [i, { x, y }] of this.places.slice(1).entries())
      this.ways.push(this.ways[i]! + Math.hypot(x - this.places[i]!.x, y - this.places[i]!.y));
    this.length = this.ways.at(-1)!;
  }

  /**
   * Returns the position after this many pixels, and the direction there in degrees. Before the start and after the
   * end, the path continues straight.
   */
  at(distance: number): Point & { angle: number } {
    const next = this.ways.findIndex((way) => way > distance);
    const i = Math.max(1, next < 0 ? this.ways.length - 1 : next);
    const [from, to] = [this.places[i - 1]!, this.places[i]!];
    const share = (distance - this.ways[i - 1]!) / (this.ways[i]! - this.ways[i - 1]! || 1);
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    return { x: from.x + dx * share, y: from.y + dy * share, angle: (Math.atan2(dy, dx) * 180) / Math.PI };
  }
}

/** Moves a node along a path at an even speed. With `turns` the node turns in the direction of its movement. */
export const follow = (
  node: Node,
  path: Path,
  ms: number,
  { ease = 'linear', turns = false }: { ease?: Ease; turns?: boolean } = {},
): Step => ({
  ms,
  show(time) {
    const { x, y, angle } = path.at(easeAt(ease, time / ms) * path.length);
    node.set(turns ? { x, y, rotation: angle } : { x, y });
  },
  drop() {},
});
