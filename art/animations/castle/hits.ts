/*
 * Composes short impact effects from two building blocks: one picture that pops up and fades, and
 * a ring of copies that fly outwards. A small wrapper adds the shared size and a duration, and the
 * export combines the blocks with different pictures, counts and reaches. The giant bead is
 * written out in full, and its shadow, flash and burst are all timed to the landing.
 */
import { burst, part } from '../../draw/animate';
import type { Picture } from '../../addresses';
import type { Timeline, TimelinePart } from '../../types';

/** Effects of hits on monsters. The hit is in the middle of the box. */
const size = { width: 300, height: 300 };
/**
 * Serves as both x and y, which works only while the area is square.
 */
const MIDDLE = 150;

/** Pictures that fly out in all directions. */
const around = (
  picture: Picture,
  { count = 5, reach = 80, scale = 0.8, ms = 420, from = 0, turns = false, rise = 0 } = {},
): TimelinePart[] =>
  Array.from({ length: count }, (_, i) => {
    // Spreads the copies evenly over a circle, the first one straight up because y grows
    // downwards. A count of 4 gives -90, 0, 90 and 180 degrees.
    const angle = (i * 2 * Math.PI) / count - Math.PI / 2;
    // The distance cycles through 0.8, 0.95 and 1.1 times the reach, so the ring looks uneven. A
    // reach of 80 gives 64, 76 and 88 pixels.
    const far = reach * (0.8 + (i % 3) * 0.15);
    // A copy arrives after 60% of its time and fades during the rest, for example at 252 of 420
    // ms. With `turns`, the added 90 degrees keep the copy that flies straight up unrotated.
    return part(
      picture,
      [
        {
          at: 0,
          x: MIDDLE,
          y: MIDDLE,
          scale: scale * 0.3,
          rotation: turns ? (angle * 180) / Math.PI + 90 : 0,
          alpha: 1,
        },
        {
          at: ms * 0.6,
          x: MIDDLE + Math.cos(angle) * far,
          y: MIDDLE + Math.sin(angle) * far - rise,
          scale,
          ease: 'cubicOut',
        },
        { at: ms, y: MIDDLE + Math.sin(angle) * far - rise * 1.6, alpha: 0 },
      ],
      from,
    );
  });

const flash = (picture: Picture, scale: number, from = 0): TimelinePart =>
  part(
    picture,
    [
      { at: 0, scale: scale * 0.3, rotation: 0, alpha: 1 },
      { at: 130, scale, rotation: 14, ease: 'backOut' },
      { at: 300, scale: scale * 0.8, alpha: 0 },
    ],
    from,
  );

/**
 * The duration isn't derived from the parts, so it must cover the longest one, such as the 600 ms
 * of the snowflake in hit-ice.
 */
const hit = (ms: number, ...parts: TimelinePart[]): Timeline => ({ ...size, ms, parts });

/**
 * Flickers by dropping to alpha 0.3, then is mirrored with scaleX -1. The step ease avoids a
 * gradual change, which would pass through zero width.
 */
const bolt = part('castle/bolt', [
  { at: 0, y: 20, scale: 0.9, alpha: 1 },
  { at: 70, alpha: 0.3 },
  { at: 120, alpha: 1, scaleX: -1, ease: 'step' },
  { at: 240, alpha: 1 },
  { at: 340, alpha: 0 },
]);

/** A skill: a giant golden bead falls on the target and lands after 380 ms. */
const giant: Timeline = {
  ...size,
  ms: 1300,
  parts: [
    part('castle/giant-shadow', [
      { at: 0, y: 200, scale: 0.2, alpha: 0 },
      { at: 380, scale: 1.2, alpha: 1 },
      { at: 900, alpha: 1 },
      { at: 1050, alpha: 0 },
    ]),
    part('castle/giant', [
      { at: 0, y: -420, rotation: -20, scaleX: 0.9, scaleY: 1.1, alpha: 1 },
      { at: 380, y: 150, rotation: 0, ease: 'cubicIn' },
      { at: 430, y: 168, scaleX: 1.2, scaleY: 0.75, ease: 'quadOut' },
      { at: 560, y: 130, scaleX: 0.96, scaleY: 1.05, ease: 'quadOut' },
      { at: 700, y: 152, scaleX: 1, scaleY: 1, ease: 'cubicIn' },
      { at: 900, alpha: 1, scale: 1 },
      { at: 1080, alpha: 0, scale: 1.2 },
    ]),
    flash('castle/boom-gold', 1.4, 380),
    ...burst(MIDDLE, MIDDLE, { count: 12, reach: 170, from: 380, ms: 900 }),
  ],
};

/**
 * In hit-shot and hit-fire, 560 is given both to the timeline and to the ring, so the ring fades
 * exactly at the end. Change both together.
 */
export default {
  'hit-stone': hit(480, flash('castle/boom-gold', 0.5), ...around('castle/puff', { count: 5, reach: 70, scale: 0.7 })),
  'hit-shot': hit(
    560,
    ...around('castle/puff', { count: 7, reach: 96, scale: 0.9, ms: 560 }),
    flash('castle/boom', 1.1),
  ),
  'hit-fire': hit(
    560,
    flash('castle/boom', 0.7),
    ...around('castle/flame', { count: 5, reach: 60, ms: 560, rise: 34 }),
  ),
  'hit-ice': hit(
    600,
    ...around('castle/shard', { count: 7, reach: 84, ms: 460, turns: true }),
    part('castle/snowflake', [
      { at: 0, scale: 0.3, alpha: 1 },
      { at: 200, scale: 1.3, rotation: 60, ease: 'backOut' },
      { at: 600, rotation: 120, alpha: 0 },
    ]),
  ),
  'hit-blade': hit(420, flash('castle/boom-gold', 0.5), ...around('castle/spark', { count: 5, reach: 70, scale: 0.8 })),
  'hit-bolt': hit(
    440,
    bolt,
    flash('castle/boom-gold', 0.6),
    ...around('castle/spark', { count: 4, reach: 66, scale: 0.7 }),
  ),
  'hit-giant': giant,
};
