// Plays recipes in a separate thread and returns them as sound files.
import { parentPort } from 'node:worker_threads';
import { createMp3Encoder } from 'wasm-media-encoders';
import type { Played } from '../../art/music/notes';
import { play, RATE } from './synth';

/** A `wav` is uncompressed. An `mp3` has a bit rate in kilobits per second. */
export type Recording =
  | { recipe: Played; type: 'wav' }
  | {
      recipe: Played;
      type: 'mp3';
      bitrate: 32 | 40;
      /** Milliseconds of a loop that are added before its start and after its end. */
      lead?: number;
    };

/** Returns an uncompressed file, which starts without any delay. Clicks need that. */
function wav(samples: Float32Array): Buffer {
  const data = Buffer.from(Int16Array.from(samples, (one) => Math.round(one * 32767)).buffer);
  const head = Buffer.alloc(44);
  head.write('RIFF');
  head.writeUInt32LE(36 + data.length, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(16, 16);
  head.writeUInt16LE(1, 20);
  head.writeUInt16LE(1, 22);
  head.writeUInt32LE(RATE, 24);
  head.writeUInt32LE(RATE * 2, 28);
  head.writeUInt16LE(2, 32);
  head.writeUInt16LE(16, 34);
  head.write('data', 36);
  head.writeUInt32LE(data.length, 40);
  return Buffer.concat([head, data]);
}

const encoder = await createMp3Encoder();

function mp3(samples: Float32Array, bitrate: 32 | 40): Buffer {
  encoder.configure({ sampleRate: RATE, channels: 1, bitrate });
  // Copies the data, because each call returns the same memory.
  return Buffer.concat([encoder.encode([samples]).slice(), encoder.finalize().slice()]);
}

function record(recording: Recording): Buffer {
  const samples = play(recording.recipe);
  if (recording.type === 'wav') return wav(samples);
  const { bitrate, lead } = recording;
  if (!lead) return mp3(samples, bitrate);
  const more = (lead / 1000) * RATE;
  return mp3(Float32Array.from([...samples.slice(-more), ...samples, ...samples.slice(0, more)]), bitrate);
}

parentPort!.on('message', (recording: Recording) => {
  try {
    parentPort!.postMessage({ sound: record(recording) });
  } catch (error) {
    parentPort!.postMessage({ error: (error as Error).message });
  }
});
