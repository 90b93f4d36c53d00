import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { Picnic } from './rules';

const picnic = (game: Game) => game.value<Picnic>('round', 'picnic');

const start = (query: string, options = {}) => openRound(`thought/lostfruit?${query}`, options, 900);

test('putting all fruits back wins the level, and a mistake costs a star', async () => {
  const game = await start('mode=difficult&levelId=5', { ratio: '4:3' });
  await game.tap('remember');
  await game.run(3000);
  const { taken } = picnic(game);
  await game.drag(`fruit${taken[0]}`, `ring${taken[1]}`);
  await game.run(1200);
  // A fruit dropped beside the rings, even at the screen's edge, just returns.
  await game.drag(`fruit${taken[0]}`, { x: 720, y: 230 });
  await game.run(600);
  await game.drag(`fruit${taken[0]}`, { x: 2, y: 900 });
  await game.run(600);
  for (const place of taken) {
    await game.drag(`fruit${place}`, `ring${place}`);
    await game.run(300);
  }
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { mode: 'difficult', levelId: '5', isSuccess: 'T', score: '2', qtotal: '12', qright: '12', qwrong: '1' },
  ]);
  expect(game.sees('next')).toBe(true);

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const again = await start('mode=difficult', { replies: { listGameResults: { gameResults: [stored] } } });
  expect(again.value('level2', 'skin')).toBe('common/level-next');
});

test('a fruit dragged over a wrong place to the screen’s edge returns without counting as a mistake', async () => {
  const game = await start('mode=difficult&levelId=5');
  await game.tap('remember');
  await game.run(3000);
  // All twelve fruits were taken. This place is in the last row.
  const fruit = game.place('fruit0');
  const ring = game.place('ring10');
  const finger = game.press('fruit0');
  await finger.move({ x: ring.x, y: ring.y + 90 });
  await game.run(700);
  expect([game.place('fruit0'), picnic(game).qwrong]).toEqual([fruit, 0]);
  await finger.release();
  expect(picnic(game).qwrong).toBe(0);
});

test('looking and putting the fruits back both have a time limit, and a pause stops the clock', async () => {
  const game = await start('levelId=1');
  await game.run(20_000);
  await game.tell('pause');
  await game.run(60_000);
  await game.tell('resume');
  expect(game.sees('remember')).toBe(true);
  await game.run(13_000);
  expect(game.sees('remember')).toBe(false);
  await game.run(30_000);
  expect(game.server.results).toEqual([]);
  await game.run(10_000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qtotal: '2', qright: '0', qwrong: '0' }]);
  expect(game.texts()).toContain('还差2个水果');
});
