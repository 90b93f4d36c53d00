import type { SortOf } from '../../../protocol/sorts';
import { GameParams } from '../calculation-round';
import {
  cycle,
  decimals,
  digitRange,
  digitSet,
  hold,
  number,
  seconds,
  type Choices,
  type Refusal,
} from '../settings-screen';
import { exampleOf } from './example';
import { intervalTip, isScrollBox, modeBox, operand, ownType, speedBox, type RoundPlan } from './plan';

const same = [
  ['random', '随机'],
  ['multiplicand', '被乘数'],
  ['multiple', '乘数'],
  ['all', '全部'],
] as const;

const labels: Record<Exclude<SortOf<'multiply'>, 'decimal_multiply'>, string> = {
  multiply: '自助乘算',
  a_clear_multiply: '一口清',
  more_multiply: '多笔乘算',
};

/** Describes the settings for multiplication and for rounding. */
export function multiplyPlan(params: GameParams = GameParams): RoundPlan {
  const p = params;
  if (p.from !== 'round') ownType(p, Object.keys(labels));
  p.isScroll = 2;
  p.ncount = 3;
  const own: { same: (typeof same)[number][0] } = { same: 'random' };

  const chosen = () => (p.from === 'round' ? 'round' : p.type);
  const is = (...names: string[]) => names.includes(chosen());
  const isPlain = () => is('multiply', 'a_clear_multiply');
  const isSwapped = () => p.qorder === 2;
  /** Numbers to be rounded move past like sums, while products stay. */
  const moveOrStay = () => (p.mode !== 'mental' ? undefined : is('round') ? 'scroll' : 'stay');

  const initSameNumParam = () => {
    const [first, second] = isSwapped()
      ? (['multiple', 'multiplicand'] as const)
      : (['multiplicand', 'multiple'] as const);
    const flag = (name: string) => (!is('more_multiply') && [name, 'all'].includes(own.same) ? 'T' : '');
    p.op1SameNumber = flag(first);
    p.op2SameNumber = flag(second);
  };

  const typeBox: Choices = {
    name: 'typeBox',
    items: Object.entries({ ...labels, round: '四舍五入' }).map(([name, label]) => ({ name, label })),
    isOn: (name) => is(name),
    press(name) {
      p.from = name === 'round' ? 'round' : 'custom';
      p.type = name === 'round' ? 'up,down' : name;
    },
  };

  return {
    title: '乘算',
    sample: () => exampleOf(p),
    worked: () => (is('round') ? { text: '3.47 ≈ 3.5' } : undefined),
    params: p,
    tabs: modeBox(p),
    blocks: [
      { choices: typeBox },
      {
        groups: [
          operand(p, 1, { title: () => (isSwapped() ? '乘数' : '被乘数'), shown: isPlain, random: true }),
          operand(p, 2, { title: () => '乘数', shown: () => is('multiply'), random: true }),
          {
            name: 'numsBox',
            title: () => (isSwapped() ? '被乘数(数字)' : '乘数(数字)'),
            digits: digitSet(p, 'numsBox'),
            shown: () => is('a_clear_multiply'),
          },
          {
            name: 'opBox3',
            steppers: [
              ...digitRange(p, 10),
              {
                name: 'ncountBox',
                tip: '笔数',
                value: () => p.ncount,
                step: (by) => void (p.ncount = hold(p.ncount + by, 3, 10)),
                ends: () => ({ min: p.ncount <= 3, max: p.ncount >= 10 }),
              },
              { name: 'decimalBox', tip: '小数点', ...decimals(p, 'decimal', [], { random: true }) },
            ],
            shown: () => is('more_multiply'),
          },
          {
            name: 'roundBox',
            steppers: [
              { name: 'roundOp1', tip: '位数', ...number(p, 'op1', { min: 0, max: 4 }) },
              {
                name: 'roundAnsDecimal',
                tip: '保留小数位',
                ...number(p, 'ansDecimal', {
                  min: 0,
                  max: 4,
                  text: (value) => ({ text: '【-x1-】位', values: [value] }),
                }),
              },
            ],
            shown: () => is('round'),
          },
        ],
        swap: {
          name: 'qorderBtn',
          shown: () => is('a_clear_multiply'),
          press: () => void (p.qorder = isSwapped() ? 1 : 2),
        },
      },
      {
        steppers: [
          isScrollBox(p, '横式竖式', isPlain),
          { name: 'sameBox', tip: '同数', ...cycle(own, 'same', same), shown: isPlain },
          speedBox(p, moveOrStay),
          {
            name: 'intervalBox',
            tip: intervalTip(p),
            ...number(p, 'interval', { min: 0.2, by: 0.1, text: seconds }),
            shown: () => p.mode !== 'watch' && p.mode !== 'mental',
          },
        ],
      },
    ],
    address: ['op1', 'op2', 'mode'],
    check(): Refusal | undefined {
      if (is('round')) return undefined;
      if (is('more_multiply'))
        return p.maxBit || p.decimal ? undefined : { text: '整乘最大位数不能为 0 !', at: 'maxBitBox' };
      if (!p.op1 && !p.decimal1) return { text: '请选择被乘数位数 !', at: 'op1Box' };
      if (is('a_clear_multiply')) return p.nums ? undefined : { text: '请选择一口清乘数 !', at: 'numsBox' };
      return p.op2 || p.decimal2 ? undefined : { text: '请选择乘数位数 !', at: 'op2Box' };
    },
    prepare: initSameNumParam,
    messageTime: 2000,
    handsOver: true,
  };
}
