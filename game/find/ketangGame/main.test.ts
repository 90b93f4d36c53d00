import { expect, test } from 'vitest';
import { openPage } from '../../../tests/headless';

test('the chosen game gets the settings for its calculations, with the chosen layout', async () => {
  const param = { type: 'plus', qcount: 5 };
  const game = await openPage('find/ketangGame', { param });
  await game.run(400);
  await game.tap('竖式', 'game1001');
  await game.run(100);
  const to = 'game1001';
  expect(game.told('changeGame')).toEqual([{ from: 'ketangGame', to, param: { ...param, qtype: 'ver' } }]);
});

test('a tap opens a game by its name if there are no settings, and a swipe opens none', async () => {
  const game = await openPage('find/tkGame');
  await game.run(600);
  await game.drag('game1003', { x: 100, y: 400 }, 200);
  expect(game.told('changeGame')).toEqual([]);
  // A thumb that was already on another game doesn't open it.
  await game.run(500);
  const thumb = game.press('game1010');
  await game.run(50);
  await game.tap('before');
  await game.run(500);
  // Nor does it stop the other hand from turning the page.
  await game.drag({ x: 900, y: 400 }, { x: 100, y: 400 }, 200);
  expect(game.sees('game1010')).toBe(true);
  await game.run(500);
  await game.tap('before');
  await thumb.release();
  await game.run(50);
  expect(game.told('changeGame')).toEqual([]);
  await game.tap('game1001');
  await game.run(100);
  expect(game.told('changeGame')).toEqual(['game1001']);
  const again = await openPage('find/tkGame', { isReload: true });
  const { y } = again.place('game1001');
  await again.run(780);
  expect(again.place('game1001').y).toBeLessThan(y - 30);
  await again.run(400);
  expect(again.place('game1001').y).toBe(y);
});
