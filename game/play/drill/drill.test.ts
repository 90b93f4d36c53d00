import { describe, expect, test, vi } from 'vitest';
import type { Node } from '../../../engine';
import type { Question } from '../../../protocol/records';
import { answer } from '../../../tests/browser/round';
import { openPage, type Game } from '../../../tests/headless';
import type { Round } from '../../ui';
import { rowsOf } from './over-view';
import { numberLook, refusal, restore, startParams, take, thingsInAir, type DrillParams } from './params';

describe('settings', () => {
  test('typed values are limited to their valid range', () => {
    const params = { ...startParams };
    const after = (field: Parameters<typeof take>[1], text: string) => (take(params, field, text), params[field]);
    expect(['150', '1', ''].map((text) => after('ncount', text))).toEqual([100, 2, 2]);
    expect(['12.34', '2.46', '3.5秒', ''].map((text) => after('stay', text))).toEqual([10, 2.5, 3.5, 0]);
    expect(['0', '45'].map((text) => after('qcount', text))).toEqual([1, 30]);
    take(params, 'minBit', '4');
    expect(params).toMatchObject({ minBit: 4, maxBit: 4 });
    take(params, 'maxBit', '2');
    expect(params).toMatchObject({ minBit: 2, maxBit: 2 });
    expect(restore({ type: 'divide', ncount: 'x', minBit: 3, more: 1 })).toEqual({
      ...startParams,
      ncount: 2,
      minBit: 3,
      maxBit: 3,
    });
  });

  test.each([
    [21, 2, 3, '·【-x1-】笔连减 最大位数太低'],
    [21, 2, 2, '·【-x1-】笔连减 最大位数太低'],
    [21, 1, 3, undefined],
    [5, 3, 3, '·【-x1-】笔连减 最大位数应大于最小位数'],
    [3, 3, 3, undefined],
  ])('continuous subtraction of %i numbers needs enough digits: %i to %i', (ncount, minBit, maxBit, text) => {
    const params: DrillParams = { ...startParams, type: 'continue_minus', ncount, minBit, maxBit };
    expect((refusal(params) as { text?: string } | undefined)?.text).toBe(text);
    expect(refusal({ ...params, type: 'plus' })).toBeUndefined();
  });
});

test('long numbers get a smaller font, and more things are in the air with each question', () => {
  expect(['12,34', '12345,6', '12,*3', '3,-4'].map((q) => numberLook(q).fontSize)).toEqual([400, 320, 315, 400]);
  expect([0, 1, 9].map((i) => thingsInAir(i, 10, 24))).toEqual([0, 3, 24]);
  expect(thingsInAir(0, 1, 24)).toBe(0);
});

test('in the list of answers, questions only share a row if there are more than eight', () => {
  const short = { id: '1', t: 'plus', q: '1,2', a: '3', r: 'T' } as const;
  const long = { id: '2', t: 'plus', q: '12345,23456,34567', a: '70368', r: 'F', u: '7' } as const;
  const sizes = (questions: Parameters<typeof rowsOf>[0]) => rowsOf(questions).map(({ length }) => length);
  expect(sizes(Array(8).fill(short))).toEqual(Array(8).fill(1));
  expect(sizes([...Array<typeof short>(7).fill(short), long, short])).toEqual([2, 2, 2, 1, 1, 1]);
});

const questionsOf = (game: Game) =>
  game.until(() => {
    const list = game.value<Question[]>('drill', 'questions');
    return list.length ? list : undefined;
  }, 'questions');

test.each(['redrain', 'fruit'])('%s: answers are stored and listed, and a round can be played again', async (id) => {
  const game = await openPage(`find/${id}`, { ratio: '4:3' });
  await game.tap('maxBitBox/plus');
  await game.type('qcountBox/val', '4');
  await game.type('ncountBox/val', '2');
  await game.tap('sureBtn');
  const questions = await questionsOf(game);
  for (const [i, { q, a }] of questions.entries()) {
    for (const term of q.split(',')) await game.until(() => game.text('numShowLabel') === term, term);
    await answer(game, i === 1 ? `0${a}` : a);
    if (i === 1) expect(game.text('numShowLabel')).toBe(a);
    await game.run(1000);
  }
  await game.run(1000);
  const [{ questionsJson = '', ...record } = {}] = game.server.results;
  expect(record).toMatchObject({ gameName: id, mode: 'plus', isSuccess: 'T', qright: '3', qwrong: '1', qtotal: '4' });
  expect((JSON.parse(questionsJson) as Question[])[1]).toMatchObject({ r: 'F', u: `0${questions[1]!.a}` });
  expect(game.text('typed2').replace(',', '')).toBe(`0${questions[1]!.a}`);
  await game.tap('replayBtn');
  // No question has been shown yet, so there is nothing to lose.
  expect(game.value('drill', 'isUnderWay')).toBe(false);
  const next = await questionsOf(game);
  expect(next).toHaveLength(4);
  expect(next[0]!.r).toBeUndefined();
});

