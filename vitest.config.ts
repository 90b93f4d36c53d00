import vue from '@vitejs/plugin-vue';
import { defineConfig } from 'vitest/config';
import { languages } from './tools/lang.ts';

/** Long limits, so that only a test that hangs fails, not one on a busy machine. */
const patience = { testTimeout: 900_000, hookTimeout: 900_000, expect: { poll: { timeout: 100_000 } } };
/** Password of the pupils. Otherwise each new school would have a random one. */
const env = { DEMO_PASSWORD: 'abacus123' };

export default defineConfig({
  test: {
    projects: [
      {
        plugins: [vue(), languages()],
        test: {
          name: 'unit',
          globalSetup: 'tests/server/folders.ts',
          setupFiles: ['tests/headless/browser.ts'],
          include: ['{protocol,engine,game,shell,server,art,lang,tools}/**/*.test.ts'],
          ...patience,
          env,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          ...patience,
          env,
          // Each file starts its own server and browser, and more at the same time would slow each other down.
          maxWorkers: 4,
        },
      },
    ],
  },
});
