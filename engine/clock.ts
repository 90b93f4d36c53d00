import { testSetup } from './test-setup';

/** Whether the clock only advances when a test calls `advance`. */
const byHand = testSetup?.handClock ?? false;

const start = performance.now();
let handTime = 0;
/**
 * Added to the test clock in each frame, so that callbacks see a slightly later time than the frame's, as with a real
 * clock.
 */
const SPENT = 0.00001;
let lastStep = 0;
let lastFrame = 0;

type Step = (now: number, passed: number, ahead: number) => void;
/** When the clock was paused, and the total length of earlier pauses. */
let stoppedAt: number | undefined;
let stood = 0;
/** The date at the beginning of the pause, and how long the phone has slept in earlier ones. */
let stoppedDate = 0;
let slept = 0;
/** Smaller differences between the date and the clock, in milliseconds, aren't sleep. */
const DOZE = 1000;
/**
 * A tap is taken to have begun at most this many milliseconds before the page handles it. So a pupil who looks before each
 * tap is heard, even on a phone whose events have a wrong time.
 */
const LONGEST_DELAY = 200;
/** Reasons for the pause. The clock continues when none is left. */
const reasons = new Set<string>();
const followers: ((stands: boolean) => void)[] = [];

const running = (): number => (byHand ? handTime : performance.now() - start);
const steps: Step[] = [];
const beforeDraw: (() => void)[] = [];

export const clock = {
  /** Milliseconds since the page started, without pauses. Timers, tweens and rounds use only this time. */
  now: (): number => (stoppedAt ?? running()) - stood,

  /**
   * Pauses the whole page with its timers, movements and sounds, until everybody who paused it has resumed it. The page
   * is still drawn, and nodes passed to `keepAwake` continue.
   */
  pause(by = ''): void {
    reasons.add(by);
    if (stoppedAt !== undefined) return;
    stoppedAt = running();
    stoppedDate = clock.wall();
    for (const follow of followers) follow(true);
  },

  resume(by = ''): void {
    reasons.delete(by);
    if (stoppedAt === undefined || reasons.size) return;
    const stand = running() - stoppedAt;
    const asleep = clock.wall() - stoppedDate - stand;
    if (asleep > DOZE) slept += asleep;
    stood += stand;
    stoppedAt = undefined;
    for (const follow of followers) follow(false);
  },

  get stands(): boolean {
    return stoppedAt !== undefined;
  },

  /** Like `now`, but continues during pauses. Used to measure how fast a finger was. */
  always: (): number => running(),

  /**
   * Like `always`, but also counts the time in which the phone slept. Only the date goes on then. It isn't used at other
   * times, because it may be changed.
   */
  withSleep: (): number => running() + slept,

  /** How many milliseconds ago a tap began, because a busy page handles it late. */
  delayOf: ({ timeStamp }: { timeStamp: number }): number =>
    byHand ? 0 : Math.max(0, Math.min(performance.now() - timeStamp, LONGEST_DELAY)),

  /** The date in milliseconds. It is real even in tests, because results are identified by the time of their end. */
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
 * Engine-internal: calls `run` whenever time has passed, in the order of registration. `passed` is the time since the
 * last call, without pauses. During a pause, `ahead` is the time by which only the nodes of `keepAwake` continue.
 */
export function onStep(run: Step): void {
  steps.push(run);
}

/** Engine-internal: calls `run` when the page is paused and when it continues. */
export function onStandstill(run: (stands: boolean) => void): void {
  followers.push(run);
}

/** Engine-internal: calls `run` before each draw, even during a pause. */
export function onDraw(run: () => void): void {
  beforeDraw.push(run);
}

/** Test builds: advances the clock frame by frame, like a phone with 60 frames per second. */
export function advance(ms: number, frame = 1000 / 60): void {
  if (!byHand) throw new Error('Only tests can move the clock.');
  for (let left = ms; left > 0; left -= frame) {
    handTime += Math.min(left, frame);
    step();
    for (const run of beforeDraw) run();
  }
}

/** Keeps a failing callback from stopping the ones after it. The error still reaches the page's error handler. */
export function guarded(run: () => void): void {
  try {
    run();
  } catch (error) {
    queueMicrotask(() => {
      throw error;
    });
  }
}
