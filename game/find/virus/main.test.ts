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
  await game.tap('start', `level_${type}`, 'start');
  await toQuestion(game);
}

/** Pictures and intro go on at a tap. */
async function toQuestion(game: Game): Promise<void> {
  await game.run(300);
  while (game.texts().includes('跳过')) {
    await game.tap('btn_jump');
    await game.run(300);
  }
}

test('the whole story is won, from place to place', async () => {
  const game = await openPage('find/virus');
  await begin(game, 3);
  for (const level of [1, 2, 3, 4]) {
    for (let i = 0; i < 12; i++) await answer(game, i >= level - 1 || level === 4);
    await game.run(2500);
    await game.tap('bg_end');
    await game.run(1000);
    expect(game.server.results.at(-1)).toMatchObject({
      gameName: 'virus',
      mode: '3',
      type: '3',
      levelId: String(level),
      isSuccess: 'T',
      qtotal: '12',
      qright: String(level === 4 ? 12 : 13 - level),
      score: String(level === 4 ? 3 : 4 - level),
    });
    if (level < 4) await game.tap('next');
    await toQuestion(game);
  }
  expect(game.text('next')).toBeNull();
  await game.tap('leave');
  expect(game.texts()).toContain('看珠译数');
});
