import { reactive, watch } from 'vue';
import { phone } from './phone';
import { stage } from './stage';
import { useUser } from './stores/user';
import type { ContestCompany } from '../../protocol/messages';
import { recordIn, remember } from '../../protocol/storage';

/** How many minutes pupils may play without a rest, and how many minutes the rest takes. */
export const PLAY_MINUTES = 40;
export const pauseMinute = 5;
const MINUTE = 60_000;

/** How long a pupil has played, when they last played, and when the rest ends. All in milliseconds. */
export interface Played {
  played: number;
  last: number;
  until: number;
}

/**
 * Calculates the new state at one tick of the clock. A running round is never interrupted. The rest begins after it.
 */
export function goOn({ played, last, until }: Played, now: number, isPlaying: boolean, isRound: boolean): Played {
  // If a phone's wrong date is corrected, the rest must not last for years.
  const isResting = now < until && until - now <= pauseMinute * MINUTE;
  if (until) return isResting ? { played, last, until } : { played: 0, last: now, until: 0 };
  const passed = Math.max(0, now - last);
  // While a game is open, this function runs every second. After a longer time, the phone has slept in between.
  if (passed >= pauseMinute * MINUTE) return { played: 0, last: isPlaying ? now : last, until };
  // Counts at most five seconds per tick, because a phone that slept in between wasn't played with.
  const total = played + (isPlaying ? Math.min(5000, passed) : 0);
  // If a long round ends late, the rest begins when the pupil leaves the game, not when the next one has opened.
  const isDue = total >= PLAY_MINUTES * MINUTE && !isRound;
  return { played: total, last: isPlaying ? now : last, until: isDue ? now + pauseMinute * MINUTE : 0 };
}

/** The latest state that the contest page reported. */
export const company: ContestCompany = reactive({ waits: false, isAwaited: false });

export const rest = reactive({
  show: false,
  /** Whether the pupil is resting from games, whatever is on the screen. */
  isOn: false,
  /** Milliseconds until the next change. */
  left: PLAY_MINUTES * MINUTE,
});

export const clockText = (ms: number) => {
  const seconds = Math.ceil(Math.max(0, ms) / 1000);
  return [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
};

/** Stored on the phone for each pupil, so that closing the app doesn't end a rest and a sibling doesn't inherit it. */
const key = (userId: number) => `play-time:${userId}`;
/** Earlier versions stored one state for all pupils. The next one who plays gets it. */
const sharedKey = 'play-time';

function read(userId: number): Played {
  const text = localStorage.getItem(key(userId)) ?? localStorage.getItem(sharedKey);
  localStorage.removeItem(sharedKey);
  return { played: 0, last: 0, until: 0, ...(recordIn(text) as Partial<Played>) };
}

function look() {
  const { userId, identity, antiAddictionStopped } = useUser();
  const now = Date.now();
  let until = 0;
  rest.left = PLAY_MINUTES * MINUTE;
  // Teachers get no rests, because the class looks at their screen.
  if (userId && identity !== 'teacher') {
    const isPlaying = stage.covered && !document.hidden && !company.waits;
    const state = goOn(read(userId), now, isPlaying, antiAddictionStopped || company.isAwaited);
    remember(key(userId), JSON.stringify(state));
    until = state.until;
    rest.left = until ? until - now : rest.left - state.played;
  }
  rest.isOn = Boolean(until);
  // The rest screen only covers games, so that parents can look at results in the meantime.
  const show = rest.isOn && stage.covered;
  if (rest.show === show) return;
  rest.show = show;
  // Pauses the game below.
  phone.standStill('rest', show);
}

export function startRestTimer() {
  setInterval(look, 1000);
  const user = useUser();
  // Checks immediately, because there is only a moment between two rounds.
  watch(() => [user.antiAddictionStopped, user.userId, stage.covered, company.isAwaited], look, { flush: 'sync' });
}

/** Resolves when the rest is over. Otherwise a paper's clock would start behind the rest screen. */
export const restIsOver = () =>
  new Promise<void>((resolve) => {
    if (!rest.show) return resolve();
    const stop = watch(
      () => rest.show,
      () => {
        stop();
        resolve();
      },
    );
  });
