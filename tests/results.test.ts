/*
 * Plays rounds to their end and compares the result screen with what the server stored. The tests
 * cover tables of sums, a race with mistakes and a race that runs out of time. The clock is moved
 * by hand with `run`, so waiting for a time limit costs little and nothing advances unnoticed.
 * Helpers work out the expected sums from the questions and record the requests that a page sends.
 */
import { expect, test } from 'vitest';
import { operations } from '../protocol/operations';
import type { Question } from '../protocol/records';
import { bench, type Game, type Pupil } from './browser';
import { answer, round, stored } from './browser/round';

const { pupil } = bench();

/** Returns the right values for a table: the sums of its columns and rows, and the total. */
function sumsOf(table: readonly Question[]): number[] {
  // Each question is one column. For 1,2 and 3,4 and 5,6 the result is 3, 7, 11 for the columns,
  // 9, 12 for the rows, and 21. All columns need the same length, because the first one sets the
  // number of rows.
  const columns = table.map(({ q }) => q.split(',').map(Number));
  const add = (numbers: readonly number[]) => numbers.reduce((sum, one) => sum + one, 0);
  const rows = columns[0]!.map((_, row) => add(columns.map((column) => column[row]!)));
  return [...columns.map(add), ...rows, add(rows)];
}

/**
 * Sees requests from the moment of the call. Call it after the round has started to ignore its
 * first questions, or before to catch everything.
 */
const countRequests = (anna: Pupil, path: string) => {
  const seen: string[] = [];
  anna.page.on('request', (request) => request.url().includes(path) && seen.push(request.postData() ?? ''));
  return seen;
};

const toResult = (game: Game) => game.until(() => game.call('find', 'replayBtn'), 'the result');

test('a wrong sum in a table is stored and marked, and only that table is repeated', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await round(
    anna,
    'mode=table&qcount=2&ncount=2&minBit=3&maxBit=3&type=plus&study=practice',
  );
  const requests = countRequests(anna, operations.levelQuestions.path);
  // Three questions form one table, so the two tables take six.
  const [first, second] = [questions.slice(0, 3), questions.slice(3)];
  const typed = sumsOf(first).map(String);
  // In the order in which `sumsOf` returns its values: three columns, two rows, and the total.
  const names = ['n20', 'n21', 'n22', 'n03', 'n13', 'n23'];

  // A filled cell can be corrected. It opens with its current value.
  await answer(game, '77');
  await answer(game, typed[1]!);
  await game.tap('n20');
  expect(await game.text('keyboardReplyNode')).toBe('77');
  await game.tap('keyboardBtnClearNode');
  await answer(game, typed[0]!);
  // Starts at the third sum: the first two cells are filled, and the input moves on to the next
  // empty one after the correction.
  for (const sum of typed.slice(2)) await answer(game, sum);
  await game.run(1600);

  const right = sumsOf(second);
  // Index 3 is the sum of the first row, in cell n03. One wrong cell makes the whole table wrong.
  const wrong = right.map((sum, i) => String(i === 3 ? sum + 1 : sum));
  for (const sum of wrong) await answer(game, sum);
  await toResult(game);

  const record = await game.until(() => stored(anna), 'the record');
  // `qright` and `qwrong` count tables, but `qcount` counts the six columns.
  expect(record).toMatchObject({ mode: 'table', qright: 1, qwrong: 1, qcount: 6, isSuccess: 'T' });
  const asked = JSON.parse(String(record.questionJson)) as Question[];
  // The mark of a table is stored in its first column, as are the typed cells in `u`.
  expect(asked.map(({ r }) => r)).toEqual(['T', undefined, undefined, 'F', undefined, undefined]);
  // The cells hold the numbers as displayed, with separators: 1234 becomes 1,234.
  const shown = (text: string) => Number(text).toLocaleString('en');
  const cells = (list: readonly string[]) => Object.fromEntries(names.map((name, i) => [name, shown(list[i]!)]));
  expect(JSON.parse(asked[0]!.u!)).toEqual(cells(typed));
  expect(JSON.parse(asked[3]!.u!)).toEqual(cells(wrong));

  await game.tap('qwrongBtn');
  expect(await game.texts()).toContain('第2题');
  expect(await game.texts()).not.toContain('第1题');
  const states = await Promise.all(names.map((name) => game.call('value', name, 'state')));
  expect(states).toEqual(['right', 'right', 'right', 'wrong', 'right', 'right']);
  expect(await game.text('n03_a')).toBe(shown(String(right[3])));

  // Only the wrong table is repeated, without requesting new questions. Nothing of the first round remains.
  await game.tap('redoErrQuesBtn');
  for (const sum of right) await answer(game, String(sum));
  await toResult(game);
  expect(requests).toEqual([]);
  const again = await game.until(async () => {
    const newest = await stored(anna);
    // The first record stays the newest until the second is stored, so a different time shows that
    // it has arrived.
    return newest?.time !== record.time && newest;
  }, 'the second record');
  expect(again).toMatchObject({ qright: 1, qwrong: 0, qcount: 3 });
  expect((JSON.parse(String(again.questionJson)) as Question[]).map(({ q }) => q)).toEqual(second.map(({ q }) => q));
  expect(await game.call('find', 'qwrongBtn')).toBeNull();
  expect(await game.text('qwrong')).toBe('0题');
  expect(anna.errors).toEqual([]);
});

