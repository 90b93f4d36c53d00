import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Task } from './rules';

async function open(level: number) {
  const game = await openPage(`thought/listen?levelId=${level}`, { ratio: '4:3' });
  await game.run(1000);
  await game.tap('开始');
  return game;
}

async function answer(game: Game, isRight: boolean) {
  const task = () => game.value<Task>('round', 'task');
  const { answers, right } = task();
  const answer = `answer${isRight ? right : answers.find((id) => id !== right)!}`;
  await game.until(() => {
    try {
      return game.place(answer);
    } catch {
      return undefined;
    }
  }, 'the answer');
  await game.tap(answer);
  await game.until(
    () => task().right !== right || task().answers !== answers || game.server.results.length,
    'the next question',
  );
}

test('six questions win the level, and a mistake costs a star', async () => {
  const game = await open(8);
  await game.run(500);
  expect(game.texts()).toContain('请打开声音，用耳朵听！');
  await game.until(() => game.sees('laba') && game.texts().some((text) => text.endsWith('？')), 'a question');
  await game.tap('laba');
  await game.run(500);
  for (const isRight of [true, true, false, true, true, true]) await answer(game, isRight);
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ levelId: '8', isSuccess: 'T', score: '2', qright: '5', qwrong: '1' }]);
  expect(game.texts()).toContain('过关啦！');
});

test('three mistakes lose the level', async () => {
  const game = await open(2);
  for (const isRight of [false, true, false, false]) await answer(game, isRight);
  await game.run(3000);
  expect(game.server.results).toMatchObject([{ levelId: '2', isSuccess: 'F', qright: '1', qwrong: '3' }]);
  expect(game.texts()).toContain('答对了1题，再听一听！');
});

test('with the sound off, the animals appear one after another, and are hidden during the question', async () => {
  const game = await open(2);
  const { sounds } = await import('../../../engine');
  sounds.muted = true;
  const { calls } = game.value<Task>('round', 'task');
  const seen: number[] = [];
  const out = () => [...new Set(calls)].filter((id) => game.sees(`peep${id}`));
  await game.until(() => {
    if (out().length === 1 && out()[0] !== seen.at(-1)) seen.push(out()[0]!);
    return game.sees('laba');
  }, 'the question');
  expect(seen).toEqual(calls);
  await game.run(400);
  expect(out()).toEqual([]);
});

const calls: Readonly<Record<string, string>> = {
  狗: 'calls/dog',
  牛: 'calls/cow',
  猫: 'calls/cat',
  公鸡: 'calls/rooster',
  鸭子: 'calls/duck',
  青蛙: 'calls/frog',
};

test('the next round begins without the speaker button, and asks for the animal that calls', async () => {
  const game = await open(1);
  await game.run(3000);
  await game.leave();
  await game.run(600);
  await game.tap('level1');
  await game.run(500);
  expect([game.sees('round'), game.sees('laba')]).toEqual([true, false]);
  const playing = async () => (await game.call('playing')).find((sound) => sound.startsWith('calls/'));
  const heard = await game.until(playing, 'a call');
  const name = await game.until(() => game.text(`answer${game.value<Task>('round', 'task').right}`), 'the answers');
  expect(calls[name]).toBe(heard);
  await answer(game, true);
});
