/*
 * Makes questions from many requests and checks that they keep to the requested sizes and that
 * their answers are right. `many` draws the settings of a request, `ask` sends it through
 * `levelQuestions` with a seed, and the test splits `q` at its commas and calculates the result
 * again with `workOut`. The random numbers come from seeds, so a failing run can be repeated.
 * Papers and answer options are tested through `paper` and `genOptions` directly. Besides correct
 * answers, the tests cover refusals, variety and running totals that must not fall below 0.
 */
import { expect, test } from 'vitest';
import { questionKinds, type QuestionKind } from '../../protocol/kinds';
import { isNumber } from '../../protocol/marking';
import type { Question } from '../../protocol/records';
import { formulaList, rhymesOf } from '../../protocol/rhymes';
import { Refusal } from '../refusal';
import { genOptions, levelQuestions, paper } from './index';
import { catalogOf } from './catalog';
import { randomFrom } from './chance';
import { digitsOf, Exact, practises, workOut } from '../../tests/server/questions';

type Numbers = Record<string, number | string>;
/**
 * Checks the number of questions for each caller. The 12 is the default that `makeQuestions` uses
 * for a missing `qcount`, so the two must change together.
 */
const ask = (request: Numbers, seed: number): Question[] => {
  // A request holds its settings as text, so numbers are converted here and tests can write them
  // as numbers.
  const text = Object.fromEntries(Object.entries(request).map(([key, value]) => [key, String(value)]));
  const questions = levelQuestions(text, randomFrom(seed));
  expect(questions).toHaveLength(Number(request.qcount ?? 12));
  return questions;
};

/** The form -1 asks for 0.1 to 0.9, and -2 for 0.01 to 0.99. */
function expectShape(term: string, from: number, to: number, form: number) {
  const { digits, places } = digitsOf(term);
  // The sign is optional. A term starts with a single 0 or with a digit from 1 to 9, so 0.5
  // passes, but 05 and .5 fail.
  expect(term).toMatch(/^[-*/]?(0|[1-9]\d*)(\.|$)/);
  expect(places, term).toBe(Math.abs(form));
  // A negative form has no digits before the point. Form 0 needs at least one digit even if `from`
  // is 0, and a positive form may go down to 0 digits, as in 0.5.
  expect(digits, term).toBeGreaterThanOrEqual(form < 0 ? 0 : form ? from : Math.max(1, from));
  expect(digits, term).toBeLessThanOrEqual(form < 0 ? 0 : form ? to : Math.max(1, to));
}

const many = (runs: number, run: (number: (from: number, to: number) => number, seed: number) => void) => {
  for (let seed = 1; seed <= runs; seed++) {
    // The settings are drawn from other seeds than the questions, which get 1 to `runs`. Otherwise
    // a request and its questions would come from the same sequence of random numbers.
    const random = randomFrom(seed + 7e6);
    run((from, to) => from + Math.floor(random() * (to - from + 1)), seed);
  }
};

test('sums have the requested terms, digits, decimals and signs, and those with additions never fall below 0', () => {
  many(1000, (number, seed) => {
    const type = ['plus', 'minus', 'plus,minus', 'continue_minus'][seed % 4]!;
    const minBit = number(0, 15);
    const maxBit = number(minBit, 15);
    // With `minBit` 0 a whole number would have no digits at all, so a drawn 0 becomes 1 decimal
    // place. From `minBit` 1 on, whole numbers are allowed, but not the negative forms.
    const decimal = minBit ? number(0, 2) : number(-2, 2) || 1;
    const ncount = number(2, 12);
    // `makeSum` lengthens the first term of "continue_minus" to `maxBit`, so that is the length to
    // expect. For the other types, about one request in four sets the first length, and 0 leaves
    // it open.
    const placeFirst = type === 'continue_minus' ? maxBit : number(0, 3) ? 0 : number(minBit, maxBit);
    const questions = ask({ type, minBit, maxBit, decimal, ncount, placeFirst, qcount: 6 }, seed);
    for (const { t, q, a } of questions) {
      const terms = q.split(',');
      expect(terms).toHaveLength(ncount);
      terms.forEach((term, i) => {
        // If no first length is set, this is `false` or 0, and the general limits below apply to
        // the first term as well.
        const own = i === 0 && placeFirst;
        expectShape(term, own || minBit, own || maxBit, decimal);
      });
      expect(a, q).toBe(workOut(q).toString());
      const taken = terms.filter((term) => term.startsWith('-')).length;
      if (t === 'continue_minus') expect(taken).toBe(ncount - 1);
      else {
        // A question made as "minus" is labelled "plus" if nothing was subtracted, so the label
        // has to agree with the signs of the terms.
        expect(taken > 0).toBe(t === 'minus');
        let total = new Exact(0);
        // Looks at the total after each term and not just at the end: 3,-5,4 ends at 2 but passes
        // through -2, which an abacus can't show.
        for (const term of terms) expect((total = total.plus(term)).isNegative(), q).toBe(false);
      }
      // If the first term is short, there may be nothing to subtract from it.
      if (!placeFirst) expect(type.split(',')).toContain(t);
    }
    // The two types take turns, so six questions include both. With a short first term, a "minus"
    // question may have nothing to subtract and come out as "plus", so those requests are left
    // out.
    if (type === 'plus,minus' && !placeFirst) expect(new Set(questions.map(({ t }) => t)).size).toBe(2);
  });
});

