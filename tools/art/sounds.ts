// Makes a file from every sound recipe in art/sounds.
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Instrument, Recipe, Spoken } from '../../art/music/notes';
import type { ArtIndex } from '../../art/types';
import { clipRoute, Clips, type Rate } from '../../server/speech/clips';
import { hash, hashed, root } from './files';
import { sorted } from './pictures';
import type { Recording } from './record';
import { RATE } from './synth';
import { threads } from './threads';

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
  const tools = ['sounds', 'record', 'synth'].map((name) => `tools/art/${name}.ts`);
  const sources = [...tools, ...speech.map((name) => `server/speech/${name}`)];
  const version = hash(...sources.map((file) => readFileSync(path.join(root, file))));
  const players = threads(path.join(import.meta.dirname, 'record.ts'), 3);
  // Each engine has its own languages, because every language needs much memory.
  const [first, second] = [speaker(), speaker()];
  const speakers: Record<Language, typeof first> = { CN: first, KOR: first, RUS: first, EN: second, JA: second };
  const add = async (address: string, type: string, source: unknown, bitrate: number, make: () => Promise<Buffer>) => {
    const file = await hashed(`/art/${address}.${type}`, hash(JSON.stringify(source), version), make);
    const { size } = statSync(path.join(out, file));
    sounds[address] = { file, ms: Math.round((size * 8) / bitrate - (type === 'mp3' ? DELAY : 0)) };
  };
  const record = async (recording: Recording) =>
    Buffer.from((await players.run<{ sound: Uint8Array }>(recording)).sound);
  const addRecipe = async (address: string, recipe: Recipe) => {
    if ('say' in recipe) {
      const { say, rate = 'medium' } = recipe;
      await Promise.all(
        (Object.entries(say) as [Language, string][]).map(([language, text]) =>
          add(`${address}-${language}`, 'mp3', [text, rate], 48, () => speakers[language].say(language, text, rate)),
        ),
      );
    } else if (recipe.loop) {
      const recording: Recording = { recipe, type: 'mp3', bitrate: TUNE_KBPS, lead: LEAD };
      await add(address, 'mp3', recipe, TUNE_KBPS, () => record(recording));
      Object.assign(sounds[address]!, { ms: recipe.loop, lead: LEAD });
    } else {
      const isDry = recipe.notes.every(({ at, on }) => at < 200 && dry.includes(on));
      const type = isDry ? 'wav' : 'mp3';
      const recording: Recording = { recipe, type, bitrate: KBPS, lead: 0 };
      await add(address, type, recipe, isDry ? (RATE * 16) / 1000 : KBPS, () => record(recording));
    }
  };
  try {
    await Promise.all((await readRecipes()).map(([address, recipe]) => addRecipe(address, recipe)));
  } finally {
    await players.close();
    first.close();
    second.close();
  }
  return sorted(sounds);
}
