import vue from '@vitejs/plugin-vue';
import { defineConfig } from 'vitest/config';
import { languages } from './tools/lang.ts';

/** Only what hangs is ended: other work may keep the machine busy. */
const patience = { testTimeout: 900_000, hookTimeout: 900_000, expect: { poll: { timeout: 100_000 } } };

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
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          ...patience,
          // Each file starts its own server and browser; more at once would only slow each other down.
          maxWorkers: 4,
        },
      },
    ],
  },
});
