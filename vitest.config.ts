import vue from '@vitejs/plugin-vue';
import { availableParallelism, totalmem } from 'node:os';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { languages } from './tools/lang.ts';
import { root } from './tools/run.ts';

/** Long limits, so that only a test that hangs fails, not one on a busy machine. */
const patience = { testTimeout: 900_000, hookTimeout: 900_000, expect: { poll: { timeout: 100_000 } } };
/** Password of the pupils. Otherwise each new school would have a random one. */
const env = { DEMO_PASSWORD: 'abacus123' };

/** Test files that take longest, the longest first. Otherwise one of them could start last, and run on alone. */
const longest = [
  'tests/tiles',
  'tests/homework',
  'tests/fairs',
  'tests/levels',
  'tests/pages',
  'tests/contest',
  'tests/exam',
  'game/paperlessExam/exam',
  'game/paperlessExam/castle/castle',
  'game/thought/random-play',
  'server/contest/balance',
  'shell/days',
  'game/play/numbered/round',
  'tools/supervisor',
].map((name) => `${root}/${name}.test.ts`);

class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const place = ({ moduleId }: TestSpecification) => longest.indexOf(moduleId) + 1 || Infinity;
    return (await super.sort(files)).sort((a, b) => (place(a) === place(b) ? 0 : place(a) - place(b)));
  }
}

/** Vitest's own sequencer is needed for a random order. */
const isShuffled = process.argv.some((word) => word.startsWith('--sequence.shuffle'));

export default defineConfig({
  test: {
    // Tests cause errors on purpose. Their output would hide a real fault.
    silent: 'passed-only',
    sequence: isShuffled ? {} : { sequencer: LongestFirst },
    projects: [
      {
        plugins: [vue(), languages()],
        // Loads the drawing library as a single file. Its 700 modules would take a second for each test file.
        resolve: { alias: [{ find: /^pixi\.js$/, replacement: `${root}/node_modules/pixi.js/dist/pixi.mjs` }] },
        test: {
          name: 'unit',
          globalSetup: 'tests/server/folders.ts',
          // Files share processes, and `fresh.ts` gives each of them new modules. Packages aren't renewed, so the physics
          // library, which remembers earlier worlds, counts as a module.
          isolate: false,
          server: { deps: { inline: ['planck'] } },
          setupFiles: ['tests/headless/fresh.ts', 'tests/headless/browser.ts'],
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
          // Each file starts its own server and browser, which need a core and a gigabyte. Other steps need the rest.
          maxWorkers: Math.max(
            1,
            Math.min(Math.round(availableParallelism() * 0.75), Math.floor(totalmem() / 2 ** 31)),
          ),
        },
      },
    ],
  },
});
