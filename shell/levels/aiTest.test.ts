/*
 * Checks the addresses that start a test and the questions it consists of.
 */
import { expect, test } from 'vitest';
import { aiTestRoute, aiTestParts, aiTypes } from './aiTest';

const scores = { scoreWatch: 1400, scoreListen: 0, scoreLight: 500 };

// Modes with a suffix get no score, while a score of 0 is still passed on.
test.each([
  ['watch', 'normal2', 'watch&aitestrule=order&score=1400'],
  ['watch', 'formula', 'watch_f&aitestrule=fast'],
  ['light', 'divide', 'light_divide&aitestrule=fast'],
  ['listen', 'normal', 'listen&aitestrule=fast&score=0'],
] as const)('the test %s, %s has the parameters %s', (type, mode, query) =>
  expect(aiTestRoute(type, mode, scores)).toBe(`/aiTest/exam/?aitestmode=${query}`),
);

test('a better score starts with longer questions, and the rule "order" uses eight sizes of questions', () => {
  const sizes = (...test: Parameters<typeof aiTestParts>) =>
    aiTestParts(...test)
      .flatMap(({ templates }) => templates)
      .map((slot) =>
        Object.entries(slot)
          .find(([name]) => name.startsWith('place'))
          ?.join(' '),
      );
  expect(sizes('watch', 'fast', 0)[0]).toBe('place1 3');
  // Step 2 needs 700 * 2 ** (2 / 2) = 1400, so this score just reaches it.
  expect(sizes('watch', 'fast', 1400)[0]).toBe('place2 3');
  expect(new Set(sizes('listen', 'order', 0)).size).toBe(8);
  // These slots have no `place` field, so each size is `undefined`; the length shows that the
  // stage counts add up to 20.
  for (const type of aiTypes) expect(sizes(`${type}_divide`, 'fast', 0)).toHaveLength(20);
});
