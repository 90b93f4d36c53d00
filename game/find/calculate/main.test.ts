/*
 * Follows the multiplication settings from the first taps to the request for questions and back.
 */
import { expect, test } from 'vitest';
import { openPage } from '../../../tests/headless';

test('a round uses the chosen settings, and the back key returns to them', async () => {
  const game = await openPage('find/calculate?type=multiply', { lang: 'RUS', ratio: '20:9' });
  await game.tap('op1Box/plus', 'op2Box/plus', 'watch', 'Начать');
  // One tap on each plus leads to '3' and '2', sent as strings.
  expect(game.server.sent('levelQuestions')).toMatchObject([{ type: 'multiply', op1: '3', op2: '2', mode: 'watch' }]);
  await game.leave();
  expect(game.texts()).toContain('Начать');
});
