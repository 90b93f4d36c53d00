import { expect, test } from 'vitest';
import type { FinishedRow } from './session';
import { titlesOf } from './team-results';

/** Returns a player with these right and wrong answers, who took `seconds` for each. */
const player = (name: string, right: number, wrong: number, seconds = 5) =>
  ({ name, right, wrong, score: 10 * right, usetime: 1000 * seconds * (right + wrong) }) as FinishedRow;

test.each([
  ['the surest player has that title even as top scorer', [player('Mei', 16, 0), player('Bo', 6, 2)], 'Mei Mei Bo'],
  [
    'of two equally sure players the one without a title gets it',
    [player('Mei', 9, 0), player('Bo', 5, 0)],
    'Mei Bo Mei',
  ],
  ['the quickest player has that title, too', [player('Mei', 9, 0, 3), player('Bo', 6, 2, 25)], 'Mei Mei Mei'],
  ['a few answers aren’t enough', [player('Mei', 9, 3), player('Bo', 4, 0)], 'Mei Mei Bo'],
  ['players who guess aren’t the quickest', [player('Mei', 5, 4, 1), player('Bo', 1, 1)], 'Mei  '],
])('titles of a team: %s', (_, rows, names) => {
  const { score, accuracy, pace } = titlesOf(rows);
  expect([score, accuracy, pace].map((row) => row?.name ?? '').join(' ')).toBe(names);
});
