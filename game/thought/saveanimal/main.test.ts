/*
 * Plays whole rounds in a headless game and checks the texts on screen and the results sent to the
 * server. The yard is drawn at random, so the tests read it from the running round and ask it
 * which key fits where. All moves go through the helper use, which drags a key to a lock as a
 * pupil would.
 */
import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import { CAGES, type Yard } from './rules';

const yardOf = (game: Game) => game.value<Yard>('round', 'yard');

const start = (query: string, options = {}) => openRound(`thought/saveanimal?${query}`, options, 1600);

/**
 * Indexes start at 0 but node names at 1, so key 0 is dragged as key1. Without a cage, the key
 * goes to the one it opens.
 */
async function use(game: Game, key: number, cage = yardOf(game).cageOf(key)) {
  await game.drag(`key${key + 1}`, `val${cage + 1}`);
  await game.run(500);
}

test('opening five cages with one mistake wins two stars, and the next level opens', async () => {
  const game = await start('mode=24&levelId=5', { ratio: '4:3' });
  const yard = yardOf(game);
  // Level 5 has one number in both colours, so some key makes the right sum with a lock of the
  // other colour.
  const twin = yard.keys.findIndex((_, key) => yard.locks.some((_, cage) => yard.judge(key, cage) === 'color'));
  await use(
    game,
    twin,
    yard.locks.findIndex((_, cage) => yard.judge(twin, cage) === 'color'),
  );
  expect(game.texts()).toContain('颜色不一样');
  // A key that was tapped, or dropped beside the cages, just returns.
  await game.tap('key1');
  await game.drag('key1', 'witch');
  await game.run(500);
  for (let key = 0; key < CAGES; key++) await use(game, key);
  await game.run(5000);
  expect(game.server.results).toMatchObject([
    { mode: '24', levelId: '5', isSuccess: 'T', score: '2', qtotal: '5', qright: '5', qwrong: '1' },
  ]);
  expect(game.sees('next')).toBe(true);

  // The result is stored as level 1, so that level 2 is the next one to play.
  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const again = await start('mode=24', { replies: { listGameResults: { gameResults: [stored] } } });
  expect(again.value('level2', 'skin')).toBe('common/level-next');
});

test('the level is lost after the third mistake, or when the time is up', async () => {
  const game = await start('mode=10&levelId=1');
  const { locks, keys } = yardOf(game);
  await use(game, 0);
  // Level 1 has no twins, so key 1 has the wrong sum in the cage of key 2.
  const wrong = yardOf(game).cageOf(2);
  for (let i = 0; i < 3; i++) await use(game, 1, wrong);
  const sum = locks[wrong]!.number + keys[1]!.number;
  expect(game.texts()).toContain(`${locks[wrong]!.number} + ${keys[1]!.number} = ${sum}`);
  await game.run(5000);
  expect(game.server.results).toMatchObject([{ mode: '10', isSuccess: 'F', score: '0', qright: '1', qwrong: '3' }]);
  expect(game.texts()).toContain('还差4只小动物');

  await game.tap('再玩一次');
  // The limit here is 90 seconds, so 91 are enough to lose without any move.
  await game.run(91_000);
  expect(game.server.results).toMatchObject([{}, { isSuccess: 'F', qright: '0', qwrong: '0' }]);
});

test('a slow round is still won, with one star', async () => {
  const game = await start('mode=100&levelId=2');
  // No heart is lost here, so the single star comes from the time alone: over 100 of 180 seconds.
  await game.run(100_000);
  for (let key = 0; key < CAGES; key++) await use(game, key);
  expect(game.server.results).toMatchObject([{ mode: '100', isSuccess: 'T', score: '1' }]);
});
