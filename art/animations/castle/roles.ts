/*
 * Builds four timelines for each defender: resting, success, error and attack. Each pose goes
 * through a function bound to the defender, which keeps the feet on the ground and moves figures
 * aside that have a machine. The first three kinds add the resting machine unchanged, while the
 * attacks of the thrower and the gunner animate their own copies of it. The export at the end
 * gives every timeline its name.
 */
import { dresses, figureFoot, figureSize, type DefenderName } from '../../figures/castle';
import { part } from '../../draw/animate';
import type { Picture } from '../../addresses';
import type { Timeline, TimelineKey, TimelinePart } from '../../types';

/**
 * The foot is at half of this width. The machines, slashes and puffs of smoke use the space to the
 * right of it.
 */
const size = { width: 360, height: 300 };
/** Position of the figure's foot in the animation. */
const [X, ground] = [180, 260];
/**
 * Distances from the foot to the middle of the picture, which is what x and y place. The vertical
 * one is multiplied by the stretch later: with 100 and a stretch of 0.9, the middle is at 260 - 90
 * = 170 and the feet stay at 260.
 */
const [right, down] = [figureSize[0] / 2 - figureFoot[0], figureFoot[1] - figureSize[1] / 2];

/**
 * The cast skips the check that the picture exists. Every defender needs idle, blink, joy and
 * oops, and in addition the pictures that its attack shows.
 */
const face = (who: DefenderName, look: string) => `castle/${who}-${look}` as Picture;
/** Figures with a machine stand behind it, so they are moved by this many pixels. */
const beside: Partial<Record<DefenderName, number>> = { thrower: -38, gunner: -40 };

/** Returns keyframes for a figure that is stretched from its feet upwards. `up` is the height of a jump. */
const standing =
  (who: DefenderName) =>
  (at: number, high = 1, up = 0, more: Partial<TimelineKey> = {}): TimelineKey => ({
    at,
    x: X + right + (beside[who] ?? 0),
    y: ground - down * high - up,
    scaleY: high,
    scaleX: 1 + (1 - high) * 0.6,
    ...more,
  });

/** The arm of the catapult rotates around the top of its frame. */
const arm = { x: X + 52, y: ground - 58 };
/**
 * Shared by the resting machine and the start of the attack, so the arm doesn't jump between them.
 * The attack returns to -22 as a plain number, which must be changed together with this one.
 */
const loaded = { ...arm, rotation: -22 };

/** Machines beside the figures, in their resting position. */
const machines: Partial<Record<DefenderName, TimelinePart[]>> = {
  thrower: [
    part('castle/catapult-loaded', [{ at: 0, ...loaded }]),
    part('castle/catapult', [{ at: 0, x: X + 52, y: ground - 37 }]),
  ],
  gunner: [part('castle/cannon', [{ at: 0, x: X + 54, y: ground - 46 }])],
};

/**
 * Breathes twice in 3000 ms and blinks once, from 1700 to 1840 ms. The first and the last pose are
 * equal, so it can repeat without a jerk.
 */
const idle = (who: DefenderName): Timeline => {
  const stand = standing(who);
  // The elf hovers: it rises by 12 pixels and keeps its height. The others stay on the ground and
  // stretch instead.
  const floats = who === 'elf';
  const up = floats ? 12 : 0;
  // A stretch of 1.025 also makes the figure slightly narrower, because scaleX becomes 1 - 0.025 *
  // 0.6 = 0.985.
  const high = floats ? 1 : 1.025;
  // Defenders without a machine have no entry in `machines`, and the empty list then adds no part.
  return {
    ...size,
    ms: 3000,
    parts: [
      part(face(who, 'idle'), [
        stand(0),
        stand(750, high, up, { ease: 'sineOut' }),
        stand(1500, 1, 0, { ease: 'sineOut' }),
        { at: 1700, picture: face(who, 'blink') },
        { at: 1840, picture: face(who, 'idle') },
        stand(2250, high, up, { ease: 'sineOut' }),
        stand(3000, 1, 0, { ease: 'sineOut' }),
      ]),
      ...(machines[who] ?? []),
    ],
  };
};

