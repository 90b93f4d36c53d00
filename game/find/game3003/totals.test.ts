import { expect, test } from 'vitest';
import { totals } from './totals';

test.each([
  [['12', '-5', '7'], '14', ['12', '7', '14']],
  [['0.1', '0.2', '-0.3'], '0', ['0.1', '0.3', '0']],
  [['1,200', '-300', '1'], '901', ['1200', '900', '901']],
  [['5', '×12'], '60', ['5', '60']],
])('the running totals of %j end with %s', (terms, answer, way) => expect(totals(terms, answer)).toEqual(way));
