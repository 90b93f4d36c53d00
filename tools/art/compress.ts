// Compresses pictures in a separate thread, because choosing their colours takes long.
import { parentPort } from 'node:worker_threads';
import sharp from 'sharp';
import { fewColors } from './palette';

export interface Pixels {
  /** Red, green, blue and alpha of each pixel. */
  data: Uint8Array<ArrayBuffer>;
  width: number;
  height: number;
}

/**
 * Most pictures look the same with only 256 colours and take a third of the space, because they have flat colours and
 * sharp edges. For the others, the colours are only rounded slightly. Neither method blurs edges.
 */
async function webp({ data, width, height }: Pixels): Promise<Buffer> {
  const raw = { width, height, channels: 4 } as const;
  const reduced = await fewColors(data);
  if (reduced && reduced.difference < 2.5)
    return sharp(reduced.few, { raw }).webp({ lossless: true, effort: 2 }).toBuffer();
  return sharp(data, { raw }).webp({ nearLossless: true, quality: 20, effort: 2 }).toBuffer();
}

parentPort!.on('message', (pixels: Pixels) =>
  webp(pixels).then(
    (file) => parentPort!.postMessage({ file }),
    (error: Error) => parentPort!.postMessage({ error: error.message }),
  ),
);
