import { expect, test } from 'vitest';
import type { Question } from '../../../protocol/records';
import { answer } from '../../../tests/browser/round';
import { openPage } from '../../../tests/headless';

test('a 20-digit number is shown for 0.9 seconds, and a single wrong digit makes the answer wrong', async () => {
  const game = await openPage('find/remember', { ratio: '4:3' });
  await game.tap('bitBox/plus10', 'bitBox/plus10');
  expect(game.texts()).toContain('最多20位');
  await game.tap('disturbBox/plus', 'speedBox/plus', 'pass');
  const asked = () => game.value<Question[] | undefined>('gameMainView', 'questions');
  const questions = await game.until(asked, 'questions');
  const { a } = questions[0]!;
  expect(a).toMatch(/^\d{20}$/);
  const shown = () => game.sees('numShowLabel') && game.text('numShowLabel').replace(/\D/g, '') === a;
  await game.until(shown, 'the number', 20);
  let ms = 0;
  for (; shown(); ms += 20) await game.run(20);
  expect([ms, game.texts().includes('请答题')]).toEqual([900, true]);
  expect(game.value('keyboardBtnOkNode', 'width')).toBe(342);
  // The last digit is beyond the precision of a floating-point number.
  const wrong = `${a.slice(0, -1)}${(Number(a.at(-1)) + 1) % 10}`;
  for (let i = 0; i < 3; i++) {
    await answer(game, i ? '7' : wrong);
    await game.run(1600);
  }
  await game.run(1000);
  expect(game.server.results).toMatchObject([
    { gameName: 'remember', mode: 'memory', isSuccess: 'F', qright: '0', qwrong: '3', qtotal: '10' },
  ]);
});
