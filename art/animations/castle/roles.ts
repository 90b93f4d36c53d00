import { dresses, figureFoot, figureSize, type DefenderName } from '../../castle';
import { part } from '../../animate';
import type { Picture } from '../../addresses';
import type { Timeline, TimelineKey } from '../../types';

const size = { width: 320, height: 280 };
/** Where the figure stands in the animation's box. */
const [X, ground] = [160, 250];
const [right, down] = [figureSize[0] / 2 - figureFoot[0], figureFoot[1] - figureSize[1] / 2];

/** Stretched from the foot up; `up` is how far it jumps. */
const stand = (at: number, high = 1, up = 0, more: Partial<TimelineKey> = {}): TimelineKey => ({
  at,
  x: X + right,
  y: ground - down * high - up,
  scaleY: high,
  scaleX: 1 + (1 - high) * 0.6,
  ...more,
});

const face = (who: DefenderName, look: string) => `castle/${who}-${look}` as Picture;

const idle = (who: DefenderName): Timeline => ({
  ...size,
  ms: 3000,
  parts: [
    part(face(who, 'idle'), [
      stand(0),
      stand(750, 1.025, 0, { ease: 'sineOut' }),
      stand(1500, 1, 0, { ease: 'sineOut' }),
      { at: 1700, picture: face(who, 'blink') },
      { at: 1840, picture: face(who, 'idle') },
      stand(2250, 1.025, 0, { ease: 'sineOut' }),
      stand(3000, 1, 0, { ease: 'sineOut' }),
    ]),
  ],
});

const jump = (at: number, high: number): TimelineKey[] => [
  stand(at + 90, 0.9, 0, { ease: 'quadOut' }),
  stand(at + 270, 1.05, high, { ease: 'cubicOut' }),
  stand(at + 450, 1, 0, { ease: 'cubicIn' }),
  stand(at + 520, 0.94, 0, { ease: 'quadOut' }),
  stand(at + 600, 1, 0, { ease: 'quadOut' }),
];

const success = (who: DefenderName): Timeline => ({
  ...size,
  ms: 1200,
  parts: [part(face(who, 'joy'), [stand(0), ...jump(0, 34), ...jump(600, 22)])],
});

const error = (who: DefenderName): Timeline => ({
  ...size,
  ms: 1100,
  parts: [
    part(face(who, 'oops'), [
      stand(0, 0.9, 0, { rotation: 0 }),
      stand(160, 1, 0, { rotation: -7, ease: 'sineOut' }),
      stand(420, 1, 0, { rotation: 7, ease: 'sineOut' }),
      stand(680, 1, 0, { rotation: -5, ease: 'sineOut' }),
      stand(900, 1, 0, { rotation: 0, ease: 'sineOut' }),
      stand(1100),
    ]),
  ],
});

const strike = (who: DefenderName, ms: number): Timeline => ({
  ...size,
  ms,
  parts: [
    part(face(who, 'idle'), [
      stand(0),
      stand(200, 0.88, 0, { ease: 'quadOut' }),
      { at: 220, picture: face(who, 'strike') },
      stand(320, 1.06, 0, { ease: 'cubicOut' }),
      stand(ms - 200, 1),
      stand(ms),
    ]),
  ],
});

export default Object.fromEntries(
  (Object.keys(dresses) as DefenderName[]).flatMap((who) => [
    [`${who}-normal`, idle(who)],
    [`${who}-success`, success(who)],
    [`${who}-error`, error(who)],
    [`${who}-hit-1`, strike(who, who === 'elf' ? 700 : 1000)],
  ]),
);
