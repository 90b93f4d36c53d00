import { expect, test } from 'vitest';
import { cellMiddle, rightWay, themes, wayBetween } from '../../../art/games/hyjj';
import type { Box, Node } from '../../../engine';
import type { StoredResult } from '../../../protocol/rounds';
import { openPage, type Options } from '../../../tests/headless';
import type { Game } from '../../../tests/headless/game';
import type { Lead } from './rules';

async function open(query: string, options: Options = {}) {
  const game = await openPage(`thought/hyjj?${query}`, { ratio: '4:3', ...options });
  await game.run(1000);
  await game.tap('开始');
  await game.run(1200);
  return game;
}

/** Takes the handle below the hero and leads it from cell to cell, at the speed of a child who knows the way. */
async function leadAlong(game: Game, cells: readonly number[], ms = 200) {
  const { maze } = game.value<Lead>('round', 'lead');
  const isMirrored = game.value<boolean>('round', 'isMirrored');
  const leader = game.value<Node & { grip: { x: number; y: number } }>('round', 'leader');
  const scene = leader.parent!;
  const { x, y } = leader.grip;
  const away = { x: x - leader.x, y: y - leader.y };
  const finger = game.press(scene.toStage(x, y));
  for (const cell of cells) {
    const [toX, toY] = cellMiddle(maze, cell);
    await finger.move(scene.toStage((isMirrored ? 1920 - toX : toX) + away.x, toY + away.y), ms);
  }
  await game.run(300);
  return finger;
}

test.each(Object.keys(themes))('a finger leads the %s hero to its target', async (theme) => {
  for (const level of [1, 24]) {
    const game = await open(`mode=${theme}&levelId=${level}`);
    const { maze } = game.value<Lead>('round', 'lead');
    await leadAlong(game, rightWay(maze).cells);
    expect(game.server.results).toMatchObject([
      { mode: theme, levelId: String(level), isSuccess: 'T', score: '3', qtotal: '1', qright: '1' },
    ]);
    await game.run(4000);
    expect(game.texts()).toContain('过关啦！');
  }
});

test('after the last level on the map, the next one is the first of the others that hasn’t been won', async () => {
  const won = (levelId: number) => ({ mode: 'pig', levelId, isSuccess: 'T', score: 3, usetime: 9000 }) as StoredResult;
  const gameResults = Array.from({ length: 25 }, (_, i) => won(i + 1));
  const game = await open('mode=pig', { replies: { listGameResults: { gameResults } } });
  // Levels that the map doesn't show only count once they are won.
  expect(game.texts()).toContain('75 / 75');
  await game.tap('level24');
  await game.run(1500);
  const play = async () => {
    await leadAlong(game, rightWay(game.value<Lead>('round', 'lead').maze).cells);
    await game.run(5000);
  };
  await play();
  for (let level = 26; level <= 30; level++) {
    expect(game.texts()).toContain('下一关');
    await game.tap('next');
    await game.run(1500);
    await play();
    expect(game.server.results.at(-1)).toMatchObject({ mode: 'pig', levelId: String(level), isSuccess: 'T' });
  }
  expect(game.texts()).toContain('再玩一次');
  await game.tap('leave');
  await game.run(600);
  expect([game.sees('level24'), game.sees('level25')]).toEqual([true, false]);
});

test('a wrong target doesn’t end the round, and going back removes the trail', async () => {
  const game = await open('mode=pig&levelId=8');
  const lead = game.value<Lead>('round', 'lead');
  const { maze, trail } = lead;
  const wrong = maze.fronts.findIndex((_, i) => i !== maze.right);
  const way = wayBetween(maze, maze.start.cell, maze.fronts[wrong]!);
  const finger = await leadAlong(game, way);
  expect(trail).toEqual(way);
  expect(game.server.results).toEqual([]);
  await finger.release();
  await game.run(1500);
  await leadAlong(game, [...way].reverse());
  expect(trail).toEqual([maze.start.cell]);
  expect(game.value<Box>('round', 'marks').children).toHaveLength(0);
});

test('the hero can’t cross hedges, and taps don’t move it', async () => {
  const game = await open('mode=fish&levelId=10');
  const { maze, trail } = game.value<Lead>('round', 'lead');
  for (const target of ['target1', 'target2', 'target3']) await game.tap(target);
  const finger = await leadAlong(game, [maze.fronts[maze.right]!], 40);
  expect(trail.length).toBeLessThan(5);
  await finger.release();
  expect(game.server.results).toEqual([]);
});

test('when the time is up, the right way is shown, and the next try has the maze mirrored', async () => {
  const game = await open('mode=kite&levelId=2');
  await game.run(27_500);
  expect(game.value<Box>('round', 'marks').children.length).toBeGreaterThan(5);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qright: '0' }]);
  await game.run(3000);
  await game.tap('再玩一次');
  await game.run(1500);
  expect(game.value('round', 'isMirrored')).toBe(true);
  await leadAlong(game, rightWay(game.value<Lead>('round', 'lead').maze).cells);
  expect(game.server.results.at(-1)).toMatchObject({ isSuccess: 'T', score: '3' });
});
