import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { Rescue } from './rules';

const rescue = (game: Game) => game.value<Rescue>('round', 'rescue');

const start = (query: string, options = {}) => openRound(`thought/dinosaureggs?${query}`, options);

/** Taps an egg as soon as it is within reach. */
async function tap(game: Game, isRight = true) {
  const { question, tapped, left } = rescue(game);
  const all = [...question.values.keys()].filter((flyer) => !tapped.has(flyer) && left.includes(flyer) === isRight);
  const flyer = await game.until(async () => {
    for (const one of all) {
      const place = await game.call('find', `fly${one + 1}`);
      if (place && place.x > 130 && place.x < 1300) return `fly${one + 1}`;
    }
    return undefined;
  }, 'a flyer');
  await game.tap(flyer);
  await game.run(isRight ? 850 : 2100);
}

test('a level is won despite two mistakes, and is still shown as won after a reload', async () => {
  const game = await start('levelId=4', { ratio: '4:3' });
  await tap(game, false);
  await tap(game, false);
  while (!rescue(game).isDone) await tap(game);
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { levelId: '4', type: 'multiple', isSuccess: 'T', score: '1', qtotal: '38', qright: '36', qwrong: '2' },
  ]);
  expect(game.texts()).toContain('过关啦！');

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 4 };
  const again = await start('', { replies: { listGameResults: { gameResults: [stored] } } });
  const states = [1, 2, 3, 4, 5, 6].map((level) => again.value(`level${level}`, 'skin'));
  const shown = ['next', 'closed', 'closed', 'won', 'won', 'closed'].map((state) => `common/level-${state}`);
  expect(states).toEqual(shown);
});

test('the third mistake loses the level, and eggs that fly past return without costing a heart', async () => {
  const game = await start('levelId=6');
  await tap(game);
  const { left } = rescue(game);
  await game.until(() => game.texts().includes('救救孩子'), 'the next call', 500);
  expect(rescue(game).left).toEqual(left);
  for (let i = 0; i < 3; i++) await tap(game, false);
  await game.run(3000);
  expect(game.server.results).toMatchObject([{ type: 'factor', isSuccess: 'F', qright: '1', qwrong: '3', score: '0' }]);
  expect(game.texts()).toContain('还差12个蛋');
});

test('a mistake just before the question is repeated is still explained to the end', async () => {
  const game = await start('levelId=6');
  await tap(game);
  await game.until(() => game.texts().includes('救救孩子'), 'the repeated call', 100);
  const { question, left } = rescue(game);
  const others = [...question.values.keys()].filter((flyer) => !left.includes(flyer));
  const first = await game.until(
    () => others.map((flyer) => `fly${flyer + 1}`).find((one) => game.place(one).x < 1900),
    'a flyer',
  );
  await game.tap(first);
  await game.run(1800);
  expect(game.texts().some((text) => text.includes(' × '))).toBe(true);
});

test('a tap where a wing covers an egg counts for that egg', async () => {
  const game = await start('levelId=1', { ratio: '4:3' });
  await game.run(6000);
  const { x, y } = game.place('fly2');
  await game.tap({ x: x + 40, y: y + 100 });
  expect([...rescue(game).tapped]).toEqual([1]);
});
