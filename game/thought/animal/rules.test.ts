import { expect, test } from 'vitest';
import { levels, QUESTIONS } from './levels';
import { parts, type Facts } from './questions';
import { Answer, deal } from './rules';

const facts = Object.assign({}, ...Object.values(parts)) as Record<string, Facts>;

test('exactly the animals that fit a question are right, and at least one other is shown', () => {
  for (const level of levels)
    for (let round = 0; round < 60; round++) {
      const questions = deal(level);
      expect(new Set(questions.map(({ id }) => id)).size).toBe(QUESTIONS);
      for (const { id, animals, right } of questions) {
        const known = facts[id]!;
        const fit =
          'row' in known
            ? [known.row.find((one) => animals.includes(one))!]
            : animals.filter((one) => known.right.includes(one));
        expect(fit.sort()).toEqual([...right].sort());
        expect(new Set(animals).size).toBe(animals.length);
        expect(animals.length).toBeGreaterThan(right.size);
        expect(animals.length).toBeLessThanOrEqual(level.cards);
      }
    }
});

test('no animal is both right and wrong for the same question', () => {
  for (const known of Object.values(facts))
    if ('right' in known) expect(known.right.filter((one) => known.wrong.includes(one))).toEqual([]);
});

test('cards can be deselected until the last one completes the answer', () => {
  const answer = new Answer({ id: 'fly', animals: ['owl', 'pig', 'bat'], right: new Set(['owl', 'bat']) });
  for (const animal of ['pig', 'pig', 'owl'] as const) expect(answer.tap(animal)).toBe(true);
  expect([answer.isFull, answer.isRight]).toEqual([false, false]);
  answer.tap('bat');
  expect([answer.isRight, answer.tap('owl')]).toEqual([true, false]);
});
