import { expect, test } from 'vitest';
import { resultNote } from './note';

test.each([
  ['minus', '12,-5', '7', ''],
  ['multiply', '1.25,*3.5', '4.38', '保留2位小数'],
  ['divide', '130,/3', '43.33', '保留2位小数'],
  ['divide3', '591,/5', '1', '只写商的第一个数字'],
  ['up,down', '51.361', '51.4', '保留1位小数'],
])('note for the answer of %s %s = %s: %j', (t, q, a, note) => {
  expect(resultNote({ t, q, a })).toBe(note);
});
