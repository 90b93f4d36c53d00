import { expect, test } from 'vitest';
import { seedRandom } from '../../engine/random';
import { drawnNumbers } from '../../protocol/digits';
import { createOptions, createQuesions } from './beads';
import { formateTime, formatTimestamp, thousandSeparator } from './format';

test.each([
  ['1234567', '1,234,567'],
  ['1234.5678', '1,234.5678'],
  ['-1234', '-1,234'],
  ['0.1234', '0.1234'],
  ['', ''],
])('thousands separators: %j is shown as %j', (text, shown) => {
  expect(thousandSeparator(text)).toBe(shown);
});

test.each([
  ['1,234,567 + 89', '1\u202f234\u202f567 + 89'],
  ['-1,234.5678', '-1\u202f234.5678'],
  // Long numbers take several lines, which are also drawn one by one.
  ['1,23\n4,\n567', '1\u202f23\n4\u202f\n567'],
  ['1,234,', '1\u202f234\u202f'],
  ['1, 234; 1,2,3', '1, 234; 1,2,3'],
])('%j is shown in Russian as %j', (text, drawn) => {
  expect(drawnNumbers('RUS', text)).toBe(drawn);
  expect(drawnNumbers('EN', text)).toBe(text);
});

test('durations and timestamps are padded with zeros', () => {
  expect([0, 999, 75123, 6_000_000].map((ms) => formateTime(ms))).toEqual([
    '00:00.000',
    '00:00.999',
    '01:15.123',
    '100:00.000',
  ]);
  expect(formateTime(75123, true)).toBe('01:15');
  expect(formatTimestamp(new Date(2024, 4, 1, 9, 5, 7, 42).getTime())).toBe('2024-05-01 09:05:07.042');
});

test('the answer of a bead question is among the options, and the others differ from it in one digit', () => {
  for (let seed = 0; seed < 50; seed++) {
    seedRandom(seed);
    for (const { q, a, o } of createQuesions(0, 3, 7, 9)) {
      expect(a).toBe(q);
      expect(String(q)).toMatch(/^[1-9]\d{0,2}$/);
      expect(new Set(o).size).toBe(7);
      expect(o.filter((one) => one === a)).toHaveLength(1);
      for (const one of o) {
        expect([...String(one)].filter((digit, place) => digit !== String(q)[place]).length).toBe(one === a ? 0 : 1);
      }
    }
    expect(
      new Set(
        createQuesions()
          .slice(0, 9)
          .map(({ q }) => q),
      ).size,
    ).toBe(9);
    expect(createQuesions(3, 2).every(({ q }) => q > 99 && q < 1000)).toBe(true);
  }
  expect(createOptions(5, 20)).toHaveLength(8);
});
