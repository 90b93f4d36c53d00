import vue from '@vitejs/plugin-vue';
import { defineConfig, type Plugin } from 'vite';
import { patience } from './tools/code.ts';
import { languages } from './tools/lang.ts';
import { letters } from './tools/letters.ts';
import { artNames } from './tools/names.ts';
import { notices } from './tools/notices.ts';
import { gamePages } from './tools/pages.ts';
import { madeOf, sourcesHash } from './tools/run.ts';

// The build's stamp, twelve digits: the shell page tells the server which build a pupil uses.
process.env.VITE_RELEASE ??= new Date().toISOString().replace(/\D/g, '').slice(2, 14);

/**
 * The drawing library's list of all it has would bring every part of it into the start of every page: touches, SVG, the
 * canvas renderer. The engine registers what it draws with.
 */
const slimLibrary = (): Plugin => ({
  name: 'slim-library',
  apply: 'build',
  transform: {
    filter: { id: /pixi\.js.lib.(index|rendering.init)\.mjs$/ },
    handler: (code) => ({ code, moduleSideEffects: false }),
  },
});

const noteSources = (): Plugin => {
  let source = '';
  return {
    name: 'note-sources',
    apply: 'build',
    // What changes while the build runs may not be in it.
    buildStart: () => void (source = sourcesHash()),
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: madeOf, source });
    },
  };
};

/** Nobody here saves worlds. That alone would keep each of the physics library's joints, a third of it. */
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

// `--mode test` builds the app with the hooks that the browser tests reach into, and with the development pages.
export default defineConfig(({ mode, command }) => ({
  plugins: [
    vue(),
    slimLibrary(),
    slimPhysics(),
    languages(),
    notices(),
    artNames(),
    gamePages(mode === 'test' || command === 'serve'),
    patience(),
    letters(),
    noteSources(),
  ],
  publicDir: '.cache/public',
  // A developer's own login, kept in .env.local, never gets into a build.
  define: command === 'build' ? { 'import.meta.env.VITE_DEV_TOKEN': '""' } : {},
  // Else the first page of a fresh copy gets the drawing library in two halves that don't know each other.
  optimizeDeps: { include: ['pixi.js', 'pixi.js/filters', 'pixi.js/graphics', 'pixi.js/unsafe-eval'] },
  build: {
    outDir: process.env.WEB_DIR ?? (mode === 'test' ? 'dist-test' : 'dist'),
    // An error in a test names its source line.
    sourcemap: mode === 'test',
    emptyOutDir: true,
    // Chrome 92 and Safari 15.4 read it. Named here, they would get slow stand-ins for class fields.
    target: 'es2022',
    cssTarget: ['chrome92', 'safari15.4', 'ios15.4'],
    assetsDir: 'assets',
    assetsInlineLimit: 2048,
    chunkSizeWarningLimit: 900,
    // What all pages share is in files of its own, so that a new page changes none of them.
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
              // Of nearly all pages: the rest comes with those that need it.
              minShareCount: 80,
              tags: ['$initial'],
              priority: 4,
            },
            { name: 'engine', test: /\/engine\/(?!physics)/, tags: ['$initial'], priority: 3 },
            // After the engine: a group takes along what it needs and nobody has taken yet.
            { name: 'physics', test: /node_modules.planck|engine.physics/, priority: 1 },
            { name: 'kit', test: /\/game\/(kit|ui)\//, tags: ['$initial'], priority: 2 },
          ],
        },
      },
    },
  },
}));
