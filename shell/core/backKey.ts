import { onUnmounted } from 'vue';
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

phone.on('back', () => void handlers.at(-1)?.());