test('sums that only subtract never fall below 0 if the requested digits allow it', () => {
  // The later terms must be shortened for some of these. In the second case, nineteen terms of two
  // digits would take at least 190 from a first term of at most 99, but nineteen terms of one
  // digit can fit.
  for (const [minBit, maxBit, ncount] of [
    [1, 1, 3],
    [1, 2, 20],
    [1, 3, 100],
    [4, 5, 20],
    [3, 5, 100],
  ] as const)
    for (const { q, a } of ask({ type: 'continue_minus', minBit, maxBit, ncount, qcount: 50 }, ncount)) {
      // The terms are whole and the first has no sign, so the position of the first comma is the
      // length of the first term.
      expect(q.indexOf(',')).toBe(maxBit);
      expect(a, q).not.toMatch(/^-/);
    }
});

test('a request can set how many terms have one, two or three digits', () => {
  // The place counts win over `ncount`, `minBit` and `maxBit`: 2 + 1 + 1 gives four terms, not
  // two. Their order is shuffled, so the lengths are sorted before they are compared.
  const questions = ask({ type: 'minus', place1: 2, place3: 1, place2: 1, minBit: 1, maxBit: 1, ncount: 2 }, 1);
  for (const { q } of questions) {
    expect(
      q
        .split(',')
        .map((term) => digitsOf(term).digits)
        .sort(),
    ).toEqual([1, 1, 2, 3]);
  }
  // `decimal` 9 lets `termShapes` choose 0, 1 or 2 decimal places, so the first term is measured
  // by its digits before the point. Its 2 digits must hold although the other terms may have up to
  // 4.
  const table = {
    type: 'minus',
    mode: 'table',
    minBit: 1,
    maxBit: 4,
    ncount: 4,
    placeFirst: 2,
    decimal: 9,
    qcount: 30,
  };
  for (const { q } of ask(table, 1)) expect(digitsOf(q.split(',')[0]!).digits, q).toBe(2);
});

