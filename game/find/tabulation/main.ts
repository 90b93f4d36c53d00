import { mostDivisorDigits } from '../../../protocol/limits';
import type { PageProfile, QuestionRequest } from '../../play/calculation-round';
import { operations, practiceParams } from '../../play/courses';
import { GameStartView, type RoundPlan } from '../../play/calculation-settings';
import { cycle, number, type Group, type Stepper } from '../../play/settings-screen';
import { startGame } from '../../ui';
import { TabulationMode } from './mode';

/** The settings that are sent to the question service. Each operation has its own ones. */
const table = {
  row: 4,
  col: 4,
  plusMinus: 'plus' as 'plus' | 'minus' | 'plus,minus',
  multiplyZero: 'random' as 'random' | 'process' | 'result' | 'exclude',
  op1MinBit: 2,
  op1MaxBit: 3,
  op2MinBit: 1,
  op2MaxBit: 1,
  divisible: -3 as -3 | 0 | -1,
};

const MOST_BITS = 10;

/** Steppers for the fewest and the most digits of an operand. Each one moves the other if necessary. */
function digits(operand: 'op1' | 'op2', title: string): Group {
  const [least, most] = [`${operand}MinBit`, `${operand}MaxBit`] as const;
  const bounds = { min: 1, max: MOST_BITS };
  const place = operand.at(-1);
  return {
    name: `${operand}Box`,
    title,
    steppers: [
      {
        name: `minBitBox${place}`,
        tip: '最小位',
        ...number(table, least, { ...bounds, after: () => (table[most] = Math.max(table[most], table[least])) }),
      },
      {
        name: `maxBitBox${place}`,
        tip: '最大位',
        ...number(table, most, { ...bounds, after: () => (table[least] = Math.min(table[least], table[most])) }),
      },
    ],
  };
}

function plan(): RoundPlan {
  const p = practiceParams({ type: 'plusminus', mode: 'table', qcount: 5, qcount_sp: 5 });
  const of = (type: string, steppers: readonly Stepper[]) =>
    steppers.map((stepper) => ({ ...stepper, shown: () => p.type === type }));

  const request = (): QuestionRequest => {
    const { row, col, plusMinus, multiplyZero, ...division } = table;
    const count = { row, col, qcount: p.isSports ? p.qcount_sp : p.qcount };
    if (p.type === 'multiply') return { ...count, type: p.type, multiplyZero };
    if (p.type === 'divide') return { ...count, type: p.type, ...division };
    return { ...count, type: plusMinus };
  };
  const profile: PageProfile = {
    name: '表格计算',
    modes: { table: { Mode: TabulationMode, group: 1, startsAtOnce: true, hasNote: true } },
    request,
  };

  return {
    title: '表格计算',
    params: p,
    tabs: {
      name: 'operationBox',
      items: operations('plusminus'),
      isOn: (name) => p.type === name,
      press: (name) => void (p.type = name),
    },
    blocks: [
      {
        picture: () => (p.type === 'multiply' ? 'calc/table-multiply' : 'calc/table-plusminus'),
        shown: () => p.type !== 'divide',
      },
      {
        steppers: [
          { name: 'colBox', tip: '列数', ...number(table, 'col', { min: 2, max: 8 }) },
          { name: 'rowBox', tip: '行数', ...number(table, 'row', { min: 2, max: 8 }) },
          ...of('plusminus', [
            {
              name: 'typeBox',
              tip: '题型',
              ...cycle(table, 'plusMinus', [
                ['plus', '加'],
                ['minus', '减'],
                ['plus,minus', { text: '综合', short: true }],
              ]),
            },
          ]),
          ...of('multiply', [
            {
              name: 'fallibleTypeBox',
              tip: '带0的数',
              ...cycle(table, 'multiplyZero', [
                ['random', '随机'],
                ['process', '算式带0'],
                ['result', '结果带0'],
                ['exclude', '不含0'],
              ]),
            },
          ]),
          ...of('divide', [
            {
              name: 'divisibleBox',
              tip: '是否除尽',
              ...cycle(table, 'divisible', [
                [-3, '整除'],
                [0, '除尽'],
                [-1, '除不尽'],
              ]),
            },
          ]),
        ],
      },
      {
        groups: [digits('op1', '被除数'), digits('op2', '除数')].map((group) => ({
          ...group,
          shown: () => p.type === 'divide',
        })),
      },
    ],
    address: [],
    check() {
      const { op1MaxBit, op2MinBit, divisible } = table;
      if (p.type !== 'divide' || op2MinBit <= mostDivisorDigits(op1MaxBit, divisible !== -3)) return undefined;
      if (divisible === -1) return { text: '除数太大，答案都是 0 了 !', at: 'minBitBox2', isLess: true };
      return { text: '被除数的位数太少，排不出这样的表格 !', at: 'maxBitBox1' };
    },
    messageTime: 2500,
    handsOver: false,
    round: () => ({ profile }),
  };
}

void startGame({ preload: ['bg/meadow'], later: ['bg/night'], first: () => new GameStartView(plan()) });
