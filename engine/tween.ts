import { clock, guarded, onStep } from './clock';
import { isAwake, isHeld } from './hold';
import { inTurn, stopSteps, showStep, to, type Ease, type Numbers, type Step } from './steps';

const running = new Set<Tween>();

/** A movement that runs on the page's clock. */
export class Tween {
  private start = clock.now();
  private pausedAt?: number;
  private isFinishing = false;
  private settle!: (isComplete: boolean) => void;
  /** Resolves at the end: `true` if the movement was completed, `false` if it was stopped. */
  readonly ended = new Promise<boolean>((resolve) => (this.settle = resolve));

  /** The movement ends when its owner is destroyed. */
  constructor(
    readonly owner: object,
    private readonly step: Step,
    private readonly done?: () => void,
  ) {
    running.add(this);
    showStep(this, step, 0);
  }

  /** Stops the movement and leaves everything where it is. `done` isn't called. */
  stop(): void {
    if (!running.delete(this)) return;
    this.step.drop();
    this.settle(false);
  }

  /** Jumps to the end and calls `done`. */
  finish(): void {
    if (this.isFinishing || !running.has(this)) return;
    this.isFinishing = true;
    showStep(this, this.step, this.step.ms);
    // A function called by the last steps may have stopped the movement.
    if (!running.delete(this)) return;
    this.step.drop();
    if (this.done) guarded(this.done);
    this.settle(true);
  }

  pause(): void {
    this.pausedAt ??= clock.now();
  }

  resume(): void {
    if (this.pausedAt === undefined) return;
    this.start += clock.now() - this.pausedAt;
    this.pausedAt = undefined;
  }

  /** Called by the frame loop. */
  update(now: number, passed: number, ahead: number): void {
    if (this.pausedAt !== undefined) return;
    if (ahead && isAwake(this.owner)) this.start -= ahead;
    if (isHeld(this.owner)) {
      this.start += passed;
      return;
    }
    // A movement that a timer has begun in this frame can be younger than the frame's time.
    const time = Math.max(0, now - this.start);
    if (time < this.step.ms) showStep(this, this.step, time);
    else this.finish();
  }
}

onStep((now, passed, ahead) => {
  for (const tween of [...running]) if (running.has(tween)) tween.update(now, passed, ahead);
});

/**
 * Moves the target's properties to the given values. If another tween moves one of them, the new tween takes it over;
 * the other one still ends at its normal time.
 */
export const tween = <T extends object>(
  target: T,
  values: Numbers<T>,
  ms: number,
  ease: Ease = 'linear',
  done?: () => void,
): Tween => new Tween(target, to(target, values, Math.max(1, ms), ease), done);

/**
 * Plays steps one after the other: `animate(this, wait(300), to(lid, { y: 0 }, 200), call(this.open))`. The movement
 * ends with its owner, usually a node.
 */
export const animate = (owner: object, ...steps: Step[]): Tween => new Tween(owner, inTurn(...steps));

/** Stops all movements that the target owns, and keeps other movements from moving it further. */
export function stopTweens(target: object): void {
  for (const tween of [...running]) if (tween.owner === target) tween.stop();
  stopSteps(target);
}

/** Completes all movements that the target owns, including their `done` functions. */
export function finishTweens(target: object): void {
  for (const tween of [...running]) if (tween.owner === target) tween.finish();
}

/** Whether the target owns a running movement. */
export const isMoving = (target: object): boolean => [...running].some(({ owner }) => owner === target);

/** Number of running movements. */
export const tweenCount = (): number => running.size;

/** Test builds: stops all movements. */
export const clearAllTweens = (): void => running.forEach((tween) => tween.stop());
