import { sortOf, type SortOf } from '../../../protocol/sorts';
import { raisedNames } from '../../question';
import { GameParams } from '../calculation-round';
import { hold, number, type Choices, type Worked } from '../settings-screen';
import { ownType, type RoundPlan } from './plan';

const types = Object.keys(raisedNames) as SortOf<'sqrt'>[];

/** Describes the settings for powers and roots, which are always shown as a whole. */
export function sqrtPlan(params: GameParams = GameParams): RoundPlan {
  const p = params;
  ownType(p, types);
  p.place ??= 2;
  const chosen = () => types.find((type) => type === p.type) ?? 'pow2';
  const examples: Record<SortOf<'sqrt'>, Worked> = {
    pow2: { text: '7² = 7 × 7 = 49' },
    pow3: { text: '2³ = 2 × 2 × 2 = 8' },
    sqrt2: { root: { number: '49', index: 2 }, text: '7' },
    sqrt3: { root: { number: '8', index: 3 }, text: '2' },
  };
  const isRoot = () => sortOf(p.type)?.root !== undefined;
  const place = number(p, 'place', { min: 1, max: 5 });

  /** Chosen ranges for the first group of digits below a square root: from 25 on, or less than 25. */
  const limits = new Set<string>();
  const checkBox: Choices = {
    name: 'checkBox',
    ticks: true,
    items: [
      { name: 'ge25', label: '首节≥25' },
      { name: 'lt25', label: '首节＜25' },
    ],
    isOn: (name) => limits.has(name),
    press: (name) => void (limits.delete(name) || limits.add(name)),
  };

  return {
    title: '平方立方',
    worked: () => examples[chosen()],
    params: p,
    tabs: {
      name: 'typeBox',
      items: types.map((name) => ({ name, label: raisedNames[name], icon: `calc/icon-${name}` as const })),
      isOn: (name) => p.type === name,
      press: (name) => void (p.type = name),
    },
    blocks: [
      {
        steppers: [
          { name: 'bitBox', tip: '位数', ...place, shown: () => !isRoot() },
          { name: 'answerBitBox', tip: '答案位数', ...place, shown: isRoot },
        ],
      },
      { choices: checkBox, shown: () => p.type === 'sqrt2' },
      {
        long: {
          name: 'qcountBox',
          tip: '题数',
          jumps: [10],
          value: () => p.qcount,
          step: (by) => void (p.qcount = hold(p.qcount + by, 1, 200)),
        },
      },
    ],
    address: [],
    check: () => undefined,
    prepare() {
      const names = checkBox.items.map(({ name }) => name);
      p.limit = p.type === 'sqrt2' ? names.filter((name) => limits.has(name)).join(',') : '';
      p.mode = 'watch';
    },
    messageTime: 2000,
    handsOver: false,
  };
}
