// The server of `npm start`. It runs in its own process, which is restarted if it ends unexpectedly.
import { endOnCrash } from '../server/crash';
import { startServer } from '../server/main';
import { port } from '../server/port';
import { root } from './run';

const [, , web, earlier] = process.argv;
const data = process.env.DATA_DIR ?? `${root}/data`;
endOnCrash(data);
const server = await startServer({ port, data, web, earlier, quiet: Boolean(process.env.SERVED_BEFORE) }).catch(
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);
// Tells the parent process that the server is ready, and then every second that it hasn't frozen.
const beat = setInterval(() => process.send?.('beat'), 1000);
process.send?.('beat');
let isEnding = false;
function stop(): void {
  if (isEnding) return;
  isEnding = true;
  clearInterval(beat);
  void server.close().finally(() => process.exit());
}
for (const signal of ['SIGINT', 'SIGTERM', 'disconnect']) process.on(signal, stop);
