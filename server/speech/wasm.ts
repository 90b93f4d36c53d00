import { createRequire } from 'node:module';

/** Returns the path of an installed package's main file. */
export const find = createRequire(import.meta.url).resolve;

/**
 * Returns a function that resets the memory to its present state. Speech engines are commands that run once, and
 * starting one again would take ten times as long as speaking.
 */
export function freshMemory(memory: WebAssembly.Memory): () => void {
  const before = new Uint8Array(memory.buffer).slice();
  return () => {
    const now = new Uint8Array(memory.buffer);
    now.set(before);
    now.fill(0, before.length);
  };
}