function success(who: DefenderName): Timeline {
  const stand = standing(who);
  // Ducks, is highest after 270 ms, lands at 450 and gives way once more at 520. The figure must
  // be standing at `at`, and it stands again 600 ms later, so a second jump can follow directly.
  const jump = (at: number, high: number): TimelineKey[] => [
    stand(at + 90, 0.9, 0, { ease: 'quadOut' }),
    stand(at + 270, 1.05, high, { ease: 'cubicOut' }),
    stand(at + 450, 1, 0, { ease: 'cubicIn' }),
    stand(at + 520, 0.94, 0, { ease: 'quadOut' }),
    stand(at + 600, 1, 0, { ease: 'quadOut' }),
  ];
  // The sparks are placed directly, so they need the sideways shift that `standing` adds to the
  // figure by itself. They start at 140, 250 and 360 ms, and the last is gone at 960. The middle
  // one rises to 46, the outer ones to 70.
  const stars = [-70, 0, 66].map((x, i) =>
    part(
      'castle/spark',
      [
        { at: 0, x: X + x + (beside[who] ?? 0), y: 130, scale: 0.2, alpha: 1 },
        { at: 260, y: 70 - (i % 2) * 24, scale: 0.9, rotation: 40, ease: 'backOut' },
        { at: 600, scale: 0.2, rotation: 120, alpha: 0 },
      ],
      140 + i * 110,
    ),
  );
  // Two jumps of 600 ms fill the 1200 ms exactly, the second one lower. A longer jump needs a
  // longer timeline.
  return {
    ...size,
    ms: 1200,
    parts: [part(face(who, 'joy'), [stand(0), ...jump(0, 30), ...jump(600, 18)]), ...(machines[who] ?? []), ...stars],
  };
}

/** The figure sees stars and shakes its head. */
function error(who: DefenderName): Timeline {
  const stand = standing(who);
  // Middle of the path of the stars, which has to follow the shifted figure: 180 - 40 = 140 for
  // the gunner.
  const x = X + (beside[who] ?? 0);
  // Both sparks run around a flat loop, 92 pixels wide and 22 high, half a turn apart. At 300 ms
  // one passes below while the other passes above; at 600 they have changed sides, and at 900 they
  // pass the middle the other way round.
  return {
    ...size,
    ms: 1200,
    parts: [
      part(face(who, 'oops'), [
        stand(0, 0.9, 0, { rotation: 0 }),
        stand(160, 1, 0, { rotation: -7, ease: 'sineOut' }),
        stand(420, 1, 0, { rotation: 7, ease: 'sineOut' }),
        stand(680, 1, 0, { rotation: -5, ease: 'sineOut' }),
        stand(900, 1, 0, { rotation: 0, ease: 'sineOut' }),
        { at: 1060, picture: face(who, 'blink') },
      ]),
      ...(machines[who] ?? []),
      ...[0, 1].map((i) =>
        part('castle/spark', [
          { at: 0, x: x + (i ? 46 : -46), y: 116, scale: 0.5, alpha: 1 },
          { at: 300, x, y: i ? 106 : 128, ease: 'sineOut' },
          { at: 600, x: x + (i ? -46 : 46), y: 116 },
          { at: 900, x, y: i ? 128 : 106, ease: 'sineOut' },
          { at: 1000, alpha: 0 },
        ]),
      ),
    ],
  };
}

/**
 * Drifts by `dx` and `dy` during the first 250 ms, then grows and fades on the spot until 450. A
 * puff that starts at 480 therefore ends at 930, within the 1100 ms of the shot.
 */
const puff = (x: number, y: number, from: number, dx: number, dy: number) =>
  part(
    'castle/puff',
    [
      { at: 0, x, y, scale: 0.3, alpha: 1 },
      { at: 250, x: x + dx, y: y + dy, scale: 0.9, ease: 'cubicOut' },
      { at: 450, scale: 1.1, alpha: 0 },
    ],
    from,
  );

