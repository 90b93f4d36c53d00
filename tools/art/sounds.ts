// Makes a file from every sound recipe in art/sounds.
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { createMp3Encoder } from 'wasm-media-encoders';
import type { Instrument, Recipe, Spoken } from '../../art/music/notes';
import type { ArtIndex } from '../../art/types';
import { clipRoute, Clips, type Rate } from '../../server/speech/clips';
import { hash, hashed, root } from './files';
import { play, RATE } from './synth';

const folder = path.join(root, 'art/sounds');
/**
 * Milliseconds of music added before the start and after the end of a looped piece. That is more silence than any
 * decoder adds.
 */
const LEAD = 100;
const KBPS = 40;
/** A lower bit rate for music, which is long and quiet. */
const TUNE_KBPS = 32;
/** Milliseconds of silence that the encoder adds before a sound. The player skips them. */
const DELAY = 46;
/** Instruments with very short sounds, which are small without compression. */
const dry: Instrument[] = ['wood', 'knock', 'paper'];

type Language = keyof Spoken['say'];
type Encoder = Awaited<ReturnType<typeof createMp3Encoder>>;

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

function mp3(encoder: Encoder, samples: Float32Array, bitrate: 32 | 40 = KBPS): Buffer {
  encoder.configure({ sampleRate: RATE, channels: 1, bitrate });
  // Copies the data, because each call returns the same memory.
  return Buffer.concat([encoder.encode([samples]).slice(), encoder.finalize().slice()]);
}

/** Speaks phrases with the server's speech engine, which only starts when it is needed. */
function speaker() {
  const folder = mkdtempSync(path.join(tmpdir(), 'phrases-'));
  const clips = new Clips({ folder, secret: '' });
  return {
    async say(language: Language, text: string, rate: Rate): Promise<Uint8Array> {
      const clip = await clips.get(clips.address(language, rate, text).slice(clipRoute.length));
      if (!clip) throw new Error(`The speech engine can't say "${text}".`);
      return clip;
    },
    close() {
      clips.close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

async function readRecipes(): Promise<[address: string, recipe: Recipe][]> {
  const files = readdirSync(folder).filter((name) => name.endsWith('.ts'));
  const groups = files.sort().map(async (file) => {
    const group = (await import(pathToFileURL(path.join(folder, file)).href)) as { default: Record<string, Recipe> };
    return Object.entries(group.default).map(([name, recipe]): [string, Recipe] => [
      `${file.slice(0, -3)}/${name}`,
      recipe,
    ]);
  });
  return (await Promise.all(groups)).flat();
}

/** Makes missing sound files. Returns the address and the length of each sound. */
export async function buildSounds(out: string): Promise<ArtIndex['sounds']> {
  const sounds: ArtIndex['sounds'] = {};
  const speech = readdirSync(path.join(root, 'server/speech')).filter((name) => !name.includes('.test.'));
  const tools = ['tools/art/sounds.ts', 'tools/art/synth.ts', ...speech.map((name) => `server/speech/${name}`)];
  const version = hash(...tools.map((file) => readFileSync(path.join(root, file))));
  const encoder = await createMp3Encoder();
  const voice = speaker();
  const add = async (address: string, type: string, source: unknown, bitrate: number, make: () => Promise<Buffer>) => {
    const file = await hashed(`/art/${address}.${type}`, hash(JSON.stringify(source), version), make);
    const { size } = statSync(path.join(out, file));
    sounds[address] = { file, ms: Math.round((size * 8) / bitrate - (type === 'mp3' ? DELAY : 0)) };
  };
  try {
    for (const [address, recipe] of await readRecipes()) {
      if ('say' in recipe) {
        const { say, rate = 'medium' } = recipe;
        for (const [language, text] of Object.entries(say) as [Language, string][])
          await add(`${address}-${language}`, 'mp3', [text, rate], 48, async () =>
            Buffer.from(await voice.say(language, text, rate)),
          );
      } else if (recipe.loop) {
        await add(address, 'mp3', recipe, TUNE_KBPS, async () => {
          const samples = play(recipe);
          const more = (LEAD / 1000) * RATE;
          return mp3(
            encoder,
            Float32Array.from([...samples.slice(-more), ...samples, ...samples.slice(0, more)]),
            TUNE_KBPS,
          );
        });
        Object.assign(sounds[address]!, { ms: recipe.loop, lead: LEAD });
      } else if (recipe.notes.every(({ at, on }) => at < 200 && dry.includes(on))) {
        await add(address, 'wav', recipe, (RATE * 16) / 1000, async () => wav(play(recipe)));
      } else await add(address, 'mp3', recipe, KBPS, async () => mp3(encoder, play(recipe)));
    }
  } finally {
    voice.close();
  }
  return sounds;
}
