// Runs the app for development and reloads it after changes. Vite serves the pages, and the local server answers their
// requests.
import path from 'node:path';
import { createServer, type Plugin } from 'vite';
import { operations } from '../protocol/operations';
import { startServer } from '../server/main';
import { buildArt, giveUp, root } from './run';

/** Builds the art again after changes in the folders that pictures, sounds and the fonts' characters come from. */
const artWatch: Plugin = {
  name: 'art-watch',
  configureServer(server) {
    let waiting: NodeJS.Timeout | undefined;
    server.watcher.on('all', (_event, file) => {
      const [folder, part] = path.relative(root, file).split(path.sep);
      if (!(folder === 'art' || folder === 'lang') || part === 'generated') return;
      clearTimeout(waiting);
      waiting = setTimeout(async () => {
        // The build reports errors itself. The next change starts another attempt.
        await buildArt().catch(() => {});
        server.ws.send({ type: 'full-reload' });
      }, 100);
    });
  },
};

await buildArt().catch(giveUp);
const api = await startServer({ port: 0, data: process.env.DATA_DIR ?? `${root}/data` });
const folders = new Set(Object.values(operations).map(({ path }) => path.split('/')[1]));
const vite = await createServer({
  root,
  plugins: [artWatch],
  server: {
    port: Number(process.env.PORT ?? 5173),
    host: true,
    proxy: { [`^/(${[...folders, 'paperless/web'].join('|')})/`]: { target: api.url, ws: true } },
  },
});
await vite.listen();
vite.printUrls();
