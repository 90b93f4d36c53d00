/*
 * Checks which answers become stored mistakes and which of those survive. Two tests write through
 * `noteAnswers` into a fresh in-memory store and read the table back; the last passes `answeredIn`
 * output to the generators without a store.
 */
import { expect, test } from 'vitest';
import { answeredIn } from '../protocol/answered';
import { calculationsIn, noteAnswers } from './mistakes';
import { now } from './operation';
import { practisedIn } from './practised';
import { IN_MEMORY, Store } from './store';

test('a repeated mistake counts as the newest one, so others are deleted first when there are too many', () => {
  const store = new Store(IN_MEMORY);
  // The answer 0 is wrong for each `q` used here. Seconds become minutes, so 60 gives 08:11.
  const note = (q: number, second: number) =>
    noteAnswers(store, 1, [{ t: 'plus', q: `${q},1`, a: `${q + 1}`, u: '0' }], `2026-05-01 08:${10 + second / 60}`);
  for (let q = 0; q < 500; q++) note(q, 0);
  note(0, 60);
  // This makes 501 rows. By date, then id, the oldest is `1,1`, since `0,1` moved to 08:11 but
  // kept its lower id.
  note(500, 120);
  const kept = store.all<{ q: string }>('select q from mistakes order by id').map(({ q }) => q);
  expect(kept).toHaveLength(500);
  expect(kept).toContain('0,1');
  expect(kept).not.toContain('1,1');
  store.close();
});

test('if a calculation is asked twice, the last answer decides whether it is a mistake', () => {
  const store = new Store(IN_MEMORY);
  const sum = (q: string, u: string) => ({ t: 'plus', q, a: '11', u });
  noteAnswers(store, 1, [sum('2,9', '12'), sum('3,8', '11'), sum('2,9', '11'), sum('3,8', '12')], now());
  expect(store.all(`select q from mistakes where a <> ''`)).toEqual([{ q: '3,8' }]);
  store.close();
});

test('a sum whose time ran out is a mistake and a weak point, unless the pupil never came to it', () => {
  const questions = ['1,2', '3,4'].map((q) => ({ id: '', t: 'plus', q, a: '9' }));
  // Only `m` differs, so the 0 alone drops `3,4`.
  const replies = [900, 0].map((m) => ({ u: '', r: 'F' as const, m }));
  const answered = answeredIn(questions, [{ group: 'light' }, { group: 'light' }], replies);
  expect([...calculationsIn(answered)].map((one) => one?.q)).toEqual(['1,2']);
  expect([...practisedIn(answered)].map(({ points }) => points)).toEqual([[''], [''], ['+', '+-:0-4', '+-:1-5']]);
});
