import { computed, reactive } from 'vue';
import { toast } from './notice';
import { phone } from './phone';
import { loadSound, play } from './sound';
import { hush, say } from './speech';
import { getLang } from './texts';

/** The countdown of the clock tool. It continues, and rings, while the pupil is on another screen. */
export const alarm = reactive<{
  timeState: 'stop' | 'run';
  totalSeconds: number;
  /** Milliseconds that have already passed. */
  distance: number;
  /** Whether the clock is on the screen. It only ticks there. */
  isSeen: boolean;
}>({ timeState: 'stop', totalSeconds: 60, distance: 0, isSeen: false });
export const left = computed(() => alarm.totalSeconds * 1000 - alarm.distance);

/** Whether the countdown is running or paused. */
export const isBegun = () => left.value > 0 && (alarm.timeState === 'run' || alarm.distance > 0);

let timer: ReturnType<typeof setInterval> | undefined;
/** When the countdown was started, and how much had already passed. */
let start = { run: 0, distance: 0 };
/** By how much the date was ahead of the other clock when the phone was put away. */
let ahead: number | undefined;
let ticked = 0;

function tick() {
  alarm.distance = Math.min(alarm.totalSeconds * 1000, start.distance + performance.now() - start.run);
  const seconds = Math.ceil(left.value / 1000);
  if (alarm.isSeen && seconds !== ticked && seconds && seconds <= 10) void play('common/tick');
  ticked = seconds;
  if (left.value > 0) return;
  stopTimer();
  void play('common/win');
  void say(getLang('时间到！'));
  if (!alarm.isSeen) toast(`${getLang('小闹钟')}: ${getLang('时间到！')}`, { duration: 8000, showClose: true });
}

const dateAhead = () => Date.now() - performance.now();
// While the phone sleeps, only the date goes on. At other times it isn't used, because it may be changed.
phone.on('pause', () => (ahead = dateAhead()));
phone.on('resume', () => {
  start.run -= Math.max(0, dateAhead() - (ahead ?? Infinity));
  ahead = undefined;
});

export function stopTimer() {
  clearInterval(timer);
  alarm.timeState = 'stop';
}

export function startTimer() {
  stopTimer();
  if (left.value <= 0) alarm.distance = 0;
  start = { run: performance.now(), distance: alarm.distance };
  for (const name of ['common/tick', 'common/win'] as const) loadSound(name);
  timer = setInterval(tick, 100);
  alarm.timeState = 'run';
}

/** Sets a new length and stops the countdown at its beginning. */
export function setLength(seconds: number) {
  stopTimer();
  hush();
  alarm.totalSeconds = seconds;
  alarm.distance = 0;
}
