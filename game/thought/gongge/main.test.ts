import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { Sand } from './rules';

const sandOf = (game: Game) => game.value<Sand>('round', 'sand');

const start = (query: string, options = {}) => openRound(`thought/gongge?${query}`, options);

/** Drags the right thing into each empty cell. If `isRight` is false, the last cell gets its neighbour's thing. */
async function fill(game: Game, isRight = true) {
  const { puzzle, given, side, things } = sandOf(game);
  const empty = puzzle.solution.flatMap((thing, cell) =>
    given.has(cell) || things.has(cell) ? [] : [{ thing, cell }],
  );
  for (const { thing, cell } of empty) {
    const last = !isRight && cell === empty.at(-1)!.cell;
    await game.drag(`thing${last ? (thing % side) + 1 : thing}`, `cell${cell}`);
    await game.run(100);
  }
}

test('a correctly filled square wins, opens the next level, and is stored', async () => {
  const game = await start('mode=grid6&levelId=1', { ratio: '4:3' });
  const { puzzle, given } = sandOf(game);
  const [cell] = [...puzzle.solution.keys()].filter((one) => !given.has(one));
  const thing = puzzle.solution[cell!]!;
  // Dropped outside the sand, and on a given thing. Both times it returns to the towel.
  await game.drag(`thing${thing}`, { x: 20, y: 700 });
  await game.drag(`thing${thing}`, `put${[...given][0]}`);
  // A placed thing is selected, and the button removes it.
  await game.drag(`thing${thing}`, `cell${cell}`);
  await game.tap('delete');
  await game.run(400);
  expect(sandOf(game).things.size).toBe(given.size);
  await fill(game);
  await game.run(4000);
  expect(game.server.results).toMatchObject([
    { mode: 'grid6', levelId: '1', isSuccess: 'T', score: '3', qtotal: '8', qright: '8', qwrong: '0' },
  ]);
  await game.tap('next');
  await game.run(500);
  expect(sandOf(game).total).toBe(10);

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const again = await start('mode=grid6', { replies: { listGameResults: { gameResults: [stored] } } });
  expect(again.value('level2', 'skin')).toBe('common/level-next');
});

test('after a restart, the things are where the pupil has put them', async () => {
  const game = await start('mode=grid6&levelId=2');
  const { puzzle, given } = sandOf(game);
  const [one, other] = [...puzzle.solution.keys()].filter((cell) => !given.has(cell)) as [number, number];
  for (const cell of [one, other]) await game.drag(`thing${puzzle.solution[cell]}`, `cell${cell}`);
  await game.run(40_000);
  // The phone closes the app while it is in the background.
  await game.tell('pause');
  const again = await start('mode=grid6&levelId=2', { isReload: true });
  expect([sandOf(again).puzzle, sandOf(again).right]).toEqual([puzzle, 2]);
  // Restored things can be removed.
  await again.tap(`put${other}`, 'delete');
  await again.run(400);
  await fill(again);
  await again.run(4000);
  expect(again.server.results).toMatchObject([{ mode: 'grid6', isSuccess: 'T', qright: '10' }]);
  expect(Number(again.server.results[0]!.usetime)).toBeGreaterThan(40_000);
  expect(Object.keys(localStorage).filter((key) => key.includes('_board:'))).toEqual([]);
});

test('a full square with a duplicate loses the round, and the result names the mistake', async () => {
  const game = await start('levelId=2');
  await fill(game, false);
  // The result is also sent if the pupil leaves before the mistakes are marked.
  expect(game.server.results).toMatchObject([{ isSuccess: 'F' }]);
  await game.run(4000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qtotal: '4', qright: '3', qwrong: '1' }]);
  expect(game.texts()).toContain('有1个重复了');
});

test('when the time is up, empty cells are filled in but count as missing', async () => {
  const game = await start('levelId=1');
  await game.run(68_000);
  const { puzzle, given } = sandOf(game);
  const empty = [...puzzle.solution.keys()].find((cell) => !given.has(cell))!;
  expect(game.value(`put${empty}`, 'thing')).toBe(puzzle.solution[empty]);
  await game.run(2000);
  expect(game.texts()).toContain('还差3格');
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qtotal: '3', qright: '0' }]);
});
