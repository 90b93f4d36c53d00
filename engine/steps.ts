import { guarded } from './clock';

const eases = {
  linear: (t: number) => t,
  quadIn: (t: number) => t * t,
  quadOut: (t: number) => 1 - (1 - t) ** 2,
  cubicOut: (t: number) => 1 - (1 - t) ** 3,
  cubicIn: (t: number) => t ** 3,
  sineOut: (t: number) => Math.sin((t * Math.PI) / 2),
  /** Starts and stops gently, for things that swing. */
  sineInOut: (t: number) => (1 - Math.cos(t * Math.PI)) / 2,
  /** Overshoots by a tenth and returns. */
  backOut: (t: number) => 1 + 2.70158 * (t - 1) ** 3 + 1.70158 * (t - 1) ** 2,
  /** Falls and bounces three times, each time lower. */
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

/** Returns the progress of the movement at the share `t` of its time. */
export const ease = (name: Ease, t: number): number => eases[name](t);

/** A part of a movement. It can be shown at any point of its time. */
export interface Step {
  readonly ms: number;
  /** Shows the step at a time from 0 to `ms`. The first call begins it. The time may also go backwards. */
  show(time: number): void;
  /** Called when the movement has ended or was stopped. */
  drop(): void;
}

export type Numbers<T> = { [K in keyof T as T[K] extends number | undefined ? K : never]?: number };

/** Steps that are moving something. A property belongs to the movement that began last. */
const moving = new Set<Move>();
/** The movement whose steps are currently shown. */
let current: object | undefined;

/** Shows a step on behalf of a movement. */
export function showStep(movement: object, step: Step, time: number): void {
  const outer = current;
  current = movement;
  step.show(time);
  current = outer;
}

class Move implements Step {
  /** Start and end value of each property. */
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

  /** Stops moving these properties. Default: all. */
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

/** Stops all steps that are moving the target. Steps that haven't begun yet will still run. */
export function stopSteps(target: object): void {
  for (const move of moving) if (move.target === target) move.leave();
}

/** Moves the target's numbers to these values, from whatever they are when the step begins. */
export const to = <T extends object>(target: T, values: Numbers<T>, ms: number, ease: Ease = 'linear'): Step =>
  new Move(target as Record<string, number>, values as Record<string, number>, ms, ease);

const nothing = () => {};

export const wait = (ms: number): Step => ({ ms, show: nothing, drop: nothing });

export const call = (run: () => void): Step => ({ ms: 0, show: () => guarded(run), drop: nothing });

class Row implements Step {
  readonly ms: number;
  /** Start time of each step, and then the end of the last one. */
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
      // Counts first, because the step may call a function that shows this row again.
      this.turn++;
      step.show(step.ms);
    }
  }

  drop(): void {
    this.dropped = true;
    for (const step of this.steps) step.drop();
  }
}

/** Plays the steps one after the other. */
export const inTurn = (...steps: Step[]): Step => new Row(steps);

/** Plays the steps at the same time. It ends with the longest one. */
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

/** Repeats a step, endlessly if `times` isn't given. With `back` every second round runs backwards. */
export function repeat(step: Step, { times = Infinity, back = false } = {}): Step {
  const length = Math.max(1, step.ms);
  let round = 0;
  const at = (time: number) => step.show(back && round % 2 ? step.ms - time : time);
  return {
    ms: length * times,
    show(time) {
      // `finish` was called on an endless repetition: show the end of a round.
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
