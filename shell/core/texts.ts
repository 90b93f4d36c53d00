import { ref, shallowRef } from 'vue';
import type { LangCode } from '../../protocol/records';
import { isLangCode, languageResource, loadLanguage } from '../../lang/load';
import { getLang as look, getLangArr as lookAll, type LangOptions, type LangPair } from '../../lang/lookup';
import { app } from './app';
import { remember } from '../../protocol/storage';

/** Names in their own language: who can't read the current one still finds theirs. */
export const languages: readonly { code: LangCode; name: string; html: string }[] = [
  { code: 'CN', name: '中文', html: 'zh-CN' }, // not translated
  { code: 'EN', name: 'English', html: 'en' },
  { code: 'KOR', name: '한국어', html: 'ko' },
  { code: 'RUS', name: 'Русский', html: 'ru' },
  { code: 'JA', name: '日本語', html: 'ja' }, // not translated
];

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

/** Switches the screens. A table that doesn't come leaves them as they are. */
export async function switchLanguage(code: unknown) {
  if (!isLangCode(code)) return;
  if (code !== langType.value || !loaded.value) await loadLanguage(code);
  langType.value = code;
  loaded.value++;
  app.lang = code;
  remember('langType', code);
  document.documentElement.lang = languages.find((one) => one.code === code)!.html;
}

/** Server texts may hold a value ("还有3次机会"): the table's key that such a text was made from, or the text. */
export async function processErrorString(message: string): Promise<string> {
  if (!message) return '';
  const keys = (JSON.parse(await languageResource(langType.value)) as LangPair[]).map(([key]) => key);
  const found = keys.find((key) => {
    const pattern = key.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replaceAll('【-x1-】', '(.*?)');
    return new RegExp(`^${pattern}$`).test(message);
  });
  return found?.replaceAll('【-x1-】', '') ?? message;
}