/** The arm of the catapult moves up at 200 ms and releases the stone at 260 ms. */
function sling(): Timeline {
  const stand = standing('thrower');
  // The picture of the empty catapult belongs to the same key as the end of the swing, so the
  // stone leaves the arm exactly then. The arm rebounds, is back at -22 at 880 ms and gets its
  // loaded picture at 900, which matches the resting machine again. The frame is repeated here
  // because this timeline doesn't add `machines`.
  return {
    ...size,
    ms: 1000,
    parts: [
      part(face('thrower', 'strike'), [
        stand(0),
        stand(160, 0.86, 0, { ease: 'quadOut' }),
        { at: 200, picture: face('thrower', 'joy') },
        stand(330, 1.06, 18, { ease: 'cubicOut' }),
        stand(500, 1, 0, { ease: 'cubicIn' }),
        { at: 760, picture: face('thrower', 'idle') },
        stand(1000),
      ]),
      part('castle/catapult-loaded', [
        { at: 0, ...loaded },
        { at: 160, rotation: -30, ease: 'quadOut' },
        { at: 260, rotation: 72, ease: 'cubicIn', picture: 'castle/catapult-empty' },
        { at: 340, rotation: 60, ease: 'sineOut' },
        { at: 420, rotation: 68, ease: 'sineOut' },
        { at: 880, rotation: -22, ease: 'sineOut' },
        { at: 900, picture: 'castle/catapult-loaded' },
      ]),
      part('castle/catapult', [{ at: 0, x: X + 52, y: ground - 37 }]),
    ],
  };
}

/** The gunner covers its ears. The cannon fires at 400 ms and jumps back. */
function shot(): Timeline {
  const stand = standing('gunner');
  // Has to match the resting cannon in `machines`, or the cannon jumps when the attack starts. The
  // values are 234 and 214.
  const [x, y] = [X + 54, ground - 46];
  // The cannon is squeezed until 380 ms, stands 24 pixels further back at 440, when the gunner's
  // hop is highest, and returns by 900. The flash starts at 400 and the puffs at 430 and 480, all
  // of them 74 pixels to the right of the cannon's resting place.
  return {
    ...size,
    ms: 1100,
    parts: [
      part(face('gunner', 'cover'), [
        stand(0),
        stand(350, 0.92, 0, { ease: 'sineOut' }),
        stand(440, 1.04, 12, { ease: 'cubicOut' }),
        stand(600, 1, 0, { ease: 'cubicIn' }),
        { at: 760, picture: face('gunner', 'joy') },
        { at: 1060, picture: face('gunner', 'idle') },
      ]),
      part('castle/cannon', [
        { at: 0, x, y, scaleX: 1, scaleY: 1 },
        { at: 380, scaleX: 0.9, scaleY: 1.08, ease: 'sineOut' },
        { at: 440, x: x - 24, scaleX: 1.08, scaleY: 0.96, ease: 'cubicOut' },
        { at: 620, scaleX: 1, scaleY: 1 },
        { at: 900, x, ease: 'sineOut' },
      ]),
      part(
        'castle/boom',
        [
          { at: 0, x: x + 74, y: y - 26, scale: 0.2 },
          { at: 110, scale: 0.6, ease: 'backOut' },
          { at: 240, scale: 0.5, alpha: 0 },
        ],
        400,
      ),
      puff(x + 74, y - 30, 430, 26, -30),
      puff(x + 74, y - 20, 480, 40, 4),
    ],
  };
}

/** The mage raises the staff, and points it at the target from 300 ms on. */
function spell(who: 'fire' | 'ice'): Timeline {
  const stand = standing(who);
  // The first pose is already squeezed to 0.94, so the rise starts without a separate duck. The
  // strike picture comes 40 ms after the highest point, while the figure is moving down.
  return {
    ...size,
    ms: 1000,
    parts: [
      part(face(who, 'joy'), [
        stand(0, 0.94),
        stand(260, 1.05, 8, { ease: 'cubicOut' }),
        { at: 300, picture: face(who, 'strike') },
        stand(360, 0.95, 0, { ease: 'cubicIn' }),
        stand(520, 1, 0, { ease: 'quadOut' }),
        { at: 860, picture: face(who, 'idle') },
        stand(1000),
      ]),
    ],
  };
}

