import { expect, test } from 'vitest';
import { isSet, LINES, places, tapBead } from './beads';
import { plainNumber } from './number';

test('taps on a rod: lower beads go together, the upper one alone', () => {
  let digit = 0;
  const shown = [3, 2, 0, 1, 1, 4, 0].map((line) => (digit = tapBead(digit, line)));
  expect(shown).toEqual([3, 1, 6, 5, 6, 9, 4]);
  expect(LINES.filter((line) => isSet(7, line))).toEqual([0, 1, 2]);
});

test.each([
  ['007.50', '7.5'],
  ['-0.0', '0'],
  ['000', '0'],
  ['0.0000001', '0.0000001'],
  ['-0120.', '-120'],
  ['90071992547409931234', '90071992547409931234'],
])('%s is %s', (text, plain) => expect(plainNumber(text)).toBe(plain));

test('a small picture has no rod for the point and writes one decimal as two', () => {
  expect([places('1234.5'), places('0.05'), places('99999')]).toEqual([
    { digits: '123450', decimals: 2 },
    { digits: '005', decimals: 2 },
    { digits: '99999', decimals: 0 },
  ]);
});
