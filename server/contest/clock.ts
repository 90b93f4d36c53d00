/**
 * The time by which rounds go, in ms. It begins with the machine's own and never runs back, also when somebody sets that
 * one meanwhile. `last`: what stored rounds have reached.
 */
export function steadyClock(last = 0): () => number {
  const start = Math.max(Date.now(), last) - performance.now();
  return () => Math.floor(start + performance.now());
}
