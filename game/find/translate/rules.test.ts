import { expect, test } from 'vitest';
import { seedRandom } from '../../../engine/random';
import { beadMoves } from '../../question/bead-moves';
import { chooseMode, createNumbers, refusal, startParams, stepsOf } from './rules';

const numbers = (params: Partial<ReturnType<typeof startParams>>) =>
  createNumbers({ ...startParams(), ...params }).map(({ q }) => q);
const lengths = (list: string[]) => [...new Set(list.map(({ length }) => length))].sort((a, b) => a - b);

test('numbers get longer, never repeat immediately, and use all digits equally often', () => {
  seedRandom(5);
  for (let round = 0; round < 200; round++) {
    const short = numbers({ minBit: 1, maxBit: 1 });
    expect(short.every((q, i) => /^[1-9]$/.test(q) && q !== short[i - 1])).toBe(true);
    const long = numbers({ minBit: 4, maxBit: 15, isBalanced: round % 2 === 0 });
    expect(long.map(({ length }) => length)).toEqual([4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]);
    expect(long.some((q) => q.startsWith('0'))).toBe(false);
  }
  const many = numbers({ minBit: 10, maxBit: 10 }).join('');
  for (const digit of '0123456789') expect(many.split(digit).length - 1).toBe(12);
});

test('numbers whose digits are counted have at least three different lengths', () => {
  const cases: [number, number, number[]][] = [
    [5, 5, [4, 5, 6]],
    [10, 10, [8, 9, 10]],
    [1, 2, [1, 2, 3]],
    [2, 6, [2, 3, 4, 5, 6]],
  ];
  for (const [minBit, maxBit, wanted] of cases)
    expect(lengths(numbers({ mode: 'wsrs', minBit, maxBit }))).toEqual(wanted);
});

test('a mode with ten columns limits the digits to 10, and missing settings are refused', () => {
  const params = { ...startParams(), minBit: 12, maxBit: 15 };
  chooseMode(params, 'tzys');
  chooseMode(params, 'watch');
  expect([params.minBit, params.maxBit]).toEqual([10, 10]);
  expect(refusal({ ...params, maxBit: 0, mode: '' })?.text).toBe('请选择练习的位数!');
  expect(refusal({ ...params, speed: 0, mode: '' })?.text).toBe('请选择练习的模式!');
  expect(refusal({ ...params, speed: 0 })?.text).toBe('请选择练习的速度!');
});

test('beads are read out rod by rod, and numbers digit by digit or as a whole', () => {
  const said = (params: object) => stepsOf({ q: '307' }, { ...startParams(), ...params }, beadMoves);
  expect(said({ mode: 'tzys', order: 1 })).toEqual([
    ['column_1', 'up_5', 'down_2'],
    ['column_3', 'down_3'],
  ]);
  expect(said({ mode: 'listen', readType: 'singleRead' })).toEqual([['3'], ['0'], ['7']]);
  expect(said({ mode: 'listen' })).toEqual([['307']]);
});
