/*
 * Lists what can be practised, by catalogue id: the levels of a course with an example for each
 * practice, the named rhymes, or the prones. `catalogOf` picks the builder for an id, runs it on
 * the first request and keeps the result in `made`. `versions` gives the ids that begin with a
 * prefix.
 */
import type { CatalogEntry } from '../../protocol/records';
import { namedRhymes } from '../../protocol/rhymes';
import { writeLine } from '../../protocol/writing';
import { Refusal } from '../refusal';
import { randomFrom } from './chance';
import { beginners, courses } from './levels';
import { practices, prones } from './practice';
import { makeQuestions } from './request';

/** Returns an example of what this level asks. It is the same one every time. */
function exampleOf(from: string, levelId: number, type: string): string {
  // Courses have at most ten levels, so no two pairs share a seed: the practice at index 2 on
  // level 4 gets 204.
  const seed = Object.keys(practices).indexOf(type) * 100 + levelId;
  const [question] = makeQuestions(randomFrom(seed), { from, levelId: String(levelId), type, qcount: '1' });
  return writeLine(question!);
}

/**
 * For beginners, a practice with `since` 3 appears on levels 1 to 3 only, which are the hardest.
 */
const levelCatalog = (from: string): CatalogEntry[] =>
  courses[from]!.map((_, i) => ({
    id: `${from}-${i + 1}`,
    types: Object.entries(practices)
      .filter(([, { since }]) => from !== beginners || i < since)
      .map(([type, { name }]) => ({
        type: `${from}-${i + 1}-${type}`,
        name,
        example: exampleOf(from, i + 1, type),
      })),
  }));

const formulaCatalog = (from: string): CatalogEntry[] =>
  Array.from(namedRhymes, ([name, types]) => ({ id: `${from}-${types.join()}`, name }));

const proneCatalog = (from: string): CatalogEntry[] =>
  Object.entries(prones).map(([type, { name }], i) => ({ id: `${from}-${i + 1}`, type, name }));

/** Functions that list what can be practised, by the catalogue's id. */
const catalogs: Readonly<Record<string, (from: string) => CatalogEntry[]>> = {
  ...Object.fromEntries(Object.keys(courses).map((from) => [from, levelCatalog])),
  formula_1: formulaCatalog,
  prone_1: proneCatalog,
};
const made = new Map<string, CatalogEntry[]>();

export const versions = (kind: string) =>
  Object.keys(catalogs)
    .filter((id) => id.startsWith(kind))
    .map((id) => ({ id }));

export function catalogOf(from = ''): CatalogEntry[] {
  // `hasOwn` also refuses inherited names such as "constructor", which a plain lookup would find.
  if (!Object.hasOwn(catalogs, from)) throw new Refusal('没有这份练习目录');
  const catalog = made.get(from) ?? catalogs[from]!(from);
  made.set(from, catalog);
  // Later callers get this same array, so nobody may change it.
  return catalog;
}
