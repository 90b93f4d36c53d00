import { getLang } from '../../lang/lookup';
import type { RequestOf } from '../../protocol/operations';
import { loadSound, sounds } from '../../engine/sounds';
import { $_configs, FONT_TYPE } from './records';
import { SApi } from './SApi';

export type SpeechSpeed = NonNullable<RequestOf<'onlineTts'>['spd']>;
export const SPEECH_SPEEDS: readonly SpeechSpeed[] = ['slow', 'medium', 'fast', 'x-fast'];

/** How fast the page speaks. */
export let LANG_SPEED: SpeechSpeed = 'medium';
/** `speed` as settings carry it: 1 to 4. */
export function setLangSpeed(speed: number): void {
  LANG_SPEED = SPEECH_SPEEDS[speed - 1] ?? LANG_SPEED;
}

/** A phrase that the page speaks: `key` names it in the code, `text` is its Chinese wording. */
export interface Phrase {
  key: string;
  text: string;
}
export interface LangAudioEntry extends Phrase {
  /** Address of its sound. */
  url: string;
}

export const audioArr: LangAudioEntry[] = [];

/** The names of the abacus' columns and beads. */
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

async function speak({ key, text }: Phrase): Promise<void> {
  // Commas would cut the phrase into several clips.
  const text_put = getLang(FONT_TYPE, text).replace(/[,|]/g, ' ');
  const { data } = await SApi.online_tts({ spd: LANG_SPEED, text_put, lang: FONT_TYPE });
  const [address] = data?.split('|') ?? [];
  if (!address) return;
  const url = new URL(address, $_configs.domain.tts || location.href).href;
  sounds.create(url);
  await loadSound(url);
  audioArr.push({ key, text, url });
}

/**
 * Has the phrases spoken in the pupil's language, all at once. What can't be had stays unspoken. In Chinese the page
 * has recordings of its own.
 */
export async function initLangAudio(phrases: readonly Phrase[], done?: () => void): Promise<void> {
  const missing = FONT_TYPE === 'CN' ? [] : phrases.filter(({ key }) => !findLangAudio(key));
  await Promise.allSettled(missing.map(speak));
  done?.();
}

export const findLangAudio = (value: string, type: 'key' | 'text' = 'key'): LangAudioEntry | undefined =>
  audioArr.find((entry) => entry[type] === value);
