/*
 * Takes level tests in the browser, once with every answer right and once failed and then
 * corrected. The first test shares the tables among several pupils who work side by side. The
 * second answers the same paper twice, with a different `answerAtOnce` before each round.
 */
import { expect, test } from 'vitest';
import { bench } from './browser';
import { answerRightly, openedExam } from './browser/exam';
import { answerAtOnce } from './browser/paper';

const { pupil } = bench();

/**
 * Tables with multiplication, sums, and first steps. `LEVELS=all` tests one table of each family, which takes minutes.
 */
const tables = process.env.LEVELS === 'all' ? [1, 2, 5, 6, 7, 8, 9, 11, 15, 16, 17, 22, 27, 29] : [6, 2, 17];
/** These pupils take the tests at the same time. */
const pupils = ['xiaoyu', 'yiming', 'siyuan'];

test('a pupil who answers all questions of a level test correctly on the screen gets 100 %', async () => {
  const left = [...tables];
  const sit = async (account: string) => {
    // The pupils take tables from one shared list, so no table is tested twice. With the three
    // default tables each pupil gets one; with more, whoever finishes first takes the next.
    for (let table = left.shift(); table; table = left.shift()) {
      const anna = await pupil({ handClock: true });
      await anna.login(`/levelTest/exam/?table=${table}`, account);
      const { game, questions, templates } = await openedExam(anna);
      for (const [i, { group }] of templates.entries()) await answerRightly(game, group, questions[i]!);
      await anna.page.getByText('100').first().waitFor();
      expect([table, anna.errors]).toEqual([table, []]);
      await anna.page.context().close();
    }
  };
  await Promise.all(pupils.map(sit));
}, 900_000);

test('a failed level test isn’t passed by doing its mistakes again', async () => {
  const anna = await pupil();
  const { page } = anna;
  // The list holds the positions to answer wrongly, here 0 to 39. The later call without a list
  // gets the mistakes right.
  await answerAtOnce(
    anna,
    Array.from({ length: 40 }, (_, i) => i),
  );
  // A pupil who hasn't passed any level yet.
  await anna.login('/levelTest/exam/?table=17', 'haoran');
  await page.getByText('不及格').waitFor();
  await page.getByText('成绩已保存').waitFor();
  await answerAtOnce(anna);
  await anna.tap('重做错题');
  await page.getByText('错题都做对了！').waitFor();
  await page.getByText('成绩已保存').waitFor();
  expect(await page.getByText(/^(通过|不及格)$/).count()).toBe(0);
  await anna.tap('完成');
  await page.getByText('0 / 30').waitFor();
});
