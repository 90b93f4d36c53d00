/*
 * Plays rounds of the number and letter tables in a headless game, from the title through the
 * choice of settings to the stored result. The helper open loads the page, and findAll taps all
 * cells in the order given by the running round's table. Time passes only through run, so the
 * pauses between taps decide how fast a round is.
 */
import { expect, test } from 'vitest';
import { openPage, type Game } from '../../../tests/headless';
import type { Table } from './rules';

/**
 * Milliseconds to wait after starting a round before its cells are tapped.
 */
const COUNTDOWN = 4000;
const tableOf = (game: Game) => game.value<Table>('round', 'table');

async function open(options = {}) {
  const game = await openPage('thought/schulte', options);
  await game.run(1000);
  return game;
}

async function findAll(game: Game, pause = 100) {
  // The signs are listed in the order in which they must be found, so this works for both
  // directions.
  for (const sign of tableOf(game).signs) {
    await game.tap(`cell${sign}`);
    await game.run(pause);
  }
  // Gives the round time to show its ending, so that buttons such as next can be tapped.
  await game.run(4000);
}

test('a test finished in time opens the next level and is stored as passed, and a slow one is failed', async () => {
  const game = await open();
  await game.tap('start');
  await game.run(600);
  // In practice all levels are open, but not in the test.
  expect(game.value('level8', 'skin')).toBe('common/level-won');
  await game.tap('test');
  expect(game.value('level2', 'skin')).toBe('common/level-closed');
  await game.tap('level1');
  await game.run(COUNTDOWN);
  // A mistake on purpose, since 1 comes first. It appears below as the only qwrong.
  await game.tap('cell3');
  // The table is hidden during a pause, so that nobody can look for the next cell.
  await game.tap('pause');
  // This minute must not count, as the round still gets three stars.
  await game.run(60_000);
  expect([game.sees('cell1'), game.texts().includes('暂停')]).toEqual([false, true]);
  await game.tap('继续玩');
  await game.run(500);
  await findAll(game);
  await game.tap('next');
  await game.run(COUNTDOWN);
  // Nine cells have eight pauses of 2 seconds between them, which gives the 0:16 expected below
  // and is too slow for the test.
  await findAll(game, 2000);
  expect(game.server.results).toMatchObject([
    { mode: 'number_test_asc', levelId: '1', isSuccess: 'T', score: '3', qtotal: '4', qright: '4', qwrong: '1' },
    { mode: 'number_test_asc', levelId: '2', isSuccess: 'F', qtotal: '9' },
  ]);
  await game.tap('leave');
  await game.run(600);
  expect(game.text('times')).toMatch(/第2关.*0:14.*0:16/);

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const again = await open({ replies: { listGameResults: { gameResults: [stored] } } });
  await again.tap('start');
  await again.run(600);
  await again.tap('test');
  expect([again.value('level2', 'skin'), again.texts()]).toEqual([
    'common/level-next',
    expect.arrayContaining(['3 / 24']),
  ]);
  // Each order has its own progress: the result stored for ascending order opens nothing in
  // descending order.
  await again.tap('desc');
  expect([again.value('level2', 'skin'), again.texts()]).toEqual([
    'common/level-closed',
    expect.arrayContaining(['0 / 24']),
  ]);
});

test('after a practice round, the pupil can continue with any level', async () => {
  const game = await open();
  await game.tap('start');
  await game.run(600);
  await game.tap('practice', 'level3');
  await game.run(COUNTDOWN);
  await findAll(game);
  // Level 7 needn't follow level 3, because practice has no closed levels. Its table has 64 cells.
  await game.tap('level7');
  await game.run(COUNTDOWN);
  expect(tableOf(game).signs).toHaveLength(64);
});

test('letters have a separate screen, and practice is won however slow it was', async () => {
  const game = await open({ ratio: '4:3', lang: 'RUS' });
  await game.tap('letters');
  await game.run(600);
  await game.tap('desc', 'start');
  await game.run(COUNTDOWN);
  // Descending order starts at the end of the Latin alphabet, even with the language set to RUS.
  expect(game.value('next', 'words')).toBe('Z');
  await findAll(game, 5000);
  expect(game.server.results).toMatchObject([
    { mode: 'letter_practice_desc', levelId: '1', isSuccess: 'T', score: '1' },
  ]);
  await game.tap('leave');
  await game.run(600);
  // The long pauses add up to a little over two minutes, and the last digit is left open.
  expect(game.text('times')).toContain('2:0');
});

test('leaving a round returns to the settings with which it was started', async () => {
  const game = await open();
  const looks = () => ['practice', 'test', 'asc', 'desc'].filter((name) => game.value(name, 'look') === 'chosen');
  // The first name opens a screen, and the second one starts a round there.
  for (const [start, round] of [
    ['start', 'level1'],
    ['letters', 'start'],
  ] as const) {
    await game.tap(start);
    await game.run(600);
    // Each round was played to its end with other settings.
    await game.tap(round);
    await game.run(COUNTDOWN);
    await findAll(game);
    await game.run(3000);
    await game.tap('leave');
    await game.run(600);
    // These differ from the settings of the finished round, so the check below fails if the older
    // ones come back.
    await game.tap('test', 'desc', round);
    await game.run(COUNTDOWN);
    await game.leave();
    await game.run(600);
    expect(looks()).toEqual(['test', 'desc']);
    await game.tell('back');
    await game.run(600);
  }
});

test('leaving during the countdown cancels the round', async () => {
  const game = await open();
  await game.tap('start');
  await game.run(600);
  await game.tap('level3');
  // Still within the countdown. The full wait after going back would reveal a round that starts
  // anyway.
  await game.run(800);
  await game.tell('back');
  await game.run(COUNTDOWN);
  expect([game.sees('level3'), game.server.results]).toEqual([true, []]);
});
