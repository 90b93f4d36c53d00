// The app with reload while you work: Vite serves the pages, the local server answers their requests.
import path from 'node:path';
import { createServer } from 'vite';
import { operations } from '../protocol/operations';
import { startServer } from '../server/main';
import { root, run } from './run';

const buildArt = () => run('tsx', ['tools/art.ts']);
await buildArt();
const api = await startServer({ port: 0, data: process.env.DATA_DIR ?? `${root}/data` });
const folders = new Set(Object.values(operations).map(({ path }) => path.split('/')[1]));
const vite = await createServer({
  root,
  server: {
    port: Number(process.env.PORT ?? 5173),
    host: true,
    proxy: { [`^/(${[...folders].join('|')})/`]: api.url },
  },
});
await vite.listen();
vite.printUrls();

// Pictures, sounds and the fonts' characters come from these folders.
let waiting: NodeJS.Timeout | undefined;
vite.watcher.on('all', (_event, file) => {
  const [folder, part] = path.relative(root, file).split(path.sep);
  if (!(folder === 'art' || folder === 'lang') || part === 'generated') return;
  clearTimeout(waiting);
  waiting = setTimeout(async () => {
    // What is wrong with a source is told by the build; the next change tries again.
    await buildArt().catch(() => {});
    vite.ws.send({ type: 'full-reload' });
  }, 100);
});
