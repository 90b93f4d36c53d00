import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';

interface Question {
  a: number;
  o: number[];
}

async function answer(game: Game, isRight: boolean): Promise<void> {
  const { a, o } = game.value<Question>('round', 'question');
  await game.tap(`option${o.findIndex((one) => (one === a) === isRight) + 1}`);
  await game.run(3000);
}

/** From the title to the first question, in a way of asking. */
async function begin(game: Game, type: number): Promise<void> {
  await game.tap('start');
  await game.tap(`level_${type}`);
  await game.tap('start');
  await game.run(300);
}

test('level 1 won and lost', async () => {
  const game = await openPage('find/virus');
  await begin(game, 3);
  for (let i = 0; i < 12; i++) await answer(game, i !== 4);
  await game.run(3000);
  expect(game.server.results).toMatchObject([
    { gameName: 'virus', mode: '3', type: '3', levelId: '1', isSuccess: 'T', qtotal: '12', qright: '11', score: '2' },
  ]);
  expect(game.texts()).toContain('返回');
});
