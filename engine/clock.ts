import { testSetup } from './test-setup';

/** In tests time can stand still until the test calls `advance`. */
const byHand = testSetup?.handClock ?? false;

const start = performance.now();
let handTime = 0;
let lastStep = 0;

type Step = (now: number, passed: number) => void;
/** When the time was stopped, and how long it has stood still before. */
let stoppedAt: number | undefined;
let stood = 0;

const running = (): number => (byHand ? handTime : performance.now() - start);
const steps: Step[] = [];
const beforeDraw: (() => void)[] = [];

export const clock = {
  /** Milliseconds since the page's start: the only time that timers, tweens and rounds go by. */
  now: (): number => (stoppedAt ?? running()) - stood,

  /** The whole page stands still, timers and movements included, until `resume`. It can still be drawn. */
  pause(): void {
    stoppedAt ??= running();
  },

  resume(): void {
    if (stoppedAt !== undefined) stood += running() - stoppedAt;
    stoppedAt = undefined;
  },

  /** As `now`, but it also goes on while the page stands still: for how quick a finger was. */
  always: (): number => running(),

  /** The date in milliseconds. It is real in tests too: results are told apart by the moment of their end. */
  wall: (): number => Date.now(),

  /** The stage calls this before each draw. */
  tick(): void {
    if (!byHand) step(clock.now());
    for (const run of beforeDraw) run();
  },
};

function step(now: number): void {
  const passed = now - lastStep;
  if (passed <= 0) return;
  lastStep = now;
  for (const run of steps) run(now, passed);
}

/** For the engine's own parts: runs in the order of adding, whenever time has passed. */
export function onStep(run: Step): void {
  steps.push(run);
}

/** For the engine's own parts: runs before each draw, also while the time stands still. */
export function onDraw(run: () => void): void {
  beforeDraw.push(run);
}

/** Test builds: moves the time on, frame by frame, as a phone with 60 frames a second would see it. */
export function advance(ms: number, frame = 1000 / 60): void {
  if (!byHand) throw new Error('Only tests can move the clock.');
  const end = handTime + ms;
  while (handTime < end) {
    handTime = Math.min(end, handTime + frame);
    step(clock.now());
    for (const run of beforeDraw) run();
  }
}

/** Lets one failing callback not take the others' turn; the page's error handler still gets to see it. */
export function guarded(run: () => void): void {
  try {
    run();
  } catch (error) {
    queueMicrotask(() => {
      throw error;
    });
  }
}
