import type { LangCode } from '../protocol/records';

export type LangTexts = Record<LangCode, string>;
/** `TEP1` always stands; a further set only where one Chinese word needs a second wording. */
export type LangEntry = { TEP1: LangTexts } & Record<`TEP${number}`, LangTexts>;

/** A row: English, Korean, Russian, Japanese; a fifth text replaces the Chinese key on the screen. */
export type Row = readonly [en: string, kor: string, rus: string, ja: string, cn?: string];
export type Rows = Readonly<Record<string, Row>>;

export const texts = (key: string, [EN, KOR, RUS, JA, CN = key]: Row): LangTexts => ({ CN, EN, KOR, RUS, JA });
