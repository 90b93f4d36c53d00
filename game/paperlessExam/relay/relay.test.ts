import { expect, test } from 'vitest';
import { type } from '../../../tests/bench/exam';
import { openContest, type Contest } from '../../../tests/headless/contest';

/** Types an answer to the question on the screen. */
async function answer({ game, pass }: Contest, isRight = true): Promise<void> {
  const { a } = game.value<{ a: string }>('gameAction', 'question');
  await type(game as never, isRight ? a : '.5');
  await game.tap('keyboardBtnOkNode');
  await pass(isRight ? 700 : 3200);
}

test('two right answers bring the baton on; then the keys are gone', async () => {
  const contest = await openContest(5);
  const { game, pass } = contest;
  await pass(300);
  await game.tap('readyBtn');
  await pass(7000);
  await answer(contest);
  await answer(contest, false);
  expect(game.value('gameAction', 'visible')).toBe(true);
  await answer(contest);
  expect(game.value('gameAction', 'visible')).not.toBe(true);
});
