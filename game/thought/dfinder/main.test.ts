import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Search } from './rules';

const search = (game: Game) => game.value<Search>('round', 'search');

async function start(set: number) {
  const game = await openPage('thought/dfinder', { ratio: '4:3' });
  await game.run(1000);
  await game.tap('start');
  await game.run(600);
  await game.tap(`set${set}`);
  await game.run(800);
  await game.tap('level1');
  await game.until(() => game.sees('right'), 'the pictures');
  await game.run(500);
  return game;
}

/** Returns the position on the screen of a place in one of the pictures. */
function at(game: Game, side: 'left' | 'right', x: number, y: number) {
  const middle = game.place(side);
  const scale = game.value<number>(side, 'scale');
  return { x: middle.x + (x - 445) * scale, y: middle.y + (y - 450) * scale };
}

test('differences can be tapped in either picture, and taps right after a wrong one are ignored', async () => {
  const game = await start(3);
  const { hidden } = search(game);
  const [one, other] = hidden.map(({ x, y, width, height }) => [x + width / 2, y + height / 2] as const);
  await game.tap(at(game, 'right', 445, 890), at(game, 'left', ...one!));
  expect([search(game).found.size, search(game).qwrong]).toEqual([0, 1]);
  await game.run(900);
  await game.tap(at(game, 'left', ...one!), at(game, 'right', ...one!), at(game, 'right', ...other!));
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { mode: 'normal_3', levelId: '1', type: '3', isSuccess: 'T', score: '3', qtotal: '2', qright: '2', qwrong: '1' },
  ]);
  expect(game.texts()).toContain('过关啦！');
});

test('when the time is up, the result says how many differences are missing', async () => {
  const game = await start(7);
  await game.run(31_000);
  expect(game.server.results).toMatchObject([{ mode: 'normal_7', isSuccess: 'F', qright: '0' }]);
  await game.run(3000);
  expect(game.texts()).toContain('还差2处');
});
