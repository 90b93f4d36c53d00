import { nextTick, onMounted, onUnmounted, ref, watch } from 'vue';
import { errIsLogout } from '../../protocol/operations';
import { outbox } from './outbox';
import { phone } from './phone';
import { auth } from './session';
import { usePaper } from './stores/paper';

/** Milliseconds until a screen looks again, and for which it waits for results on their way to the server. */
const pause = 5000;
const patience = 3000;

/**
 * Loads what a screen shows, and again while the server can't be reached or hasn't got everything. Results that still
 * wait on the phone go first: what a pupil has just done must be in the list. Who comes back to the app the next day
 * finds that day's homework. `shown` runs once, when the screen shows
 * what was loaded.
 */
export function useLoading(load: () => Promise<void>, shown?: () => void) {
  const isLoaded = ref(false);
  /** The last attempt failed. */
  const isAway = ref(false);
  let timer = 0;
  let alive = true;
  let running = Promise.resolve();

  async function run() {
    if (!alive) return;
    clearTimeout(timer);
    let again = true;
    try {
      await auth();
      await Promise.race([outbox.flush(), new Promise((resolve) => setTimeout(resolve, patience))]);
      again = outbox.size > 0;
      await load();
      isAway.value = false;
      if (!isLoaded.value) {
        isLoaded.value = true;
        await nextTick();
        shown?.();
      }
    } catch (error) {
      if ((error as { err?: number })?.err === errIsLogout) return;
      console.warn('[useLoading]', error);
      isAway.value = again = true;
    }
    if (alive && again) timer = window.setTimeout(reload, pause);
  }
  /** One after the other: an answer that comes late must not take the place of a newer one. */
  const reload = () => (running = running.then(run));

  onMounted(reload);
  const stopWatching = phone.on('resume', reload);
  onUnmounted(() => {
    alive = false;
    stopWatching();
    clearTimeout(timer);
  });
  watch(
    () => usePaper().result?.state,
    (state) => state === 'saved' && reload(),
  );
  return { isLoaded, isAway, reload };
}
