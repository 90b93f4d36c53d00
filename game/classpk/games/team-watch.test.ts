import { expect, test } from 'vitest';
import { answer, openContest } from '../../../tests/headless/contest';

test('a column of numbers can be replayed once, and right answers lift the team’s balloon', async () => {
  const contest = await openContest('teamWatch');
  const { game, pass, room } = contest;
  const teacher = room.enter('王老师', 'teacher');
  const anna = room.enter('李思源');
  await pass(500);
  await teacher.say('START', { mode: '' });
  await pass(6700);
  const heights = () => [1, 2].map((group) => game.value<number>(`balloon${group}`, 'aim'));

  // Each of the three numbers is shown for three seconds, and the column can be seen once more.
  expect(game.sees('column')).toBe(true);
  expect(game.sees('againBtn')).toBe(false);
  await pass(10_000);
  expect(game.sees('column')).toBe(false);
  await game.tap('againBtn');
  await pass(500);
  expect(game.sees('column')).toBe(true);
  await pass(10_000);
  expect(game.sees('againBtn')).toBe(false);

  // The right result is shown under the column, even if that had already disappeared.
  const right = await answer(contest, false, 1000);
  expect(game.text('result')).toBe(right);
  await pass(1000);
  expect(heights()).toEqual([0, 0]);
  for (let i = 0; i < 3; i++) await answer(contest, true, 1000);
  await anna.answer(0);
  await pass(1000);
  const own = Number(
    room.store.all<{ n: number }>(`SELECT count(*) n FROM pkAnswers WHERE userId = 1 AND r = 'T'`)[0]!.n,
  );
  expect(own).toBe(3);
  const [high, low] = heights().sort((a, b) => b - a) as [number, number];
  expect(low).toBeGreaterThan(0);
  expect(high).toBeGreaterThan(2 * low);

  await pass(95_000);
  expect(game.sees('flower')).toBe(true);
  await pass(4000);
  expect(game.text('outcome')).toBeTruthy();
});
