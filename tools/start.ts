// Builds the app and serves it with the local server, which comes back whenever it ends by itself.
import path from 'node:path';
import { checkPort, port } from '../server/port';
import { Keeper } from './keeper';
import { build, earlier } from './run';

await checkPort(port).catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
console.log('Building the app ... The first time takes a few minutes.');
const web = await build();
const keeper = new Keeper(path.join(import.meta.dirname, 'serve.ts'), { args: [web, earlier] });
const stop = () => void keeper.stop();
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
// A signal to npm ends npm and its shell, but doesn't reach us.
const { ppid } = process;
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === ppid || stop(), 500).unref();
process.exit(await keeper.ended);
