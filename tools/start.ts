// Builds the app and serves it with the local server, which is restarted whenever it ends unexpectedly.
import path from 'node:path';
import { checkPort, port } from '../server/port';
import { Supervisor } from './supervisor';
import { build, earlier, giveUp } from './run';

await checkPort(port).catch(giveUp);
const web = await build().catch(giveUp);
const keeper = new Supervisor(path.join(import.meta.dirname, 'serve.ts'), { args: [web, earlier] });
const stop = () => void keeper.stop();
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
// If npm gets the signal, npm and its shell end without passing it on. So this process stops when its parent has gone.
const { ppid } = process;
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === ppid || stop(), 500).unref();
process.exit(await keeper.ended);
