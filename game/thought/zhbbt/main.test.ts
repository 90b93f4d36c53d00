import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { BoxField } from '../../play/boxes/field';
import { levelOf, LEVELS } from './levels';

const start = (query = '', options = {}) => openRound(`thought/zhbbt?${query}`, { seed: 4, ...options });

const isStill = (game: Game) => game.until(() => game.sees('bubble'), 'the question', 100);

test('opening the right box wins, and the next level also opens on another phone', async () => {
  const game = await start();
  await game.tap('level1');
  await game.run(2600);
  // Taps are ignored until the boxes stand still.
  await game.tap('c1');
  await isStill(game);
  await game.run(4000);
  await game.tap('c0');
  await game.run(5000);
  const [result, ...more] = game.server.results;
  expect(more).toEqual([]);
  expect(result).toMatchObject({
    gameName: 'zhbbt',
    mode: 'diff1',
    levelId: '1',
    isSuccess: 'T',
    score: '3',
    qtotal: '1',
    qright: '1',
    qwrong: '0',
  });
  expect(Math.round(Number(result!.usetime) / 500)).toBe(8);
  expect(JSON.parse(result!.gameParams!)).toMatchObject({ lines: 1, steps: 4 });
  await game.tap('next');
  await isStill(game);

  const stored = { ...result!, userId: 7, levelId: 1 };
  const other = await start('', { replies: { listGameResults: { gameResults: [stored] } } });
  expect(other.value('level2', 'skin')).toBe('common/level-next');
  await other.tap('diff2');
  expect(other.value('level2', 'skin')).toBe('common/level-closed');
});

test('a wrong box or a timeout loses the round, and a pause stops the clock', async () => {
  const game = await start('mode=diff3&levelId=24', { ratio: '4:3' });
  await isStill(game);
  // The boxes are still in rows after any number of moves.
  const { boxes, pitch } = game.value<BoxField>('round', 'field');
  for (const { x, y } of boxes) expect([(x - 90) % pitch, (y - 90) % pitch]).toEqual([0, 0]);
  await game.tap('c7');
  await game.run(4000);
  expect(game.texts().join()).toMatch(/离棒棒糖只差[1-4]个盒子/);
  await game.tap('next');
  await isStill(game);
  await game.run(10_000);
  await game.tell('pause');
  await game.run(60_000);
  await game.tell('resume');
  await game.run(4500);
  expect(game.server.results).toHaveLength(1);
  await game.run(600);
  expect(game.server.results).toMatchObject([
    { mode: 'diff3', levelId: '24', isSuccess: 'F', score: '0', qright: '0', qwrong: '1' },
    { mode: 'diff3', levelId: '24', isSuccess: 'F', qright: '0', qwrong: '0' },
  ]);
});

test('each level has more boxes or steps, or is faster', () => {
  for (const mode of ['diff1', 'diff2', 'diff3'] as const) {
    for (let level = 2; level <= LEVELS; level++) {
      const [before, now] = [levelOf(mode, level - 1), levelOf(mode, level)];
      const size = ({ columns, rows, steps, lines }: typeof now) => columns * rows * steps * lines;
      expect(size(now) > size(before) || now.mills < before.mills, `${mode} ${level}`).toBe(true);
    }
  }
});
