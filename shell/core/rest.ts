import { reactive, watch } from 'vue';
import { phone } from './phone';
import { stage } from './stage';
import { useUser } from './stores/user';
import type { ContestCompany } from '../../protocol/messages';
import { recordIn, remember } from '../../protocol/storage';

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
  const passed = Math.max(0, now - last);
  if (!isPlaying && passed >= pauseMinute * MINUTE) return { played: 0, last, until };
  // A phone that slept in between hasn't been played with.
  const total = played + (isPlaying ? Math.min(5000, passed) : 0);
  // Who leaves a game after a long round rests from then on, not when the next one has just opened.
  const isDue = total >= PLAY_MINUTES * MINUTE && !isRound;
  return { played: total, last: isPlaying ? now : last, until: isDue ? now + pauseMinute * MINUTE : 0 };
}

/** What the contest's page said last. */
export const company: ContestCompany = reactive({ waits: false, isAwaited: false });

export const rest = reactive({
  show: false,
  /** The pupil rests from games, whatever is on the screen. */
  isOn: false,
  /** Milliseconds until the next change. */
  left: PLAY_MINUTES * MINUTE,
});

export const clockText = (ms: number) => {
  const seconds = Math.ceil(Math.max(0, ms) / 1000);
  return [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
};

/** Kept on the phone, for each pupil: closing the app doesn't end a rest, and a sibling doesn't inherit it. */
const key = (userId: number) => `play-time:${userId}`;
/** Earlier versions kept one for all: it belongs to whoever plays on. */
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
  // A teacher's page is the wall that the class looks at.
  if (userId && identity !== 'teacher') {
    const isPlaying = stage.covered && !document.hidden && !company.waits;
    const state = goOn(read(userId), now, isPlaying, antiAddictionStopped || company.isAwaited);
    remember(key(userId), JSON.stringify(state));
    until = state.until;
    rest.left = until ? until - now : rest.left - state.played;
  }
  rest.isOn = Boolean(until);
  // Only what is played rests: parents may look at results meanwhile.
  const show = rest.isOn && stage.covered;
  if (rest.show === show) return;
  rest.show = show;
  // What lies below stands still.
  phone.standStill('rest', show);
}

export function startRestTimer() {
  setInterval(look, 1000);
  const user = useUser();
  // Who plays one round after the other has only a moment between them.
  watch(() => [user.antiAddictionStopped, user.userId, stage.covered, company.isAwaited], look, { flush: 'sync' });
}

/** A paper's time doesn't begin behind the rest. */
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
