/**
 * Creates the clock for rounds, in milliseconds. It starts with the machine's time and never runs backwards, even if
 * somebody sets the machine's clock back. `last` is the latest time in stored rounds.
 */
export function steadyClock(last = 0): () => number {
  const start = Math.max(Date.now(), last) - performance.now();
  return () => Math.floor(start + performance.now());
}
