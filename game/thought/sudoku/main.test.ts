import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { Garden } from './rules';

const gardenOf = (game: Game) => game.value<Garden>('round', 'garden');
const nameOf = (garden: Garden, cell: number) => `c${Math.floor(cell / garden.side)}${cell % garden.side}`;

const start = (query: string, options = {}) => openRound(`thought/sudoku?${query}`, options);

/** Fills all empty cells. The last `wrong` ones get their neighbour's digit. */
async function fill(game: Game, wrong = 0) {
  const garden = gardenOf(game);
  const empty = [...garden.solution.keys()].filter((cell) => !garden.at(cell));
  for (const [i, cell] of empty.entries()) {
    const digit = garden.solution[cell]!;
    const key = `digit${i < empty.length - wrong ? digit : (digit % garden.side) + 1}`;
    await game.tap(nameOf(garden, cell));
    // A double tap doesn't remove the digit again.
    await (i ? game.tap(key) : game.tapTwice(key, 150));
  }
  return empty;
}

test('a garden wins after it has been full for a second, opens the next level, and is stored', async () => {
  const game = await start('mode=medium6&levelId=3', { ratio: '4:3' });
  const empty = await fill(game);
  await game.run(900);
  // Removes the last digit and writes it again. The waiting time then starts again, and the round ends only once.
  const digit = `digit${gardenOf(game).solution[empty.at(-1)!]}`;
  await game.tap(digit);
  await game.run(1500);
  await game.tap(digit);
  await game.run(800);
  expect(game.server.results).toEqual([]);
  await game.run(6000);
  expect(game.server.results).toMatchObject([
    { mode: 'medium6', levelId: '3', isSuccess: 'T', score: '3', qtotal: '10', qright: '10', qwrong: '0' },
  ]);
  await game.tap('next');
  await game.run(500);
  expect(gardenOf(game).total).toBe(13);

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const again = await start('mode=medium6', { replies: { listGameResults: { gameResults: [stored] } } });
  expect(again.value('level2', 'skin')).toBe('common/level-next');
  await again.tap('hard9');
  expect(again.value('level2', 'skin')).toBe('common/level-closed');
});

test.each([
  ['two quick thumbs', false],
  ['one hand, while the other one points at the cell,', true],
])('%s can write all digits', async (_, points) => {
  const game = await start('mode=medium6&levelId=3');
  const garden = gardenOf(game);
  const empty = [...garden.solution.keys()].filter((cell) => !garden.at(cell));
  const taps = empty.map((cell) => [nameOf(garden, cell), `digit${garden.solution[cell]!}`] as const);
  await game.run(500);
  if (!points) await game.tapWithThumbs(...taps.flat());
  else
    for (const [cell, digit] of taps) {
      const finger = game.press(cell);
      await game.run(500);
      await game.tap(digit);
      await finger.release();
    }
  expect([garden.isFull, garden.wrong]).toEqual([true, []]);
});

test('a garden that was left as soon as it was full is judged when the pupil returns', async () => {
  const game = await start('levelId=1');
  await fill(game);
  await game.tell('back');
  await game.run(2000);
  await game.tap('leave');
  await game.run(600);
  expect(game.server.results).toEqual([]);
  await game.tap('level1');
  await game.run(2000);
  expect(game.server.results).toMatchObject([{ isSuccess: 'T', qright: '3' }]);
});

test('wrong cells are marked one after another, before the result is shown', async () => {
  const game = await start('levelId=4');
  const empty = await fill(game, 2);
  const wrong = empty.slice(-2).map((cell) => nameOf(gardenOf(game), cell));
  await game.run(1700);
  expect(wrong.map((cell) => game.value(cell, 'skin'))).toEqual(['sudoku/cell-4', 'sudoku/cell-0']);
  await game.run(1500);
  expect(game.value(wrong[1]!, 'skin')).toBe('sudoku/cell-4');
  expect(game.sees('endCard')).toBe(false);
  await game.run(400);
  expect(game.sees('endCard')).toBe(true);
  await game.run(500);
  expect(game.texts()).toContain('有2格种错了');
  expect(game.server.results).toMatchObject([{ isSuccess: 'F', qtotal: '6', qright: '4', qwrong: '2' }]);
});

test('a garden that was left keeps its digits, pencil marks and time, and can be cleared', async () => {
  const game = await start('mode=hard9&levelId=1');
  const before = gardenOf(game);
  const [one, other] = [...before.cells.keys()].filter((cell) => !before.at(cell));
  await game.tap(nameOf(before, one!), `digit${before.solution[one!]}`, nameOf(before, other!), 'mark');
  await game.tap(`digit${before.solution[other!]}`);
  await game.run(60_000);
  await game.tell('back');
  await game.run(500);
  await game.tap('leave');
  await game.run(600);
  await game.tap('level1');
  await game.run(1500);
  const garden = gardenOf(game);
  expect(garden).not.toBe(before);
  expect([garden.at(one!), garden.marksAt(other!)]).toEqual([before.solution[one!], String(before.solution[other!])]);
  expect(game.text('time')).toBe('01:02');
  await game.tap('clear');
  await game.run(500);
  await game.tap('clearSure');
  await game.run(500);
  expect([garden.isTouched, garden.total, game.text('time')]).toEqual([false, 35, '01:02']);
});
