import type { LangCode } from '../protocol/records';
import { setLangArr, type LangPair } from './lookup';

/** The file of each language, which the build creates. */
const files: Record<LangCode, () => Promise<{ default: string }>> = {
  CN: () => import('virtual:lang/CN'),
  EN: () => import('virtual:lang/EN'),
  KOR: () => import('virtual:lang/KOR'),
  RUS: () => import('virtual:lang/RUS'),
  JA: () => import('virtual:lang/JA'),
};

export const isLangCode = (code: unknown): code is LangCode => typeof code === 'string' && Object.hasOwn(files, code);

/** Returns the language's table as JSON text, which is the shell's reply to `getLanguageResource`. */
export const languageResource = async (code: LangCode): Promise<string> => (await files[code]()).default;

/** Loads a language. It replaces the previous one. */
export async function loadLanguage(code: LangCode): Promise<void> {
  setLangArr(JSON.parse(await languageResource(code)) as LangPair[]);
}
