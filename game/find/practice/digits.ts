import type { GameParams } from '../../play/calculation-round';
import { hold, type Stepper } from '../../play/settings-screen';

const MOST = 8;

/** Steppers for the fewest and the most digits of a number. Each one moves the other if necessary. */
export const digitSteppers = (p: GameParams): Stepper[] => [
  {
    name: 'minBitBox',
    tip: '最小位',
    value: () => p.minBit,
    step(by) {
      const wanted = p.minBit + by;
      p.minBit = hold(wanted, 1, MOST);
      p.maxBit = Math.max(p.maxBit, p.minBit);
      return tooMany(wanted);
    },
  },
  {
    name: 'maxBitBox',
    tip: '最大位',
    value: () => p.maxBit,
    step(by) {
      const wanted = p.maxBit + by;
      p.maxBit = hold(wanted, 1, MOST);
      p.minBit = Math.min(p.minBit, p.maxBit);
      return tooMany(wanted);
    },
  },
];

const tooMany = (wanted: number) => (wanted > MOST ? { text: '暂时最大支持【-x1-】位', values: [MOST] } : undefined);
