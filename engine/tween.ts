import { clock, guarded, onStep } from './clock';

const eases = {
  linear: (t: number) => t,
  quadOut: (t: number) => 1 - (1 - t) ** 2,
  cubicOut: (t: number) => 1 - (1 - t) ** 3,
  cubicIn: (t: number) => t ** 3,
  sineOut: (t: number) => Math.sin((t * Math.PI) / 2),
  /** Goes a tenth too far and comes back. */
  backOut: (t: number) => 1 + 2.70158 * (t - 1) ** 3 + 1.70158 * (t - 1) ** 2,
};

export type Ease = keyof typeof eases;

/** The share of the way that is done at the share `t` of the time. */
export const ease = (name: Ease, t: number): number => eases[name](t);

type Numbers<T> = { [K in keyof T as T[K] extends number | undefined ? K : never]?: number };

const running = new Set<Tween>();

export class Tween {
  private start = clock.now();
  private pausedAt?: number;

  constructor(
    readonly target: object,
    /** From and to, by property. */
    readonly ways: Map<string, [from: number, to: number]>,
    private ms: number,
    private ease: Ease,
    private done?: () => void,
  ) {
    running.add(this);
  }

  /** Leaves the target where it is; the end handler isn't called. */
  stop(): void {
    running.delete(this);
  }

  /** Goes to the end at once and calls the end handler. */
  finish(): void {
    if (!running.delete(this)) return;
    this.set(1);
    if (this.done) guarded(this.done);
  }

  pause(): void {
    this.pausedAt ??= clock.now();
  }

  resume(): void {
    if (this.pausedAt === undefined) return;
    this.start += clock.now() - this.pausedAt;
    this.pausedAt = undefined;
  }

  /** For the frame loop. */
  update(now: number): void {
    if (this.pausedAt !== undefined) return;
    const share = (now - this.start) / this.ms;
    if (share < 1) this.set(eases[this.ease](share));
    else this.finish();
  }

  private set(share: number): void {
    const target = this.target as Record<string, number>;
    for (const [key, [from, to]] of this.ways) target[key] = share === 1 ? to : from + (to - from) * share;
  }
}

onStep((now) => {
  for (const tween of [...running]) if (running.has(tween)) tween.update(now);
});

/**
 * Moves the target's properties to the given values. A property that another tween moves goes over to the new one;
 * the other still ends in its own time.
 */
export function tween<T extends object>(
  target: T,
  to: Numbers<T>,
  ms: number,
  ease: Ease = 'linear',
  done?: () => void,
): Tween {
  const ways = new Map<string, [number, number]>();
  for (const [key, end] of Object.entries(to) as [string, number][]) {
    ways.set(key, [(target as Record<string, number>)[key] ?? 0, end]);
    for (const other of running) if (other.target === target) other.ways.delete(key);
  }
  return new Tween(target, ways, Math.max(1, ms), ease, done);
}

/** Stops all of the target's tweens where they are. */
export function stopTweens(target: object): void {
  for (const tween of [...running]) if (tween.target === target) tween.stop();
}

/** Brings all of the target's tweens to their ends, end handlers included. */
export function finishTweens(target: object): void {
  for (const tween of [...running]) if (tween.target === target) tween.finish();
}

/** How many run. */
export const tweenCount = (): number => running.size;

/** Test builds: leaves none, whoever it belongs to. */
export const clearAllTweens = (): void => running.clear();
