import type { LangCode } from '../protocol/records';

/** One text per language; a page holds only the languages it shows. */
type Texts = Partial<Record<LangCode, string>>;
/** `TEP1` and, where one Chinese word needs a second wording, `TEP2`. */
export type LangRecord = Readonly<Record<`TEP${number}`, Texts>>;
export type LangPair = readonly [key: string, entry: LangRecord];

export interface LangOptions {
  /** For Chinese: 'always' gives the key as it is, 'auto' does so only when there are no options at all. */
  returnSelfIfCN?: 'auto' | 'always';
  /** Values for the placeholders: 【-x1-】 takes the first. */
  customize?: readonly (string | number)[];
  /** Which wording, from 1. */
  TEP?: number;
  /** Cuts the text here, looks up each part and joins them again. */
  split?: string;
  /** Looks the text up without its blanks. */
  ignoreSpace?: boolean;
  /** The result is shown as HTML: inserted values are escaped. */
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

/** The text in that language; a text that the table doesn't have stays Chinese. */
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
