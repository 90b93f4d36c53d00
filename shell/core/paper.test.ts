/*
 * Checks how a paper is cut down for a redo and how the new replies are put back among the earlier
 * ones. `asked` chooses the questions and `merge` must return a reply for each question of the
 * whole paper, so the tests use the same right, wrong and unreached replies for both.
 */
import { expect, test } from 'vitest';
import { spansOf } from '../../protocol/kinds';
import type { HomeworkPart, Question, Reply } from '../../protocol/records';
import { initShareRate } from './homework';
import { asked, merge, tidy, type Paper } from './paper';

const right: Reply = { u: '1', r: 'T', m: 5 };
const wrong: Reply = { u: '2', r: 'F', m: 6 };
const unreached: Reply = { u: '', r: 'F', m: 0 };
const question = (a: string): Question => ({ id: a, t: 'plus', q: a, a });
const paper = (earlier?: Reply[]): Paper => ({
  kind: 'test',
  refId: 1,
  name: '',
  templates: [{ group: 'watch', timeLimit: 1 }, { group: 'light' }, { group: 'listen' }],
  questions: ['a', 'b', 'c'].map(question),
  earlier,
});

test('a redo asks only the wrong questions and keeps the other replies', () => {
  const redo = paper([wrong, right, unreached]);
  expect(asked(redo)).toEqual({
    templates: [{ group: 'watch' }, { group: 'listen' }],
    questions: [question('a'), question('c')],
  });
  // Only two replies come back, for the first and third questions. The second was right and takes
  // none of them.
  const again = merge(redo, [wrong, right]);
  // Time ran out before the third question, so its right answer isn't the first attempt.
  expect(again).toEqual([{ ...wrong, h: [wrong, wrong] }, right, { ...right, h: [unreached, right] }]);
  // The first question keeps its earlier attempts.
  expect(merge({ ...redo, earlier: again }, [right])).toEqual([
    { ...right, h: [wrong, wrong, right] },
    right,
    again[2],
  ]);
});

test('a question that was redone has the most attempts, even if an earlier version left one out', () => {
  const redone: Reply = { ...wrong, h: [wrong, wrong] };
  // The most attempts so far are two, so each redone question must end with three. The third has
  // only one earlier attempt and the new one, so an empty attempt is put in front.
  const again = merge(paper([redone, right, { ...wrong, h: [wrong] }]), [right, right]);
  expect(again.map(({ h }) => h)).toEqual([[wrong, wrong, right], undefined, [unreached, wrong, right]]);
});

test('a redo of wrong tables keeps the columns of each table together', () => {
  const groups = ['table', 'table', 'watch', 'table', 'table', 'table'] as const;
  const { templates } = asked({
    ...paper(groups.map((group) => (group === 'watch' ? right : wrong))),
    templates: groups.map((group) => ({ group })),
    questions: groups.map(question),
  });
  const spans = spansOf(
    templates.map(({ group }) => group),
    templates.map(({ isFirst }) => isFirst),
  );
  // Without the marks, the five remaining columns would stand side by side as one run, because the
  // watch question between the tables was right.
  expect(spans).toEqual([2, 0, 3, 0, 0]);
});

test('unanswered questions get an empty reply, and choices are stored as one text', () => {
  // A null reply and a missing one are treated alike.
  expect(merge(paper(), [right, null])).toEqual([right, unreached, unreached]);
  expect(tidy([{ ...question('a'), qa: ['a'], oa: ['3', '5', '7', '9'] }])).toEqual([
    { ...question('a'), o: '3,5,7,9' },
  ]);
});

test('adaptive parts lower the share of right answers that a check-in needs', () => {
  const part = (qcounts: unknown[], isAIEnabled: string) =>
    ({ qcounts, qparams: JSON.stringify([{ isAIEnabled }]) }) as HomeworkPart;
  expect(initShareRate([part([24], 'F')])).toBe(70);
  // Counts may be texts or numbers. Here 24 of 48 questions are adaptive, which lowers the rate
  // from 70 to 60.
  expect(initShareRate([part([24], 'T'), part(['20', 4], 'F')])).toBe(60);
  // A count that isn't a number, or settings that can't be parsed, leave the rate at 70.
  expect(initShareRate([part(['many'], 'T')])).toBe(70);
  expect(initShareRate([{ ...part([5], 'T'), qparams: '{' }])).toBe(70);
});