test('mistakes in a race are shown in a scrollable list, and can be raced again on their own', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await round(
    anna,
    'mode=watch&isSports=true&study=practice&qcount_sp=8&ncount=3&minBit=2&maxBit=2',
  );
  // Leaves the questions with index 3 and 7 right, so 2 of 8 are right, which is 25%.
  const wrong = questions.filter((_, i) => i % 4 !== 3);
  // Three numbers of two digits add up to 297 at most, so 9999 is wrong for every question.
  for (const question of questions) await answer(game, wrong.includes(question) ? '9999' : question.a);
  await toResult(game);
  expect(await game.texts()).toEqual(expect.arrayContaining(['2题', '8题', '25%']));

  // Minus signs have to be replaced first: 12,-5,30 becomes 12 - 5 + 30. The other way round, it
  // would contain + -5.
  const line = ({ q }: Question) => q.replaceAll(',-', ' - ').replaceAll(',', ' + ');
  await game.tap('qwrongBtn');
  expect(await game.texts()).toContain(line(wrong[0]!));
  expect(await game.texts()).not.toContain(line(wrong.at(-1)!));
  const { x, y } = await game.place('qwrongList');
  const { mouse } = anna.page;
  await mouse.move(x, y + 100);
  await mouse.down();
  // Drags upwards in steps of 60 pixels, 540 in total, because a list follows the moves between
  // pressing and releasing.
  for (let step = 0; step < 10; step++) await mouse.move(x, y + 100 - 60 * step);
  await mouse.up();
  await game.run(1000);
  expect(await game.texts()).toContain(line(wrong.at(-1)!));

  await game.tap('redoErrQuesBtn');
  for (const { a } of wrong) await answer(game, a);
  await toResult(game);
  expect(await game.texts()).toEqual(expect.arrayContaining(['全部做完！', '6题', '100%']));
});

test('a race that times out during a question is stored once, and leaves no timers or sounds', async () => {
  const anna = await pupil({ handClock: true });
  // Listens before the round starts, so a record sent too early would be counted as well.
  const records = countRequests(anna, operations.addUserPractice.path);
  // Each question takes longer than the whole race.
  const { game } = await round(
    anna,
    'mode=listen&isSports=true&study=practice&time_sp=1&qcount_sp=20&ncount=20&interval=4',
  );
  await game.until(async () => (await game.text('progressLabel')) === '00:03 (1/20)', 'the last seconds', 1000);
  // Three seconds before the end, the result must not be there yet.
  expect(await game.call('find', 'replayBtn')).toBeNull();
  await game.run(3000);
  expect(await game.texts()).toEqual(expect.arrayContaining(['时间到！', '0题', '20题', '0%', '01:00.000', '0秒']));
  const counts = await game.call('counts');
  await game.run(20_000);
  // Twenty more seconds must change no count, and no timer or tween may be left that could act on
  // the finished round.
  expect(await game.call('counts')).toEqual({ ...counts, timers: 0, tweens: 0 });
  expect(await game.call('playing')).toEqual([]);
  expect(records).toHaveLength(1);
  expect(anna.errors).toEqual([]);
});
