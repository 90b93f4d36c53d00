import { guarded } from './clock';

const eases = {
  linear: (t: number) => t,
  quadIn: (t: number) => t * t,
  quadOut: (t: number) => 1 - (1 - t) ** 2,
  cubicOut: (t: number) => 1 - (1 - t) ** 3,
  cubicIn: (t: number) => t ** 3,
  sineOut: (t: number) => Math.sin((t * Math.PI) / 2),
  /** Starts and stops gently: for what swings. */
  sineInOut: (t: number) => (1 - Math.cos(t * Math.PI)) / 2,
  /** Goes a tenth too far and comes back. */
  backOut: (t: number) => 1 + 2.70158 * (t - 1) ** 3 + 1.70158 * (t - 1) ** 2,
  /** Falls and hops twice. */
  bounceOut(t: number): number {
    const hop = (middle: number, height: number) => 1 - height + 7.5625 * (t - middle) ** 2;
    return t < 4 / 11
      ? 7.5625 * t * t
      : t < 8 / 11
        ? hop(6 / 11, 0.25)
        : hop(t < 10 / 11 ? 9 / 11 : 21 / 22, t < 10 / 11 ? 0.0625 : 0.015625);
  },
};

export type Ease = keyof typeof eases;

/** The share of the way that is done at the share `t` of the time. */
export const ease = (name: Ease, t: number): number => eases[name](t);

/** A part of a movement, which can be shown at any moment of its time. */
export interface Step {
  readonly ms: number;
  /** Shows it at a time from 0 to `ms`; it begins with the first call, and may go back. */
  show(time: number): void;
  /** The movement is over or was stopped. */
  drop(): void;
}

export type Numbers<T> = { [K in keyof T as T[K] extends number | undefined ? K : never]?: number };

/** What is on its way. A property belongs to the movement that began last. */
const moving = new Set<Move>();
/** The movement whose steps are being shown. */
let current: object | undefined;

/** Shows a whole movement's step. */
export function showStep(movement: object, step: Step, time: number): void {
  const outer = current;
  current = movement;
  step.show(time);
  current = outer;
}

class Move implements Step {
  /** From and to, by property. */
  private ways?: Map<string, [from: number, to: number]>;
  private movement?: object;

  constructor(
    readonly target: Record<string, number>,
    private readonly values: Record<string, number>,
    readonly ms: number,
    private readonly ease: Ease,
  ) {}

  show(time: number): void {
    const share = this.ms ? time / this.ms : 1;
    const done = eases[this.ease](share);
    for (const [key, [from, to]] of (this.ways ??= this.begin()))
      this.target[key] = share === 1 ? to : from + (to - from) * done;
  }

  drop(): void {
    moving.delete(this);
  }

  /** Leaves these properties to others, or all. */
  leave(keys: readonly string[] = Object.keys(this.values)): void {
    for (const key of keys) this.ways?.delete(key);
  }

  private begin(): Map<string, [number, number]> {
    const { target, values } = this;
    const keys = Object.keys(values);
    for (const other of moving) if (other.target === target && other.movement !== current) other.leave(keys);
    this.movement = current;
    moving.add(this);
    return new Map(Object.entries(values).map(([key, to]) => [key, [target[key] ?? 0, to]]));
  }
}

/** Lets no step move the target on; those that haven't begun yet still will. */
export function leaveAlone(target: object): void {
  for (const move of moving) if (move.target === target) move.leave();
}

/** Moves the target's numbers to these values, from wherever they are when its turn comes. */
export const to = <T extends object>(target: T, values: Numbers<T>, ms: number, ease: Ease = 'linear'): Step =>
  new Move(target as Record<string, number>, values as Record<string, number>, ms, ease);

const nothing = () => {};

export const wait = (ms: number): Step => ({ ms, show: nothing, drop: nothing });

export const call = (run: () => void): Step => ({ ms: 0, show: () => guarded(run), drop: nothing });

class Row implements Step {
  readonly ms: number;
  /** When each step starts, and when the last one ends. */
  private readonly starts = [0];
  private turn = 0;
  private dropped = false;

  constructor(private readonly steps: readonly Step[]) {
    for (const { ms } of steps) this.starts.push(this.starts.at(-1)! + ms);
    this.ms = this.starts.at(-1)!;
  }

  show(time: number): void {
    const { steps, starts } = this;
    for (; this.turn && time < starts[this.turn]!; this.turn--) if (steps[this.turn]?.ms) steps[this.turn]!.show(0);
    while (this.turn < steps.length && !this.dropped) {
      const step = steps[this.turn]!;
      const own = time - starts[this.turn]!;
      if (own < step.ms) return step.show(own);
      // A call may come back here.
      this.turn++;
      step.show(step.ms);
    }
  }

  drop(): void {
    this.dropped = true;
    for (const step of this.steps) step.drop();
  }
}

/** One after the other. */
export const inTurn = (...steps: Step[]): Step => new Row(steps);

/** All at once; it ends with the longest. */
export function together(...steps: Step[]): Step {
  const shown: number[] = [];
  return {
    ms: Math.max(...steps.map(({ ms }) => ms)),
    show(time) {
      steps.forEach((step, i) => {
        const own = Math.min(time, step.ms);
        if (own !== shown[i]) step.show((shown[i] = own));
      });
    },
    drop: () => steps.forEach((step) => step.drop()),
  };
}

/** Again and again, without end if `times` isn't given; `back` goes every second time backwards. */
export function repeat(step: Step, { times = Infinity, back = false } = {}): Step {
  const length = Math.max(1, step.ms);
  let round = 0;
  const at = (time: number) => step.show(back && round % 2 ? step.ms - time : time);
  return {
    ms: length * times,
    show(time) {
      // Finished before its time: it rests where a round ends.
      if (time === Infinity) return step.show(back ? 0 : step.ms);
      for (const now = Math.min(times - 1, Math.floor(time / length)); round < now;) {
        at(step.ms);
        round++;
        at(0);
      }
      at(Math.min(step.ms, time - round * length));
    },
    drop: () => step.drop(),
  };
}
