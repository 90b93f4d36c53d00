import { ref, shallowRef } from 'vue';
import { drawnNumbers } from '../../protocol/digits';
import { languages, type LangCode } from '../../protocol/languages';
import { isLangCode, languageResource } from '../../lang/load';
import { getLang as look, getLangArr as lookAll, setLangArr, type LangOptions, type LangPair } from '../../lang/lookup';
import { app } from './app';
import { remember } from '../../protocol/storage';

/** The current language of the app's screens. */
export const langType = shallowRef<LangCode>('CN');
/** Increases when a language table has loaded, so that screens update their texts. */
const loaded = ref(0);

export const language = { getLang: look, getLangArr: lookAll };

/** Returns the text in the pupil's language. Templates that call this are updated when the language changes. */
export function getLang(text: string, options?: LangOptions): string {
  void loaded.value;
  return look(langType.value, text, options);
}

/** Returns a translated text with values for its placeholders 【-x1-】, 【-x2-】... */
export const fill = (text: string, ...customize: (string | number)[]) => getLang(text, { customize });

/** Writes the digits of a text as the pupil's language does. Only for text that is displayed. */
export const writeNumbers = (text: string) => drawnNumbers(langType.value, text);

/** The language that was requested last. */
let wanted: LangCode | undefined;

/**
 * Switches the screens to another language. Nothing changes if its table can't be loaded, or arrives after another
 * language was chosen.
 */
export async function switchLanguage(code: unknown) {
  if (!isLangCode(code)) return;
  wanted = code;
  if (code !== langType.value || !loaded.value) {
    const table = await languageResource(code);
    if (wanted !== code) return;
    setLangArr(JSON.parse(table) as LangPair[]);
  }
  langType.value = code;
  loaded.value++;
  app.lang = code;
  remember('langType', code);
  document.documentElement.lang = languages[code].html;
}

const placeholder = /【-x\d-】/g;
/** Returns the length of a key without its placeholders. */
const own = (key: string) => key.replace(placeholder, '').length;

/**
 * Returns the values that a text has at the key's placeholders, ordered by the placeholders' numbers. Returns
 * `undefined` if the text doesn't match the key.
 */
function valuesIn(message: string, key: string): string[] | undefined {
  const pattern = key.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(placeholder, '(.*?)');
  const found = new RegExp(`^${pattern}$`).exec(message);
  if (!found) return undefined;
  const values: string[] = [];
  key.match(placeholder)?.forEach((name, i) => (values[Number(name[3]) - 1] = found[i + 1]!));
  return values;
}

/** Returns the key of the table that matches a server's text ("还有3次机会"), or the text itself if there is none. */
export async function processErrorString(message: string): Promise<string> {
  if (!message) return '';
  const keys = (JSON.parse(await languageResource(langType.value)) as LangPair[]).map(([key]) => key);
  if (keys.includes(message)) return message;
  // Short keys like "【-x1-】题" match too many texts. So the key's own characters must be at least half of the text, and
  // the longest key wins.
  const likely = keys.filter((key) => own(key) * 2 >= message.length).sort((a, b) => own(b) - own(a));
  return likely.find((key) => valuesIn(message, key)) ?? message;
}

/** Translates a server's text, including the values in it. */
export async function translateError(message: string): Promise<string> {
  const key = await processErrorString(message);
  return getLang(key, { customize: valuesIn(message, key)?.map((value) => getLang(value)) });
}
