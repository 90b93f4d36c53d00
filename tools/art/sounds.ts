// Makes a file from every sound recipe in art/sounds.
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Instrument, Recipe, Spoken } from '../../art/music/notes';
import type { ArtIndex } from '../../art/types';
import { clipRoute, Clips, type Rate } from '../../server/speech/clips';
import { hash, hashed, publicFolder, root } from './files';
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
interface Phrase {
  language: Language;
  text: string;
  rate: Rate;
}

/** Sound whose file may not exist yet. */
interface Planned {
  /** Address of the file without the hash of its sources, and the hash. */
  file: [address: string, sources: string];
  /** Kilobits per second. */
  bitrate: number;
  source: Phrase | Recording;
}
export type Sounds = Record<string, Planned>;

/** Starts a speech engine when it is first needed. Returns a function that speaks a phrase with it. */
function speaker() {
  const folder = mkdtempSync(path.join(tmpdir(), 'phrases-'));
  // Pictures are drawn at the same time, so an old computer needs long for the first phrase.
  const clips = new Clips({ folder, secret: '', timeLimit: 600_000 });
  return {
    async say({ language, text, rate }: Phrase): Promise<Buffer> {
      const clip = await clips.get(clips.address(language, rate, text).slice(clipRoute.length));
      if (!clip) throw new Error(`The speech engine can't say "${text}".`);
      return Buffer.from(clip);
    },
    close() {
      clips.close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

/** Decides how a recipe becomes a file. A spoken one becomes a file for each language. */
function plan(address: string, recipe: Recipe): [address: string, bitrate: number, Planned['source']][] {
  if ('say' in recipe) {
    const { say, rate = 'medium' } = recipe;
    return (Object.entries(say) as [Language, string][]).map(([language, text]) => [
      `${address}-${language}`,
      48,
      { language, text, rate },
    ]);
  }
  if (recipe.loop) return [[address, TUNE_KBPS, { recipe, type: 'mp3', bitrate: TUNE_KBPS, lead: LEAD }]];
  const isDry = recipe.notes.every(({ at, on }) => at < 200 && dry.includes(on));
  if (isDry) return [[address, (RATE * 16) / 1000, { recipe, type: 'wav' }]];
  return [[address, KBPS, { recipe, type: 'mp3', bitrate: KBPS }]];
}

/** Reads the recipes of all sounds. */
export async function readSounds(): Promise<Sounds> {
  const speech = readdirSync(path.join(root, 'server/speech')).filter((name) => !name.includes('.test.'));
  const tools = ['tools/art/record.ts', 'tools/art/synth.ts', ...speech.map((name) => `server/speech/${name}`)];
  const version = hash(...tools.map((file) => readFileSync(path.join(root, file))));
  const files = readdirSync(folder).filter((name) => name.endsWith('.ts'));
  const groups = files.sort().map(async (file) => {
    const group = (await import(pathToFileURL(path.join(folder, file)).href)) as { default: Record<string, Recipe> };
    return Object.entries(group.default).flatMap(([name, recipe]) => plan(`${file.slice(0, -3)}/${name}`, recipe));
  });
  return Object.fromEntries(
    (await Promise.all(groups)).flat().map(([address, bitrate, source]) => {
      const type = 'type' in source ? source.type : 'mp3';
      const sources = hash(JSON.stringify(source), version);
      return [address, { file: [`/art/${address}.${type}`, sources], bitrate, source }];
    }),
  );
}

/** Makes missing sound files. Returns the address and the length of each sound. */
export async function buildSounds(planned: Sounds): Promise<ArtIndex['sounds']> {
  const players = threads(path.join(import.meta.dirname, 'record.ts'), 3);
  // Each engine has its own languages, because every language needs much memory.
  const [first, second] = [speaker(), speaker()];
  const speakers: Record<Language, typeof first> = { CN: first, KOR: first, RUS: first, EN: second, JA: second };
  const make = async (source: Planned['source']) => {
    if ('text' in source) return speakers[source.language].say(source);
    return Buffer.from((await players.run<{ sound: Uint8Array }>(source)).sound);
  };
  try {
    const sounds = Object.entries(planned).map(async ([address, { file, bitrate, source }]) => {
      const made = await hashed(...file, () => make(source));
      if ('recipe' in source && source.recipe.loop)
        return [address, { file: made, ms: source.recipe.loop, lead: LEAD }] as const;
      const { size } = statSync(path.join(publicFolder, made));
      return [
        address,
        { file: made, ms: Math.round((size * 8) / bitrate - (made.endsWith('mp3') ? DELAY : 0)) },
      ] as const;
    });
    return Object.fromEntries(await Promise.all(sounds));
  } finally {
    await players.close();
    first.close();
    second.close();
  }
}
