import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import { fits, type Pond } from './rules';

async function open(level: number) {
  const game = await openPage(`thought/fish?levelId=${level}`, { ratio: '4:3' });
  await game.run(1000);
  await game.tap('开始');
  await game.run(1000);
  return game;
}

async function fish(game: Game, isRight: boolean, wait = 2200) {
  const { question, fish: all } = game.value<Pond>('round', 'pond');
  const { color, shape } = all.find((one) => fits(question, one) === isRight)!;
  const name = [color, shape].filter(Boolean).join('-');
  // The fish may be outside the screen at the moment.
  const place = await game.until(() => {
    try {
      const at = game.place(name);
      return at.x > 40 && at.x < 1400 && at;
    } catch {
      return undefined;
    }
  }, name);
  await game.tap(place);
  await game.run(wait);
}

test('eight fish win despite two mistakes, even if the pupil leaves immediately', async () => {
  const game = await open(2);
  for (const isRight of [true, false, true, true, true, false, true, true, true]) await fish(game, isRight);
  // The round is won, even if the pupil leaves while the last fish is still on the line.
  await fish(game, true, 100);
  await game.tell('back');
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ levelId: '2', isSuccess: 'T', score: '1', qright: '8', qwrong: '2' }]);
  expect(game.texts()).toContain('过关啦！');
});

test('the third mistake costs the last worm and loses the level', async () => {
  const game = await open(8);
  for (const isRight of [true, false, false, false]) await fish(game, isRight);
  await game.run(2000);
  expect(game.server.results).toMatchObject([{ levelId: '8', isSuccess: 'F', qright: '1', qwrong: '3' }]);
  expect(game.texts()).toContain('还差7条鱼');
});
