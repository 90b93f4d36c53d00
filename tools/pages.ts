// Creates the HTML and version.json of every game page from the page registry, for the dev server and for the build.
import { createHash } from 'node:crypto';
import { readFileSync, statSync } from 'node:fs';
import path from 'node:path';
import type { HtmlTagDescriptor, Plugin, Rolldown } from 'vite';
import type { ArtIndex } from '../art/types';
import { gameId, pages, serverName, type PageInfo } from '../game/pages/index.ts';
import { root } from './run.ts';

/** Returns the page's HTML file, with the path that the build uses. */
export const htmlFile = (page: PageInfo) => `${root}/game/${page.path}/index.html`;

/**
 * Returns the page's own data, which is written into its HTML. A new page therefore doesn't change any shared script.
 */
export const rowOf = (page: PageInfo, development: boolean): string => {
  const others = pages.filter((one) => development || !one.development).map(gameId);
  return JSON.stringify({ ...page, id: gameId(page), name: serverName(page), version: page.version ?? '1', others });
};

const NOTCH_SIDES = ['left', 'right', 'top']
  .map((side) => `--notch-${side}: env(safe-area-inset-${side}, 0px);`)
  .join(' ');

const html = (page: PageInfo, development: boolean) => `<!doctype html>
<html lang="zh-CN">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover, user-scalable=no" />
    <title>${page.title}</title>
    <link rel="icon" href="/favicon.svg" type="image/svg+xml" />
    <link rel="stylesheet" href="/fonts/fonts.css" />
    <link rel="stylesheet" href="/fonts/KOR.css" />
    <link rel="stylesheet" href="/fonts/JA.css" />
    <style>
      :root { color-scheme: only light; ${NOTCH_SIDES} }
      html, body { margin: 0; height: 100%; overflow: hidden; background: #0a1f34; touch-action: none; }
      canvas { display: block; }
    </style>
  </head>
  <body>
    <script type="application/json" id="page">${rowOf(page, development).replaceAll('<', '\\u003c')}</script>
    <script type="module" src="/game/${page.path}/main.ts"></script>
  </body>
</html>
`;

const entryOf = (page: PageInfo, bundle: Rolldown.OutputBundle) =>
  Object.values(bundle).find(
    (file): file is Rolldown.OutputChunk => file.type === 'chunk' && file.facadeModuleId === htmlFile(page),
  );

const groupOf = (address: string) => address.split('/')[0]!;
const groupsOf = ({ art = [], lateArt = [] }: PageInfo) => ['common', ...art, ...lateArt].map(groupOf);
const groupsOfPages = new Set(pages.flatMap(groupsOf));

const indexFile = path.join(root, '.cache/art/index.json');
let lastRead: { time: number; index: ArtIndex } | undefined;
/** Reads the index only after it has changed, because a build needs it for every page. */
function readIndex(): ArtIndex {
  const time = statSync(indexFile).mtimeMs;
  if (lastRead?.time !== time) lastRead = { time, index: JSON.parse(readFileSync(indexFile, 'utf8')) as ArtIndex };
  return lastRead.index;
}

/**
 * Returns the part of the art index that a page needs: its own groups, and sounds and backgrounds that belong to no
 * page.
 */
export function artOf(page: PageInfo): ArtIndex {
  const index = readIndex();
  const groups = groupsOf(page);
  const own = (address: string) => groups.includes(groupOf(address));
  const pick = <T>(all: Record<string, T>, test: (address: string) => boolean) =>
    Object.fromEntries(Object.entries(all).filter(([address]) => test(address)));
  return {
    ...index,
    groups: pick(index.groups, own),
    sounds: pick(index.sounds, (address) => own(address) || !groupsOfPages.has(groupOf(address))),
    singles: pick(index.singles, (address) => own(address) || address.startsWith('bg/')),
    anis: pick(index.anis, own),
  };
}

/** Returns the groups that a page loads before its first screen. */
const startOf = (page: PageInfo, art: ArtIndex) => ['common', ...(page.art ?? [])].filter((group) => art.groups[group]);

