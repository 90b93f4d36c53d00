import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { FindLeakQuestion } from './rules';

/** Waits for the cards and chooses one. */
async function answer(game: Game, isRight = true) {
  await game.until(() => game.sees('card1'), 'the cards', 200);
  const { choices, q } = game.value<FindLeakQuestion>('round', 'question');
  const index = choices.findIndex((choice) => (choice === q) === isRight);
  await game.tap(`card${index + 1}`, 'confirmBtn');
  return { q, u: choices[index] };
}

test('ten completed rows of letters win, and the settings stay the same afterwards', async () => {
  const game = await openPage('find/leak', { lang: 'RUS', ratio: '4:3' });
  await game.tap('modeBox/plus', 'caseBox/plus', 'orderBox/plus', 'missingCountBox/plus', 'startBtn');
  await game.run(4000);
  expect(game.text('numShowLabel')).toMatch(/^[a-e]{3}$/);
  for (let i = 0; i < 10; i++) {
    const { q } = await answer(game);
    expect(game.text('resultShowLabel')).toBe(q);
    await game.run(2000);
  }
  await game.run(600);
  expect([game.text('qright'), game.text('qwrong'), game.text('title')]).toEqual(['10', '0', 'Всё верно!']);
  await game.tap('backBtn');
  expect([game.text('rangeBox/val'), game.text('missingCountBox/val')]).toEqual(['a-e', '2']);
});

test('three mistakes end the round and are listed, and no result is sent', async () => {
  const game = await openPage('find/leak');
  await game.tap('startBtn');
  const wrong = [];
  for (let i = 0; i < 4; i++) {
    wrong.push(await answer(game, i === 1));
    // Taps on hidden buttons have no effect.
    await game.run(2000);
  }
  await game.run(600);
  expect([game.text('qright'), game.text('qwrong'), game.text('title')]).toEqual(['1题', '3题', '差一点点！']);
  await game.tap('qwrongBtn');
  await game.run(300);
  expect(game.texts()).toEqual(expect.arrayContaining([wrong[0]!.q, wrong[0]!.u]));
  await game.tap('replayBtn');
  await answer(game);
  await game.run(2000);
  // The result isn't sent to the server.
  expect(game.server.results).toEqual([]);
});

test('a round that the pupil has left shows nothing more and sends no result', async () => {
  const game = await openPage('find/leak');
  for (const ms of [1500, 4500]) {
    await game.tap('startBtn');
    await game.run(ms);
    await game.leave();
    const shown = game.texts();
    await game.run(8000);
    expect(game.texts()).toEqual(shown);
  }
  expect(await game.tell('back')).toBe(false);
  expect(game.server.results).toEqual([]);
});
