/*
 * Searches every README, at the root and below the listed folders, for names of files and folders,
 * and fails with a list of those that don't exist.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { expect, test } from 'vitest';

const root = path.resolve(import.meta.dirname, '..');
const folders = ['art', 'engine', 'game', 'lang', 'protocol', 'server', 'shell', 'tests', 'tools'];
/**
 * Matches only names in backticks that begin with one of the folders. The ending `.ts` may be
 * missing: `tools/run` passes because `tools/run.ts` exists.
 */
const place = new RegExp(`\`((?:${folders.join('|')})/[\\w./-]*)\``, 'g');
/** Files that the READMEs use as examples of something new: a page, a kind of question, a language. */
const examples = /^(game\/(find\/hello|play\/question-kinds\/digit-by-digit)|lang\/fr\/)/;

test('all files and folders that the READMEs name exist', () => {
  const below = folders.flatMap((folder) =>
    readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' }).map((name) => path.join(folder, name)),
  );
  const readmes = ['README.md', ...below.filter((name) => path.basename(name) === 'README.md')];
  const missing = readmes.flatMap((readme) =>
    [...readFileSync(path.join(root, readme), 'utf8').matchAll(place)]
      .map(([, name]) => name!)
      .filter((name) => !examples.test(name) && !['', '.ts'].some((end) => existsSync(path.join(root, name + end))))
      .map((name) => `${readme}: ${name}`),
  );
  expect(missing).toEqual([]);
});
