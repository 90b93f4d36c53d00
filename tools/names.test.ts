/*
 * Checks `unknownNames` on a small sample of code with two groups.
 */
import { expect, test } from 'vitest';
import { unknownNames } from './names';

test('`unknownNames` finds names that have no picture or sound, also in template strings', () => {
  const known = new Set(['common/click', 'common/star-1', 'common/star-2', 'speech/answer-CN']);
  const code = [
    "playSound('common/click'); playSound('common/click-1'); nth('common/star', n); `speech/answer-${FONT_TYPE}`;",
    "`common/star-${n}`; `common/stars-${n}`; import '../common/box'; const page = 'find/link';",
  ];
  // `common/star` passes because `common/star-1` is known, and `find/link` because `find` is not
  // among the groups.
  expect(unknownNames(code.join('\n'), known, new Set(['common', 'speech']))).toEqual([
    'common/click-1',
    'common/stars-${n}',
  ]);
});
