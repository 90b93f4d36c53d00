import { Box, stage, timers, type Touch } from '../../../engine';

/** Pixels that a swimmer moves beyond the edge before it comes in again on the other side. */
const OUT = 130;
/**
 * Pixels between two swimmers of a lane when one comes in. Later they may be a little closer, but never in front of
 * each other.
 */
const APART = 340;
const CLOSE = 250;
/** Where the first swimmer of each lane begins, as a share of its way. The values spread them over the water. */
const SPREAD = [0.72, 0.2, 0.45, 0.62, 0.25];
/** Pixels per second of a swimmer that comes in, until it can be seen. */
const HURRY = 260;

/** Something that swims in a lane. Its position is its centre. */
export abstract class Swimmer extends Box {
  lane = 0;
  /** Pixels since it came in. */
  way = 0;

  /** Turns the swimmer in the direction in which it swims. */
  abstract face(isBackwards: boolean): void;
}

/** Water in lanes. All swimmers of a lane have the same speed, and every second lane flows to the left. */
export class Lanes extends Box {
  readonly swimmers: Swimmer[] = [];
  private time = 0;

  /** `speeds` are pixels per second, for each lane. */
  constructor(private readonly speeds: readonly number[]) {
    super();
    this.mouseThrough = true;
    timers.frame(this, this.swim);
  }

  /** Adds a swimmer to the emptiest lane. It comes in from the side, or is visible immediately if `isThere` is true. */
  enter(one: Swimmer, isThere = false): void {
    const counts = this.speeds.map((_, lane) => this.swimmers.filter((other) => other.lane === lane).length);
    const lane = counts.indexOf(Math.min(...counts));
    const { circuit } = this;
    const way = this.swimmers.find((other) => other.lane === lane)?.way;
    one.lane = lane;
    if (isThere) one.way = way === undefined ? OUT + stage.width * SPREAD[lane % SPREAD.length]! : way + circuit / 2;
    else if (way === undefined) one.way = 0;
    else one.way = way < APART ? way - APART : way > circuit - APART ? way - circuit - APART : 0;
    one.way %= circuit;
    one.face(this.isBackwards(lane));
    this.swimmers.push(one);
    this.add(one);
    this.show(one);
  }

  /** Takes a swimmer out of its lane. It stays where it is. */
  leave(one: Swimmer): void {
    const at = this.swimmers.indexOf(one);
    if (at >= 0) this.swimmers.splice(at, 1);
  }

  /** Puts a swimmer back into its lane, at its current place. */
  comeBack(one: Swimmer): void {
    one.way = (this.isBackwards(one.lane) ? stage.width - one.x : one.x) + OUT;
    this.swimmers.push(one);
    this.add(one);
  }

  /** Returns the swimmer nearest to a touch, if it is within `reach` pixels. */
  nearest(touch: Touch, reach: number): Swimmer | undefined {
    const { x, y } = this.fromStage(touch.x, touch.y);
    const far = (one: Swimmer) => Math.hypot(one.x - x, one.y - y);
    const [nearest] = [...this.swimmers].sort((a, b) => far(a) - far(b));
    return nearest && far(nearest) <= reach ? nearest : undefined;
  }

  /** Returns the vertical centre of a lane. */
  depth(lane: number): number {
    return ((lane + 0.5) * this.height) / this.speeds.length;
  }

  private isBackwards(lane: number): boolean {
    return lane % 2 === 1;
  }

  private get circuit(): number {
    return stage.width + 2 * OUT;
  }

  private swim(passed: number): void {
    this.time += passed;
    for (const one of this.swimmers) {
      const speed = this.speeds[one.lane]!;
      const hurries = one.way < 1.5 * OUT && this.ahead(one) > CLOSE;
      one.way += ((hurries ? Math.max(speed, HURRY) : speed) * passed) / 1000;
      if (one.way > this.circuit) one.way -= this.circuit;
      this.show(one);
    }
  }

  /** Returns the distance to the next swimmer of the same lane. */
  private ahead(one: Swimmer): number {
    const { circuit } = this;
    const others = this.swimmers.filter((other) => other !== one && other.lane === one.lane);
    return Math.min(...others.map(({ way }) => (((way - one.way) % circuit) + circuit) % circuit), circuit);
  }

  private show(one: Swimmer): void {
    const x = one.way - OUT;
    const y = this.depth(one.lane) + 8 * Math.sin(this.time / 500 + one.lane);
    one.set({ x: this.isBackwards(one.lane) ? stage.width - x : x, y });
  }
}
