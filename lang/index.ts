// The whole language table, for the build and the tests. Pages and shell load only one language (`load.ts`).
import type { LangCode } from '../protocol/records';
import { texts, type LangEntry, type Rows } from './table';

/** All other files in this folder. Each of their exports contains rows; `TEP2` contains second translations. */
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

/**
 * Returns one language as JSON text for `setLangArr`. It is the content of the language files and the reply to
 * `getLanguageResource`.
 */
export function languageText(code: LangCode): string {
  // In Chinese the keys themselves are shown.
  if (code === 'CN') return '[]';
  const entries = new Map<string, Record<string, Partial<LangEntry['TEP1']>>>();
  for (const row of allRows) {
    entries.set(row.key, { ...entries.get(row.key), [row.set]: { [code]: row.texts[code] } });
  }
  return JSON.stringify([...entries]);
}
