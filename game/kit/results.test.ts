import { beforeEach, expect, test, vi } from 'vitest';
import { platform, usePlatform } from './platform';
import { $_cache, $_configs, $_params } from './records';
import {
  finishLevel,
  getStar,
  isBetterResult,
  keepBest,
  keepReply,
  keepTime,
  loadStored,
  type GameResult,
} from './results';

const result = (isSuccess: 'T' | 'F', usetime: number): GameResult => ({
  isSuccess,
  usetime,
  mode: 'normal',
  levelId: 3,
});

beforeEach(() => {
  for (const key of Object.keys($_cache)) delete $_cache[key];
  const stored: Record<string, string> = {};
  Object.defineProperty(stored, 'getItem', { value: (key: string) => stored[key] ?? null });
  Object.defineProperty(stored, 'setItem', { value: (key: string, value: string) => void (stored[key] = value) });
  vi.stubGlobal('localStorage', stored);
});

test.each([
  [result('F', 9), undefined, true],
  [result('T', 9), result('F', 1), true],
  [result('F', 1), result('T', 9), false],
  [result('F', 1), result('F', 2), true],
  [result('T', 2), result('T', 2), false],
])('%j is better than %j: %s', (now, best, better) => {
  expect(isBetterResult(now, best)).toBe(better);
});

test('stars depend on how much of the time limit was used', () => {
  expect([19, 20, 29, 30].map((time) => getStar(time, 60))).toEqual([3, 2, 2, 1]);
  expect([getStar(5, NaN), getStar(5, -1)]).toEqual([3, 1]);
});

test('the best time is stored for each number of questions, and only won rounds count', () => {
  $_configs.userId = 12;
  // Twelve questions, two of them answered wrongly. For the second result the number of questions isn't known.
  $_cache.normal_3 = { ...result('T', 50), qright: 10, qwrong: 2 };
  $_cache.normal_4 = result('T', 50);
  const play = (isSuccess: 'T' | 'F', usetime: number, questions: number, levelId = 3) =>
    keepTime({ ...result(isSuccess, usetime), levelId }, questions)();
  expect([play('F', 3, 1), play('T', 9, 1), play('F', 3, 1), play('T', 60, 12), play('T', 40, 12)]).toEqual([
    ...[undefined, 9, 9, 50, 40],
  ]);
  expect([play('T', 60, 12, 4), play('T', 40, 12, 4)]).toEqual([50, 40]);
  for (const key of Object.keys($_cache)) delete $_cache[key];
  loadStored(12);
  expect([play('F', 1, 1), play('F', 1, 12), play('F', 1, 5)]).toEqual([9, 40, undefined]);
});

test('the server’s record replaces the local one, and only the pupil’s records of this game are loaded', () => {
  $_configs.name = 'maze';
  keepBest(result('T', 5), 'normal_3');
  keepReply({ ext1: JSON.stringify({ ...result('T', 9), userId: 12, gameName: 'maze', id: 4, questionsJson: '[]' }) });
  const kept = { ...result('T', 9), userId: 12, gameName: 'maze' };
  expect($_cache.normal_3).toEqual(kept);

  for (const key of ['12_maze2:normal_4', '12_amaze:normal_5', '1_maze:normal_6']) localStorage.setItem(key, '{}');
  localStorage.setItem('12_maze:normal_7', 'no JSON');
  delete $_cache.normal_3;
  loadStored(12);
  expect($_cache).toEqual({ normal_3: kept });
});

test('after a level, the best result counts immediately, until the server’s record replaces it', async () => {
  $_configs.name = 'maze';
  $_configs.version = '2';
  $_configs.userId = 12;
  $_params.mode = 'normal';
  $_params.levelId = 3;
  const before = platform;
  const sent: URLSearchParams[] = [];
  const echo = { ...result('T', 80), userId: 12, gameName: 'maze', id: 4 };
  usePlatform({
    ...platform,
    fetch: async (_, options) => {
      sent.push(new URLSearchParams(String(options?.body)));
      return Response.json({ err: 0, ext1: JSON.stringify(echo) });
    },
  });
  expect(finishLevel({ isSuccess: true, usetime: 90.4, score: 3 })).toMatchObject({ usetime: 90, isSuccess: 'T' });
  expect(finishLevel({ isSuccess: false, usetime: 10 })).toMatchObject({ usetime: 90 });
  await vi.waitFor(() => expect($_cache.normal_3).toMatchObject({ usetime: 80 }));
  expect(Object.fromEntries(sent[0]!)).toMatchObject({ gameName: 'maze', mode: 'normal', levelId: '3', score: '3' });
  usePlatform(before);
});

test.each([
  ['has no response yet', ['lost']],
  ['got its response first', ['won', 'lost']],
])('a late response to a lost round keeps the level won, even if the won round %s', async (_, order) => {
  $_configs.name = 'maze';
  $_configs.userId = 12;
  vi.stubGlobal('sessionStorage', { getItem: () => '12' });
  const before = platform;
  const answer: Record<string, () => void> = {};
  usePlatform({
    ...platform,
    fetch: (_, options) => {
      const isWon = new URLSearchParams(String(options?.body)).get('isSuccess') === 'T';
      const echo = { ...result(isWon ? 'T' : 'F', 80), levelId: 5, userId: 12, gameName: 'maze' };
      const reply = Response.json({ err: 0, ext1: JSON.stringify(echo) });
      return new Promise((resolve) => (answer[isWon ? 'won' : 'lost'] ??= () => resolve(reply)));
    },
  });
  const params = { mode: 'normal', levelId: 5 };
  finishLevel({ isSuccess: false, usetime: 80, score: 0 }, { params });
  await new Promise((resolve) => setTimeout(resolve, 5));
  finishLevel({ isSuccess: true, usetime: 80, score: 3 }, { params });
  for (const one of order) {
    answer[one]!();
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
  expect($_cache.normal_5).toMatchObject({ isSuccess: 'T' });
  usePlatform(before);
});
