import { onMounted, onUnmounted } from 'vue';

const PAUSE = 3000;

/** Who is in which room is always new. A slow line gets one request at a time. */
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
