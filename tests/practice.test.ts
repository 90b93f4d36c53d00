/*
 * Plays a level test of ten questions with one deliberate mistake, then opens the practice of
 * mistakes and solves that question. The results are read from the server, so storing them is
 * tested too. The second half depends on the first, because its single question is the one that
 * was missed there.
 */
import { expect, test } from 'vitest';
import { operations } from '../protocol/operations';
import type { Question } from '../protocol/records';
import type { StoredResult } from '../protocol/rounds';
import { bench } from './browser';
import { answer } from './browser/round';
import type { Game, Pupil } from './browser/pupil';

const { pupil } = bench();

const asked = (game: Game) =>
  game.until(
    async () =>
      (await game.call('sees', 'gameMainView')) &&
      ((await game.call('value', 'gameMainView', 'questions')) as Question[] | undefined),
    'the questions',
  );

/**
 * Requests through `page.request` share the cookies of the page, so the server answers for the
 * pupil who is logged in.
 */
async function stored(anna: Pupil, gameName: string) {
  const address = `${anna.url}${operations.recentlyGameResult.path}?gameName=${gameName}`;
  const reply = (await (await anna.page.request.get(address)).json()) as { recentlyResult?: StoredResult };
  return reply.recentlyResult;
}

test('mistakes in a level test can be practised until they are answered correctly', async () => {
  const anna = await pupil({ handClock: true });
  await anna.login('/find/practice/');
  await anna.tap('级别鉴定');
  const exam = await anna.game();
  await exam.tap('startBtn');
  const questions = await asked(exam);
  const slip = 3;
  // An appended digit makes any number wrong: 42 becomes 421.
  for (const [i, { a }] of questions.entries()) await answer(exam, i === slip ? `${a}1` : a);
  await exam.run(1000);
  await expect.poll(() => stored(anna, 'level')).toMatchObject({ isSuccess: 'T', qright: 9, qwrong: 1, levelId: 10 });
  // The stars belong to the tile that was tapped.
  const { games } = (await (await anna.page.request.get(anna.url + operations.gameStars.path)).json()) as {
    games: Record<string, number>;
  };
  expect(games).toEqual({ 'find/level': 2 });

  await anna.open('find/practice?type=prone');
  const practice = await anna.game();
  await practice.tap('own');
  await practice.until(() => practice.call('find', 'plus,minus'), 'the mistakes');
  await practice.tap('plus,minus', 'pass');
  const [again, ...more] = await asked(practice);
  // `more` must be empty, which proves that the nine questions answered correctly aren't asked
  // again.
  expect([again!.q, more]).toEqual([questions[slip]!.q, []]);
  await answer(practice, again!.a);
  await practice.run(3000);
  await expect.poll(() => stored(anna, 'practice')).toMatchObject({ qright: 1, qwrong: 0 });
  await practice.tap('backBtn');
  await practice.until(async () => (await practice.texts()).includes('没有要重算的题，真棒！'), 'an empty list');
  expect(anna.errors).toEqual([]);
});
