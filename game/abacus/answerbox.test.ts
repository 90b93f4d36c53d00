/*
 * Drives the arcade keypad by direct calls on mocked nodes and checks what its two callbacks
 * receive, and when it ignores keys.
 */
import { expect, test, vi } from 'vitest';
import { advance } from '../../engine/clock';
import { AnswerBoxView, type AnswerBoxUI } from './answerbox';

const box = () => {
  const keys = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 'dot', 'del', 'clear', 'ok', 'again'];
  // The mocked `on` never runs a handler, so the tests call `press` and `onClickOkBtn` themselves.
  const ui = {
    ...Object.fromEntries(keys.map((key) => [`num_${key}`, { on: vi.fn(), disabled: false }])),
    visible: true,
    keyboardReplyNode: { text: '' },
    status: { page: 0 },
    win: { play: vi.fn() },
    lose: { play: vi.fn() },
  };
  const view = new AnswerBoxView(ui as unknown as AnswerBoxUI);
  const [confirmed, changed] = [vi.fn(), vi.fn()];
  view.initWith(confirmed, changed);
  return { view, ui: ui as unknown as AnswerBoxUI, confirmed, changed };
};

test('hands over every change, and the answer once', () => {
  const { view, ui, confirmed, changed } = box();
  for (const key of ['0', '5', 'clear', 'del', '1', '2'] as const) view.press(key);
  // Six presses give five reports: 5 after 0 is reported as 5, and `clear` followed by `del` adds
  // just one empty text.
  expect(changed.mock.calls.flat()).toEqual(['0', '5', '', '1', '12']);
  view.onClickOkBtn();
  view.onClickOkBtn();
  view.press('3');
  // After the first OK, neither another OK nor the 3 has an effect until `reset`.
  expect([confirmed.mock.calls.length, view.val]).toEqual([1, '12']);
  view.reset();
  expect([view.locked, ui.keyboardReplyNode.text, ui.num_ok.disabled]).toEqual([false, '', true]);
});

test('an empty answer is not confirmed; the keys rest for a moment', () => {
  const { view, confirmed } = box();
  view.onClickOkBtn();
  view.press('1');
  // The 1 was dropped because it came right after the refused OK, so `val` is still the 0 of an
  // empty answer.
  expect([confirmed.mock.calls.length, view.val]).toEqual([0, '0']);
  advance(500);
  view.press('1');
  expect(view.val).toBe('1');
});
