import { expect, test } from 'vitest';
import { advance } from '../../engine/clock';
import { Round, type RoundRules } from './round';

function play(rules: RoundRules) {
  const round = new Round(rules);
  const ends: unknown[] = [];
  round.on('over', ends, (isWon: boolean) => ends.push(isWon));
  round.start();
  return { round, ends };
}

test('a pause doesn’t use up time, even if requested twice, and a round times out only once', () => {
  const { round, ends } = play({ limit: 10_000, hearts: 3 });
  for (let i = 0; i < 5; i++) {
    advance(900);
    round.pause();
    round.pause();
    advance(5000);
    round.resume();
    round.resume();
  }
  expect(round.clock.used).toBeCloseTo(4500);
  expect([round.clock.seconds, round.clock.isHurrying]).toEqual([6, true]);
  advance(5400);
  expect(ends).toEqual([]);
  advance(200);
  expect(ends).toEqual([false]);
  round.answer(false);
  round.resume();
  advance(3000);
  expect([ends, round.hearts, round.result.usetime]).toEqual([[false], 3, 10_000]);
});

test.each([
  ['the last heart', [false, true, false], false, { score: 1, qright: 1, qwrong: 2, qtotal: 5 }],
  ['the last question', [true, true, false, true, true], true, { score: 4, qright: 4, qwrong: 1, qtotal: 5 }],
])('%s ends the round', (_, answers, isWon, counts) => {
  const { round, ends } = play({ hearts: 2, questions: 5, starTime: 9000 });
  advance(4000);
  for (const answer of answers) round.answer(answer);
  round.answer(true);
  expect(ends).toEqual([isWon]);
  expect(round.result).toMatchObject({ isSuccess: isWon, ...counts });
  expect(round.stars).toBe(isWon ? 1 : 0);
});

test.each([
  ['a short round without a right answer is lost', { hearts: 3, questions: 2 }, [false, false], false],
  ['one right answer is enough', { hearts: 3, questions: 3 }, [false, true, false], true],
  ['mistakes cost nothing without hearts', { questions: 2 }, [false, false], true],
])('%s', (_, rules, answers, isWon) => {
  const { round, ends } = play(rules);
  for (const answer of answers) round.answer(answer);
  expect(ends).toEqual([isWon]);
});

test('after a round has been decided, neither the clock nor lost hearts change its result', () => {
  const { round, ends } = play({ limit: 10_000, hearts: 1 });
  advance(9900);
  round.decide(true);
  round.loseHeart();
  advance(2000);
  expect(ends).toEqual([]);
  round.end(false);
  expect([ends, round.result]).toMatchObject([[true], { isSuccess: true, usetime: 9900 }]);
});

test('a round that is resumed with little time left gets 20 seconds', () => {
  const { round, ends } = play({ limit: 60_000, used: 59_900 });
  advance(19_000);
  expect(ends).toEqual([]);
  advance(1100);
  expect([ends, round.clock.used]).toEqual([[false], 60_000]);
});
