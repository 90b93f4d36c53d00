import { expect, test } from 'vitest';
import { openPage, type Game, type Options } from '../../../tests/headless';
import type { StoredResult } from '../../../protocol/rounds';
import type { Hiding } from './rules';

const hiding = (game: Game) => game.value<Hiding>('round', 'hiding');

async function start(
  kind: 'practice' | 'challenge' | 'levels',
  ratio: '16:9' | '4:3' = '16:9',
  replies: Options['replies'] = {},
) {
  const game = await openPage('thought/memory', { ratio, replies });
  await game.run(1000);
  await game.tap('start');
  await game.run(1000);
  await game.tap(kind);
  return game;
}

/** Waits until the doors close, and then opens doors until the question is over. */
async function answer(game: Game, isRight: boolean, ms = 1400) {
  await game.until(() => !game.value('round', 'isLocked'), 'the question', 200);
  const { question } = hiding(game);
  const right = question.animals.indexOf(question.target);
  if (!isRight) {
    await game.tap(`card${((right + 1) % 4) + 1}`);
    await game.until(() => !game.value('round', 'isLocked'), 'the next try', 200);
  }
  await game.tap(`card${right + 1}`);
  await game.run(ms);
}

test('a level with one mistake brings two stars', async () => {
  const game = await start('levels');
  await game.run(500);
  await game.tap('mword');
  await game.tap('level1');
  await game.run(4500);
  expect(game.text('question')).toBe('记住图片的位置');
  await game.tap('card1');
  for (const isRight of [true, false, true, true, true]) await answer(game, isRight);
  await game.run(3000);
  expect(game.server.results).toMatchObject([
    { mode: 'mword', levelId: '1', isSuccess: 'T', score: '2', qtotal: '5', qright: '4', qwrong: '1' },
  ]);
  const { usetime } = game.server.results[0]!;
  expect(['qright', 'qwrong', 'avgUsetime'].map((fact) => game.text(fact))).toEqual([
    '4题',
    '1题',
    `${(Number(usetime) / 5000).toFixed(2)}秒`,
  ]);
  await game.tap('leave');
  await game.run(500);
  expect(game.texts()).toContain('2 / 30');
});

test('a challenge is won even if the pupil leaves right after opening the last door', async () => {
  const game = await start('challenge');
  await game.run(4500);
  await answer(game, true, 500);
  // The question's number changes only with the next question.
  expect(game.texts()).toContain('1 / 3');
  await game.run(900);
  expect(game.texts()).toContain('2 / 3');
  for (let i = 1; i < 3; i++) await answer(game, true, i < 2 ? 1400 : 500);
  await game.leave();
  expect(game.server.results).toMatchObject([{ mode: 'challenge', isSuccess: 'T', qright: '3' }]);
});

test('three animals not found at the first try lose the level, which can be replayed', async () => {
  const game = await start('levels');
  await game.run(500);
  await game.tap('level1');
  await game.run(4500);
  for (const isRight of [true, false, false, false]) await answer(game, isRight);
  await game.run(3000);
  expect(game.server.results).toMatchObject([
    { mode: 'mfigure', levelId: '1', isSuccess: 'F', score: '0', qtotal: '4', qright: '1', qwrong: '3' },
  ]);
  expect(game.texts()).toEqual(expect.arrayContaining(['差一点点！', '还差2题']));
  await game.tap('next');
  await game.run(4500);
  expect(hiding(game).question.animals).toHaveLength(4);
});

test('the question is large enough on a narrow screen', async () => {
  const game = await start('levels', '4:3');
  await game.run(500);
  await game.tap('level1');
  await game.run(4500);
  expect(game.value<{ scale: number }>('question', 'parent').scale).toBeGreaterThan(0.7);
});

test('a won challenge opens only the next one, and can be replayed', async () => {
  const game = await start('challenge');
  await game.run(4500);
  await game.tap('ready');
  for (let i = 0; i < 3; i++) await answer(game, true);
  await game.run(3000);
  expect(game.server.results).toMatchObject([{ mode: 'challenge', levelId: '1', isSuccess: 'T', score: '3' }]);
  await game.tap('leave');
  await game.run(1000);
  await game.tap('challenge');
  await game.run(4500);
  await game.tap('levelSelect', 'choose3');
  expect(hiding(game).question.animals).toHaveLength(6);
  await game.tap('choose1');
  await game.run(4500);
  expect(hiding(game).question.animals).toHaveLength(4);
});

test('challenges continue after the last one that was won on another phone', async () => {
  const won = { userId: 7, gameName: 'memory', mode: 'challenge', levelId: 1, isSuccess: 'T', usetime: 9000 };
  const listGameResults = { gameResults: [won as StoredResult] };
  const game = await start('challenge', '16:9', { listGameResults });
  expect(hiding(game).question.animals).toHaveLength(6);
});

test('practice sends no result', async () => {
  const game = await start('practice');
  await game.run(4500);
  for (let i = 0; i < 10; i++) {
    await game.tap('ready');
    await answer(game, i % 2 === 1);
  }
  await game.run(3000);
  expect(game.texts()).toContain('全部做完！');
  expect(game.server.results).toEqual([]);
});
