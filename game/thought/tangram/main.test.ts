import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Tangram } from './rules';

async function choose(figure: number, options = {}) {
  const game = await openPage('thought/tangram', { ratio: '4:3', ...options });
  await game.run(1000);
  await game.tap('start');
  await game.run(600);
  await game.tap(`set${figure}`);
  await game.run(800);
  return game;
}

const rules = (game: Game) => game.value<Tangram>('round', 'tangram');

/** Returns the position on the stage of a piece's place on the paper. */
function goal(game: Game, piece: number) {
  const [x, y, scale] = ['x', 'y', 'scale'].map((one) => game.value<number>('field', one)) as [number, number, number];
  const place = rules(game).places[piece]!;
  return { x: x + place.x * scale, y: y + place.y * scale };
}

test('two fingers can place pieces together, and a finished figure opens only its own next level', async () => {
  const game = await choose(1);
  await game.tap('level1');
  await game.run(600);
  // A touched piece leaves the shelf immediately. If it was only tapped, or is dropped beside its place, it returns.
  const home = game.place('piece1');
  const finger = game.press('piece1');
  await game.run(150);
  expect([game.value('piece1', 'scale'), rules(game).qwrong]).toEqual([1, 0]);
  await finger.release();
  const { x, y } = goal(game, 0);
  await game.drag('piece1', { x, y: y + 110 });
  await game.run(60);
  // A piece that almost fits can be taken again immediately.
  await game.drag('piece1', { x, y: y + 110 });
  await game.run(700);
  expect([game.place('piece1'), game.value<number>('piece1', 'scale') < 1]).toEqual([home, true]);
  const [left, right] = [game.press('piece1'), game.press('piece7')];
  await Promise.all([left.move(goal(game, 0)), right.move(goal(game, 6))]);
  // Another finger on a dragged piece has no effect.
  await game.press('piece7').release();
  await game.run(300);
  expect(game.value('piece7', 'scale')).toBe(1);
  await left.release();
  expect([...rules(game).laid.keys()]).toEqual([0]);
  await right.release();
  for (const piece of [1, 2, 3, 4, 5]) await game.drag(`piece${piece + 1}`, goal(game, piece));
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { mode: 'normal_1', levelId: '1', isSuccess: 'T', score: '3', qtotal: '7', qright: '7', qwrong: '2' },
  ]);
  expect(game.texts()).toContain('过关啦！');

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const replies = { listGameResults: { gameResults: [stored] } };
  for (const [figure, skin] of [
    [1, 'common/level-next'],
    [0, 'common/level-closed'],
  ] as const) {
    const again = await choose(figure, { replies });
    expect(again.value('level2', 'skin')).toBe(skin);
  }
});

test('a figure that was left keeps its placed pieces and the time already used', async () => {
  const game = await choose(6);
  await game.tap('level1');
  await game.run(600);
  for (const piece of [2, 5]) await game.drag(`piece${piece + 1}`, goal(game, piece));
  await game.run(40_000);
  await game.tell('back');
  await game.run(500);
  await game.tap('leave');
  await game.run(600);
  await game.tap('set6');
  await game.run(800);
  await game.tap('level1');
  await game.run(600);
  for (const piece of [0, 1, 3, 4, 6]) await game.drag(`piece${piece + 1}`, goal(game, piece));
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ mode: 'normal_6', isSuccess: 'T', qright: '7' }]);
  expect(Number(game.server.results[0]!.usetime)).toBeGreaterThan(40_000);
});

test('a figure that was left without placing a piece starts again with its full time', async () => {
  const game = await choose(6);
  for (let day = 0; day < 2; day++) {
    await game.tap('level1');
    await game.run(600);
    expect(game.value<{ clock: { used: number } }>('round', 'round').clock.used).toBeLessThan(1000);
    await game.run(60_000);
    // A pause doesn't move any pieces.
    await game.tap('pause');
    await game.run(500);
    await game.tap('leave');
    await game.run(600);
    await game.tap('set6');
    await game.run(800);
  }
});

test('when the time is up, the result says how many pieces are missing', async () => {
  const game = await choose(6);
  await game.tap('level1');
  await game.run(600);
  await game.drag('piece3', goal(game, 2));
  await game.run(125_000);
  expect(game.server.results).toMatchObject([{ mode: 'normal_6', isSuccess: 'F', qright: '1' }]);
  expect(game.texts()).toContain('还差6块');
});

test('the hand that shows the first move disappears when the time is up', async () => {
  const game = await choose(6);
  await game.tap('level1');
  await game.run(6000);
  expect(game.sees('hand')).toBe(true);
  while (!game.value<{ isOver: boolean }>('round', 'round').isOver) await game.run(1000);
  expect(game.sees('hand')).toBe(false);
});
