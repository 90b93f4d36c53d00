import { expect, test } from 'vitest';
import type { Question } from '../../../protocol/records';
import { answer } from '../../../tests/browser/round';
import { openPage } from '../../../tests/headless';

test.each([
  ['plusminus', ['typeBox/minus'], { type: 'plus,minus' }],
  ['multiply', ['fallibleTypeBox/minus'], { type: 'multiply', multiplyZero: 'exclude' }],
  ['divide', ['maxBitBox1/plus'], { type: 'divide', op1MinBit: '2', op1MaxBit: '4', divisible: '-3' }],
])('a wrong cell makes a table wrong, and the table can be repeated: %s', async (operation, taps, request) => {
  const game = await openPage('find/tabulation', { ratio: '4:3', lang: 'RUS' });
  await game.tap(operation, 'colBox/minus', 'rowBox/minus', ...taps, 'pass');
  const asked = () => game.value<Question[] | undefined>('gameMainView', 'questions');
  const questions = await game.until(asked, 'questions');
  expect(game.server.sent('levelQuestions')).toMatchObject([
    { reqFrom: 'tabulation', row: '3', col: '3', qcount: '5', ...request },
  ]);
  for (const [i, { a }] of questions.entries()) {
    const cells = a.split(',');
    for (const [j, cell] of cells.entries()) await answer(game, i === 1 && j === 3 ? `${cell}1` : cell);
    await game.run(1600);
  }
  await game.run(1500);
  const [{ questionsJson = '', ...record } = {}] = game.server.results;
  expect(record).toMatchObject({ mode: 'table', isSuccess: 'T', qright: '4', qwrong: '1', qtotal: '5' });
  expect(JSON.parse(questionsJson)[0]).toEqual({
    t: questions[0]!.t,
    q: '',
    a: questions[0]!.a,
    u: questions[0]!.a,
    r: 'T',
    row: questions[0]!.row,
    col: questions[0]!.col,
  });
  // The list shows the wrong cell as a calculation. Redoing it asks the whole table again.
  await game.tap('qwrongBtn');
  expect(game.texts().map((text) => text.replaceAll(',', ''))).toContain(`${questions[1]!.a.split(',')[3]}1`);
  await game.tap('redoErrQuesBtn');
  await game.until(() => game.text('progressLabel').endsWith('(1/1)'), 'the table');
});

test('after a restart, an unfinished table continues where it was, and finished tables still count', async () => {
  const options = { session: { pupilId: 7 } };
  const fill = async (cells: string[]) => {
    for (const cell of cells) await answer(game, cell);
  };
  let game = await openPage('find/tabulation', options);
  await game.tap('colBox/minus', 'colBox/minus', 'rowBox/minus', 'rowBox/minus', 'pass');
  const asked = () => game.value<Question[] | undefined>('gameMainView', 'questions');
  const questions = await game.until(asked, 'questions');
  const cells = questions.map(({ a }) => a.split(','));
  await fill(cells[0]!);
  await game.run(20_000);
  await fill(cells[1]!.slice(0, 2));
  await game.tap('keyboardBtn7Node');
  await game.run(30_000);
  await game.tell('pause');

  game = await openPage('find/tabulation', { ...options, isReload: true });
  expect((await game.until(asked, 'the same tables')).map(({ a }) => a)).toEqual(questions.map(({ a }) => a));
  await game.run(1100);
  expect(game.texts()).toContain('7');
  await game.tap('keyboardBtnClearNode');
  await fill(cells[1]!.slice(2));
  for (const more of cells.slice(2)) {
    await game.run(1600);
    await fill(more);
  }
  await game.run(3000);
  // The end shows the whole round. The first table was sent as a separate result.
  expect(game.text('title')).toBe('全对啦！');
  expect(game.text('qright')).toContain('5');
  expect(game.server.results).toMatchObject([{ qright: '4', qtotal: '4', isSuccess: 'T', stars: '3' }]);
  expect(Number(game.server.results[0]!.usetime)).toBeGreaterThan(49_000);
  await game.tap('replayBtn');
  expect(game.server.sent('levelQuestions')).toMatchObject([{ row: '2', col: '2', qcount: '5' }]);

  game = await openPage('find/tabulation', { ...options, isReload: true });
  await game.run(500);
  expect(game.sees('pass')).toBe(true);
});

test('settings for which there is no table are refused before the round, with the reason', async () => {
  const game = await openPage('find/tabulation');
  await game.tap('divide', ...Array<string>(2).fill('maxBitBox1/minus'), 'minBitBox2/plus', 'pass');
  expect(game.texts().join()).toContain('被除数的位数太少，排不出这样的表格 !');
  expect(game.server.sent('levelQuestions')).toEqual([]);
  // Quotients with decimals and rounded ones allow longer divisors, unless all answers would be 0.
  await game.tap('divisibleBox/plus', 'divisibleBox/plus', ...Array<string>(2).fill('minBitBox2/plus'), 'pass');
  expect(game.texts().join()).toContain('除数太大，答案都是 0 了 !');
  expect(game.server.sent('levelQuestions')).toEqual([]);
  await game.tap('minBitBox2/minus', 'pass');
  await game.until(() => game.sees('gameMainView'), 'the round');
});
