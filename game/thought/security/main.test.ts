import { expect, test } from 'vitest';
import { signs } from '../../../art/games/security';
import { openRound } from '../../../tests/headless';

const start = (query = '', options = {}) => openRound(`thought/security?${query}`, { ratio: '4:3', ...options }, 800);

const stored = (levelId: number) => ({
  gameName: 'security',
  mode: 'normal',
  userId: 7,
  levelId,
  isSuccess: 'T',
  usetime: 9,
});

test('wrong answers have no effect, and the right one wins the level exactly once', async () => {
  const game = await start();
  await game.tap('level2');
  expect(game.sees('question')).toBe(false);
  await game.tap('level1');
  await game.run(600);
  expect(game.text('question')).toBe(signs[0]!.ask);
  await game.tap('answer1', 'answer0');
  await game.run(1500);
  expect([game.server.results, game.text('question')]).toEqual([[], signs[0]!.ask]);
  await game.tap('answer0', 'answer0');
  await game.run(2500);
  expect(game.server.results).toMatchObject([{ mode: 'normal', levelId: '1', isSuccess: 'T' }]);
  const [result] = game.server.results;
  expect(['score', 'type', 'qtotal', 'qright'].filter((field) => field in result!)).toEqual([]);
  expect([game.text('sign'), game.text('tell')]).toEqual([signs[0]!.name, signs[0]!.tell]);
  await game.tap('next');
  await game.run(800);
  await game.tap('answer0');
  // The round is won even if the pupil leaves immediately.
  await game.leave();
  expect(game.server.results).toMatchObject([{ levelId: '1' }, { levelId: '2' }]);
});

test('winning a sign opens the next one, and the last sign leads back to the levels', async () => {
  const game = await start('', { replies: { listGameResults: { gameResults: [stored(23)] } } });
  expect(game.value('level2', 'sign')).toMatchObject({ skin: 'security/closed' });
  await game.tap('level24');
  await game.run(600);
  expect(game.text('question')).toBe(signs[23]!.ask);
  const last = await start('levelId=24');
  await last.tap('answer0');
  await last.run(3000);
  await last.tap('next');
  await last.run(800);
  expect(last.sees('level1')).toBe(true);
});
