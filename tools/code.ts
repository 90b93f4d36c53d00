// Adds a script to every page of the build. It repeats lost requests, and replaces storage on phones that forbid it.
import path from 'node:path';
import { runnerImport, type Plugin } from 'vite';
import { root } from './art/files.ts';

async function makeScript(): Promise<string> {
  const load = async <Module>(name: string) => (await runnerImport<Module>(path.join(root, 'protocol', name))).module;
  const { download, watchCode } = await load<typeof import('../protocol/browser/download')>('browser/download.ts');
  const { standInForStorage } = await load<typeof import('../protocol/storage')>('storage.ts');
  return `(${standInForStorage})();\nwindow.download = ${download};\n(${watchCode})(download);`;
}

export function patience(): Plugin {
  let script: Promise<string> | undefined;
  return {
    name: 'patience',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      async handler(html) {
        const code = await (script ??= makeScript());
        // The script comes right after the page's own one. After the style sheets it would have to wait for them.
        return html.replace(/<script type="module"[^>]*><\/script>/, (entry) => `${entry}\n<script>${code}</script>`);
      },
    },
  };
}
