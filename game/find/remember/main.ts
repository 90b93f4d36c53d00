import { thousandSeparator } from '../../kit/format';
import type { PageProfile } from '../../play/calculation-round';
import { practiceParams } from '../../play/courses';
import { GameStartView, type RoundPlan } from '../../play/calculation-settings';
import { cycle, hold, number, seconds } from '../../play/settings-screen';
import { startGame } from '../../ui';
import { RememberMode } from './mode';

const MOST = 20;
const DIGITS = '73915826401957283640';

const profile: PageProfile = {
  name: '数字记忆',
  modes: { memory: { Mode: RememberMode, showsNumber: true } },
};

function plan(): RoundPlan {
  const p = practiceParams({ type: 'number', mode: 'memory', ncount: 1, qcount: 10, minBit: 4, maxBit: 4 });
  return {
    title: '数字记忆',
    params: p,
    blocks: [
      { sample: () => thousandSeparator(DIGITS.slice(0, p.maxBit)) },
      {
        long: {
          name: 'bitBox',
          tip: '位数:',
          jumps: [10],
          value: () => p.maxBit,
          step(by) {
            const wanted = p.maxBit + by;
            p.minBit = p.maxBit = hold(wanted, 1, MOST);
            return wanted > MOST ? { text: '最多【-x1-】位', values: [MOST] } : undefined;
          },
        },
      },
      {
        steppers: [
          { name: 'speedBox', tip: '速度', ...number(p, 'interval', { min: 0.1, max: 30, by: 0.1, text: seconds }) },
          {
            name: 'disturbBox',
            tip: '是否干扰',
            ...cycle(p, 'disturb', [
              [0, '否'],
              [1, '是'],
            ]),
          },
        ],
      },
    ],
    address: [],
    check: () => undefined,
    messageTime: 2500,
    handsOver: false,
    round: () => ({ profile }),
  };
}

void startGame({ preload: ['bg/meadow'], later: ['bg/night'], first: () => new GameStartView(plan()) });
