import vue from '@vitejs/plugin-vue';
import { defineConfig } from 'vitest/config';
import { languages } from './tools/lang.ts';

export default defineConfig({
  test: {
    projects: [
      {
        plugins: [vue(), languages()],
        test: {
          name: 'unit',
          setupFiles: ['tests/headless/browser.ts'],
          include: ['{protocol,engine,game,shell,server,art,lang,tools}/**/*.test.ts'],
          // A busy machine takes its time.
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          testTimeout: 60_000,
          hookTimeout: 60_000,
          // A busy machine takes its time.
          expect: { poll: { timeout: 15_000 } },
          // Each file starts its own server and browser; more at once would only slow each other down.
          maxWorkers: 4,
        },
      },
    ],
  },
});
