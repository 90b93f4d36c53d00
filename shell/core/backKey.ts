import { onUnmounted } from 'vue';
import { phone } from './phone';

type Handler = () => unknown;

/** Who gets the phone's back key: the handler that took it over last. The app-wide one lies at the bottom. */
const handlers: Handler[] = [];

export function takeBackKey(handler: Handler): () => void {
  handlers.push(handler);
  return () => {
    const index = handlers.lastIndexOf(handler);
    if (index >= 0) handlers.splice(index, 1);
  };
}

/** For the life of a screen or an open panel. */
export const useBackKey = (handler: Handler) => onUnmounted(takeBackKey(handler));

phone.on('back', () => void handlers.at(-1)?.());
