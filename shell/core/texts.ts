import { ref, shallowRef } from 'vue';
import { drawnNumbers } from '../../protocol/digits';
import { languages, type LangCode } from '../../protocol/languages';
import { isLangCode, languageResource } from '../../lang/load';
import { getLang as look, getLangArr as lookAll, setLangArr, type LangOptions, type LangPair } from '../../lang/lookup';
import { app } from './app';
import { remember } from '../../protocol/storage';

/** The language of the shell's screens. */
export const langType = shallowRef<LangCode>('CN');
/** Counts up when a table has been loaded, so that screens show its texts. */
const loaded = ref(0);

export const language = { getLang: look, getLangArr: lookAll };

/** The text in the pupil's language; templates that use it follow a change of language. */
export function getLang(text: string, options?: LangOptions): string {
  void loaded.value;
  return look(langType.value, text, options);
}

/** A text with values for its placeholders 【-x1-】, 【-x2-】... */
export const fill = (text: string, ...customize: (string | number)[]) => getLang(text, { customize });

/** Numbers as the pupil's language writes them. Use it only for what is shown. */
export const writeNumbers = (text: string) => drawnNumbers(langType.value, text);

/** The one that was asked for last. */
let wanted: LangCode | undefined;

/** Switches the screens. A table that doesn't come leaves them as they are, and one that comes too late, too. */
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
/** How much a key says itself. */
const own = (key: string) => key.replace(placeholder, '').length;

/** The values that a text has at the key's placeholders, by their numbers; nothing if it wasn't made from that key. */
function valuesIn(message: string, key: string): string[] | undefined {
  const pattern = key.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(placeholder, '(.*?)');
  const found = new RegExp(`^${pattern}$`).exec(message);
  if (!found) return undefined;
  const values: string[] = [];
  key.match(placeholder)?.forEach((name, i) => (values[Number(name[3]) - 1] = found[i + 1]!));
  return values;
}

/** The table's key that a server's text was made from ("还有3次机会"), or the text. */
export async function processErrorString(message: string): Promise<string> {
  if (!message) return '';
  const keys = (JSON.parse(await languageResource(langType.value)) as LangPair[]).map(([key]) => key);
  if (keys.includes(message)) return message;
  // "【-x1-】题" fits too much: a key that made the text says at least half of it, and the one that says most is it.
  const likely = keys.filter((key) => own(key) * 2 >= message.length).sort((a, b) => own(b) - own(a));
  return likely.find((key) => valuesIn(message, key)) ?? message;
}

/** A server's text in the pupil's language, with the values that stand in it. */
export async function translateError(message: string): Promise<string> {
  const key = await processErrorString(message);
  return getLang(key, { customize: valuesIn(message, key)?.map((value) => getLang(value)) });
}
