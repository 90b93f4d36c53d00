import { burst, part } from '../../draw/animate';
import type { Timeline, TimelineKey } from '../../types';

/** A jump: the mascot ducks, flies and lands softly. `ground` is the height of its middle while it stands. */
const jump = (at: number, ground: number, high: number): TimelineKey[] => [
  { at, y: ground, scaleX: 1, scaleY: 1 },
  { at: at + 110, y: ground + 12, scaleX: 1.06, scaleY: 0.92, ease: 'quadOut' },
  { at: at + 330, y: ground - high, scaleX: 0.97, scaleY: 1.04, ease: 'cubicOut' },
  { at: at + 550, y: ground + 8, scaleX: 1.05, scaleY: 0.94, ease: 'cubicIn' },
  { at: at + 700, y: ground, scaleX: 1, scaleY: 1, ease: 'backOut' },
];

const cheer: Timeline = {
  width: 400,
  height: 380,
  ms: 1500,
  parts: [part('common/mascot-cheer', [...jump(0, 225, 60), ...jump(700, 225, 36)])],
};

/** The mascot looks to both sides, then cheers up again. */
const oops: Timeline = {
  width: 400,
  height: 320,
  ms: 1800,
  parts: [
    part('common/mascot-oops', [
      { at: 0, rotation: 0 },
      { at: 250, rotation: -5, ease: 'sineOut' },
      { at: 650, rotation: 5, ease: 'sineOut' },
      { at: 950, rotation: 0, ease: 'sineOut' },
    ]),
  ],
};

/** Like `cheer`, but larger, for the end of a round. */
const feast: Timeline = {
  width: 560,
  height: 500,
  ms: 1500,
  parts: [part('common/large-mascot-cheer', [...jump(0, 290, 80), ...jump(700, 290, 48)])],
};

/** After a lost round: the mascot looks to both sides, then is happy again. */
const comfort: Timeline = {
  width: 500,
  height: 420,
  ms: 1800,
  parts: [
    part('common/large-mascot-oops', [
      { at: 0, rotation: 0 },
      { at: 300, rotation: -5, ease: 'sineOut' },
      { at: 800, rotation: 5, ease: 'sineOut' },
      { at: 1200, rotation: 0, scaleY: 1, ease: 'sineOut' },
      { at: 1300, picture: 'common/large-mascot-happy', scaleY: 0.94, ease: 'sineOut' },
      { at: 1500, scaleY: 1, ease: 'backOut' },
    ]),
  ],
};

const win: Timeline = {
  width: 800,
  height: 640,
  ms: 2400,
  parts: [
    part('common/rays', [
      { at: 0, y: 330, scale: 0.3, alpha: 0 },
      { at: 400, scale: 0.88, alpha: 1, ease: 'backOut' },
      { at: 2400, rotation: 45 },
    ]),
    ...burst(400, 300, { count: 14, reach: 300, from: 300, ms: 1500 }),
    part('common/mascot-cheer', [
      { at: 0, y: 700, alpha: 0 },
      { at: 60, alpha: 1 },
      { at: 420, y: 345, ease: 'backOut' },
      ...jump(600, 345, 70),
      ...jump(1400, 345, 50),
    ]),
    ...burst(400, 250, { count: 10, reach: 220, from: 1000, ms: 1300 }),
  ],
};

/** The mascot appears slightly late and shrugs. */
const lose: Timeline = {
  width: 800,
  height: 640,
  ms: 2000,
  parts: [
    part('common/mascot-oops', [
      { at: 0, y: 720, alpha: 0 },
      { at: 60, alpha: 1 },
      { at: 600, y: 345, rotation: 0, ease: 'cubicOut' },
      { at: 900, rotation: -5, ease: 'sineOut' },
      { at: 1250, rotation: 5, ease: 'sineOut' },
      { at: 1500, rotation: 0, ease: 'sineOut' },
      { at: 1600, picture: 'common/mascot-happy' },
    ]),
  ],
};

export default { cheer, oops, feast, comfort, win, lose };
