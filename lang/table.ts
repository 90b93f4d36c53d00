import type { LangCode } from '../protocol/records';

export type LangTexts = Record<LangCode, string>;
/** `TEP1` always exists. Others exist only if one Chinese word needs a second translation. */
export type LangEntry = { TEP1: LangTexts } & Record<`TEP${number}`, LangTexts>;

export type Row = readonly [en: string, kor: string, rus: string, ja: string];
export type Rows = Readonly<Record<string, Row>>;

export const texts = (key: string, [EN, KOR, RUS, JA]: Row): LangTexts => ({ CN: key, EN, KOR, RUS, JA });