test('products, quotients, powers and rounded numbers are correct and have the requested digits', () => {
  const two = (value: InstanceType<typeof Exact>) => value.toDecimalPlaces(2).toString();
  many(600, (number, seed) => {
    const op1 = number(1, 10);
    // Never more than `op1`, because a division is refused if its divisor has more digits than its
    // dividend.
    const op2 = number(1, op1);
    const [decimal1, decimal2] = [number(-2, 2), number(-2, 2)];
    const sized = { op1, op2, decimal1, decimal2, qcount: 2 };
    const expectOperands = (q: string) => {
      const [first, second] = q.split(',') as [string, string];
      expectShape(first, op1, op1, decimal1);
      expectShape(second, op2, op2, decimal2);
    };

    for (const { q, a } of ask({ type: 'multiply', op1SameNumber: 'T', ...sized }, seed)) {
      expectOperands(q);
      // Removes the point and the zeros that only hold a place, then counts the different digits
      // that are left: 0.07 becomes 7, and 33.3 becomes 333.
      expect(new Set(q.split(',')[0]!.replace(/^0\.0?|\./g, '')).size, q).toBe(1);
      expect(a, q).toBe(two(workOut(q)));
    }
    // The ranges don't overlap, so the two digits always differ.
    const nums = `${number(1, 5)},${number(6, 9)}`;
    for (const { q } of ask({ type: 'a_clear_multiply', nums, qorder: 2, ...sized }, seed)) {
      expect(nums).toContain(q.split(',')[0]);
      expectShape(q.split(',')[1]!, op1, op1, decimal1);
    }
    // Negative forms are raised to 0 here, both in the request and in the expected shape.
    for (const { q, a } of ask(
      { type: 'a_clear_divide', nums, op1, decimal1: Math.max(0, decimal1), qcount: 2 },
      seed,
    )) {
      expect(nums).toContain(q.split(',/')[1]);
      expectShape(q.split(',')[0]!, op1, op1, Math.max(0, decimal1));
      expect(a, q).toBe(workOut(q).toString());
    }
    const ncount = number(3, 10);
    for (const { q, a } of ask({ type: 'more_multiply', ncount, minBit: op2, maxBit: op1, qcount: 2 }, seed)) {
      expect(q.split(',*')).toHaveLength(ncount);
      expect(a, q).toBe(workOut(q).toString());
    }

    const whole = { op1, op2, qcount: 2 };
    for (const divisible of ['-3', '0', '-1']) {
      for (const { q, a } of ask({ type: 'divide', divisible, ...whole }, seed)) {
        const [dividend, divisor] = q.split(',/') as [string, string];
        expect([dividend.length, divisor.length], q).toEqual([op1, op2]);
        expect(a, q).toBe(two(workOut(q)));
        // A quotient has an end if some power of 10 makes the dividend divisible. 40 places are
        // enough: a divisor of up to 10 digits contains at most 33 factors 2 and 14 factors 5. So
        // 1/8 ends and 1/3 doesn't.
        const ends = (BigInt(dividend) * 10n ** 40n) % BigInt(divisor) === 0n;
        expect(ends, q).toBe(divisible !== '-1');
        // The answer was just compared with the quotient rounded to two places. If it also gives
        // back the dividend exactly, nothing was lost by rounding.
        if (divisible !== '-1') expect(new Exact(a).times(divisor).toString()).toBe(dividend);
        if (divisible === '-3') expect(a).not.toContain('.');
      }
    }
    for (const { q, a } of ask({ type: 'divide', ...sized, decimal1: 1 }, seed)) expect(a, q).toBe(two(workOut(q)));
    // The sizes describe the divisor and the answer here, and the dividend is whatever their
    // product is. This is why its own digits aren't checked.
    for (const { q, a } of ask({ type: 'divide2', ...sized }, seed)) {
      expectShape(q.split(',/')[1]!, op1, op1, decimal1);
      expectShape(a, op2, op2, decimal2);
      expect(new Exact(a).times(q.split(',/')[1]!).toString()).toBe(q.split(',')[0]);
    }
    // The answer is just the first digit of the quotient that isn't 0. For 0.052, the leading
    // zeros and the point are removed and 5 is left.
    for (const { q, a } of ask({ type: 'divide3', ...whole }, seed)) {
      expect(a, q).toBe(
        workOut(q)
          .toString()
          .replace(/^[0.]+/, '')[0],
      );
    }

    const place = number(1, 6);
    for (const [type, by] of [
      ['pow2', 2],
      ['pow3', 3],
      ['sqrt2', 2],
      ['sqrt3', 3],
    ] as const) {
      for (const { q, a } of ask({ type, place, qcount: 2 }, seed)) {
        // Powers ask for the power and roots ask for the root, so question and answer change
        // places. `place` counts the digits of the root in both cases.
        const [root, power] = type.startsWith('pow') ? [q, a] : [a, q];
        expect(root).toHaveLength(place);
        expect(new Exact(root).pow(by).toString()).toBe(power);
      }
    }
    const ansDecimal = number(0, 4);
    // The remainder gives 0 to 4 digits. 0 is a real case: when rounding, `readAsk` keeps it, so
    // the number has no digits before its point, except for the written 0.
    for (const { q, a } of ask({ from: 'round', type: 'up,down', op1: op1 % 5, ansDecimal, qcount: 2 }, seed)) {
      expect(digitsOf(q).digits).toBe(op1 % 5);
      expect(a, q).toBe(new Exact(q).toDecimalPlaces(ansDecimal).toString());
      expect(digitsOf(a).places).toBe(ansDecimal);
    }
  });
  for (const { q, a } of ask({ type: 'decimal_multiply,decimal_divide', op1: 1, decimal2: 1 }, 1))
    expect(a, q).toBe(two(workOut(q)));
  // The limit leaves the roots below 50, since 49 * 49 is 2401 and 50 * 50 is already 2500.
  for (const { q } of ask({ type: 'sqrt2', place: 2, limit: 'lt25', qcount: 30 }, 1))
    expect(Number(q)).toBeLessThan(2500);
});

