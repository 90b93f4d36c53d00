/*
 * Checks the figures and texts behind a question: the size and place of its layout, the sign at
 * its end, and how a typed answer is marked and stored. The layout tests pass a question in its
 * stored form, with commas between the terms, and an area to fit. Some compare exact numbers,
 * others only the limits that must hold for many lengths.
 */
import { expect, test } from 'vitest';
import { exactSum, judge } from './exact';
import { columnLayout, columnsLayout, divisionLayout, productLayout } from './layout';
import type { Rounding } from '../../protocol/writing';
import { formateQues, getQWitdh, replaceEqualSign } from './text';

const screen = { width: 1920, height: 1080 };
/**
 * As high as the full screen, but 783 pixels narrower, so here the width limits the scale more
 * often.
 */
const besideKeypad = { width: 1137, height: 1080 };

test('questions are laid out with the expected lengths and scales', () => {
  const row = getQWitdh('12,345+678-9 =', 200);
  const column = columnLayout('1,2,3,4,5', screen, false);
  const figures = {
    'a row': Math.round(row * 10) / 10,
    'a column': column.height,
    'ten terms fit': columnLayout('1,2,3,4,5,6,7,8,9,10', screen, true).scale,
    'ten terms that move keep their size': columnLayout('1,2,3,4,5,6,7,8,9,10', screen, false).scale,
    '12,345 x 67': productLayout('12345,*67', screen, false).width,
    brackets: ['1234.5,/2', '12345,/2', '1234567,/2'].map((q) => divisionLayout(q, screen, false).bracket),
  };
  expect(figures).toEqual({
    'a row': 1712.7,
    'a column': 630,
    'ten terms fit': 0.83,
    'ten terms that move keep their size': 1,
    '12,345 x 67': 840,
    brackets: [810, 750, 1060],
  });
});

test('a question is written as on paper, with ≈ where the answer is rounded', () => {
  const plain: Rounding = { from: 'custom', type: 'plus,minus', ncount: 2, decimal: 0, decimal1: 0, decimal2: 0 };
  const write = (q: string, settings: Partial<Rounding> = {}) =>
    replaceEqualSign(formateQues(q), { ...plain, ...settings });
  // A row names only what differs from `plain`. The same digits can end differently: 10 ÷ 3 has ≈
  // as `divide` but = as `divide3`, and 1.5 ÷ 3 has ≈ from `custom` but = from `level_3`.
  const cases: [string, Partial<Rounding>, string][] = [
    ['12345,*67', { type: 'multiply' }, '12,345×67='],
    ['12,*3,*4', { type: 'more_multiply', ncount: 3 }, '12×3×4='],
    ['1234,/56', { type: 'divide' }, '1,234÷56='],
    ['1234.5', {}, '1,234.5'],
    ['12,-5,7', {}, '12,-5,7'],
    ['1.25,*2.5', { type: 'multiply', decimal1: 2, decimal2: 1 }, '1.25×2.5≈'],
    ['1.5,*2.5', { type: 'multiply', decimal1: 1, decimal2: 1 }, '1.5×2.5='],
    ['1.25,*3', { type: 'a_clear_multiply', decimal1: 2, decimal2: 2 }, '1.25×3='],
    ['1.5,/3', { type: 'divide', decimal1: 1 }, '1.5÷3≈'],
    ['10,/3', { type: 'divide', divisible: '-1' }, '10÷3≈'],
    ['10,/4', { type: 'divide', divisible: '0' }, '10÷4='],
    ['10,/3', { type: 'divide3', decimal1: 1 }, '10÷3='],
    ['1.5,*2.5,*3.5', { type: 'more_multiply', ncount: 3, decimal: 1 }, '1.5×2.5×3.5≈'],
    ['3.14159', { from: 'round', type: 'up,down' }, '3.14159≈'],
    ['1.5,/3', { from: 'level_3', type: 'divide', decimal1: 1 }, '1.5÷3='],
  ];
  expect(cases.map(([q, settings]) => write(q, settings))).toEqual(cases.map(([, , text]) => text));
});

// The first two answers are above 2^53, where a JavaScript number can't tell them apart. They
// would count as equal if the comparison converted them.
test('long answers are compared without rounding, and stored as plain numbers', () => {
  const marks = (
    [
      ['12345678901234567', '12345678901234568'],
      ['12345678901234567', '12345678901234567'],
      ['7', '007'],
      ['12.5', '12.50'],
      ['0.5', '.5'],
      ['0', '-0'],
      ['0', '-'],
    ] as const
  ).map(([a, typed]) => judge(a, typed));
  // A lone minus isn't a number, so it is stored as typed and marked wrong.
  expect(marks.map(({ u, right }) => `${u} ${right}`)).toEqual([
    '12345678901234568 false',
    '12345678901234567 true',
    '7 true',
    '12.5 true',
    '0.5 true',
    '0 true',
    '- false',
  ]);
  // Floating-point addition would give 0.6000000000000001 for the first sum.
  expect([exactSum(['0.1', '0.2', '0.3']), exactSum(['1.25', '2.75']), exactSum(['0.5', '-1', '-.25'])]).toEqual([
    '0.6',
    '4',
    '-0.75',
  ]);
});

test('no question layout overlaps the keypad', () => {
  const digits = (n: number) => '1234567890'.slice(0, n);
  for (let n = 1; n <= 10; n++) {
    for (let m = 1; m <= 10; m++) {
      // The sums have 2 × m terms, from 2 to 20, and a first term of up to 15 digits, so both
      // height and width are put under pressure.
      for (const { x, y, width, height, scale } of [
        columnLayout(`-${digits(n)}12345,${digits(m)}${',1'.repeat(2 * m - 2)}`, besideKeypad, true),
        columnsLayout(`-${digits(n)}12345,${digits(m)}${',1'.repeat(2 * m - 2)}`, besideKeypad, true),
        productLayout(`${digits(n)},*${digits(m)}`, besideKeypad, true),
        divisionLayout(`${digits(n)},/${digits(m)}`, besideKeypad, true),
      ]) {
        expect(x).toBeGreaterThanOrEqual(10);
        // Layouts give their width and height before scaling, so the edge on the screen is only
        // known after multiplying.
        expect(x + width * scale).toBeLessThanOrEqual(besideKeypad.width);
        expect(y).toBeGreaterThan(100);
        expect(y + height * scale).toBeLessThan(1080);
      }
    }
  }
});

test('a long sum that stays visible is split into columns, but a short or moving one isn’t', () => {
  const rows = (count: number, stays: boolean) => {
    const q = Array<string>(count).fill('-123456789').join();
    return columnsLayout(q, besideKeypad, stays).rows;
  };
  // Twenty terms are 2230 high and would shrink to 0.42, below the limit of 0.5, so they become
  // two columns of ten. Ten terms still reach 0.83. A moving sum keeps scale 1 and is never split.
  expect([rows(20, true), rows(10, true), rows(20, false)]).toEqual([10, 10, 20]);
  // This area is as small as the board beside the keys of a map.
  const { rows: small } = columnsLayout('56,-6,2,9', { width: 510, height: 460 }, true);
  // Four terms are 510 high and 320 pixels are free, which gives 0.62: still enough for one
  // column.
  expect(small).toBe(4);
});
