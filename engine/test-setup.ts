/** Settings that browser tests make before a page of a test build starts. */
export interface TestSetup {
  renderer: 'webgl' | 'canvas';
  /** The clock stands still until the test advances it. */
  handClock: boolean;
  seed: number;
}

declare global {
  var __testSetup: TestSetup | undefined;
}

/**
 * Unit tests have no page and always use the manual clock. The benchmark sets `undefined`, to measure the page as
 * pupils have it.
 */
export const testSetup: TestSetup | undefined =
  import.meta.env.MODE !== 'test'
    ? undefined
    : '__testSetup' in globalThis
      ? globalThis.__testSetup
      : { renderer: 'canvas', handClock: true, seed: 1 };
