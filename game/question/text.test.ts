import { expect, test } from 'vitest';
import { formateQ } from './text';

test.each([
  ['44,33,55,-77,22,-66', '44+33+55-77+22-66 ='],
  ['1,234+5,678=', '1,234+5,678 ='],
  ['1234,*56', '1,234 × 56 ='],
  ['1234*56', '1,234 × 56 ='],
  ['1,234×56=', '1,234 × 56 ='],
  ['12345,/5', '12,345 ÷ 5 ='],
  ['1234,*3,*45', '1,234 × 3 × 45 ='],
  ['3,5', '3+5 ='],
])('%j is written on one line as %j', (text, shown) => {
  expect(formateQ(text)).toBe(shown);
});
