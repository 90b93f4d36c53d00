import vue from '@vitejs/plugin-vue';
import { defineConfig, type Plugin } from 'vite';
import { patience } from './tools/code.ts';
import { languages } from './tools/lang.ts';
import { drawing } from './tools/drawing.ts';
import { pageFonts } from './tools/page-fonts.ts';
import { artNames } from './tools/names.ts';
import { notices } from './tools/notices.ts';
import { gamePages } from './tools/pages.ts';
import { madeOf, sourcesHash } from './tools/run.ts';

// Number of the build, made of its date and time (twelve digits). The shell sends it to the server, which then knows
// the version that a pupil uses.
process.env.VITE_RELEASE ??= new Date().toISOString().replace(/\D/g, '').slice(2, 14);

/**
 * Marks the indexes of the drawing library and of calculation rounds as free of side effects. Otherwise every page that
 * uses a part of them would load everything at its start. The engine registers the parts of the library that it needs.
 */
const slimLibrary = (): Plugin => ({
  name: 'slim-library',
  apply: 'build',
  transform: {
    filter: { id: /pixi\.js.lib.(index|rendering.init)\.mjs$|calculation-round.index\.ts$/ },
    handler: (code) => ({ code, moduleSideEffects: false }),
  },
});

const noteSources = (): Plugin => {
  let source = '';
  return {
    name: 'note-sources',
    apply: 'build',
    // Calculates the hash before the build, because files that change during the build may not be included.
    buildStart: () => void (source = sourcesHash()),
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: madeOf, source });
    },
  };
};

/**
 * Removes the serializer from the physics library, because we never save worlds. It alone would keep all kinds of
 * joints in the build, a third of the library.
 */
const slimPhysics = (): Plugin => ({
  name: 'slim-physics',
  apply: 'build',
  transform: {
    filter: { id: /node_modules.planck/ },
    handler(code) {
      for (const [written, slim] of [
        [/var SERIALIZE_REF_TYPES[^]*?(?=var Testbed)/, 'var Serializer;\n'],
        [/\/\*\* @class \*\//g, '/* @__PURE__ */'],
      ] as const) {
        if (code.search(written) < 0) this.error(`The physics library has changed: slimPhysics finds no ${written}.`);
        code = code.replace(written, slim);
      }
      return { code, map: null };
    },
  },
});

// `--mode test` adds the hooks for browser tests and the development pages.
export default defineConfig(({ mode, command }) => ({
  plugins: [
    drawing(),
    vue(),
    slimLibrary(),
    slimPhysics(),
    languages(),
    notices(),
    artNames(),
    gamePages(mode === 'test' || command === 'serve'),
    patience(),
    pageFonts(),
    noteSources(),
  ],
  publicDir: '.cache/public',
  // Keeps a developer's own login from `.env.local` out of every build.
  define: command === 'build' ? { 'import.meta.env.VITE_DEV_TOKEN': '""' } : {},
  // Prepares these modules together. Otherwise the first page after a fresh checkout gets two separate copies of the
  // drawing library.
  optimizeDeps: { include: ['pixi.js', 'pixi.js/filters', 'pixi.js/graphics', 'pixi.js/unsafe-eval'] },
  build: {
    outDir: process.env.WEB_DIR || (mode === 'test' ? 'dist-test' : 'dist'),
    // Errors in tests then show the line of the source code.
    sourcemap: mode === 'test',
    emptyOutDir: true,
    // Chrome 92 and Safari 15.4 understand ES2022. If they were named here, class fields would be replaced by slower
    // code.
    target: 'es2022',
    cssTarget: ['chrome92', 'safari15.4', 'ios15.4'],
    assetsDir: 'assets',
    assetsInlineLimit: 2048,
    chunkSizeWarningLimit: 900,
    // Code that all pages share has its own files, so that a new page doesn't change them.
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'runtime', test: /rolldown.runtime|vite.preload-helper|modulepreload-polyfill/, priority: 9 },
            {
              name: 'pixi',
              test: /node_modules.(pixi\.js|@pixi|earcut|eventemitter3|colord|@xmldom)/,
              tags: ['$initial'],
              priority: 5,
            },
            {
              name: 'shared',
              test: /\/(protocol|lang)\/|\/art\/(tokens|grids)\.ts$/,
              // Only modules that nearly all pages use. The others are loaded with the pages that need them.
              minShareCount: 80,
              tags: ['$initial'],
              priority: 4,
            },
            { name: 'engine', test: /\/engine\/(?!physics)/, tags: ['$initial'], priority: 3 },
            // Must come after the engine, because a group also takes its imports that no earlier group has taken.
            { name: 'physics', test: /node_modules.planck|engine.physics/, priority: 1 },
            { name: 'kit', test: /\/game\/(kit|ui)\//, tags: ['$initial'], priority: 2 },
          ],
        },
      },
    },
  },
}));
