import { testSetup } from './test-setup';

/** In tests time can stand still until the test calls `advance`. */
const byHand = testSetup?.handClock ?? false;

const start = performance.now();
let handTime = 0;
/** What runs in a frame sees a later time than the frame's own, as with a real clock. */
const SPENT = 0.00001;
let lastStep = 0;
let lastFrame = 0;

type Step = (now: number, passed: number, ahead: number) => void;
/** When the time was stopped, and how long it has stood still before. */
let stoppedAt: number | undefined;
let stood = 0;
/** Why it stands still: it goes on when all of them are over. */
const reasons = new Set<string>();
const followers: ((stands: boolean) => void)[] = [];

const running = (): number => (byHand ? handTime : performance.now() - start);
const steps: Step[] = [];
const beforeDraw: (() => void)[] = [];

export const clock = {
  /** Milliseconds since the page's start: the only time that timers, tweens and rounds go by. */
  now: (): number => (stoppedAt ?? running()) - stood,

  /**
   * The whole page stands still, with its timers, movements and sounds, until everybody who paused it has resumed it. It can
   * still be drawn, and what is `awake` goes on.
   */
  pause(by = ''): void {
    reasons.add(by);
    if (stoppedAt !== undefined) return;
    stoppedAt = running();
    for (const follow of followers) follow(true);
  },

  resume(by = ''): void {
    reasons.delete(by);
    if (stoppedAt === undefined || reasons.size) return;
    stood += running() - stoppedAt;
    stoppedAt = undefined;
    for (const follow of followers) follow(false);
  },

  get stands(): boolean {
    return stoppedAt !== undefined;
  },

  /** As `now`, but it also goes on while the page stands still: for how quick a finger was. */
  always: (): number => running(),

  /** The date in milliseconds. It is real in tests too: results are told apart by the moment of their end. */
  wall: (): number => Date.now(),

  /** The stage calls this before each draw. */
  tick(): void {
    if (!byHand) step();
    for (const run of beforeDraw) run();
  },
};

function step(): void {
  const now = clock.now();
  const frame = running();
  const passed = Math.max(0, now - lastStep);
  const ahead = frame - lastFrame - passed;
  lastFrame = frame;
  if (!passed && ahead <= 0) return;
  lastStep = now;
  if (byHand) handTime += SPENT;
  for (const run of steps) run(now, passed, stoppedAt === undefined ? 0 : ahead);
}

/**
 * For the engine's own parts: runs in the order of adding, whenever time has passed. `ahead` is what has passed only for
 * what is awake while the page stands still.
 */
export function onStep(run: Step): void {
  steps.push(run);
}

/** For the engine's own parts: hears when the page stops, and when it goes on. */
export function onStandstill(run: (stands: boolean) => void): void {
  followers.push(run);
}

/** For the engine's own parts: runs before each draw, also while the time stands still. */
export function onDraw(run: () => void): void {
  beforeDraw.push(run);
}

/** Test builds: moves the time on, frame by frame, as a phone with 60 frames a second would see it. */
export function advance(ms: number, frame = 1000 / 60): void {
  if (!byHand) throw new Error('Only tests can move the clock.');
  for (let left = ms; left > 0; left -= frame) {
    handTime += Math.min(left, frame);
    step();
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