test('tables: each three questions form a table whose rows never fall below 0', () => {
  many(400, (number, seed) => {
    const type = ['plus', 'minus', 'plus,minus'][seed % 3]!;
    const minBit = number(1, 4);
    const request = { mode: 'table', type, minBit, maxBit: number(minBit, 5), ncount: number(2, 20), qcount: 15 };
    const questions = ask({ ...request, decimal: number(0, 2) }, seed);
    // Questions i, i + 1 and i + 2 are the columns of one table, and a row takes the term at the
    // same position from each. The 15 questions make five tables.
    for (let i = 0; i < questions.length; i += 3) {
      const columns = questions.slice(i, i + 3).map(({ q }) => q.split(','));
      for (let row = 0; row < request.ncount; row++) {
        let sum = new Exact(0);
        for (const column of columns) expect((sum = sum.plus(column[row]!)).isNegative()).toBe(false);
      }
    }
    // Asks for some subtraction rather than a fixed share, because `makeTable` makes the first
    // column add whatever type was drawn for it.
    expect(questions.some(({ t }) => t === 'minus')).toBe(type !== 'plus');
  });
});

test('each question that practises a rhyme needs it in at least one step', () => {
  for (const { type } of formulaList.types) {
    for (const [minBit, maxBit, ncount] of [
      [1, 1, 3],
      [2, 2, 3],
      [1, 3, 6],
    ] as const) {
      const questions = ask({ from: 'formula_1', type, minBit, maxBit, ncount, qcount: 20 }, ncount);
      for (const { q, a } of questions) {
        expect(a).toBe(workOut(q).toString());
        let total = 0;
        const used = q.split(',').map((term, i) => {
          // Needs the total before the term is added, because whether a step practises the rhyme
          // depends on both. The first term doesn't count, as there is no earlier total.
          const hit = i > 0 && practises(type, total, Number(term));
          total += Number(term);
          expect(total).toBeGreaterThanOrEqual(0);
          return hit;
        });
        expect(used, `${type} in ${q}`).toContain(true);
      }
    }
  }
});

test('sums with direct steps need no rhyme, at any level', () => {
  for (const [from, levels] of Object.entries({ level_cnzs2020: 10, level_expert2020: 8, level_rank2020: 8 }))
    for (let levelId = 1; levelId <= levels; levelId++)
      for (const { q } of ask({ from, levelId, type: 'plus_minus_direct', qcount: 200 }, levelId)) {
        const [first = 0, ...terms] = q.split(',').map(Number);
        let total = first;
        for (const term of terms) {
          const { steps, carries } = rhymesOf(BigInt(total), BigInt(term));
          // Nothing but signs may be left in the steps and carries. Any other text means that the
          // step needed a rhyme.
          expect(steps.concat(carries).join('').replace(/[+-]/g, ''), `${from} ${levelId}: ${q}`).toBe('');
          total += term;
        }
      }
});

test('only few terms undo the previous one', () => {
  for (const [request, most] of [
    [{ from: 'level_cnzs2020', levelId: 10, type: 'plus_minus_direct' }, 0.05],
    [{ type: 'p_69', minBit: 1, maxBit: 1, ncount: 5 }, 0.05],
    [{ type: 'minus', minBit: 1, maxBit: 1, ncount: 5 }, 0.1],
  ] as const) {
    const pairs = ask({ ...request, qcount: 300 }, 1).flatMap(({ q }) => {
      const terms = q.split(',').map(Number);
      // `slice(1)` shifts the positions by one, so `terms[i]` is the term before `term`. 5,3,-3
      // gives false and then true.
      return terms.slice(1).map((term, i) => term === -terms[i]!);
    });
    expect(pairs.filter(Boolean).length / pairs.length, request.type).toBeLessThan(most);
  }
});

