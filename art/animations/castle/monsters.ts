import { part } from '../../animate';
import type { Picture } from '../../addresses';
import type { Timeline, TimelineKey } from '../../types';

const size = { width: 200, height: 200 };
/** Where it stands in the animation's box, and how far its picture's middle lies above that. */
const [X, ground] = [100, 180];
const middle = 66;

/** Pressed to a share of its height, it gets wider; its foot stays where it is. */
const pressed = (at: number, high: number, up = 0, more: Partial<TimelineKey> = {}): TimelineKey => ({
  at,
  x: X,
  y: ground - middle * high - up,
  scaleY: high,
  scaleX: 1 + (1 - high) * 0.7,
  ...more,
});

const hop = (at: number): TimelineKey[] => [
  pressed(at + 120, 0.86, 0, { ease: 'quadOut' }),
  pressed(at + 300, 1.08, 16, { ease: 'cubicOut' }),
  pressed(at + 470, 1, 0, { ease: 'cubicIn' }),
  pressed(at + 560, 0.94, 0, { ease: 'quadOut' }),
  pressed(at + 700, 1, 0, { ease: 'quadOut' }),
];

const walk = (kind: 'green' | 'purple'): Timeline => ({
  ...size,
  ms: 2800,
  parts: [
    part(`castle/${kind}-happy`, [
      pressed(0, 1),
      ...[0, 700, 1400, 2100].flatMap(hop),
      { at: 820, picture: `castle/${kind}-blink` as Picture },
      { at: 960, picture: `castle/${kind}-happy` as Picture },
      { at: 1520, picture: `castle/${kind}-giggle` as Picture },
      { at: 2500, picture: `castle/${kind}-happy` as Picture },
    ]),
  ],
});

const ouch = (kind: 'green' | 'purple'): Timeline => ({
  ...size,
  ms: 420,
  parts: [
    part(`castle/${kind}-ouch`, [
      pressed(0, 0.78),
      pressed(140, 1.1, 10, { ease: 'cubicOut' }),
      pressed(300, 0.95, 0, { ease: 'cubicIn' }),
      pressed(420, 1),
    ]),
  ],
});

export default {
  'green-walk': walk('green'),
  'green-hurt': ouch('green'),
  'purple-walk': walk('purple'),
  'purple-hurt': ouch('purple'),
};
