import { expect, test } from 'vitest';
import type { PaperRecord, QuestionTemplate, Reply } from '../protocol/records';
import { bench } from './bench';
import { answerRightly, openedExam, openExam, type } from './bench/exam';

const { pupil } = bench();

const kinds: QuestionTemplate[] = [
  { group: 'memory', time: 1500, op1: [4] },
  { group: 'watch', time: 3000, place2: [4] },
  { group: 'watchBead', queType: 'divide' },
  { group: 'light', time: 500, place2: [3] },
  { group: 'match' },
  { group: 'light', place1: [3] },
  { group: 'formulaOpt', modeType: 'formula' },
  { group: 'formulaOpt' },
  { group: 'listen', time: 100, place1: [3] },
  { group: 'listenBead', time: 100, queType: 'multiply' },
  { group: 'listenBeadToDigit', op1: [3] },
  { group: 'listenLight', time: 100, place1: [3] },
];

test('questions of each kind, answered rightly through the screen', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await openExam(anna, kinds);
  for (const [i, { group }] of kinds.entries()) {
    // Holds no question: the player goes past it.
    if (group !== 'match') await answerRightly(game, group, questions[i]!);
  }
  expect(await game.text('endText')).toBe(`${kinds.length - 1} / ${kinds.length}`);
  expect(anna.errors).toEqual([]);
});

test('a double tap on OK answers one question; no answer is no answer', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await openExam(anna, [
    { group: 'watch', place1: [2] },
    { group: 'watch', place1: [2] },
    { group: 'watch', place1: [2] },
  ]);
  await game.tap('keyboardBtnOkNode', 'keyboardBtnMinusNode', 'keyboardBtnOkNode', 'keyboardBtnMinusNode');
  for (const { a } of questions) {
    await type(game, a);
    await game.tap('keyboardBtnOkNode', 'keyboardBtnOkNode', 'keyboardBtn1Node');
    await game.run(1400);
  }
  expect(await game.text('endText')).toBe('3 / 3');
});

test('time runs out once, also while right and wrong are shown', async () => {
  const anna = await pupil({ handClock: true });
  const slot = { group: 'watch', place1: [2] };
  const { game, questions } = await openExam(anna, [slot, slot], { timeLimit: 5000 });
  await game.run(4000);
  expect(await game.text('timeNode')).toBe('倒计时：1 秒');
  await type(game, questions[0]!.a);
  await game.tap('keyboardBtnOkNode');
  await game.run(3000);
  expect(await game.text('endText')).toBe('1 / 2');
  expect(await game.call('find', 'keyboardBtnOkNode')).toBeNull();
});

test('a slot with limits for reading and writing: the question goes, then the answer counts as it is', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await openExam(anna, [
    { group: 'watch', place1: [2], readTimes: 1000, writeTimes: 2000 },
  ]);
  await game.run(1100);
  await type(game, questions[0]!.a);
  expect(await game.texts()).toContain('答案是多少？');
  await game.run(3500);
  expect(await game.text('endText')).toBe('1 / 1');
});

test('a number is shown again as often as the slot allows', async () => {
  const anna = await pupil({ handClock: true });
  const { game, questions } = await openExam(anna, [
    { group: 'memory', time: 1000, op1: [4], showAgainTime: 1 },
    { group: 'memory', time: 1000, op1: [4], showAgainTime: 0 },
  ]);
  const { a } = questions[0]!;
  const sees = async () => (await game.texts()).includes(a);
  await game.until(sees, 'the number');
  await game.until(async () => !(await sees()), 'the number to go');
  await game.tap('再看一次');
  await game.until(sees, 'the number again');
  await answerRightly(game, 'memory', questions[0]!);
  await type(game, '1');
  expect(await game.texts()).not.toContain('再看一次');
});

test('clips that never come: the pupil can load them again, and at last read the question', async () => {
  const anna = await pupil({ handClock: true });
  await anna.page.route('**/tvabacus/clips/**', (route) => route.fulfill({ status: 404 }));
  const { game, questions } = await openExam(anna, [{ group: 'listen', time: 100, place1: [3] }]);
  await game.until(() => game.call('find', '重新加载'), 'the button');
  await game.tap('重新加载');
  await answerRightly(game, 'listen', questions[0]!);
  expect(await game.text('endText')).toBe('1 / 1');
});

test('a hundred questions leave nothing behind', async () => {
  const anna = await pupil({ handClock: true });
  const groups = ['watch', 'memory', 'light', 'formulaOpt', 'listen'];
  const templates = Array.from({ length: 100 }, (_, i) => ({
    group: groups[i % groups.length]!,
    time: i % 10 < 5 ? 50 : -1,
    op1: [1],
    place1: [2],
  }));
  const { game, questions } = await openExam(anna, templates);
  let early: unknown;
  for (const [i, question] of questions.entries()) {
    if (i === 20) early = await game.call('counts');
    if (i === 90) expect(await game.call('counts')).toEqual(early);
    await answerRightly(game, templates[i]!.group, question);
  }
  expect(await game.text('endText')).toBe('100 / 100');
}, 120_000);

test('a paper of the app: the server has every answer, the result says 100 %', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/pelora/exam/?catalogId=6-watch');
  const { game, questions } = await openedExam(anna);
  for (const question of questions) await answerRightly(game, 'watch', question);
  await anna.page.getByText('100').first().waitFor();
  const reply = await anna.page.request.get(`${anna.url}/morvik/student/getPaper?id=1`);
  const { resultJson } = ((await reply.json()) as { paper: PaperRecord }).paper;
  expect((JSON.parse(resultJson) as Reply[]).map(({ u }) => u)).toEqual(questions.map(({ a }) => a));
  expect(anna.errors).toEqual([]);
});
