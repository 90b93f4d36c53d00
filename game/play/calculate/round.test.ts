import { expect, test } from 'vitest';
import { answer } from '../../../tests/bench/round';
import { openScreen, type Options } from '../../../tests/headless';
import { defaultParams, startRound } from './index';

const questions = [
  { id: '1', t: 'plus', q: '1,2', a: '3' },
  { id: '2', t: 'minus', q: '5,-7', a: '-2' },
  { id: '3', t: 'plus', q: '40,2.5', a: '42.5' },
];

/** Plays a round of these questions to its end, and gives back what the server gets. */
async function play(mode: string, answers: string[], options: Options = {}) {
  const params = { ...defaultParams(), mode, qcount: 3 };
  const game = await openScreen(() => startRound({ params }), {
    replies: { levelQuestions: { questions } },
    ...options,
  });
  for (const text of answers) {
    await answer(game, text);
    await game.run(1600);
  }
  await game.run(1000);
  expect(game.texts()).toContain('再来一次');
  return game.server.results.map(({ qright, qwrong, isSuccess }) => `${qright} ${qwrong} ${isSuccess}`);
}

test.each(['light', 'watch', 'mental', 'listen', 'matrix'])('%s: a whole round, won and lost', async (mode) => {
  expect(await play(mode, ['3', '0', '42.5'])).toEqual(['2 1 T']);
  expect(await play(mode, ['0', '2', '42'], { ratio: '4:3' })).toEqual(['0 3 F']);
});
