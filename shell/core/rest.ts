import { reactive } from 'vue';
import { phone } from './phone';
import { stage } from './stage';
import { useUser } from './stores/user';
import { remember } from '../../protocol/storage';

/** Minutes that games may be played in a row, and that the rest takes. */
export const PLAY_MINUTES = 40;
export const pauseMinute = 5;
const MINUTE = 60_000;

/** How long a pupil has played, since when not, and until when the rest lasts; all in milliseconds. */
export interface Played {
  played: number;
  last: number;
  until: number;
}

/** One look at the clock. A running round is never interrupted: the rest comes behind it. */
export function goOn({ played, last, until }: Played, now: number, isPlaying: boolean, isRound: boolean): Played {
  // A phone whose date was wrong and is set back must not rest for years.
  const isResting = now < until && until - now <= pauseMinute * MINUTE;
  if (until) return isResting ? { played, last, until } : { played: 0, last: now, until: 0 };
  if (!isPlaying) return { played: now - last >= pauseMinute * MINUTE ? 0 : played, last, until };
  // A phone that slept in between hasn't been played with.
  const total = played + Math.min(5000, Math.max(0, now - last));
  const isDue = total >= PLAY_MINUTES * MINUTE && !isRound;
  return { played: total, last: now, until: isDue ? now + pauseMinute * MINUTE : 0 };
}

export const rest = reactive({
  show: false,
  /** Milliseconds until the next change. */
  left: PLAY_MINUTES * MINUTE,
});

export const clockText = (ms: number) => {
  const seconds = Math.ceil(Math.max(0, ms) / 1000);
  return [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
};

const key = 'play-time';
function read(): Played {
  try {
    return { played: 0, last: 0, until: 0, ...(JSON.parse(localStorage.getItem(key) ?? '{}') as Partial<Played>) };
  } catch {
    return { played: 0, last: 0, until: 0 };
  }
}

/** Kept on the phone: closing the app doesn't end a rest. */
export function startRestTimer() {
  setInterval(() => {
    const now = Date.now();
    const before = read();
    const state = goOn(before, now, stage.covered && !document.hidden, useUser().antiAddictionStopped);
    remember(key, JSON.stringify(state));
    rest.left = state.until ? state.until - now : PLAY_MINUTES * MINUTE - state.played;
    if (rest.show === Boolean(state.until)) return;
    rest.show = Boolean(state.until);
    // What lies below stands still.
    phone.standStill('rest', rest.show);
  }, 1000);
}
