import { onUnmounted } from 'vue';
import { LOOK } from '../../protocol/browser/sight';
import { phone } from './phone';

type Handler = () => unknown;

/** Handlers of the phone's back key. The last one gets the key. The first is the app-wide default. */
const handlers: Handler[] = [];

export function takeBackKey(handler: Handler): () => void {
  handlers.push(handler);
  return () => {
    const index = handlers.lastIndexOf(handler);
    if (index >= 0) handlers.splice(index, 1);
  };
}

/** Takes the back key while a component is mounted. */
export const useBackKey = (handler: Handler) => onUnmounted(takeBackKey(handler));

let pressedAt = -LOOK;

phone.on('back', () => {
  const now = performance.now();
  // The second press of two quick ones was meant for the screen before.
  if (now - pressedAt < LOOK) return;
  pressedAt = now;
  void handlers.at(-1)?.();
});
