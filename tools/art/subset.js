// Cuts fonts in a thread of its own: each cut is pure computing and there are dozens. Plain JavaScript, since threads start without the loader.
import { readFileSync } from 'node:fs';
import { parentPort } from 'node:worker_threads';
import subset from 'subset-font';

parentPort.on('message', async ({ file, text }) => {
  try {
    parentPort.postMessage({ font: await subset(readFileSync(file), text, { targetFormat: 'woff2' }) });
  } catch (error) {
    parentPort.postMessage({ error: `${file}: ${error.message}` });
  }
});
