import { expect, test } from 'vitest';
import { isSet, LINES, places, slideBead, tapBead } from './beads';
import { normalizeAnswer } from '../../protocol/marking';

test('a tap moves lower beads together, and the upper bead on its own', () => {
  let digit = 0;
  const shown = [3, 2, 0, 1, 1, 4, 0].map((line) => (digit = tapBead(digit, line)));
  expect(shown).toEqual([3, 1, 6, 5, 6, 9, 4]);
  expect(LINES.filter((line) => isSet(7, line))).toEqual([0, 1, 2]);
});

test('a dragged bead pushes the lower beads in its way, but not the upper bead', () => {
  // Digit on the rod, line of the bead, whether it moves to the beam, and the digit before the press has moved beads.
  const slides = [
    [8, 3, true, 6],
    [8, 3, false, 6],
    [2, 3, false, 4],
    [1, 2, true, 3],
    [3, 0, true, 3],
    [8, 0, false, 8],
  ] as const;
  expect(slides.map(([digit, line, toBeam, before]) => slideBead(digit, line, toBeam, before))).toEqual([
    8, 6, 2, 3, 8, 3,
  ]);
});

test.each([
  ['007.50', '7.5'],
  ['-0.0', '0'],
  ['000', '0'],
  ['0.0000001', '0.0000001'],
  ['-0120.', '-120'],
  ['90071992547409931234', '90071992547409931234'],
])('answer %s is normalized to %s', (text, plain) => expect(normalizeAnswer(text)).toBe(plain));

test('a small abacus picture has no rod for the decimal point, and pads one decimal to two', () => {
  expect([places('1234.5'), places('0.05'), places('99999')]).toEqual([
    { digits: '123450', decimals: 2 },
    { digits: '005', decimals: 2 },
    { digits: '99999', decimals: 0 },
  ]);
});
