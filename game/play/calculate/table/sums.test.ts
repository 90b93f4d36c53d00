import { expect, test } from 'vitest';
import { sumNames, tableTexts } from './sums';

test('sums of a table are exact and shown as they are to be typed', () => {
  const { terms, sums } = tableTexts([
    ['0.1', '1.25', '1234567'],
    ['0.2', '2.75', '-7'],
    ['0.3', '-4', '0.05'],
  ]);
  expect(terms.get('n20')).toBe('1,234,567');
  expect([...sums]).toEqual([
    ['n30', '1,234,568.35'],
    ['n31', '-4.05'],
    ['n32', '-3.65'],
    ['n03', '0.6'],
    ['n13', '0'],
    ['n23', '1,234,560.05'],
    ['n33', '1,234,560.65'],
  ]);
  expect(sumNames(5)).toEqual(['n50', 'n51', 'n52', 'n03', 'n13', 'n23', 'n33', 'n43', 'n53']);
});
