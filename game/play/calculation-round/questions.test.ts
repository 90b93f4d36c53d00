/*
 * Tests how settings become a request for questions, and how the replies become the questions of a
 * round. `request` changes a few default settings and builds a request from them. `play` runs
 * `initQuestions` on such a request with scripted replies, and returns the types that were
 * requested and the ids that came out.
 */
import { expect, test } from 'vitest';
import type { Question } from '../../../protocol/records';
import { defaultParams, getNcount, maxDecimal, maxPlace, setParams, type GameParams } from './params';
import { checkQuesResults, initQuestions, NO_QUESTIONS } from './questions';
import { buildRequest, type QuestionRequest } from './request';

const request = (settings: Partial<GameParams>) => buildRequest({ ...defaultParams(), ...settings });
/**
 * `list` passes this to `map`, so `i` is the position and the ids count from "1". The answer can
 * be the same everywhere, because neither `checkQuesResults` nor `initQuestions` reads it.
 */
const ask = (q: string, i = 0): Question => ({ id: String(i + 1), t: 'plus', q, a: '0' });
const list = (...texts: string[]) => texts.map(ask);

test('a request contains only the settings that its mode needs', () => {
  const fields = ['interval', 'scroll', 'speed', 'disturb', 'stay', 'isScroll', 'ansDecimal', 'divisible', 'qcount'];
  const shown = (settings: Partial<GameParams>) => {
    // A disturbance is set in advance, so that modes other than "light" have one to leave out.
    const made = request({ disturb: 3, ...settings });
    expect(Object.values(made)).not.toContain(undefined);
    // A missing field becomes an empty text, so the spaces in the expected strings show which
    // fields are absent.
    return fields.map((field) => made[field] ?? '').join(' ');
  };
  expect(shown({ mode: 'light' })).toBe('0.8   3  1   12');
  expect(shown({ mode: 'light', interval: 0, disturb: 0 })).toBe('     1   12');
  expect(shown({ mode: 'listen' })).toBe('0.8  2   1   12');
  expect(shown({ mode: 'mental' })).toBe(' 4   3 1   12');
  // An interval of 0 is left out, but an `ansDecimal` of 0 is a real setting and must be sent.
  expect(shown({ mode: 'watch', from: 'round', ansDecimal: 0 })).toBe('     1 0  12');
  // A race takes its count from `qcount_sp`, and a table consists of three questions: 20 × 3 = 60.
  expect(shown({ mode: 'table', isSports: true, divisible: '-3' })).toBe('     1  -3 60');
  expect(request({ types: 'plus', type: 'minus' }).type).toBe('plus');
});

test('external settings are limited to valid values, and unknown fields are ignored', () => {
  const params = defaultParams();
  // `JSON.parse` creates an own property called "__proto__", which an object literal wouldn't do.
  const outside = JSON.parse(
    '{"ncount":"1e9","minBit":"-4","interval":"0,5","scroll":"2.5","mode":"toString","speed":null,"qcount":"",' +
      '"maxPlace":1,"__proto__":{"polluted":1},"constructor":5,"isSports":"true","study":"cheat","type":["x"]}',
  ) as Record<string, unknown>;
  setParams(params, outside);
  // "1e9" is cut to 500 and "-4" is raised to 0, while "0,5", null and "" leave the defaults in
  // place.
  expect(params).toEqual({ ...defaultParams(), ncount: 500, minBit: 0, scroll: 2.5, mode: 'toString', isSports: true });
  expect(Object.getPrototypeOf(params)).toBe(Object.prototype);
  // The third argument names the only fields that may change, so `ncount` stays 500.
  setParams(params, { ncount: 7, minBit: 3 }, ['minBit']);
  expect([params.ncount, params.minBit]).toEqual([500, 3]);

  expect(maxPlace({ ...defaultParams(), maxBit: 0 })).toBe(0);
  const places = { ...defaultParams(), place0: 1, place1: 1, place3: 2, maxBit: 5, decimal1: 9 };
  expect([maxPlace(places), getNcount(places), maxDecimal(places)]).toEqual([5, 4, 9]);
});

