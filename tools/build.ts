// Builds the app with compressed copies of its files, for a server that may not write to the app's folder.
import { compressFiles } from '../server/web';
import { build, giveUp } from './run';

const folder = await build().catch(giveUp);
await compressFiles(folder);
console.log(`The app is built in ${folder}`);
