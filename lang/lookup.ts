import type { LangCode } from '../protocol/records';

/** Text in each language. A page only contains the languages that it shows. */
type Texts = Partial<Record<LangCode, string>>;
/** `TEP1`, and `TEP2` if one Chinese word needs a second translation. */
export type LangRecord = Readonly<Record<`TEP${number}`, Texts>>;
export type LangPair = readonly [key: string, entry: LangRecord];

export interface LangOptions {
  /** Only for Chinese: 'always' returns the key unchanged, 'auto' does so only if there are no options at all. */
  returnSelfIfCN?: 'auto' | 'always';
  /** Values for the placeholders. 【-x1-】 gets the first one. */
  customize?: readonly (string | number)[];
  /** Number of the translation, from 1. */
  TEP?: number;
  /** Splits the text at this separator, translates each part and joins them again. */
  split?: string;
  /** Removes spaces from the text before looking it up. */
  ignoreSpace?: boolean;
  /** Escapes inserted values, because the result is used as HTML. */
  html?: boolean;
}

const table = new Map<string, LangRecord>();

/** Replaces the whole table. */
export function setLangArr(pairs: Iterable<LangPair>): void {
  table.clear();
  for (const [key, entry] of pairs) table.set(key, entry);
}

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => escapes[sign] ?? sign);

function fill(text: string, { customize, html }: LangOptions): string {
  if (!customize?.length) return text;
  return text.replace(/【-([^]*?)-】/g, (marker, name: string) => {
    const value = String(customize[Number(name.replace(/\D/g, '')) - 1] ?? '');
    return value ? (html ? escapeHtml(value) : value) : marker;
  });
}

/** Translates a text. If the table doesn't contain it, the Chinese text is returned. */
export function getLang(code: LangCode, key: string, options?: LangOptions): string {
  if (!key) return '';
  const { returnSelfIfCN = 'auto', TEP = 1, split, ignoreSpace } = options ?? {};
  if (code === 'CN' && (returnSelfIfCN === 'always' || !options)) return fill(key, options ?? {});
  const source = ignoreSpace ? key.replace(/\s/g, '') : key;
  const parts = split ? source.split(split) : [source];
  return parts.map((part) => fill(table.get(part.trim())?.[`TEP${TEP}`]?.[code] || part, options ?? {})).join(split);
}

export function getLangArr(code: LangCode, keys: readonly string[] | undefined, options?: LangOptions): string[] {
  return (keys ?? []).map((key) => getLang(code, key, options));
}
