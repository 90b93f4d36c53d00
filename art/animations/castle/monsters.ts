/*
 * Builds a walking and a hurt timeline for each monster. Poses are written as a stretch and a lift
 * instead of coordinates, and a function bound to the figure's measures turns them into keyframes.
 * Further keys only swap the picture, for blinking, giggling or spinning. Every walk ends in the
 * pose in which it began, so it can repeat without a jerk.
 */
import { eaterFoot, eaterSize, monsterFoot, monsterSize } from '../../figures/castle';
import { part } from '../../draw/animate';
import type { Picture } from '../../addresses';
import type { Timeline, TimelineKey } from '../../types';

/** Size of the animations, and the position of the monster's foot in them. */
const box = { width: 260, height: 260 };
const [X, ground] = [130, 234];

/**
 * Returns keyframes for a monster that can be squeezed. It gets wider when its height shrinks, and its foot stays in
 * place.
 */
function standing([width, height]: readonly [number, number], [footX, footY]: readonly [number, number]) {
  // Distances from the foot to the middle of the picture, which is the point that x and y place. A
  // 100 by 120 picture with its foot at 50, 110 gives 0 and 50.
  const [right, down] = [width / 2 - footX, footY - height / 2];
  // The distance to the foot shrinks with the height, so it is multiplied by `high`; otherwise a
  // squeezed monster would leave the ground. With `down` 50 and `high` 0.8, the middle is 40 above
  // the ground and scaleX is 1.14. `more` comes last and can replace any value.
  return (at: number, high = 1, up = 0, more: Partial<TimelineKey> = {}): TimelineKey => ({
    at,
    x: X + right,
    y: ground - down * high - up,
    scaleY: high,
    scaleX: 1 + (1 - high) * 0.7,
    ...more,
  });
}
type Standing = ReturnType<typeof standing>;
const small = standing(monsterSize, monsterFoot);
const big = standing(eaterSize, eaterFoot);

/**
 * The cast is needed because the names are plain strings. The compiler can't tell whether the
 * picture exists, so a new monster needs a picture for each mood used with it.
 */
const look = (who: string, mood: string) => `castle/${who}-${mood}` as Picture;

/**
 * Has no key for its own start, so the monster must already be standing at `at`. It stands again
 * 700 ms later, which lets hops follow each other.
 */
const hop = (stand: Standing, at: number, high = 16): TimelineKey[] => [
  stand(at + 120, 0.86, 0, { ease: 'quadOut' }),
  stand(at + 300, 1.08, high, { ease: 'cubicOut' }),
  stand(at + 470, 1, 0, { ease: 'cubicIn' }),
  stand(at + 560, 0.94, 0, { ease: 'quadOut' }),
  stand(at + 700, 1, 0, { ease: 'quadOut' }),
];

const hurt = (who: string, stand: Standing): Timeline => ({
  ...box,
  ms: 420,
  parts: [
    part(look(who, 'ouch'), [
      stand(0, 0.78),
      stand(140, 1.1, 10, { ease: 'cubicOut' }),
      stand(300, 0.95, 0, { ease: 'cubicIn' }),
      stand(420),
    ]),
  ],
});

/** Hops four times, blinks and giggles. */
const slime = (who: string): Timeline => ({
  ...box,
  ms: 2800,
  parts: [
    part(look(who, 'happy'), [
      small(0),
      ...[0, 700, 1400, 2100].flatMap((at) => hop(small, at)),
      { at: 820, picture: look(who, 'blink') },
      { at: 960, picture: look(who, 'happy') },
      { at: 1520, picture: look(who, 'giggle') },
      { at: 2500, picture: look(who, 'happy') },
    ]),
  ],
});

/** Spins and leans from side to side. */
const turns = ['happy', '1', '2', '3'];
/**
 * The picture changes every 80 ms. The part already starts with happy, so the list begins with the
 * second picture; its 15 keys end at 1200 ms, and the next step would be happy again at 1280,
 * where a new run starts.
 */
const whirl: Timeline = {
  ...box,
  ms: 1280,
  parts: [
    part('castle/dcr-happy', [
      small(0, 1, 4, { rotation: -7 }),
      small(640, 1, 12, { rotation: 7, ease: 'sineOut' }),
      small(1280, 1, 4, { rotation: -7, ease: 'sineOut' }),
      ...Array.from({ length: 15 }, (_, i) => ({ at: (i + 1) * 80, picture: look('dcr', turns[(i + 1) % 4]!) })),
    ]),
  ],
};

/** Stamps its feet in turn and chews. */
const eater = (who: string): Timeline => ({
  ...box,
  ms: 2400,
  parts: [
    part(look(who, 'happy'), [
      big(0, 1, 0, { rotation: 0 }),
      ...[0, 600, 1200, 1800].flatMap((at, i) => [
        big(at + 200, 1.02, 8, { rotation: i % 2 ? 5 : -5, ease: 'sineOut' }),
        big(at + 420, 0.96, 0, { rotation: 0, ease: 'cubicIn' }),
        big(at + 600, 1, 0, { ease: 'quadOut' }),
      ]),
      ...[600, 1000, 1400].flatMap((at) => [
        { at, picture: look(who, 'giggle') },
        { at: at + 220, picture: look(who, 'happy') },
      ]),
    ]),
  ],
});

/**
 * The prefix matters: the export below picks the measures of the eaters for names that start with
 * food.
 */
const eaters = [1, 2, 3, 4, 5].map((map) => `food${map}`);

export default {
  'green-walk': slime('green'),
  'purple-walk': slime('purple'),
  'dcr-walk': whirl,
  ...Object.fromEntries(eaters.map((who) => [`${who}-walk`, eater(who)])),
  ...Object.fromEntries(
    ['green', 'purple', 'dcr', ...eaters].map((who) => [
      `${who}-hurt`,
      hurt(who, who.startsWith('food') ? big : small),
    ]),
  ),
};