test('a table is only used if no row has a negative running total', () => {
  // Each question is a column. The first row of the first table runs 7, 2, -1, so the table is
  // dropped, while 5, 2, 0 is allowed. A start at -1 isn't made up for by later terms. The last
  // table reaches exactly 0, where floating-point numbers would end slightly below it.
  const groups = {
    '7,1|-5,1|-3,1': false,
    '5,1|-3,1|-2,1': true,
    '-1,5|9,5|9,5': false,
    '0.3,1|-0.1,1|-0.2,1': true,
  };
  for (const [group, isKept] of Object.entries(groups))
    expect(checkQuesResults(list(...group.split('|'))).length, group).toBe(isKept ? 3 : 0);
  expect(checkQuesResults(list('1,2', '1,2', '1,2', '1,2'))).toHaveLength(3);
});

/** Answers each request with the next reply. The last reply is repeated. */
async function play(settings: Partial<GameParams>, ...replies: string[][]) {
  const sent: QuestionRequest[] = [];
  const ask = (one: QuestionRequest) => {
    // `push` returns the new length, so with two replies the requests 1, 2 and 3 get the replies
    // 0, 1 and 1.
    return Promise.resolve(list(...replies[Math.min(sent.push(one), replies.length) - 1]!));
  };
  const questions = await initQuestions(request(settings), undefined, ask);
  return { sent: sent.map(({ type }) => type), ids: questions.map(({ id }) => id).join(), questions };
}

test('a round gets enough questions: short lists are repeated, and missing tables are requested', async () => {
  const short = await play({ mode: 'watch', qcount: 5 }, ['1,1', '2,2', '3,3']);
  expect([short.sent.length, short.questions.length]).toEqual([1, 5]);
  // Copies must be separate objects, because each question holds its own typed answer and mark.
  expect(new Set(short.questions).size).toBe(5);

  const long = await play({ mode: 'watch', qcount: 2 }, ['1,1', '2,2', '3,3']);
  // Outside table mode a list that is too long isn't cut: all three questions stay, although two
  // were requested.
  expect(long.ids).toBe(short.ids.slice(0, 5));

  const good = ['5,1', '5,1', '5,1'];
  const bad = ['5,1', '-9,1', '5,1'];
  const minus = { mode: 'table', type: 'minus', qcount: 3 } as const;
  // The first reply yields one table, because `bad` falls to 5 - 9 = -4 and "1,1" doesn't fill a
  // group. The second yields none. The third makes 12 questions, which are cut to 9 and numbered
  // anew.
  const filled = await play(minus, [...good, ...bad, '1,1'], bad, [...good, ...good, ...good]);
  expect(filled.sent).toEqual(['minus', 'plus,minus', 'plus,minus']);
  expect(filled.ids).toBe('1,2,3,4,5,6,7,8,9');

  // If the service has no usable tables, the requests stop and the available questions are played.
  const poor = await play(minus, good, bad);
  // Three replies in a row without a usable table end the requests: 1 + 3 = 4.
  expect([poor.sent.length, poor.ids]).toEqual([4, '1,2,3']);
  // Running totals aren't checked for this type, so `bad` stays. The second group is dropped
  // because "5" lacks a term, and copies of the first table fill the round.
  const chain = await play({ ...minus, type: 'continue_minus' }, [...bad, '5,1', '5', '5,1', '1,1']);
  expect([chain.sent.length, chain.questions.length]).toEqual([1, 9]);
  expect(chain.questions.every(({ q }) => bad.includes(q))).toBe(true);
  // The counts by digits ask for 2 + 1 = 3 terms, and this overrides `ncount`.
  const byDigits = await play({ ...minus, qcount: 1, place1: 2, place2: 1 }, ['50,1,1', '5,1,10', '1,1,20']);
  expect(byDigits.ids).toBe('1,2,3');
});

test('a round without usable questions fails with a message for the pupil', async () => {
  await expect(play({}, [])).rejects.toThrow(NO_QUESTIONS);
  await expect(play({ mode: 'table' }, ['-1,1', '1,1', '1,1'])).rejects.toThrow(NO_QUESTIONS);
});