test('operation tables: each cell is the result of its row header and column header', () => {
  // The sign is put before the column header to form the second term. "plus,minus" needs none,
  // because a header that is subtracted has its own minus.
  const signs = { plus: '', minus: '-', 'plus,minus': '', multiply: '*', divide: '/' };
  many(300, (number, seed) => {
    const [type, sign] = Object.entries(signs)[seed % 5]!;
    const divisible = ['-3', '0', '-1'][number(0, 2)]!;
    const [row, col] = [number(1, 8), number(1, 8)];
    const bits = { op1MinBit: 3, op1MaxBit: number(3, 6), op2MinBit: 1, op2MaxBit: 2 };
    // Odd seeds send limits for the digits and even seeds rely on the defaults. There are five
    // types, so each type gets both over the runs.
    for (const table of ask({ type, row, col, divisible, ...(seed % 2 ? bits : {}), qcount: 3 }, seed)) {
      const [rows, cols, cells] = [table.row!, table.col!, table.a].map((text) => text.split(','));
      expect([rows!.length, cols!.length]).toEqual([row, col]);
      if (seed % 2) {
        // Returns the headers that break the limits instead of a yes or no, so that a failure
        // shows them.
        const outside = (headers: string[], from: number, to: number) =>
          headers.filter((one) => !new RegExp(`^-?[1-9]\\d{${from - 1},${to - 1}}$`).test(one));
        expect([...outside(rows!, bits.op1MinBit, bits.op1MaxBit), ...outside(cols!, 1, 2)], type).toEqual([]);
      }
      // Cells are listed row by row: the first `col` results belong to the first row header.
      const expected = rows!.flatMap((one) => cols!.map((two) => workOut(`${one},${sign}${two}`)));
      expect(cells).toEqual(expected.map((value) => value.toDecimalPlaces(2).toString()));
      if (type !== 'divide') expect(cells!.some((cell) => cell.startsWith('-'))).toBe(false);
      else if (divisible === '-3') expect(table.a).not.toContain('.');
    }
  });
});

test.each([
  ['-3', 1, 1],
  ['-3', 2, 1],
  ['-3', 6, 6],
  ['0', 1, 3],
  ['0', 10, 10],
  ['-1', 1, 3],
])('tables of quotients (%s) differ in rows, columns and cells: %d by %d digits', (divisible, one, two) => {
  const bits = { op1MinBit: one, op1MaxBit: one, op2MinBit: two, op2MaxBit: two };
  many(60, (number, seed) => {
    const [table] = ask({ type: 'divide', row: number(2, 8), col: number(2, 8), divisible, ...bits, qcount: 1 }, seed);
    for (const list of [table!.row!, table!.col!]) expect(new Set(list.split(',')).size, list).toBeGreaterThan(1);
    // At least one cell must not be 0. With one digit over three, that could easily happen: 1/250
    // is 0.004, which two places turn into 0.
    expect(table!.a).toMatch(/[1-9]/);
  });
});

test('tables of quotients can be made even if some of the allowed divisors are longer than all dividends', () => {
  const bits = { op1MinBit: 1, op1MaxBit: 1, op2MinBit: 1, op2MaxBit: 9 };
  many(60, (_, seed) => {
    const [table] = ask({ type: 'divide', row: 8, col: 8, divisible: '-3', ...bits, qcount: 1 }, seed);
    // The dividends have one digit and the quotients must be whole, so divisors that are longer
    // can't be used and each cell is a digit from 1 to 9.
    expect(table!.a).toMatch(/^([1-9],)+[1-9]$/);
  });
});

