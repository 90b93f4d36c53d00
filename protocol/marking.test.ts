import { expect, test } from 'vitest';
import { comparedAs } from './kinds';
import { isRight } from './marking';

const coded = (...choices: string[]) => encodeURIComponent(JSON.stringify(choices));

test.each([
  // Numbers are compared by their exact value.
  ['', '12345678901234567', '12345678901234568', false],
  ['', '12.50', '12.5', true],
  ['watch', '0.5', '.5', true],
  ['', '0', '-0', true],
  ['', '-7', '7', false],
  ['', '0', '-', false],
  ['', '0', '', false],
  ['tabulation', '12,0.5,7', '12.0,.5,7', true],
  ['tabulation', '12,0.5,7', '12,0.5,', false],
  // Words are compared as text.
  ['watch', 'E', 'E', true],
  ['watch', 'E', 'N', false],
  // Beads have no sign, and every board must be right.
  ['digitDrawBead', '-7', '7', true],
  ['formsDrawBead', '1.50,3.00', '1.5,3', true],
  ['formsDrawBead', '12,57,50', '12,57', false],
  ['listenDrawBead', '0', '', false],
  // Choices may be in any order.
  ['formulaOpt', coded('+1=+5-4', '-'), JSON.stringify(['-', '+1=+5-4']), true],
  ['formulaOpt', coded('+', '-'), coded('+'), false],
  ['formulaOpt', '', coded(), false],
])('%s: %s answered with %s', (group, a, u, right) => expect(isRight(a, u, comparedAs(group))).toBe(right));
