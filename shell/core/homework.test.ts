/*
 * Exercises how finished papers count as results, how a begun redo is matched to its result, and
 * how slots are named and divided among pages. Browser globals are replaced by stubs first, and
 * the modules load afterwards through dynamic imports. The tests share those stubs, one Pinia and
 * the `paper` fixture. Only the first test runs on a fake clock, because there the order of
 * timestamps decides which result counts.
 */
import { createPinia, setActivePinia } from 'pinia';
import { expect, test, vi } from 'vitest';
import type { HomeworkPartResult, QuestionTemplate, Reply } from '../../protocol/records';

const stored = new Map<string, string>();
// Backed by a `Map`, so what one call stores a later one can read. A missing key gives null, as in
// a browser.
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
});
vi.stubGlobal('sessionStorage', { setItem() {}, removeItem() {} });
vi.stubGlobal('location', new URL('http://school.test/'));
// Requests fail at first. The first test replaces this stub when its result is to be saved.
vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')));
setActivePinia(createPinia());
/**
 * Static imports would be hoisted above the stubs, so these modules are imported dynamically,
 * after the globals exist.
 */
const { begunKey, keepBegun, redoOf } = await import('./begun');
const { groupOf, quesNames, templateName } = await import('./groups');
const { handed, isLast, prepare, runAt } = await import('./handOver');
const { partResults, standingOf } = await import('./homework');
const { usePaper } = await import('./stores/paper');
const { useUser } = await import('./stores/user');

/**
 * `as const` makes the arrays readonly, which is why the tests spread them into new ones.
 */
const paper = {
  name: '',
  templates: [{ group: 'watch' }],
  questions: [{ id: '1', t: 'plus', q: '1,2', a: '3' }],
} as const;
const right = [{ u: '3', r: 'T', m: 5 }] as const;

test('results made after the server’s last reply count, saved or not, until a later reply replaces them', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.useFakeTimers();
  useUser().set({ userId: 7 });
  const asked = Date.now();
  // Moves the clock on by a second before finishing, so each paper is later than `asked` and than
  // the paper before it.
  const finish = (kind: 'homework' | 'level', refId: number, earlier?: []) => {
    vi.advanceTimersByTime(1000);
    const done = { ...paper, templates: [...paper.templates], questions: [...paper.questions], earlier };
    usePaper().finish({ paper: { ...done, kind, refId, partId: 1 }, replies: [...right], usetime: 9 }, 7);
  };
  // The server's result for part 1 has no right answers. The local one for the same part has one,
  // so `qright` tells which of them `partResults` kept.
  const sent = [{ hwContentId: 1, qright: 0 }];
  const rightIn = (since: number) => partResults(5, sent, since).map(({ qright }) => qright);
  finish('homework', 5, []);
  expect(rightIn(asked)).toEqual([1]);
  vi.stubGlobal('fetch', async () => Response.json({ err: 0, paper: { id: 31 } }));
  // The async variant also lets promises settle between timers, which the upload needs to reach
  // `saved`.
  await vi.advanceTimersByTimeAsync(2000);
  expect(usePaper().result?.state).toBe('saved');
  // Being saved doesn't end the local result's priority. With the old request time it still wins,
  // giving 1. With a request made after it, the server's 0 stands.
  expect([rightIn(asked), rightIn(Date.now() + 1)]).toEqual([[1], [0]]);

  finish('level', 3);
  // Passing `earlier`, even empty, makes this a redo, which `standingOf` skips. So the two papers
  // raise `times` only from 2 to 3, and the rate is the better of 40 and 100.
  finish('level', 3, []);
  const before = { rate: 40, times: 2, passTime: '' };
  expect(standingOf('level', 3, before, asked)).toMatchObject({ rate: 100, times: 3 });
  expect(standingOf('level', 4, before, asked)).toEqual(before);
  vi.useRealTimers();
});

