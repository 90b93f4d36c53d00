import { beforeEach, expect, test, vi } from 'vitest';
import { outbox } from '../../kit/SApi';
import { platform, usePlatform } from '../../kit/platform';
import { $_cache, $_configs } from '../../kit/records';
import { LevelRecords, type LevelSettings } from './records';

const cards: LevelSettings = { levels: 10, modes: ['mfigure', 'msound'] };
const puzzle: LevelSettings = { levels: 5, modes: ['normal'], sets: [1, 2, 3] };

/** Replies of the server by the end of the address. Without a reply the connection is lost. */
let server: Record<string, object>;
const sent: URLSearchParams[] = [];
const real = platform;

beforeEach(() => {
  for (const key of Object.keys($_cache)) delete $_cache[key];
  $_configs.name = 'cards';
  $_configs.userId = 7;
  const store = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => void store.set(key, value),
  });
  vi.stubGlobal('sessionStorage', { getItem: (key: string) => (key === 'pupilId' ? '7' : null) });
  server = {};
  sent.length = 0;
  usePlatform({
    ...real,
    fetch: async (url, options) => {
      const reply = server[String(url).replace(/.*\/|\?.*/g, '')];
      if (options?.method === 'POST') sent.push(new URLSearchParams(String(options.body)));
      if (!reply) throw new Error('offline');
      return Response.json(reply);
    },
  });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

const record = (levelId: number, isSuccess: 'T' | 'F', score: number, mode = 'mfigure') => ({
  userId: 7,
  gameName: 'cards',
  mode,
  levelId,
  isSuccess,
  score,
  usetime: 1000,
});
const open = (records: LevelRecords, set?: number) =>
  records.all(set).flatMap((choice) => (records.isOpen(choice) ? [choice.level] : []));
const play = (records: LevelRecords, level: number, isSuccess: boolean, set?: number) =>
  records.finish(records.at(level, set), { isSuccess, usetime: 900, score: 2 }, { finishLimit: 3000 });

test('levels open one after another, separately for each mode', () => {
  const records = new LevelRecords(cards);
  expect([open(records), records.next()?.level]).toEqual([[1], 1]);
  $_cache.mfigure_3 = record(3, 'T', 2);
  $_cache.mfigure_6 = record(6, 'F', 1);
  $_cache.mfigure_10 = record(10, 'T', 3);
  expect(open(records)).toEqual([1, 3, 4, 6, 10]);
  expect([3, 6].map((level) => records.stars(records.at(level)))).toEqual([2, 0]);
  records.choose('msound');
  expect(open(records)).toEqual([1]);
});

test('the server’s records replace the local ones, but a failed request locks no levels', async () => {
  const records = new LevelRecords(cards);
  $_cache.mfigure_1 = record(1, 'T', 1);
  await records.refresh();
  server = { list_game_results: { err: -1, msg: '' } };
  await records.refresh();
  expect(open(records)).toEqual([1, 2]);

  const last = record(4, 'T', 3, 'msound');
  server = {
    list_game_results: { err: 0, gameResults: [last, record(1, 'F', 0)] },
    recently_game_result: { err: 0, recentlyResult: last },
  };
  await records.refresh();
  expect([records.mode, open(records)]).toEqual(['msound', [1, 4, 5]]);
  expect(JSON.parse(localStorage.getItem('7_cards:msound_4')!)).toEqual(last);

  // A pupil who has chosen a mode stays in it, whatever the last round was.
  records.choose('mfigure');
  await records.refresh();
  expect([records.mode, open(records)]).toEqual(['mfigure', [1]]);
});

test('after a round in a mode without levels, the game can still suggest a mode', () => {
  const records = new LevelRecords({ ...cards, otherModes: ['letters'] });
  records.choose('letters');
  records.suggest('msound');
  expect(records.mode).toBe('msound');
});

test('a round that hasn’t reached the server yet counts, even after a reload', async () => {
  play(new LevelRecords(cards), 1, true);
  await vi.waitFor(() => expect(outbox.waiting('/pelora/add_game_result')).toHaveLength(1));
  delete $_cache.mfigure_1;
  const records = new LevelRecords(cards);
  expect(open(records)).toEqual([1, 2]);
  server = { list_game_results: { err: 0, gameResults: [] } };
  await records.refresh();
  expect([open(records), records.stars(records.at(1))]).toEqual([[1, 2], 2]);

  $_cache.recently = record(1, 'T', 2);
  records.choose('msound');
  play(records, 1, true);
  await vi.waitFor(() => expect(outbox.waiting('/pelora/add_game_result')).toHaveLength(2));
  expect(new LevelRecords(cards).mode).toBe('msound');
});

test('each picture has its own levels, on the phone and on the server', async () => {
  const records = new LevelRecords(puzzle);
  play(records, 1, true, 2);
  expect([open(records, 1), open(records, 2), open(records, 3)]).toEqual([[1], [1, 2], [1]]);
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  expect([sent[0]!.get('mode'), sent[0]!.get('levelId')]).toEqual(['normal_2', '1']);
  server = { list_game_results: { err: 0, gameResults: [record(1, 'T', 3, 'normal_3')] } };
  localStorage.setItem('outbox:7', '[]');
  await records.refresh();
  expect([open(records, 2), open(records, 3)]).toEqual([[1], [1, 2]]);
});

test('a result isn’t lost if it reaches the server while the list of results is loading', async () => {
  const records = new LevelRecords(cards);
  records.choose('msound');
  server = { list_game_results: { err: 0, gameResults: [] } };
  play(records, 1, true);
  await vi.waitFor(() => expect(outbox.waiting('/pelora/add_game_result')).toHaveLength(1));
  const reading = records.refresh();
  localStorage.setItem('outbox:7', '[]');
  await reading;
  expect(open(records)).toEqual([1, 2]);

  server = { add_game_result: { err: 0, ext1: JSON.stringify(record(2, 'T', 3, 'msound')) } };
  play(records, 2, true);
  await vi.waitFor(() => expect(localStorage.getItem('7_cards:recently')).toContain('msound'));
  expect(new LevelRecords(cards).mode).toBe('msound');
});
