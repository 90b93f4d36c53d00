import { computed, nextTick, onMounted, onUnmounted, ref, shallowRef, watch } from 'vue';
import { errIsLogout } from '../../protocol/operations';
import { outbox } from './outbox';
import { phone } from './phone';
import { auth } from './session';
import { usePaper } from './stores/paper';
import { useUser } from './stores/user';

/** Milliseconds until a screen loads its data again. */
const PAUSE = 5000;
/** Milliseconds to wait for unsent results to reach the server, and for an answer before old data is shown. */
const [PATIENCE, SLOW] = [1000, 3000];

/**
 * The data that screens have shown, by pupil and name, with the time of the request. It is shown again when there is no
 * network.
 */
const known = new Map<string, [data: unknown, asked: number]>();

/** Whether the screen shows old data. The app then displays a notice. */
export const isOld = ref(false);
/** Whether the last failure had another cause than the network. */
export const isFault = ref(false);

/**
 * Loads a screen's data. Repeats this while the server can't be reached or unsent results remain, and when the pupil
 * returns to the app.
 *
 * Unsent results are sent first, so that the data includes what the pupil has just done. With a `name`, the screen
 * shows its previous data until there is an answer. `shown` runs once, when the screen first has data.
 */
export function useLoading<Data>(
  load: () => Promise<Data>,
  { name, shown }: { name?: string; shown?: () => void } = {},
) {
  const data = shallowRef<Data>();
  /** When the data was requested. */
  const asked = ref(0);
  const key = name && `${useUser().userId}:${name}`;
  const isLoaded = computed(() => data.value !== undefined);
  let isShown = false;
  /** Whether the last attempt failed. */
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
      await Promise.race([outbox.flush(), new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
      again = outbox.size > 0;
      const now = Date.now();
      const loaded = await load();
      [data.value, asked.value] = [loaded, now];
      if (key) known.set(key, [loaded, now]);
      isAway.value = false;
      await show();
    } catch (error) {
      if ((error as { err?: number })?.err === errIsLogout) return;
      console.warn('[useLoading]', error);
      isAway.value = again = true;
      // Requests that don't reach the server reject with a string.
      isFault.value = typeof error !== 'string';
      await recall();
    }
    if (alive) isOld.value = isAway.value && isLoaded.value;
    if (alive && again) timer = window.setTimeout(reload, PAUSE);
  }
  async function recall() {
    const last = known.get(key ?? '');
    if (last && !isLoaded.value) [data.value, asked.value] = last as [Data, number];
    await show();
  }
  async function show() {
    if (isShown || !isLoaded.value) return;
    isShown = true;
    await nextTick();
    shown?.();
  }
  /** Requests run one after another, so that a late answer can't replace a newer one. */
  const reload = () => (running = running.then(run));

  onMounted(reload);
  const slow = setTimeout(recall, SLOW);
  const stopWatching = phone.on('resume', reload);
  onUnmounted(() => {
    alive = isOld.value = false;
    stopWatching();
    clearTimeout(timer);
    clearTimeout(slow);
  });
  watch(
    () => usePaper().result?.state,
    (state) => state === 'saved' && reload(),
  );
  return { data, asked, isLoaded, isAway, reload };
}