test('a redo that began before the server had the result is found by the result’s timestamp', () => {
  const key = begunKey(7, '/homework/exam/', { hwId: '5', mode: 'redo' });
  const begun = { paper: { ...paper, kind: 'homework' as const, refId: 5, templates: [], questions: [] }, replies: [] };
  keepBegun(key, { ...begun, usetime: 0, resultId: '1766000000000' });
  const numberOf = (timestamp: string) => redoOf(key, { id: 31, timestamp } as HomeworkPartResult);
  // With the timestamp it began from, the redo keeps that number. One millisecond more is another
  // result, so the result's own id, 31, is used.
  expect(['1766000000000', '1766000000001'].map(numberOf)).toEqual(['1766000000000', '31']);
});

test('a game slot without an id is the castle, by its name, its picture and its page', () => {
  const slot: QuestionTemplate = { group: 'game' };
  expect([templateName(slot), groupOf(slot).picture]).toEqual(['游戏模板(保卫城堡)', 'shell/tile-castle']);
  const templates = JSON.stringify([slot, { group: 'game', id: 'fish' }]);
  expect(quesNames({ id: 1, name: '游戏模板', templates, qparams: '[]', qcounts: [] })).toBe('保卫城堡');
  const questions = [...paper.questions];
  expect(prepare({ kind: 'homework', refId: 5, name: '', templates: [slot], questions })).toContain(
    'game/mini/castle/index.html?mode=exam',
  );
});

test('each run of slots is played by its own page, which knows the progress of the whole paper', () => {
  const castle: QuestionTemplate = { group: 'game', id: 'castle' };
  const fish: QuestionTemplate = { group: 'game', id: 'fish' };
  const watch: QuestionTemplate = { group: 'watch' };
  const table: QuestionTemplate = { group: 'table' };
  // Lists the run that `runAt` finds after 0, 1, 2 and so on answers, written as `from-to` with
  // `to` excluded. An index in `empty` gets an empty answer, which marks a slot without a
  // question.
  const ranges = (templates: QuestionTemplate[], empty: number[] = [], earlier?: Reply[]) => {
    const questions = templates.map((_, i) => ({ id: '', t: 'plus', q: '1,2', a: empty.includes(i) ? '' : '3' }));
    const paper = { kind: 'homework' as const, refId: 5, name: '', templates, questions, earlier };
    return { paper, found: questions.map((_, done) => runAt(paper, done)).map(({ from, to }) => `${from}-${to}`) };
  };
  expect(ranges([watch, watch]).found).toEqual(['0-2', '0-2']);
  // Neighbours share a run only if the game is the same too: castle and fish are both in the group
  // `game`, yet they are split at 2.
  expect(ranges([castle, castle, fish, watch]).found).toEqual(['0-2', '0-2', '2-3', '3-4']);
  // Slots without a question need no page of their own.
  expect(ranges([watch, castle, castle], [0]).found).toEqual(['0-3', '0-3', '0-3']);
  expect(ranges([castle, watch, castle], [1]).found).toEqual(['0-3', '0-3', '0-3']);

  // A paper with more questions than slots ends, too.
  const { paper: longer } = ranges([castle, watch]);
  // Three questions now face two slots. After two answers there is no slot left, and the run must
  // still count as the last.
  longer.questions.push(longer.questions[0]!);
  expect([0, 1, 2].map((done) => isLast(longer, runAt(longer, done)))).toEqual([false, true, true]);

  const right: Reply = { u: '3', r: 'T', m: 5 };
  const wrong: Reply = { u: '4', r: 'F', m: 5 };
  // Five replies lead to index 5, inside the fish run 4-6. That page gets its two questions and
  // the one reply already given there, at index 4.
  const { paper } = ranges([watch, table, table, table, fish, fish, watch]);
  const begun = { replies: [right, wrong, wrong, wrong, right], usetime: 9000 };
  expect(handed(paper, '', begun)).toMatchObject({
    questions: { length: 2 },
    setting: { templates: [fish, fish], begun: { replies: [right], usetime: 9000 } },
  });
  // The four replies before the run shrink to two entries: the watch question is right, and the
  // three table questions together count as one wrong. The last watch question is the 1 after it.
  expect(handed(paper, '', begun).setting.others).toEqual({ before: [true, false], after: 1 });
  // Only the mistakes are asked again.
  expect(ranges([watch, fish, watch], [], [right, right, wrong]).found[0]).toBe('0-1');
});
