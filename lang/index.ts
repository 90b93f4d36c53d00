// The whole table: for the build and the tests. Pages and shell load one language of it (`load.ts`).
import type { LangCode } from '../protocol/records';
import { texts, type LangEntry, type Rows } from './table';

/** Every other file of this folder is an area: each of its exports holds rows, `TEP2` holds second wordings. */
const areas = import.meta.glob<Record<string, Rows>>(
  ['./*.ts', '!./{index,load,lookup,phrases,table}.ts', '!./*.{test,d}.ts'],
  { eager: true },
);

export interface AreaRow {
  area: string;
  key: string;
  set: 'TEP1' | 'TEP2';
  texts: LangEntry['TEP1'];
}

export const allRows: readonly AreaRow[] = Object.entries(areas).flatMap(([file, exports]) =>
  Object.entries(exports).flatMap(([name, rows]) =>
    Object.entries(rows).map(([key, row]): AreaRow => ({
      area: file.slice(2, -3),
      key,
      set: name === 'TEP2' ? 'TEP2' : 'TEP1',
      texts: texts(key, row),
    })),
  ),
);

/** One language as JSON text for `setLangArr`: what `getLanguageResource` answers and the language files hold. */
export function languageText(code: LangCode): string {
  const entries = new Map<string, Record<string, Partial<LangEntry['TEP1']>>>();
  for (const row of allRows) {
    // Chinese shows the keys themselves, apart from the few with a wording of their own.
    if (code === 'CN' && row.texts.CN === row.key) continue;
    entries.set(row.key, { ...entries.get(row.key), [row.set]: { [code]: row.texts[code] } });
  }
  return JSON.stringify([...entries]);
}
