import { t } from '../../kit/fit';
import { cycle, number, seconds, type SettingsPlan, type Stepper } from '../../play/settings-screen';
import { ensureGameParamsReady, isTimeEnd, mostMissing, stepRange, stepTime, type LeakParams } from './params';
import { itemsOf } from './rules';

const yesNo = [
  [true, '是'],
  [false, '否'],
] as const;

/** Returns a sample row for the current settings, with a question mark for each missing item. */
function sampleOf({ range, quantity, missingCount, isConsecutive, order }: LeakParams): string {
  const start = Math.floor((quantity - missingCount) / 2);
  const isMissing = (i: number) =>
    isConsecutive || missingCount === 1 ? i >= start && i < start + missingCount : i % 2 === 1 && i < 2 * missingCount;
  const row = itemsOf(range, quantity).map((item, i) => (isMissing(i) ? '?' : item));
  if (order === 'sequential') return row.join('');
  // Shuffles the sample in a fixed way: every third item first, and then the others.
  return [2, 0, 1].flatMap((rest) => row.filter((_, i) => i % 3 === rest)).join('');
}

export function leakPlan(params: LeakParams): SettingsPlan {
  const after = () => ensureGameParamsReady(params);
  const steppers: Stepper[] = [
    {
      name: 'modeBox',
      tip: '模式',
      ...cycle(
        params,
        'mode',
        [
          ['number', '数字'],
          ['letter', '字母'],
        ],
        { after },
      ),
    },
    { name: 'rangeBox', tip: '范围', value: () => params.range, step: (by) => stepRange(params, Math.sign(by)) },
    {
      name: 'timeBox',
      tip: '展示时间',
      value: () => seconds(params.displayTime),
      // If the button is held down, `by` is 10, which means ten steps.
      step(by) {
        for (let i = 0; i < Math.abs(by); i++) stepTime(params, Math.sign(by));
      },
      ends: () => isTimeEnd(params),
    },
    {
      name: 'orderBox',
      tip: '顺序',
      ...cycle(params, 'order', [
        ['sequential', '是'],
        ['random', '否'],
      ]),
    },
    {
      name: 'missingCountBox',
      tip: '缺少个数',
      ...number(params, 'missingCount', { min: 1, max: () => mostMissing(params) }),
    },
    { name: 'consecutiveBox', tip: '连续', ...cycle(params, 'isConsecutive', yesNo) },
    {
      name: 'caseBox',
      tip: '字母',
      shown: () => params.mode === 'letter',
      ...cycle(
        params,
        'letterCase',
        [
          ['upper', '大写'],
          ['lower', '小写'],
        ],
        { after },
      ),
    },
  ];
  return {
    title: '找漏数',
    hint: '根据删减后的内容找出缺少的数字或字母，从四个答案中选择正确组合。',
    blocks: [
      { sample: () => sampleOf(params) },
      { steppers: steppers.map((one) => ({ ...one, tip: () => `${t(String(one.tip))}:` })) },
    ],
  };
}