/** The fighter ducks, and strikes at 550, 700 and 850 ms. */
function fight(who: 'taoist' | 'elder' | 'traveler'): Timeline {
  const stand = standing(who);
  // Times both the poses and the slashes, so a change here keeps them together.
  const cuts = [550, 700, 850];
  // The second cut differs from the others: the figure is 12 pixels up and leans the other way,
  // and the slash is mirrored. Joy is shown 40 ms before each cut, so that the strike picture
  // appears anew each time. A slash starts 30 ms before its cut: for 700 it begins at 670, is
  // largest at 760 and is gone at 820.
  return {
    ...size,
    ms: 1000,
    parts: [
      part(face(who, 'idle'), [
        stand(0),
        stand(180, 0.84, 0, { ease: 'quadOut', rotation: 0 }),
        { at: 340, picture: face(who, 'joy') },
        stand(420, 1.06, 22, { ease: 'cubicOut', rotation: 10 }),
        ...cuts.flatMap((at, i) => [
          { at: at - 40, picture: face(who, 'joy') },
          stand(at, 0.97, i === 1 ? 12 : 0, {
            ease: 'cubicIn',
            rotation: i === 1 ? -6 : 10,
            picture: face(who, 'strike'),
          }),
        ]),
        stand(1000, 1, 0, { rotation: 0 }),
      ]),
      ...cuts.map((at, i) =>
        part(
          'castle/slash',
          [
            {
              at: 0,
              x: X + 62,
              y: ground - 70,
              scale: 0.5,
              scaleY: i === 1 ? -1 : 1,
              rotation: i === 1 ? -30 : 50,
              alpha: 1,
            },
            { at: 90, scale: 0.95, rotation: i === 1 ? -60 : 80, ease: 'cubicOut' },
            { at: 150, alpha: 0 },
          ],
          at - 30,
        ),
      ),
    ],
  };
}

/** The wind spirit spins and summons lightning. */
const storm: Timeline = {
  ...size,
  ms: 700,
  parts: [
    ...[0, 1].map((i) =>
      part(
        'castle/gust',
        [
          { at: 0, x: X - 60, y: ground - 40 - i * 60, scale: 0.5, alpha: 0 },
          { at: 120, alpha: 1 },
          { at: 420, x: X + 60, scale: 1, alpha: 0, ease: 'sineOut' },
        ],
        60 + i * 140,
      ),
    ),
    part(face('elf', 'idle'), [
      standing('elf')(0, 1, 0, { scaleX: 1 }),
      standing('elf')(110, 1, 14, { scaleX: 0.1, ease: 'sineOut' }),
      { at: 120, picture: face('elf', 'strike') },
      standing('elf')(230, 1, 26, { scaleX: 1, ease: 'sineOut' }),
      { at: 420, picture: face('elf', 'joy') },
      standing('elf')(700, 1, 0, { scaleX: 1, ease: 'sineOut' }),
    ]),
  ],
};

/**
 * The record type requires an entry for each defender, so a new name doesn't compile until it has
 * an attack.
 */
const attacks: Record<DefenderName, Timeline> = {
  thrower: sling(),
  gunner: shot(),
  fire: spell('fire'),
  ice: spell('ice'),
  taoist: fight('taoist'),
  elder: fight('elder'),
  elf: storm,
  traveler: fight('traveler'),
};

/**
 * Each defender yields four pairs of name and timeline, such as fire-normal, fire-success,
 * fire-error and fire-hit-1. The cast is needed because Object.keys returns plain strings.
 */
export default Object.fromEntries(
  (Object.keys(dresses) as DefenderName[]).flatMap((who) => [
    [`${who}-normal`, idle(who)],
    [`${who}-success`, success(who)],
    [`${who}-error`, error(who)],
    [`${who}-hit-1`, attacks[who]],
  ]),
);
