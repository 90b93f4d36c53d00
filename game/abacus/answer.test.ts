/*
 * Replays key sequences through `pressKey` under four sets of keypad rules and compares the end
 * state with a table. Each row starts from `emptyAnswer` and feeds every result into the next
 * press, so a row checks a whole typing history, not a single key. A separate test checks how
 * `inputOrder` turns the settings for kinds of sums into a typing direction.
 */
import { expect, test } from 'vitest';
import { orders } from '../../protocol/listening';
import {
  arcadeRules,
  emptyAnswer,
  flashRules,
  gameRules,
  paperRules,
  pressKey,
  type AnswerKey,
  type AnswerRules,
  type InputOrder,
} from './answer';
import { inputOrder } from './order';

const rules = { game: gameRules, arcade: arcadeRules, paper: paperRules, flash: flashRules };

/** Presses keys that are written as one text: m = sign, d = delete, c = clear. */
function type(keypad: AnswerRules, keys: string, order: InputOrder) {
  const names: Record<string, AnswerKey> = { m: 'minus', d: 'del', c: 'clear' };
  let answer = emptyAnswer(keypad);
  // The first `??` lets digits and the point pass through as their own key names. The second keeps
  // the previous answer when `pressKey` refuses a key: with `flash`, `.5m` loses both the point
  // and the sign and ends as 5.
  for (const key of keys) answer = pressKey(keypad, answer, names[key] ?? (key as AnswerKey), order) ?? answer;
  return answer;
}

// `reply` is the text in the field and `val` the marked answer; they can differ while a point or
// sign is pending. For `game` from the right, `12m.` shows `.-21` but already counts as `-.21`; a
// further 3 goes between sign and point, which gives `-3.21`.
test.each<[keyof typeof rules, InputOrder, keys: string, reply: string, val: string]>([
  ['game', 'left', '1234', '1,234', '1234'],
  ['game', 'left', '05', '05', '05'],
  ['game', 'left', '.', '.', '0'],
  ['game', 'left', '.5', '0.5', '0.5'],
  ['game', 'left', 'm.5', '-.5', '-.5'],
  ['game', 'left', '1.2.5', '1.25', '1.25'],
  ['game', 'left', '1234.', '1,234.', '1234'],
  ['game', 'left', 'm', '-', '-0'],
  ['game', 'left', 'm5', '-5', '-5'],
  ['game', 'left', 'm5d', '-', '-'],
  ['game', 'left', 'mm', '', '0'],
  ['game', 'left', '12345m', '-12345', '-12345'],
  ['game', 'left', '12345m6', '-123,456', '-123456'],
  ['game', 'left', '5d', '', '0'],
  ['game', 'right', '4321', '1,234', '1234'],
  ['game', 'right', '543.', '.345', '.345'],
  ['game', 'right', '12m.', '.-21', '-.21'],
  ['game', 'right', '543.2', '2.345', '2.345'],
  ['game', 'right', 'm32', '-23', '-23'],
  ['game', 'right', '12m.3', '-3.21', '-3.21'],
  ['game', 'right', '123md', '321', '321'],

  ['arcade', 'left', '05', '05', '5'],
  ['arcade', 'left', '052', '52', '52'],
  ['arcade', 'left', '1.50', '1.50', '1.5'],
  ['arcade', 'left', '1.502', '1.502', '1.502'],
  ['arcade', 'left', '.0000001', '0.0000001', '0.0000001'],
  ['arcade', 'left', 'm', '-', '0'],
  ['arcade', 'left', 'mm5', '-5', '-5'],
  ['arcade', 'left', 'm.5', '-0.5', '-0.5'],
  ['arcade', 'left', '1234.m', '-1,234', '-1234'],
  ['arcade', 'left', 'm5d', '', '0'],
  ['arcade', 'left', '9'.repeat(40) + '.', '9,' + '999,'.repeat(9) + '999.', '9'.repeat(31)],

  ['paper', 'left', 'm', '-', '-'],
  ['paper', 'left', '1234m', '-1,234', '-1234'],
  ['paper', 'left', 'm5d', '', ''],
  ['paper', 'left', '12d', '1', '1'],
  ['paper', 'left', '1.5.2', '1.52', '1.52'],
  ['paper', 'right', '12m.3', '-3.21', '-3.21'],
  ['paper', 'right', '54321c9', '9', '9'],

  ['flash', 'left', '00', '0', '0'],
  ['flash', 'left', '.5m', '5', '5'],
  ['flash', 'left', 'm1234d', '-123', '-123'],
  // When typing begins with the units, zeros and the sign still get their right places.
  ['flash', 'right', '001m', '-100', '-100'],
])('%s keypad, typing from the %s: %s', (keypad, order, keys, reply, val) => {
  expect(type(rules[keypad], keys, order)).toEqual({ reply, val });
});

test('the input order depends on the question type', () => {
  const [high, low] = orders;
  // Each case below gives the deciding setting a value that sets it apart from the others, so a
  // lookup of the wrong setting changes the result. In the first, only `multiplyName` is `low`, so
  // 'right' has to come from it although the type also contains `minus`.
  const sums = { plusMinusName: low, multiplyName: high, divideName: high };
  expect(inputOrder('minus,multiply', { ...sums, plusMinusName: high, multiplyName: low })).toBe('right');
  expect(inputOrder('a_clear_divide', { ...sums, multiplyName: low })).toBe('left');
  expect(inputOrder('continue_minus', sums)).toBe('right');
  // All three settings are `low`, yet the result is 'left', so `power` follows none of them.
  expect(inputOrder('power', { plusMinusName: low, multiplyName: low, divideName: low })).toBe('left');
});
