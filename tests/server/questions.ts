// Reads and solves questions in other ways than the code that makes them.
import { Decimal } from 'decimal.js';
import { rhymeOf } from '../../protocol/rhymes';

export const Exact = Decimal.clone({ precision: 150, rounding: Decimal.ROUND_HALF_UP, toExpPos: 200, toExpNeg: -200 });

/** Calculates the result from the text that a pupil sees. */
export function workOut(q: string): Decimal {
  return q.split(',').reduce((value, term) => {
    if (term.startsWith('*')) return value.times(term.slice(1));
    return term.startsWith('/') ? value.div(term.slice(1)) : value.plus(term);
  }, new Exact(0));
}

export const digitsOf = (term: string) => {
  const [whole = '', rest = ''] = term.replace(/^[-*/]/, '').split('.');
  return { digits: whole === '0' ? 0 : whole.length, places: rest.length };
};

/** Sets the term on an abacus rod by rod, like a child. Returns whether that practises the rhyme. */
export function practises(type: string, total: number, term: number): boolean {
  const board = [...String(total).padStart(12, '0')].map(Number);
  const sign = Math.sign(term);
  return [...String(Math.abs(term)).padStart(12, '0')].some((text, rod) => {
    const step = sign * Number(text);
    if (!step) return false;
    const digit = board[rod]!;
    const rhyme = rhymeOf(digit, step);
    let carry = rod;
    board[rod]! += step;
    const before = board[rod - 1];
    while (board[carry]! > 9 || board[carry]! < 0) {
      board[carry]! -= 10 * sign;
      board[--carry]! += sign;
    }
    const [, tens, both, way] = /^(40|90|50|100)-\d+:(6-9:)?(.)/.exec(type) ?? [];
    if (tens) {
      const carried = rod === 11 && carry < rod && before === (Number(tens) / 10) % 10;
      return carried && way === (step > 0 ? '+' : '-') && rhyme.startsWith('6-9') === Boolean(both);
    }
    const [, from, to] = /^\+-:(.)-(.)/.exec(type) ?? [];
    if (from) return rhyme.length === 1 && Math.abs(step) >= Number(from) && Math.abs(step) <= Number(to);
    return rhyme === type;
  });
}
