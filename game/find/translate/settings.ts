import { cycle, digitRange, type SettingsPlan } from '../../play/settings-screen';
import { chooseMode, modeNames, mostDigits, refusal, type Mode, type TranslateParams } from './rules';

const speeds = [
  [1, '很慢'],
  [2, '慢'],
  [3, '中'],
  [4, '快'],
  [5, '很快'],
] as const;

const orders = [
  [0, '顺序'],
  [1, '倒序'],
  [2, '随机'],
] as const;

export function translatePlan(params: TranslateParams): SettingsPlan {
  return {
    title: '数珠互译',
    tabs: {
      name: 'modeBox',
      items: Object.entries(modeNames).map(([name, text]) => ({ name, label: { text, short: true } })),
      isOn: (name) => params.mode === name,
      press: (name) => chooseMode(params, name as Mode),
    },
    blocks: [
      { picture: () => `translate/how-${params.mode || 'watch'}` as const },
      {
        steppers: [
          ...digitRange(params, () => mostDigits(params)),
          { name: 'speedBox', tip: '速度:', ...cycle(params, 'speed', speeds, { wraps: false }) },
          {
            name: 'balancedNumbersBox',
            tip: '字码均衡:',
            shown: () => params.mode !== 'wsrs',
            ...cycle(params, 'isBalanced', [
              [true, '是'],
              [false, '否'],
            ]),
          },
          {
            name: 'readOrderBox',
            tip: '读题顺序:',
            shown: () => params.mode === 'tzys',
            ...cycle(params, 'order', orders),
          },
        ],
      },
      {
        choices: {
          name: 'readTypeBox',
          items: [
            { name: 'continueRead', label: '连读' },
            { name: 'singleRead', label: '单读' },
          ],
          isOn: (name) => params.readType === name,
          press: (name) => void (params.readType = name as TranslateParams['readType']),
        },
        shown: () => params.mode === 'listen',
      },
    ],
    check: () => refusal(params),
  };
}
