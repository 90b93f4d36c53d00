// Cuts fonts in a thread of its own: each cut is pure computing and there are hundreds. Plain JavaScript, since threads start without the loader.
import { readFileSync } from 'node:fs';
import { parentPort } from 'node:worker_threads';
import { convert } from 'fontverter';
import subset from 'subset-font';

/** Unpacking a font takes longer than a cut. */
const unpacked = new Map();
const open = (file) => {
  if (!unpacked.has(file)) unpacked.set(file, convert(readFileSync(file), 'truetype'));
  return unpacked.get(file);
};

// Phones use no hints; of the features only these change how a line of ours is set.
const options = { targetFormat: 'woff2', noHinting: true, keepFeatures: ['kern', 'mark', 'ccmp', 'locl'] };

parentPort.on('message', async ({ file, text }) => {
  try {
    parentPort.postMessage({ font: await subset(await open(file), text, options) });
  } catch (error) {
    parentPort.postMessage({ error: `${file}: ${error.message}` });
  }
});