test.each<[Numbers, number]>([
  [{ type: '+1=+5-4', from: 'formula_1', minBit: 1, maxBit: 1, ncount: 5 }, 11],
  [{ type: '6-9:+9', from: 'formula_1', minBit: 1, maxBit: 1, ncount: 3 }, 8],
  [{ type: 'minus', minBit: 1, maxBit: 1, ncount: 2 }, 10],
  // Only 4, 6 and 8 can be halved.
  [{ type: 'a_clear_divide', nums: 2, op1: 1 }, 3],
])('requests for few digits still give different questions, and none twice in a row: %j', (request, least) => {
  // These requests have no `qcount`, so each gives 12 questions. Where fewer different ones exist,
  // as with the three that can be halved, repeats are unavoidable but must not be neighbours.
  many(30, (_, seed) => {
    const questions = ask(request, seed).map(({ q }) => q);
    expect(new Set(questions).size).toBeGreaterThanOrEqual(least);
    questions.forEach((q, i) => expect(q).not.toBe(questions[i - 1]));
  });
});

// "constructor" is a name that plain objects inherit, so looking up a type must not find it. A
// huge `qcount` gets another message than 0, because `Allowance` checks it before the range. "1e9"
// is not accepted as a whole number, although `Number` could read it.
test.each([
  [{ type: 'nonsense' }, '没有这种题型 !'],
  [{ type: 'constructor' }, '没有这种题型 !'],
  [{ type: 'plus', qcount: '0' }, '题数要在 1 到 1000 之间 !'],
  [{ type: 'plus', qcount: '1000000' }, '题目太多了，请减少题数 !'],
  [{ type: 'plus', ncount: '500', minBit: '18', maxBit: '18' }, '题目太长了，请减少笔数或位数 !'],
  [{ type: 'plus', ncount: '400', maxBit: '9', qcount: '900' }, '题目太多了，请减少题数 !'],
  [{ type: 'plus', ncount: '1e9' }, '笔数要在 0 到 500 之间 !'],
  [{ type: '+', from: 'formula_1', maxBit: '15' }, '口诀题的位数太多 !'],
  [{ type: 'a_clear_divide', op1: '3' }, '请选择一口清的数字 !'],
  [{ type: 'divide', op1: '2', op2: '3' }, '被除数的位数不能少于除数的位数 !'],
  [
    { type: 'divide', row: '5', col: '5', op1MinBit: '1', op1MaxBit: '1', op2MinBit: '9' },
    '被除数的位数太少，排不出这样的表格 !',
  ],
])('refuses %j', (request, msg) => {
  expect(() => levelQuestions(request)).toThrow(new Refusal(msg));
});

test('the longest sums that the settings offer are asked', () => {
  // 500 terms with 15 + 2 digits make 8500 digits, which must pass, while 500 terms of 18 digits
  // are refused as too long.
  const [{ q } = { q: '' }] = levelQuestions({ type: 'plus', ncount: '500', minBit: '15', maxBit: '15', decimal: '2' });
  expect(q.split(',')).toHaveLength(500);
  expect(q).toMatch(/^(\d{15}\.\d{2},?)+$/);
});

test('a request without a type gets sums', () => {
  // Empty text and a missing type must both lead to the default "plus,minus". One question has
  // just one of these kinds.
  for (const type of ['', undefined]) expect(levelQuestions({ type })[0]!.t).toMatch(/^(plus|minus)$/);
});

const size = { ncount: '500', minBit: '20', maxBit: '20' };
// The sizes come from the settings of the whole paper or from the template itself, and both ways
// must be limited. A table of 20 by 20 counts as 400 * 15 = 6000 digits in `Allowance`.
test.each([
  [{ group: 'watch' }, size],
  [{ group: 'watch', queType: 'more_multiply' }, size],
  [{ group: 'watch', place1: [100], place2: [100], place3: [100], place4: [100] }, {}],
  [{ group: 'matrix' }, { ...size, row: '20', col: '20' }],
  [{ group: 'tabulation' }, { row: '20', col: '20', type: 'divide', op1MaxBit: '10' }],
])('a paper is refused if its questions are too long or too many: %j %j', (template, qparams) => {
  // Checks the class and not the message, because a paper can fail for a question that is too long
  // or for too many digits in total.
  expect(() => paper(Array(1000).fill(template), randomFrom(1), qparams)).toThrow(Refusal);
});

