/** What the browser tests set before a page of a test build starts. */
export interface TestSetup {
  renderer: 'webgl' | 'canvas';
  /** The time stands still until the test moves it. */
  handClock: boolean;
  seed: number;
}

declare global {
  var __testSetup: TestSetup | undefined;
}

/** Unit tests have no page: for them time stands still too. The bench wants a page as pupils have it. */
export const testSetup: TestSetup | undefined =
  import.meta.env.MODE !== 'test'
    ? undefined
    : '__testSetup' in globalThis
      ? globalThis.__testSetup
      : { renderer: 'canvas', handClock: true, seed: 1 };
