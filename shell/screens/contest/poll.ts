import { onMounted, onUnmounted } from 'vue';

const PAUSE = 3000;

/**
 * Repeats a request, because players join and leave rooms all the time. Never sends a second request before the first
 * is answered.
 */
export function usePolling(ask: () => Promise<unknown>): void {
  let interval = 0;
  let isAsking = false;
  async function poll() {
    if (isAsking || document.hidden) return;
    isAsking = true;
    try {
      await ask();
    } finally {
      isAsking = false;
    }
  }
  onMounted(() => (interval = window.setInterval(poll, PAUSE)));
  onUnmounted(() => clearInterval(interval));
}
