import type { PageProfile } from '../../play/calculation-round';
import { operations, practiceParams } from '../../play/courses';
import { GameStartView, type RoundPlan } from '../../play/calculation-settings';
import { digitRange, number, seconds } from '../../play/settings-screen';
import { startGame } from '../../ui';
import { DoubleMode } from './mode';

const MOST_BITS = 15;
/** Largest number of digits in factors and divisors. */
const MOST_FACTOR = 10;

const profile: PageProfile = { name: '双题闪算', modes: { light: { Mode: DoubleMode, group: 2, showsNumber: true } } };

function plan(): RoundPlan {
  const p = practiceParams({ type: 'plus,minus', mode: 'light', ncount: 3, interval: 1, qcount: 20 });
  const isSum = () => p.type === 'plus,minus';
  const { minBit, maxBit } = p;
  // There are only six divisions of one digit, too few for a round.
  const digits: Record<string, Pick<typeof p, 'minBit' | 'maxBit'>> = { divide: { minBit, maxBit: 2 } };
  return {
    title: '双题闪算',
    params: p,
    tabs: {
      name: 'typeBox',
      items: operations('plus,minus'),
      isOn: (name) => p.type === name,
      press(name) {
        digits[p.type] = { minBit: p.minBit, maxBit: p.maxBit };
        p.type = name;
        Object.assign(p, digits[name] ?? { minBit, maxBit });
      },
    },
    blocks: [
      { picture: () => 'obdc/sample' },
      {
        steppers: [
          ...digitRange(p, MOST_BITS),
          { name: 'ncountBox', tip: '笔数', ...number(p, 'ncount', { min: 2, max: 20 }), shown: isSum },
          { name: 'intervalBox', tip: '停留时间', ...number(p, 'interval', { min: 0.1, by: 0.1, text: seconds }) },
        ],
      },
    ],
    address: [],
    check: () => (p.maxBit ? undefined : { text: '请选择最小、最大位数、小数位 !', at: 'maxBitBox' }),
    prepare() {
      const factor = (bits: number) => Math.min(MOST_FACTOR, Math.max(1, bits));
      p.op1 = isSum() ? 0 : factor(p.maxBit);
      p.op2 = isSum() ? 0 : factor(p.minBit);
    },
    messageTime: 2500,
    handsOver: false,
    round: () => ({ profile }),
  };
}

void startGame({ preload: ['bg/meadow'], later: ['bg/night'], first: () => new GameStartView(plan()) });
