// Lets every page of the build get over requests that come to nothing and phones that keep nothing, from its first moment
// on.
import path from 'node:path';
import { runnerImport, type Plugin } from 'vite';
import { root } from './art/files.ts';

export const patience = (): Plugin => ({
  name: 'patience',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    async handler(html) {
      const load = async <Module>(name: string) =>
        (await runnerImport<Module>(path.join(root, 'protocol', name))).module;
      const { download, watchCode } = await load<typeof import('../protocol/download')>('download.ts');
      const { standInForStorage } = await load<typeof import('../protocol/storage')>('storage.ts');
      const script = `(${standInForStorage})();\nwindow.download = ${download};\n(${watchCode})(download);`;
      // Behind the style sheets it would wait for them itself.
      return html.replace(/<script type="module"[^>]*><\/script>/, (entry) => `${entry}\n<script>${script}</script>`);
    },
  },
});
