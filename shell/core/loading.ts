import { computed, nextTick, onMounted, onUnmounted, ref, shallowRef, watch } from 'vue';
import { errIsLogout } from '../../protocol/operations';
import { outbox } from './outbox';
import { phone } from './phone';
import { auth } from './session';
import { usePaper } from './stores/paper';
import { useUser } from './stores/user';

/** Milliseconds until a screen looks again. */
const PAUSE = 5000;
/** For so long it waits for results on their way to the server, and for its own answer before it shows what it knew. */
const [PATIENCE, SLOW] = [1000, 3000];

/** What screens have shown, by pupil and name, and when it was asked for: without a network they show it again. */
const known = new Map<string, [data: unknown, asked: number]>();

/** The screen shows what it knew before: the app says so. */
export const isOld = ref(false);
/** What failed last wasn't the network. */
export const isFault = ref(false);

/**
 * Loads what a screen shows, and again while the server can't be reached or hasn't got everything. Results that still
 * wait on the phone go first: what a pupil has just done must be in the list. Who comes back to the app the next day
 * finds that day's homework. With a `name` the screen shows what it showed last while there is no answer. `shown` runs once, when the
 * screen shows something.
 */
export function useLoading<Data>(
  load: () => Promise<Data>,
  { name, shown }: { name?: string; shown?: () => void } = {},
) {
  const data = shallowRef<Data>();
  /** When the server was asked for it. */
  const asked = ref(0);
  const key = name && `${useUser().userId}:${name}`;
  const isLoaded = computed(() => data.value !== undefined);
  let isShown = false;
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
      // Requests that don't reach the server fail with a text.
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
  /** One after the other: an answer that comes late must not take the place of a newer one. */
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
