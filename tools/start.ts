// Builds the app and serves it with the local server.
import { startServer } from '../server/main';
import { build, root } from './run';

console.log('Building the app ...');
const web = await build();
const port = Number(process.env.PORT ?? 8080);
const data = process.env.DATA_DIR ?? `${root}/data`;
const server = await startServer({ port, data, web }).catch((error: NodeJS.ErrnoException) => {
  const taken = `Port ${port} is taken. Is the app running already? Set PORT to use another one.`;
  console.error(error.code === 'EADDRINUSE' ? taken : error.message);
  process.exit(1);
});
const stop = () => void server.close().finally(() => process.exit());
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, stop);
// A signal to npm ends npm and its shell, but doesn't reach us.
const { ppid } = process;
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === ppid || stop(), 500).unref();
