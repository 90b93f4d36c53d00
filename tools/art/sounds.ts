// Makes a file of every sound recipe in art/sounds.
import { readdirSync, readFileSync, statSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { Mp3Encoder } from '@breezystack/lamejs';
import type { Instrument, Recipe } from '../../art/score';
import type { ArtIndex } from '../../art/types';
import { hash, hashed, root } from './files';
import { speak, type Language } from './speech';
import { play, rate } from './synth';

const folder = path.join(root, 'art/sounds');
/** What a looped tune's file holds beyond both ends: more than any decoder adds. */
const lead = 100;
const kbps = 40;
/** Milliseconds of silence that the encoder puts before a sound; the player skips them. */
const delay = 46;
/** What is over at once stays small without compression. */
const dry: Instrument[] = ['wood', 'knock', 'paper'];

interface Clip {
  /** What it is made of. */
  source: unknown;
  /** Kept without compression. */
  plain?: boolean;
  loop?: number;
  make(): Float32Array | Promise<Float32Array>;
}

const pcm = (samples: Float32Array) => Int16Array.from(samples, (one) => Math.round(one * 32767));

/** Plain samples start without any delay, as a click must. */
function wav(samples: Float32Array): Buffer {
  const data = Buffer.from(pcm(samples).buffer);
  const head = Buffer.alloc(44);
  head.write('RIFF');
  head.writeUInt32LE(36 + data.length, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(16, 16);
  head.writeUInt16LE(1, 20);
  head.writeUInt16LE(1, 22);
  head.writeUInt32LE(rate, 24);
  head.writeUInt32LE(rate * 2, 28);
  head.writeUInt16LE(2, 32);
  head.writeUInt16LE(16, 34);
  head.write('data', 36);
  head.writeUInt32LE(data.length, 40);
  return Buffer.concat([head, data]);
}

function mp3(samples: Float32Array): Buffer {
  const encoder = new Mp3Encoder(1, rate, kbps);
  const all = pcm(samples);
  // It hands out signed bytes, whatever its types say.
  const bytes = (part: Uint8Array) => Buffer.from(part);
  const parts: Buffer[] = [];
  for (let i = 0; i < all.length; i += 1152) parts.push(bytes(encoder.encodeBuffer(all.subarray(i, i + 1152))));
  return Buffer.concat([...parts, bytes(encoder.flush())]);
}

/** All clips by address; a phrase has one for each language. */
async function readClips(): Promise<Record<string, Clip>> {
  const clips: Record<string, Clip> = {};
  const phrases: Partial<Record<Language, string[]>> = {};
  const spoken: Partial<Record<Language, Promise<Float32Array[]>>> = {};
  for (const file of readdirSync(folder)
    .filter((name) => name.endsWith('.ts'))
    .sort()) {
    const { default: group } = (await import(pathToFileURL(path.join(folder, file)).href)) as {
      default: Record<string, Recipe>;
    };
    for (const [name, recipe] of Object.entries(group)) {
      const address = `${file.slice(0, -3)}/${name}`;
      if ('notes' in recipe) {
        const plain = recipe.notes.every(({ at, on }) => at < 200 && dry.includes(on));
        clips[address] = { source: recipe, plain, loop: recipe.loop, make: () => play(recipe) };
        continue;
      }
      for (const [language, text] of Object.entries(recipe.say) as [Language, string][]) {
        const place = (phrases[language] ??= []).push(text) - 1;
        const make = async () => (await (spoken[language] ??= speak(language, phrases[language]!)))[place]!;
        clips[`${address}-${language}`] = { source: text, make };
      }
    }
  }
  return clips;
}

async function build(out: string, address: string, { source, plain, loop, make }: Clip, tools: string) {
  const name = `/art/${address}.${plain ? 'wav' : 'mp3'}`;
  const file = await hashed(name, hash(JSON.stringify(source), tools), async () => {
    const samples = await make();
    if (plain) return wav(samples);
    if (!loop) return mp3(samples);
    const more = (lead / 1000) * rate;
    return mp3(Float32Array.from([...samples.slice(-more), ...samples, ...samples.slice(0, more)]));
  });
  if (loop) return { file, ms: loop, lead };
  const { size } = statSync(path.join(out, file));
  return { file, ms: Math.round(plain ? ((size - 44) / 2 / rate) * 1000 : (size * 8) / kbps - delay) };
}

/** Makes the files that are missing and tells where they are and how long each sound is. */
export async function buildSounds(out: string): Promise<ArtIndex['sounds']> {
  const parts = ['sounds.ts', 'synth.ts', 'speech.ts'].map((name) =>
    readFileSync(path.join(import.meta.dirname, name)),
  );
  const tools = hash(...parts);
  const sounds: ArtIndex['sounds'] = {};
  for (const [address, clip] of Object.entries(await readClips()))
    sounds[address] = await build(out, address, clip, tools);
  return sounds;
}
