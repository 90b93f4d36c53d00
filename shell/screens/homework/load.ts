import { nextTick, onMounted, onUnmounted, ref, watch } from 'vue';
import { errIsLogout } from '../../../protocol/operations';
import { outbox } from '../../core/outbox';
import { auth } from '../../core/session';
import { usePaper } from '../../core/stores/paper';

/**
 * Loads what a screen shows, and again while the server can't be reached. Results that still wait on the phone go
 * first: what a pupil has just done must be in the list. `shown` runs once, when the screen shows what was loaded.
 */
export function useLoading(load: () => Promise<void>, shown?: () => void) {
  const isLoaded = ref(false);
  /** The last attempt failed. */
  const isAway = ref(false);
  let timer = 0;
  let alive = true;

  async function run() {
    clearTimeout(timer);
    try {
      await auth();
      await outbox.flush();
      await load();
      isAway.value = false;
      if (isLoaded.value) return;
      isLoaded.value = true;
      await nextTick();
      shown?.();
    } catch (error) {
      if (!alive || (error as { err?: number })?.err === errIsLogout) return;
      console.warn('[useLoading]', error);
      isAway.value = true;
      timer = window.setTimeout(run, 5000);
    }
  }
  onMounted(run);
  onUnmounted(() => {
    alive = false;
    clearTimeout(timer);
  });
  watch(
    () => usePaper().result?.state,
    (state) => state === 'saved' && run(),
  );
  return { isLoaded, isAway, reload: run };
}