test('everything that the catalogues offer can be requested and has correct answers', () => {
  for (const from of ['level_cnzs2020', 'level_expert2020', 'level_rank2020'])
    for (const { id, types } of catalogOf(from)) {
      // Cuts off the catalogue's name and the one character after it, which leaves the level
      // number.
      const levelId = id.slice(from.length + 1);
      for (const { type } of types!) {
        const kind = type.slice(id.length + 1);
        for (const { q, a } of ask({ from, levelId, type: kind, qcount: 20 }, 1))
          expect(new Exact(a).toString(), `${type}: ${q}`).toBe(workOut(q).toDecimalPlaces(2).toString());
      }
    }
  // Cuts at the first "-" alone, because a rhyme's name can contain more of them, as "+1=+5-4"
  // does.
  const formulas = catalogOf('formula_1').map(({ id }) => id.slice(id.indexOf('-') + 1));
  // The checks that matter are inside `ask`: all rhymes together must be accepted and give 100
  // questions.
  expect(ask({ from: 'formula_1', type: formulas.join(), minBit: 1, maxBit: 2, qcount: 100 }, 1)).toBeTruthy();
  for (const { type } of catalogOf('prone_1'))
    for (const { q, a } of ask({ type: type!, minBit: 1, maxBit: 3, ncount: 6, qcount: 100 }, 1)) {
      // Works out each beginning of the sum: 5,3,-2 gives 5, 8 and 6. The smallest shows whether
      // the total fell below 0, and the last is the answer.
      const totals = q.split(',').map((_, last, terms) => Number(workOut(terms.slice(0, last + 1).join())));
      expect(Math.min(...totals), q).toBeGreaterThanOrEqual(0);
      expect(a).toBe(String(totals.at(-1)));
    }
  expect(() => catalogOf('toString')).toThrow(Refusal);
});

test('the answer is among four different options that look alike', () => {
  many(1500, (number, seed) => {
    // One answer in four is between 0 and 3, where few smaller numbers are left to serve as wrong
    // options.
    const whole = number(0, 3) ? number(0, 10 ** number(0, 6)) : number(0, 3);
    const rest = number(0, 2) ? '' : `.${number(0, 9)}${number(1, 9)}`;
    // A plain 0 never gets a minus, but -0.05 is possible, since its decimals make it differ from
    // 0.
    const a = `${number(0, 3) || (!whole && !rest) ? '' : '-'}${whole}${rest}`;
    const [options] = genOptions({ list: JSON.stringify([{ a, o: 4 }]), option: '4' }, randomFrom(seed));
    const four = options!.split(',');
    expect(four).toContain(a);
    // Compares values and not texts, because two spellings of one number would give two right
    // options.
    expect(new Set(four.map((option) => new Exact(option).toString())).size, String(four)).toBe(4);
    for (const option of four) {
      // The same decimal places and the same sign, so that the answer can't be told from its
      // looks.
      expect(digitsOf(option).places, String(four)).toBe(digitsOf(a).places);
      expect(option.startsWith('-'), String(four)).toBe(a.startsWith('-'));
    }
  });
  const again = { list: '[{"a":"57"},{"a":"8"}]' };
  // Without a source of random numbers, the same list must give the same options each time.
  expect(genOptions(again)).toEqual(genOptions(again));
  const same = genOptions({ list: '[{"a":"33"},{"a":"7"}]', isSame: 'T' });
  expect(same[0]!.split(',').every((option) => /^(\d)\1$/.test(option))).toBe(true);
  // Options are joined by commas, so an answer with a comma couldn't be told from two options. The
  // second list isn't JSON.
  for (const list of ['[{"a":"1,2"}]', 'x']) expect(() => genOptions({ list })).toThrow(Refusal);
});

test('in every kind of question, several terms are a calculation whose result is the answer', () => {
  for (const group of Object.keys(questionKinds) as QuestionKind[]) {
    const questions = paper(Array(6).fill({ group, op1: [2], place1: [3] }), randomFrom(5), {});
    // Questions with a single term or an answer that isn't a number are passed over. The kind
    // stands on both sides of the comparison so that a failure names it.
    for (const { q, a } of questions)
      if (q.includes(',') && isNumber(a)) expect([group, q, workOut(q).toString()]).toEqual([group, q, a]);
  }
});
