import { getLang } from '../../lang/lookup';
import type { RequestOf } from '../../protocol/operations';
import { loadSound, sounds } from '../../engine/sounds';
import { $_configs, FONT_TYPE } from './records';
import { SApi } from './SApi';
import { SoundManager } from './SoundManager';
import { within } from './within';

/** Longest time in milliseconds that a round waits for the clips of its first question. */
const LONGEST_WAIT = 3000;

export type SpeechSpeed = NonNullable<RequestOf<'onlineTts'>['spd']>;
export const SPEECH_SPEEDS: readonly SpeechSpeed[] = ['slow', 'medium', 'fast', 'x-fast'];

/** Speaking speed of the page. */
export let LANG_SPEED: SpeechSpeed = 'medium';
/** Sets the speed from its number in the settings: 1 to 4. */
export function setLangSpeed(speed: number): void {
  LANG_SPEED = SPEECH_SPEEDS[speed - 1] ?? LANG_SPEED;
}

export interface ClipOptions {
  spd?: SpeechSpeed;
  /** Whether the text contains only numbers and signs. The speech service has ready-made clips for these. */
  isNumbers?: boolean;
  /** Another speech server than the usual one. */
  host?: string;
}

/** A phrase that the page speaks. `key` is its name in the code, `text` its Chinese wording. */
export interface Phrase {
  key: string;
  text: string;
}
export interface LangAudioEntry extends Phrase {
  /** Address of its clip. */
  url: string;
}

export const audioArr: LangAudioEntry[] = [];

export const beadPhrases: readonly Phrase[] = [
  { key: 'column_1', text: '个位档' },
  { key: 'column_2', text: '十位档' },
  { key: 'column_3', text: '百位档' },
  { key: 'column_4', text: '千位档' },
  { key: 'column_5', text: '万位档' },
  { key: 'column_6', text: '十万位档' },
  { key: 'column_7', text: '百万位档' },
  { key: 'column_8', text: '千万位档' },
  { key: 'column_9', text: '亿位档' },
  { key: 'column_10', text: '十亿位档' },
  { key: 'column_11', text: '百亿位档' },
  { key: 'column_12', text: '千亿位档' },
  { key: 'up_5', text: '梁上一颗珠' },
  { key: 'down_1', text: '梁下一颗珠' },
  { key: 'down_2', text: '梁下二颗珠' },
  { key: 'down_3', text: '梁下三颗珠' },
  { key: 'down_4', text: '梁下四颗珠' },
];

/**
 * Requests speech in the pupil's language. Returns the address of a clip for each part between "," or "|", or '' if
 * there is none. If the service refuses, the error has a message for the pupil.
 */
export async function orderClips(
  text_put: string,
  { spd = LANG_SPEED, isNumbers = false, host = $_configs.domain.tts }: ClipOptions = {},
): Promise<string[]> {
  const request = { text_put, spd, ...(isNumbers && { ver: '2.0' }), lang: FONT_TYPE };
  const { data } = await SApi.online_tts(request, host);
  if (!data) throw new Error('声音没有加载出来');
  return data.split('|').map((url) => url && new URL(url, host || location.href).href);
}

/**
 * Loads the clips of all questions. Resolves when the first question can be read aloud, or after `LONGEST_WAIT`, because
 * the reader also waits for its clips.
 */
export async function loadClips([first = [], ...others]: readonly (readonly string[])[]): Promise<void> {
  const loads = first.map((clip) => new Promise<void>((done) => SoundManager.load(clip, done)));
  await within(LONGEST_WAIT, Promise.all(loads));
  SoundManager.load(others.flat());
}

async function speak({ key, text }: Phrase): Promise<void> {
  // Commas would split the phrase into several clips.
  const [url] = await orderClips(getLang(FONT_TYPE, text).replace(/[,|]/g, ' '));
  if (!url) return;
  sounds.create(url);
  await loadSound(url);
  audioArr.push({ key, text, url });
}

/**
 * Loads clips for all phrases at the same time, in the pupil's language. Phrases without a clip aren't spoken. For
 * Chinese, the page has its own recordings.
 */
export async function initLangAudio(phrases: readonly Phrase[], done?: () => void): Promise<void> {
  const missing = FONT_TYPE === 'CN' ? [] : phrases.filter(({ key }) => !findLangAudio(key));
  await Promise.allSettled(missing.map(speak));
  done?.();
}

export const findLangAudio = (value: string, type: 'key' | 'text' = 'key'): LangAudioEntry | undefined =>
  audioArr.find((entry) => entry[type] === value);
