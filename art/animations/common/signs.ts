import { burst, part } from '../../draw/animate';
import type { Picture } from '../../addresses';
import { tokens } from '../../tokens';
import type { Timeline, TimelineKey, TimelinePart } from '../../types';

const { motion } = tokens;

/** A seal that is stamped onto the answer. */
const right: Timeline = {
  width: 300,
  height: 300,
  ms: motion.mark,
  parts: [
    part('common/seal-right', [
      { at: 0, scale: 1.6, alpha: 0 },
      { at: 120, alpha: 1 },
      { at: 420, scale: 1, ease: 'backOut' },
    ]),
  ],
};

/** Three small shakes of 10 pixels: comfort, no scolding. */
const shakes = (x: number, ms: number): TimelineKey[] =>
  [0, -10, 10, -10, 10, -6, 0].map((dx, i): TimelineKey => ({ at: (ms / 6) * i, x: x + dx, ease: 'sineOut' }));
const wrong: Timeline = { width: 300, height: 300, ms: 400, parts: [part('common/seal-wrong', shakes(150, 400))] };

/** A lost heart shakes and leaves its dashed outline. */
const lostHeart = (outline: Picture): Timeline => {
  const { keys } = part('common/heart-on', shakes(60, 400));
  return { width: 120, height: 116, ms: 520, parts: [{ keys: [...keys, { at: 420, picture: outline }] }] };
};

/** Three places, the middle one higher; the earned stars fly in one after the other, the others stay hollow. */
function stars(earned: number): Timeline {
  const places = [
    [110, 190],
    [250, 160],
    [390, 190],
  ] as const;
  const { star, starGap } = motion;
  const lit = places.slice(0, earned).flatMap(([x, y], i): TimelinePart[] => {
    const from = 100 + i * starGap;
    return [
      part(
        'common/star-on',
        [
          { at: 0, x: 250, y: 330, scale: 0.3, rotation: -140, alpha: 0 },
          { at: 80, alpha: 1 },
          { at: star * 0.8, x, y, scale: 1.3, rotation: 10, ease: 'cubicOut' },
          { at: star, scale: 1.08, rotation: 0 },
        ],
        from,
      ),
      ...burst(x, y, { count: 5, reach: 90, from: from + star * 0.8, ms: 700 }),
    ];
  });
  return {
    width: 500,
    height: 300,
    ms: earned ? 100 + (earned - 1) * starGap + star + 700 : 0,
    parts: [...places.map(([x, y]) => part('common/star-off-paper', [{ at: 0, x, y, scale: 1.08 }])), ...lit],
  };
}

/** Points at what to press next, and taps. */
const hint: Timeline = {
  width: 190,
  height: 190,
  ms: 1400,
  parts: [
    part('common/hand', [
      { at: 0, x: 104, y: 108 },
      { at: 500, x: 104, y: 108, scale: 1 },
      { at: 700, x: 92, y: 92, scale: 0.94, ease: 'cubicOut' },
      { at: 1000, x: 104, y: 108, scale: 1, ease: 'sineOut' },
    ]),
  ],
};

/** For what went well: two handfuls, one after the other. */
const thrown: Timeline = {
  width: 1200,
  height: 700,
  ms: 2300,
  parts: [
    ...burst(600, 330, { count: 18, reach: 460, from: 250, ms: 1700 }),
    ...burst(600, 300, { count: 12, reach: 320, from: 700, ms: 1600 }),
  ],
};

export default {
  snippets: thrown,
  right,
  wrong,
  'heart-lost-paper': lostHeart('common/heart-off-paper'),
  'heart-lost-night': lostHeart('common/heart-off-night'),
  'stars-0': stars(0),
  'stars-1': stars(1),
  'stars-2': stars(2),
  'stars-3': stars(3),
  hint,
};