test.each([
  [6, 5, false],
  [14, 5, true],
  [50, 1, true],
])('in the list of answers, sums of %d terms with %d digits can be read', async (ncount, digits, isCut) => {
  const game = await openPage('find/redrain', { ratio: '4:3' });
  const set = { minBitBox: digits, ncountBox: ncount, qcountBox: 3, stayBox: 1, intervalBox: 0.1 };
  for (const [box, value] of Object.entries(set)) await game.type(`${box}/val`, String(value));
  await game.tap('sureBtn');
  await game.until(() => game.sees('overView'), 'the list of answers', 500);
  await game.run(1000);
  expect(game.text('q1').includes('...')).toBe(isCut);
  const { stageBox, height } = game.value<Node>('overView', 'qLabelList');
  expect(game.value<number>('q1', 'fontSize') * (stageBox.height / height)).toBeGreaterThanOrEqual(28);
});

test('when the time is up, only a right number counts, and the settings are kept for the next visit', async () => {
  const game = await openPage('find/redrain');
  await game.type('qcountBox/val', '2');
  await game.type('stayBox/val', '1.5');
  await game.type('intervalBox/val', '0');
  await game.tap('sureBtn');
  const answers = (await questionsOf(game)).map(({ a }) => a);
  for (const typed of [answers[0]!, answers[1]!.slice(0, -1)]) {
    await game.until(() => game.value('keyboard', 'locked') === false, 'the keypad');
    await game.tap(...[...typed].map((digit) => `keyboardBtn${digit}Node`));
    await game.until(() => game.value('keyboard', 'locked'), 'the end of the time');
  }
  // The right answer stays beside the keypad when the window changes its size.
  const color = game.value('numShowLabel', 'color');
  await game.turn(1440, 1080);
  const { x, width } = game.value<Node['stageBox']>('numShowLabel', 'stageBox');
  expect(game.value('numShowLabel', 'color')).toBe(color);
  expect(x + width).toBeLessThan(game.value<Node['stageBox']>('keyboard', 'stageBox').x);
  await game.run(20_000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '1', qwrong: '1' }]);
  expect(JSON.parse(game.server.results[0]!.questionsJson!)).toMatchObject([{ u: answers[0], r: 'T' }, { u: '' }]);
  vi.spyOn(localStorage, 'clear').mockImplementationOnce(() => {});
  const later = await openPage('find/redrain');
  expect(['qcountBox/val', 'stayBox/val', 'intervalBox/val'].map((box) => later.text(box))).toEqual([
    '2',
    '1.5秒',
    '0秒',
  ]);
});

test('while a number is typed, the stage fits a smaller window on a PC, but keeps its size on a phone', async () => {
  for (const hasFinger of [false, true]) {
    vi.stubGlobal('matchMedia', (query: string) => ({ matches: query.includes('coarse') && hasFinger }));
    const game = await openPage('find/redrain');
    const { y } = game.place('sureBtn');
    await game.type('qcountBox/val', '15');
    await game.turn(960, 540);
    expect(game.place('sureBtn').y).toBeCloseTo(hasFinger ? y : y / 2);
    expect(game.text('qcountBox/val')).toBe('15');
    // A phone's address bar may have moved meanwhile. No further event follows if the keyboard was already closed.
    await game.tap({ x: 5, y: 5 });
    await vi.waitFor(() => expect(game.place('sureBtn').y).toBeCloseTo(y / 2), 3000);
  }
  vi.unstubAllGlobals();
});

test('questions that fail to load can be requested again, and a pause doesn’t use up time', async () => {
  let isAway = true;
  const game = await openPage('find/fruit', {
    replies: {
      levelQuestions: () =>
        isAway ? { err: 1, msg: '网络出错了' } : { questions: [{ id: '1', t: 'plus', q: '1,2', a: '3' }] },
    },
  });
  await game.type('stayBox/val', '3');
  await game.tap('sureBtn');
  await game.until(() => game.text('message') === '网络出错了', 'the failure');
  isAway = false;
  await game.tap('reload');
  const rest = async () => {
    await game.tell('pause');
    await game.run(30_000);
    await game.tell('resume');
  };
  // Pauses once in the countdown, and once while the time for the answer runs.
  await game.run(500);
  await rest();
  await game.until(() => game.call('find', 'keyboardBtn1Node'), 'the keypad');
  await rest();
  await game.run(1000);
  await answer(game, '3');
  expect(game.value<Question[]>('drill', 'questions')[0]).toMatchObject({ r: 'T' });
  expect(game.value<Round>('drill', 'round').clock.used).toBeLessThan(20_000);
});

test('back ends a round and returns to the settings, and from there it closes the page', async () => {
  const game = await openPage('find/fruit');
  for (const ms of [0, 2000, 5500, 12_000]) {
    await game.tap('sureBtn');
    await game.run(ms);
    await game.leave();
    await game.run(15_000);
    expect(await game.call('find', 'sureBtn')).not.toBeNull();
    expect([game.sees('numShowLabel'), game.texts()]).toEqual([false, expect.arrayContaining(['0/0'])]);
  }
  expect(game.server.results).toEqual([]);
  expect(await game.tell('back')).toBe(false);
});
