/** What the browser tests set before a page of a test build starts. */
export interface Bench {
  renderer: 'webgl' | 'canvas';
  /** The time stands still until the test moves it. */
  handClock: boolean;
  seed: number;
}

declare global {
  var __bench: Bench | undefined;
}

/** Unit tests have no page: for them time stands still too. */
export const bench: Bench | undefined =
  import.meta.env.MODE === 'test'
    ? (globalThis.__bench ?? { renderer: 'canvas', handClock: true, seed: 1 })
    : undefined;
