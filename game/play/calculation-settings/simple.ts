import type { SortOf } from '../../../protocol/sorts';
import { GameParams } from '../calculation-round';
import {
  cycle,
  decimals,
  digitRange,
  distanceBox,
  disturbances,
  hold,
  number,
  seconds,
  type Stepper,
} from '../settings-screen';
import { exampleOf } from './example';
import { intervalTip, isScrollBox, modeBox, modes, ownType, speedBox, type RoundPlan } from './plan';

const labels: Record<'plus,minus' | SortOf<'plus'>, string> = {
  'plus,minus': '综合',
  plus: '连加',
  minus: '加减',
  continue_minus: '连减',
};
const types = Object.entries(labels).map(([type, text]) => [type, { text, short: true }] as const);

const directions = [
  ['noScroll', '不滚动'],
  ['leftToRight', '左到右'],
  ['rightToLeft', '右到左'],
  ['bottomToTop', '下到上'],
  ['topToBottom', '上到下'],
] as const;

const looks = {
  ...modes,
  mental: { label: '滚动', icon: 'common/icon-scroll' },
  table: { label: '表格', icon: 'common/icon-table' },
  matrix: { label: '矩阵', icon: 'calc/icon-matrix' },
} as const;

/** Describes the settings for addition and subtraction. */
export function simplePlan(params: GameParams = GameParams): RoundPlan {
  const p = params;
  ownType(
    p,
    types.map(([type]) => type),
  );
  let mayBeNegative = false;
  const isMoving = () =>
    p.mode === 'mental' || (p.mode === 'matrix' && p.display !== undefined && p.display !== 'noScroll');
  const longest = { min: 0, max: 60, text: (value: number) => (value ? seconds(value) : '立马答题') };

  /** Most terms of a question. Longer ones are possible if they flash, scroll, or are read aloud with short numbers. */
  const mostTerms = () =>
    p.mode === 'light' || p.mode === 'mental' || (p.mode === 'listen' && p.maxBit <= 5) ? 500 : 20;
  /** Fewest digits of the first term. Continuous subtraction has to begin with a large number. */
  const fewestFirst = () => (p.type === 'continue_minus' ? p.maxBit : 0);
  const setPlaceStart = () => void (p.placeFirst = Math.max(p.placeFirst, fewestFirst()));
  /** Long numbers and decimals don't fit between the obstacles. */
  const setDisturb = () => {
    if (p.mode === 'light' && p.disturb === 2 && (p.maxBit > 12 || p.decimal > 0)) p.disturb = 1;
  };

  const range = digitRange(p, 15, () => {
    if (p.mode === 'listen' && p.maxBit >= 6) p.ncount = Math.min(p.ncount, 20);
    setPlaceStart();
  });
  const disturb = cycle(p, 'disturb', disturbances, { wraps: false });

  const steppers: Stepper[] = [
    ...range.map((box) => ({ ...box, off: () => p.decimal < 0 })),
    {
      name: 'typeBox',
      tip: '题型',
      ...cycle(p, 'type', types, {
        wraps: false,
        after() {
          mayBeNegative = p.type === 'continue_minus';
          setPlaceStart();
        },
      }),
      note: () => (mayBeNegative ? '（答案可能会有负数哦）' : undefined),
    },
    {
      name: 'decimalBox',
      tip: { text: '小数', short: true },
      ...decimals(p, 'decimal', ['minBit', 'maxBit'], {
        after() {
          setDisturb();
          setPlaceStart();
        },
      }),
    },
    { name: 'bitStartBox', tip: '首笔位数', ...number(p, 'placeFirst', { min: fewestFirst, max: 10 }) },
    {
      name: 'intervalBox',
      tip: intervalTip(p),
      ...number(p, 'interval', { min: 0, by: 0.1, text: seconds }),
      shown: () => p.mode === 'light' || p.mode === 'listen',
    },
    {
      name: 'displayBox',
      tip: '题目滚动',
      ...cycle(p, 'display', directions, { wraps: false }),
      shown: () => p.mode === 'matrix',
    },
    {
      name: 'displayTimeBox',
      tip: '显示时长',
      ...number(p, 'displayTime', longest),
      shown: () => p.mode === 'matrix' && !isMoving(),
    },
    speedBox(p, () => (isMoving() ? 'scroll' : undefined)),
    {
      name: 'disturbBox',
      tip: '干扰模式',
      ...disturb,
      step(by) {
        disturb.step(by);
        const wanted = p.disturb;
        setDisturb();
        return p.disturb === wanted ? undefined : '障碍只能用12位以内的整数';
      },
      shown: () => p.mode === 'light',
    },
    distanceBox(p),
    isScrollBox(p, '滚动模式', () => p.mode === 'mental'),
  ];

  return {
    title: '加减算',
    sample: () => exampleOf(p),
    params: p,
    tabs: modeBox(p, looks, (mode) => {
      if (mode !== 'light' && mode !== 'mental' && p.ncount > 20) p.ncount = 2;
      mayBeNegative = mode === 'table' && p.type === 'continue_minus';
    }),
    blocks: [
      { steppers },
      {
        long: {
          name: 'ncountBox',
          tip: '笔数:',
          jumps: [10, 100],
          value: () => p.ncount,
          step(by) {
            const most = mostTerms();
            const wanted = p.ncount + by;
            p.ncount = hold(wanted, 2, most);
            return wanted > most ? { text: '最大笔数 【-x1-】', values: [most] } : undefined;
          },
        },
      },
    ],
    address: ['minBit', 'maxBit', 'ncount', 'mode'],
    settle() {
      p.maxBit = Math.max(p.minBit, p.maxBit);
      p.ncount = Math.min(p.ncount, mostTerms());
      setPlaceStart();
    },
    check() {
      const { minBit, maxBit, decimal, ncount, type } = p;
      if (!minBit && !maxBit && !decimal) return { text: '请选择最小、最大位数、小数位 !', at: 'maxBitBox' };
      if (ncount < 2) return { text: '请选择口数, 口数不能小于2 !', at: 'ncountBox' };
      const isFlat = !decimal && (maxBit === 1 || maxBit === minBit);
      if (type === 'continue_minus' && ncount > 3 && isFlat)
        return { text: '连减题型, 最大位需大于最小位 !', at: 'maxBitBox' };
      return undefined;
    },
    checkMode: () =>
      p.mode === 'matrix' && p.type === 'continue_minus'
        ? { text: '连减题型, 暂不支持矩阵!', at: 'typeBox' }
        : undefined,
    messageTime: 2500,
    handsOver: true,
  };
}
