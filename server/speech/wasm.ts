import { createRequire } from 'node:module';

/** The main file of an installed package. */
export const find = createRequire(import.meta.url).resolve;

/**
 * Speech engines are commands that run once. Starting one again takes ten times as long as speaking, so its memory is
 * put back to where it was before the first run instead.
 */
export function freshMemory(memory: WebAssembly.Memory): () => void {
  const before = new Uint8Array(memory.buffer).slice();
  return () => {
    const now = new Uint8Array(memory.buffer);
    now.set(before);
    now.fill(0, before.length);
  };
}
