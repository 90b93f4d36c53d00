// Reduces fonts in a separate thread, because there are hundreds of them and each needs much computing time. This file
// is plain JavaScript, because threads start without the TypeScript loader.
import { readFileSync } from 'node:fs';
import { parentPort } from 'node:worker_threads';
import { convert } from 'fontverter';
import subset from 'subset-font';

/** Unpacked fonts are kept, because unpacking takes longer than reducing a font. */
const unpacked = new Map();
const open = (file) => {
  if (!unpacked.has(file)) unpacked.set(file, convert(readFileSync(file), 'truetype'));
  return unpacked.get(file);
};

// Phones ignore hinting. Of the font features, only these affect the app's texts.
const options = { targetFormat: 'woff2', noHinting: true, keepFeatures: ['kern', 'mark', 'ccmp', 'locl'] };

parentPort.on('message', async ({ file, text }) => {
  try {
    parentPort.postMessage({ font: await subset(await open(file), text, options) });
  } catch (error) {
    parentPort.postMessage({ error: `${file}: ${error.message}` });
  }
});
