import { expect, test } from 'vitest';
import { openRound, type Game } from '../../../tests/headless';
import type { Evening } from './rules';

const answerOf = (game: Game) => game.value<Evening>('round', 'evening').answer;

const start = (query: string, options = {}) => openRound(`thought/people?${query}`, options, 1000);

/** Waits until all sprites have come and gone and the question is asked. */
async function watch(game: Game) {
  await game.until(() => game.texts().includes('房子里有几只小精灵？'), 'the question');
  await game.run(600);
}

test('a right count wins the level without stars, and opens the next one', async () => {
  const game = await start('levelId=23', { ratio: '4:3' });
  await watch(game);
  await game.tap(`answer${answerOf(game)}`);
  await game.run(5000);
  const result = game.server.results[0]!;
  expect(result).toMatchObject({ mode: 'normal', levelId: '23', isSuccess: 'T' });
  expect([game.value('level23', 'skin'), game.value('level22', 'skin')]).toEqual([
    'common/level-won',
    'common/level-closed',
  ]);
  for (const field of ['score', 'type', 'qtotal', 'qright', 'qwrong', 'questionsJson'])
    expect(result).not.toHaveProperty(field);
  // The time includes watching the sprites.
  expect(Number(result.usetime)).toBeGreaterThan(10_000);

  const stored = { ...game.server.results[0]!, userId: 7, levelId: 1 };
  const again = await start('', { replies: { listGameResults: { gameResults: [stored] } } });
  expect(again.value('level2', 'skin')).toBe('common/level-next');
});

test('a wrong count shows the right answer and the difference, and a pause stops the sprites', async () => {
  const game = await start('levelId=5');
  await game.run(3500);
  await game.tell('pause');
  await game.run(60_000);
  expect(game.sees('房子里有几只小精灵？')).toBe(false);
  await game.tell('resume');
  await watch(game);
  const answer = answerOf(game);
  const wrong = answer > 4 ? answer - 2 : answer + 2;
  await game.tap(`answer${wrong}`, `answer${answer}`);
  await game.run(2600);
  expect(game.value(`answer${answer}`, 'state')).toBe('right');
  await game.run(3000);
  expect(game.server.results).toMatchObject([{ levelId: '5', isSuccess: 'F' }]);
  expect(game.texts()).toContain('只差2只');
});
