// Builds the app and serves it with the local server.
import { startServer } from '../server/main';
import { build, root } from './run';

console.log('Building the app ...');
const web = await build();
await startServer({ port: Number(process.env.PORT ?? 8080), data: process.env.DATA_DIR ?? `${root}/data`, web });