/** Returns the parts of these groups that only later screens need. */
const laterOf = (page: PageInfo, art: ArtIndex) => {
  const later = ['common', ...(page.art ?? [])].map((group) => `${group}/later`);
  if (page.family === 'thinking') later.unshift('common/levels');
  return later.filter((group) => art.groups[group]);
};

/**
 * Returns the background picture of the first screen, if the code names only one. Thinking games begin on a bare
 * landscape. Their `ground` belongs to the levels and loads later.
 */
function groundOf({ family }: PageInfo, code: string, { singles }: ArtIndex): string[] {
  const land = family === 'thinking' && /\bland:\s*["'`](\w+)/.exec(code)?.[1];
  const grounds = Array.from(code.matchAll(/\bground:\s*["'`](bg\/[\w-]+)/g), ([, name]) => name!);
  const names = new Set(land ? [`bg/bare-${land}`] : grounds);
  return names.size === 1 ? [...names].flatMap((name) => singles[name]?.file ?? []) : [];
}

const versionFile = (page: PageInfo, code: string) => {
  const art = artOf(page);
  const version = createHash('sha256').update(code).update(JSON.stringify(art)).digest('hex').slice(0, 12);
  return JSON.stringify({ version, art, start: startOf(page, art), later: laterOf(page, art) });
};

export function gamePages(development: boolean): Plugin {
  // The gallery builds only the pages that it shows.
  const only = process.env.ONLY_PAGES?.split(',');
  const built = pages.filter((page) => (development || !page.development) && (!only || only.includes(page.path)));
  const byFile = new Map(built.map((page) => [htmlFile(page), page]));
  return {
    name: 'game-pages',
    config: () => ({
      build: {
        rolldownOptions: {
          input: {
            ...(!only && { shell: `${root}/index.html` }),
            ...Object.fromEntries(built.map((page) => [page.path.replaceAll('/', '-'), htmlFile(page)])),
          },
        },
      },
    }),
    resolveId: (id) => (byFile.has(id) ? id : undefined),
    load(id) {
      const page = byFile.get(id);
      return page && html(page, development);
    },
    generateBundle(_, bundle) {
      for (const page of built) {
        const entry = entryOf(page, bundle);
        const code = entry ? [entry.fileName, ...entry.imports, ...entry.dynamicImports].join() : '';
        this.emitFile({ type: 'asset', fileName: `game/${page.path}/version.json`, source: versionFile(page, code) });
      }
    },
    transformIndexHtml: {
      order: 'post',
      /**
       * Lets the browser load files that are certainly needed together with the page, instead of after its code has
       * run.
       */
      handler(html, { filename, bundle }) {
        const page = byFile.get(filename);
        if (!page || !bundle) return [];
        const link = (attributes: Record<string, string>): HtmlTagDescriptor => ({
          tag: 'link',
          attrs: { crossorigin: '', ...attributes },
          injectTo: 'head',
        });
        const renderer = Object.values(bundle).find((file) => file.name === 'renderer-webgl');
        const scripts = renderer?.type === 'chunk' ? [renderer.fileName, ...renderer.imports] : [];
        const art = artOf(page);
        const pictures = [
          ...startOf(page, art).flatMap((group) => art.groups[group]!.map(({ image }) => image)),
          ...groundOf(page, entryOf(page, bundle)?.code ?? '', art),
        ];
        return [
          ...scripts
            .filter((file) => !html.includes(file))
            .map((file) => link({ rel: 'modulepreload', href: `/${file}` })),
          ...['version.json', ...pictures].map((href) => link({ rel: 'preload', as: 'fetch', href })),
        ];
      },
    },
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        const url = new URL(request.url ?? '/', 'http://localhost');
        const match = /^\/game\/(.+?)\/(index\.html|version\.json)?$/.exec(url.pathname);
        const page = match && built.find((one) => one.path === match[1]);
        if (!page) return next();
        const json = match[2] === 'version.json';
        response.setHeader('Content-Type', json ? 'application/json' : 'text/html; charset=utf-8');
        response.end(
          json ? versionFile(page, 'dev') : await server.transformIndexHtml(url.pathname, html(page, development)),
        );
      });
    },
  };
}
