import { burst, part } from '../../draw/animate';
import type { Picture } from '../../addresses';
import { tokens } from '../../tokens';
import type { Timeline, TimelineKey, TimelinePart } from '../../types';

const { star, starGap } = tokens.motion;

/** A seal is stamped onto the answer. */
const right: Timeline = {
  width: 300,
  height: 300,
  ms: tokens.motion.mark,
  parts: [
    part('common/seal-right', [
      { at: 0, scale: 1.6, alpha: 0 },
      { at: 120, alpha: 1 },
      { at: 420, scale: 1, ease: 'backOut' },
    ]),
  ],
};

/** Three small shakes of 10 pixels. They should comfort the pupil, not scold. */
const shakes = (x: number, ms: number): TimelineKey[] =>
  [0, -10, 10, -10, 10, -6, 0].map((dx, i): TimelineKey => ({ at: (ms / 6) * i, x: x + dx, ease: 'sineOut' }));
const wrong: Timeline = { width: 300, height: 300, ms: 400, parts: [part('common/seal-wrong', shakes(150, 400))] };

/** A lost heart shakes and leaves a dashed outline. */
const lostHeart = (outline: Picture): Timeline => {
  const { keys } = part('common/heart-on', shakes(60, 400));
  return { width: 120, height: 116, ms: 520, parts: [{ keys: [...keys, { at: 420, picture: outline }] }] };
};

/**
 * Three places for stars, with the middle one higher. The earned stars fly in one after the other, the others stay
 * empty.
 */
function stars(earned: number): Timeline {
  const places = [
    { x: 152, y: 252, size: 300, rotation: -12 },
    { x: 470, y: 198, size: 376, rotation: 0 },
    { x: 788, y: 252, size: 300, rotation: 12 },
  ] as const;
  const lit = places.slice(0, earned).flatMap(({ x, y, size, rotation }, i): TimelinePart[] => {
    const from = 100 + i * starGap;
    const scale = size / 376;
    return [
      part(
        'common/large-star-on',
        [
          { at: 0, x: 470, y: 470, scale: scale * 0.3, rotation: rotation - 140, alpha: 0 },
          { at: 80, alpha: 1 },
          { at: star * 0.8, x, y, scale: scale * 1.2, rotation: rotation + 10, ease: 'cubicOut' },
          { at: star, scale, rotation },
        ],
        from,
      ),
      ...burst(x, y, { count: 6, reach: 220, from: from + star * 0.8, ms: 700 }),
    ];
  });
  return {
    width: 940,
    height: 460,
    ms: earned ? 100 + (earned - 1) * starGap + star + 700 : 0,
    parts: [
      ...places
        .slice(earned)
        .map(({ x, y, size, rotation }) =>
          part('common/large-star-off', [{ at: 0, x, y, scale: size / 300, rotation }]),
        ),
      ...lit,
    ],
  };
}

/** A hand points at the next button and taps it. */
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

/** Two bursts of confetti, one after the other, for a success. */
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
