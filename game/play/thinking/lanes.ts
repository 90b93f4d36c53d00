import { Box, stage, timers, type Touch } from '../../../engine';

/** How far one swims out before it comes in again on the other side. */
const OUT = 130;
/** From one to the next in a lane, when it comes in; later they may be a little closer, never one before the other. */
const APART = 340;
const CLOSE = 250;
/** Where the first one of each lane begins, in shares of its way: all over the water. */
const SPREAD = [0.72, 0.2, 0.45, 0.62, 0.25];
/** Who comes in hurries until it can be seen. */
const HURRY = 260;

/** Swims in a lane; its place is its middle. */
export abstract class Swimmer extends Box {
  lane = 0;
  /** Pixels since it came in. */
  way = 0;

  /** Looks where it swims to. */
  abstract face(isBackwards: boolean): void;
}

/** Water in lanes: in each all are equally fast, and every second one flows to the left. */
export class Lanes extends Box {
  readonly swimmers: Swimmer[] = [];
  private time = 0;

  /** `speeds`: pixels a second, for each lane. */
  constructor(private readonly speeds: readonly number[]) {
    super();
    this.mouseThrough = true;
    timers.frame(this, this.swim);
  }

  /** Comes into the emptiest lane: from the side, or `isThere` at once. */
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

  /** It is taken out, and stays where it is. */
  leave(one: Swimmer): void {
    const at = this.swimmers.indexOf(one);
    if (at >= 0) this.swimmers.splice(at, 1);
  }

  /** Back into its lane, from where it is. */
  comeBack(one: Swimmer): void {
    one.way = (this.isBackwards(one.lane) ? stage.width - one.x : one.x) + OUT;
    this.swimmers.push(one);
    this.add(one);
  }

  /** Who is nearest to a touch. */
  nearest(touch: Touch, reach: number): Swimmer | undefined {
    const { x, y } = this.fromStage(touch.x, touch.y);
    const far = (one: Swimmer) => Math.hypot(one.x - x, one.y - y);
    const [nearest] = [...this.swimmers].sort((a, b) => far(a) - far(b));
    return nearest && far(nearest) <= reach ? nearest : undefined;
  }

  /** The middle of a lane. */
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

  /** How far it is to the next one of the lane. */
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
