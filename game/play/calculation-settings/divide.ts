/*
 * Builds the plan of the division settings around one mutable `p`. Presses change `p`, while
 * titles, visibility, the example and `check` are functions that read it again at each call, so
 * they follow the latest state. The operands and the kind of result also run `after`, which first
 * settles `p.divisible` and then derives the hint from it.
 */
import type { SortOf } from '../../../protocol/sorts';
import { GameParams } from '../calculation-round';
import { cycle, digitSet, hold, seconds, type Choices } from '../settings-screen';
import { exampleOf } from './example';
import { intervalTip, isScrollBox, modeBox, operand, ownType, speedBox, type RoundPlan } from './plan';

/**
 * `exampleOf` picks its remainder by these strings: half the divisor for '0', 1 for '-1', and 0
 * for '-3'.
 */
const kinds = [
  ['-3', '整除'],
  ['0', '除尽'],
  ['-1', '除不尽'],
] as const;

const labels: Record<Exclude<SortOf<'divide'>, 'decimal_divide'>, string> = {
  divide: '自助除算1',
  divide2: '自助除算2',
  a_clear_divide: '一口清',
  divide3: '估首商',
};

/** Describes the settings for division. */
export function dividePlan(params: GameParams = GameParams): RoundPlan {
  const p = params;
  ownType(p, Object.keys(labels));
  p.isScroll = 2;
  // The stepper changes this copy, and `judgeDivisibleBox` carries it into `p`. So the choice
  // survives while `p.divisible` is deleted, and returns with whole numbers.
  const own: { divisible: (typeof kinds)[number][0] } = { divisible: '-3' };

  // For `divide2`, `op1` and `op2` size the divisor and the quotient, and the dividend is their
  // product.
  const first = () => (p.type === 'divide2' ? '除数' : '被除数');
  const second = () => (p.type === 'divide2' ? '商' : '除数');
  const isWhole = () => !p.decimal1 && !p.decimal2;
  const hasKind = () => p.type === 'divide' && isWhole();
  /** Only divisions of whole numbers let the pupil choose whether the result is whole, terminating or rounded. */
  const judgeDivisibleBox = () => {
    if (hasKind()) p.divisible = own.divisible;
    else delete p.divisible;
  };
  const tipDecimal = () => {
    const rounded =
      p.divisible === '-1' ||
      (p.type === 'divide' && !isWhole()) ||
      (p.type === 'divide2' && p.decimal2 !== 0 && p.decimal2 !== 1);
    plan.hint = rounded ? '答案要求保留两位小数，以下四舍五入' : undefined;
  };
  const after = () => {
    judgeDivisibleBox();
    tipDecimal();
  };

  const typeBox: Choices = {
    name: 'typeBox',
    items: Object.entries(labels).map(([name, label]) => ({ name, label })),
    isOn: (name) => p.type === name,
    press(name) {
      p.type = name;
      judgeDivisibleBox();
    },
  };
  /** Whether the divisor is so much longer that all answers, which have two decimals, would be 0. */
  const isNothing = () => p.type === 'divide' && p.op2 > (p.decimal1 < 0 ? 0 : p.op1) + 2;
  const missing = (operand: string) => ({ text: '请选择 【-x1-】 位数 !', values: [operand] });

  const plan: RoundPlan = {
    title: '除算',
    sample: () => exampleOf(p),
    params: p,
    tabs: modeBox(p),
    blocks: [
      { choices: typeBox },
      {
        groups: [
          operand(p, 1, { title: first, after }),
          operand(p, 2, { title: second, shown: () => p.type !== 'a_clear_divide', after }),
          {
            name: 'numsBox',
            title: '除数(数字)',
            digits: digitSet(p, 'numsBox'),
            shown: () => p.type === 'a_clear_divide',
          },
        ],
      },
      {
        steppers: [
          isScrollBox(p, '横式竖式'),
          { name: 'divisibleBox', tip: '是否除尽', ...cycle(own, 'divisible', kinds, { after }), shown: hasKind },
          speedBox(p, () => (p.mode === 'mental' ? 'stay' : undefined)),
          {
            name: 'intervalBox',
            tip: intervalTip(p),
            value: () => seconds(p.interval),
            // Rounding to hundredths keeps floating-point residue out: 0.7 becomes 80 / 100 = 0.8,
            // where 0.7 + 0.1 would give 0.7999999999999999.
            step: (by) => void (p.interval = hold(Math.round(p.interval * 100 + by * 10) / 100, 0.01, 15)),
            ends: () => ({ min: p.interval <= 0.01, max: p.interval >= 15 }),
            shown: () => p.mode !== 'watch' && p.mode !== 'mental',
          },
        ],
      },
    ],
    address: ['op1', 'op2', 'mode'],
    check() {
      if (!p.op1 && !p.decimal1) return { text: missing(first()), at: 'op1Box' };
      // Returns before the checks of `op2`, whose box is hidden for this type.
      if (p.type === 'a_clear_divide') return p.nums ? undefined : { text: '请选择一口清除数 !', at: 'numsBox' };
      if (!p.op2 && !p.decimal2) return { text: missing(second()), at: 'op2Box' };
      // A shorter dividend makes the quotient less than 1, which is accepted only for '-1'.
      const tooShort = hasKind() && p.divisible !== '-1' && p.op1 < p.op2;
      if (tooShort) return { text: '被除数位数不能小于除数位数 !', at: 'op1Box' };
      // With `op1` = 2 and no decimals, 5 divisor digits are refused because 5 > 4, but 4 pass.
      return isNothing() ? { text: '除数太大，答案都是 0 了 !', at: 'op2Box', isLess: true } : undefined;
    },
    messageTime: 2000,
    handsOver: true,
  };
  // Makes `p.divisible` fit the given type and decimals before the first press. For whole numbers
  // it starts as '-3', whatever `params` held.
  judgeDivisibleBox();
  return plan;
}
