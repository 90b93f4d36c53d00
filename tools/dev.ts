// The app with reload while you work: Vite serves the pages, the local server answers their requests.
import { createServer } from 'vite';
import { operations } from '../protocol/operations';
import { startServer } from '../server/main';
import { root, run } from './run';

await run('tsx', ['tools/art.ts']);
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
