// Lets every page of the build get over requests that come to nothing, from its first moment on.
import path from 'node:path';
import { runnerImport, type Plugin } from 'vite';
import { root } from './art/files.ts';

export const patience = (): Plugin => ({
  name: 'patience',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    async handler() {
      const file = path.join(root, 'protocol/download.ts');
      const { download, watchCode } = (await runnerImport<typeof import('../protocol/download')>(file)).module;
      return [
        { tag: 'script', children: `window.download = ${download};\n(${watchCode})(download);`, injectTo: 'head' },
      ];
    },
  },
});
