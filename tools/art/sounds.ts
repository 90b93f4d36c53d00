// Makes a file of every sound recipe in art/sounds.
import { readdirSync, readFileSync, statSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { Mp3Encoder } from '@breezystack/lamejs';
import type { Instrument, Played, Recipe, Spoken } from '../../art/score';
import type { ArtIndex } from '../../art/types';
import { hash, hashed, root } from './files';
import { speak } from './speech';
import { play, rate } from './synth';

const folder = path.join(root, 'art/sounds');
/** What a looped tune's file holds beyond both ends: more than any decoder adds. */
const lead = 100;
const kbps = 40;
/** What is over at once stays small without compression. */
const dry: Instrument[] = ['wood', 'knock', 'paper'];

type Sounds = ArtIndex['sounds'];
type Language = keyof Spoken['say'];
interface Phrase {
  language: Language;
  text: string;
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
  const parts: Uint8Array[] = [];
  for (let i = 0; i < all.length; i += 1152) parts.push(encoder.encodeBuffer(all.subarray(i, i + 1152)));
  return Buffer.concat([...parts, encoder.flush()]);
}

/** All recipes by address; a phrase has one for each language. */
async function recipes(): Promise<Record<string, Played | Phrase>> {
  const found: Record<string, Played | Phrase> = {};
  for (const file of readdirSync(folder).filter((name) => name.endsWith('.ts'))) {
    const { default: group } = (await import(pathToFileURL(path.join(folder, file)).href)) as {
      default: Record<string, Recipe>;
    };
    for (const [name, recipe] of Object.entries(group)) {
      const address = `${file.slice(0, -3)}/${name}`;
      if ('notes' in recipe) found[address] = recipe;
      else
        for (const [language, text] of Object.entries(recipe.say) as [Language, string][])
          found[`${address}-${language}`] = { language, text };
    }
  }
  return found;
}

async function build(out: string, address: string, recipe: Played | Phrase, tools: string) {
  const loop = 'loop' in recipe ? recipe.loop : undefined;
  const short = 'notes' in recipe && recipe.notes.every(({ at, on }) => at < 200 && dry.includes(on));
  const file = await hashed(`/art/${address}.${short ? 'wav' : 'mp3'}`, hash(JSON.stringify(recipe), tools), async () => {
    const samples = 'notes' in recipe ? play(recipe) : await speak(recipe.language, recipe.text);
    if (short) return wav(samples);
    if (!loop) return mp3(samples);
    const more = (lead / 1000) * rate;
    return mp3(Float32Array.from([...samples.slice(-more), ...samples, ...samples.slice(0, more)]));
  });
  if (loop) return { file, ms: loop, lead };
  const { size } = statSync(path.join(out, file));
  return { file, ms: Math.round(short ? ((size - 44) / 2 / rate) * 1000 : (size * 8) / kbps) };
}

/** Makes the files that are missing and tells where they are and how long each sound is. */
export async function buildSounds(out: string): Promise<{ sounds: Sounds }> {
  const tools = ['sounds.ts', 'synth.ts', 'speech.ts'].map((name) => readFileSync(path.join(import.meta.dirname, name)));
  const sounds: Sounds = {};
  for (const [address, recipe] of Object.entries(await recipes()))
    sounds[address] = await build(out, address, recipe, hash(...tools));
  return { sounds };
}
