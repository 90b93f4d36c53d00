import type { LangCode } from '../protocol/records';
import { setLangArr, type LangPair } from './lookup';

/** A file for each language, made by the build. */
const files: Record<LangCode, () => Promise<{ default: string }>> = {
  CN: () => import('virtual:lang/CN'),
  EN: () => import('virtual:lang/EN'),
  KOR: () => import('virtual:lang/KOR'),
  RUS: () => import('virtual:lang/RUS'),
  JA: () => import('virtual:lang/JA'),
};

export const isLangCode = (code: unknown): code is LangCode => typeof code === 'string' && Object.hasOwn(files, code);

/** The language's table as JSON text: the shell's answer to `getLanguageResource`. */
export const languageResource = async (code: LangCode): Promise<string> => (await files[code]()).default;

/** From now on the lookup knows this language (and no other). */
export async function loadLanguage(code: LangCode): Promise<void> {
  setLangArr(JSON.parse(await languageResource(code)) as LangPair[]);
}
