import { expect, test } from 'vitest';
import { mazeScenes } from '../../../art/mazes';
import type { Box } from '../../../engine';
import { openPage } from '../../../tests/headless';
import { rightWay } from './rules';

async function open(query: string) {
  const game = await openPage(`thought/hyjj?${query}`, { ratio: '4:3' });
  await game.run(1000);
  await game.tap('开始');
  await game.run(300);
  return game;
}

test('who taps where the way leads wins and goes on to the next maze', async () => {
  const game = await open('mode=kite&levelId=5');
  await game.tap(`target${mazeScenes.kite[4]!.right + 1}`);
  await game.run(5000);
  expect(game.server.results).toMatchObject([
    { mode: 'kite', levelId: '5', isSuccess: 'T', score: '3', qtotal: '1', qright: '1' },
  ]);
  await game.tap('next');
  await game.run(300);
  expect(game.value('round', 'level')).toBe(6);
});

test('a wrong target loses, and the right way is shown', async () => {
  const game = await open('mode=fish&levelId=2');
  await game.tap(`target${((mazeScenes.fish[1]!.right + 1) % 3) + 1}`);
  await game.run(2400);
  expect(game.texts()).not.toContain('差一点点！');
  await game.run(2000);
  expect(game.server.results).toMatchObject([{ mode: 'fish', levelId: '2', isSuccess: 'F', qright: '0', qwrong: '1' }]);
});

test('when the time is up the way is shown, too', async () => {
  const game = await open('mode=pig&levelId=2');
  await game.run(62_000);
  expect(game.value<Box>('round', 'trace').children.length).toBeGreaterThan(5);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '0' }]);
});

test('every level has a way from its hero to its target', () => {
  for (const theme of ['fish', 'pig', 'kite'] as const)
    mazeScenes[theme].forEach(({ right, targets }, i) => {
      expect(rightWay({ theme, level: i + 1, targets: [] }).at(-1)).toEqual(targets[right]);
    });
});
