import { beforeEach, expect, test } from 'vitest';
import {
  $_AI_cache,
  $_AI_method,
  $_mathod_cache,
  initListenScoreTable,
  method__mode_listen_calculateUnknown,
  type QuestionRequest,
} from './ai-method';

const start = { ...$_AI_cache };
beforeEach(() => void Object.assign($_AI_cache, start));

/** Returns the next request after this many right answers in a row. A negative number stands for wrong ones. */
function after(streak: number, qparams: QuestionRequest, more: Partial<typeof start> = {}): QuestionRequest {
  const [right, wrong] = [Math.max(0, streak), Math.max(0, -streak)];
  Object.assign($_AI_cache, more, { qparams, continuityRightCount: right, continuityWrongCount: wrong });
  return $_AI_method.getParam();
}

test.each<[QuestionRequest, number, QuestionRequest, number]>([
  [{ place2: 5 }, 2, { place2: 6 }, 12],
  [{ place1: 10 }, 3, { place2: 5 }, 10],
  [{ place2: 3 }, -1, { place1: 6 }, 6],
  [{ place1: 2, place2: 3 }, -2, { place1: 3, place2: 2 }, 7],
  [{ place1: 4, place3: 2 }, 1, { place1: 2, place2: 2, place3: 2 }, 12],
  [{ place1: 2 }, -5, { place1: 2 }, 2],
  // Terms that are too long to be changed stay, and nothing is remembered.
  [{ place12: 3 }, 2, { place12: 3 }, 0],
])('digits of %j after %i right (negative: wrong) answers in a row: %j', (qparams, streak, next, digits) => {
  expect(after(streak, qparams)).toEqual(next);
  expect($_AI_cache.userNnum).toBe(digits);
});

test('levels, digits and operands only change after several answers in a row, and within their limits', () => {
  const levels = { levelMax: 3, levelMin: 6 };
  expect(after(3, { levelId: 5 }, levels)).toEqual({ levelId: 4 });
  expect(after(3, { levelId: 3 }, levels)).toEqual({ levelId: 3 });
  expect(after(2, { levelId: 5 }, levels)).toEqual({ levelId: 5 });
  expect(after(-3, { levelId: 5 }, levels)).toEqual({ levelId: 6 });
  expect(after(2, { place: 10 })).toEqual({ place: 10 });
  expect(after(-2, { place: 4 })).toEqual({ place: 3 });
  for (let i = 0; i < 10; i++) {
    expect(after(2, { op1: 3 })).toEqual({ op1: 4 });
    expect(after(2, { op1: 10, op2: 3 })).toEqual({ op1: 10, op2: 4 });
    const { op1, op2 } = after(-2, { op1: 3, op2: 3 });
    expect(op1! + op2!).toBe(5);
  }
  expect(after(1, { op1: 3 })).toEqual({ op1: 3 });
});

test('the score table gives a question’s score, and a score gives the missing size of a question', () => {
  initListenScoreTable();
  const { listenScoreTable } = $_mathod_cache.listenConfig;
  const worth = (n: number, p: number) => listenScoreTable.find((row) => row.n === n && row.p === p)?.score;
  expect([worth(1, 1), worth(3, 2), worth(5, 4)]).toEqual([500, 1400, 7200]);
  expect(method__mode_listen_calculateUnknown(1, 1400, undefined, 3)).toBe(2);
  expect(method__mode_listen_calculateUnknown(1, 1400, 2)).toBe(3);
  expect(method__mode_listen_calculateUnknown(0, 1400, 2)).toBe(0);
});
