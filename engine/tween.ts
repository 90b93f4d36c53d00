import { clock, guarded, onStep } from './clock';
import { isAwake, isHeld } from './hold';
import { inTurn, leaveAlone, showStep, to, type Ease, type Numbers, type Step } from './steps';

const running = new Set<Tween>();

/** A movement that runs on the page's clock. */
export class Tween {
  private start = clock.now();
  private pausedAt?: number;
  private isFinishing = false;
  private settle!: (isComplete: boolean) => void;
  /** Resolves at the end: with true if it came there, with false if it was stopped. */
  readonly ended = new Promise<boolean>((resolve) => (this.settle = resolve));

  /** It ends with its owner. */
  constructor(
    readonly owner: object,
    private readonly step: Step,
    private readonly done?: () => void,
  ) {
    running.add(this);
    showStep(this, step, 0);
  }

  /** Leaves everything where it is; the end handler isn't called. */
  stop(): void {
    if (!running.delete(this)) return;
    this.step.drop();
    this.settle(false);
  }

  /** Goes to the end at once and calls the end handler. */
  finish(): void {
    if (this.isFinishing || !running.has(this)) return;
    this.isFinishing = true;
    showStep(this, this.step, this.step.ms);
    // One of its own calls may have stopped it.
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

  /** For the frame loop. */
  update(now: number, passed: number, ahead: number): void {
    if (this.pausedAt !== undefined) return;
    if (ahead && isAwake(this.owner)) this.start -= ahead;
    if (isHeld(this.owner)) {
      this.start += passed;
      return;
    }
    // What a timer of this frame has begun is younger than the frame.
    const time = Math.max(0, now - this.start);
    if (time < this.step.ms) showStep(this, this.step, time);
    else this.finish();
  }
}

onStep((now, passed, ahead) => {
  for (const tween of [...running]) if (running.has(tween)) tween.update(now, passed, ahead);
});

/**
 * Moves the target's properties to the given values. A property that another tween moves goes over to the new one;
 * the other still ends in its own time.
 */
export const tween = <T extends object>(
  target: T,
  values: Numbers<T>,
  ms: number,
  ease: Ease = 'linear',
  done?: () => void,
): Tween => new Tween(target, to(target, values, Math.max(1, ms), ease), done);

/**
 * Plays steps one after the other: `animate(this, wait(300), to(lid, { y: 0 }, 200), call(this.open))`. It ends with its
 * owner, a node as a rule.
 */
export const animate = (owner: object, ...steps: Step[]): Tween => new Tween(owner, inTurn(...steps));

/** Stops all that the target owns, and lets nobody else's movements take it further. */
export function stopTweens(target: object): void {
  for (const tween of [...running]) if (tween.owner === target) tween.stop();
  leaveAlone(target);
}

/** Brings all that the target owns to its end, end handlers included. */
export function finishTweens(target: object): void {
  for (const tween of [...running]) if (tween.owner === target) tween.finish();
}

/** Whether the target is on its way. */
export const isMoving = (target: object): boolean => [...running].some(({ owner }) => owner === target);

/** How many run. */
export const tweenCount = (): number => running.size;

/** Test builds: ends all of them. */
export const clearAllTweens = (): void => running.forEach((tween) => tween.stop());
