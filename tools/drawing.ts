// Builds pictures, sounds and fonts while the pages are being built, because their code only needs the names.
import { cp } from 'node:fs/promises';
import type { Plugin } from 'vite';
import { publicFolder } from './art/files.ts';
import { buildArt, giveUp } from './run.ts';

export function drawing(): Plugin {
  let done: Promise<unknown>;
  return {
    name: 'drawing',
    apply: 'build',
    enforce: 'pre',
    config: () => ({ build: { copyPublicDir: false } }),
    buildStart: () =>
      new Promise<void>((named) => {
        done = buildArt({ quiet: true, onMessage: () => named() });
        // Ends the build here, because Vite would add stack traces.
        done.catch(giveUp);
      }),
    generateBundle: { order: 'pre', handler: async () => void (await done) },
    writeBundle: ({ dir }) => cp(publicFolder, dir!, { recursive: true }),
  };
}
