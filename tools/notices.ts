// Writes the page with the licence notices of all third-party code and fonts in the build.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';
import { root, slashed } from './run.ts';

const file = 'legal/notices.html';
/** List of the packages whose fonts the app uses. It is written when the fonts are built. */
export const fontPackages = path.join(root, '.cache/art/fonts.json');

/** Returns the folder of the package that a module belongs to, or `undefined` for our own code. */
export function packageOf(id: string): string | undefined {
  const [, folder] = /^\0?(.*[\\/]node_modules[\\/](?:@[^\\/]+[\\/])?[^\\/]+)/.exec(id) ?? [];
  return folder;
}

interface Package {
  name: string;
  version: string;
  license?: string;
  author?: string | { name: string };
}

/** Returns a package's licence texts. If it contains none, returns its name and author. */
function noticeOf(folder: string): string {
  const { name, version, license, author } = JSON.parse(
    readFileSync(path.join(folder, 'package.json'), 'utf8'),
  ) as Package;
  const isNotice = (entry: string) => /^(licen[cs]e|notice|copyright|copying)/i.test(entry);
  const texts = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && isNotice(entry.name))
    .map((entry) => slashed(path.join(entry.parentPath, entry.name)))
    // Packages inside this one have their own notices.
    .filter((one) => packageOf(one) === folder)
    .sort()
    .map((one) => readFileSync(one, 'utf8').trim());
  if (!license && !texts.length) throw new Error(`the package ${name} has no licence`);
  const by = typeof author === 'object' ? author.name : author;
  return [`${name} ${version} (${license})`, ...(texts.length ? texts : [`Copyright ${by ?? name}`])].join('\n\n');
}

/** Returns the HTML of the page. `libraries` are the folders of the packages used. */
export function noticesPage(libraries: readonly string[]): string {
  const fonts = JSON.parse(readFileSync(fontPackages, 'utf8')) as string[];
  const folders = [...libraries, ...fonts.map((name) => `${root}/node_modules/${name}`)];
  const notices = [readFileSync(path.join(root, 'art/NOTICE.txt'), 'utf8').trim(), ...folders.map(noticeOf)];
  const safe = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>Notices</title>
    <link rel="stylesheet" href="legal.css" />
  </head>
  <body>
${notices.map((text) => `<pre>${safe(text)}</pre>`).join('\n<hr />\n')}
  </body>
</html>
`;
}

export function notices(): Plugin {
  return {
    name: 'notices',
    generateBundle(_, bundle) {
      const folders = new Set<string>();
      for (const chunk of Object.values(bundle)) {
        if (chunk.type !== 'chunk') continue;
        for (const id of chunk.moduleIds) folders.add(packageOf(id) ?? '');
      }
      folders.delete('');
      this.emitFile({ type: 'asset', fileName: file, source: noticesPage([...folders].sort()) });
    },
    configureServer({ middlewares }) {
      middlewares.use(`/${file}`, (_request, response) => {
        response.setHeader('Content-Type', 'text/html; charset=utf-8');
        response.end(noticesPage([]));
      });
    },
  };
}
