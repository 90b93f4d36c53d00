/*
 * Draws six fish, a highlight for the chosen one and a heart. A fish is put together from one of
 * three outlines, three colours and a choice of dots or a stripe. The face and the light oval have
 * fixed places whatever the outline, so a sum can be written at the same spot on each fish.
 */
import { circle, cutOut, line, path, svg } from '../../../draw';
import { tokens } from '../../../tokens';

const { color } = tokens;

/**
 * The outlines share one coordinate system, with the head on the left and the tail on the right. A
 * new body must leave room for the eye at (50, 86) and for the light oval, which covers 70 to 258
 * across and 46 to 158 down.
 */
const bodies = {
  /** Round, with a crest. */
  round: {
    body: 'M20 100Q40 14 170 12T290 100Q270 188 170 188T20 100Z',
    tail: 'M276 100Q330 34 350 46Q336 100 350 154Q330 166 276 100Z',
    fins: 'M112 24Q150 -22 226 2Q232 20 222 28ZM130 178Q160 214 206 204Q204 186 190 176Z',
  },
  /** Long, with a forked tail. */
  long: {
    body: 'M12 106Q70 26 180 24T298 96Q250 178 170 178T12 106Z',
    tail: 'M284 98Q316 40 354 26Q330 74 328 98Q330 126 354 172Q314 156 284 98Z',
    fins: 'M150 30Q186 -14 236 8Q226 26 236 40ZM120 172Q130 206 168 204Q176 186 168 172Z',
  },
  /** High, with long fins. */
  high: {
    body: 'M18 104Q52 8 172 8T288 102Q262 194 172 194T18 104Z',
    tail: 'M274 100Q302 66 342 60Q350 100 342 142Q302 136 274 100Z',
    fins: 'M172 14Q228 -22 300 14Q262 24 250 48ZM172 188Q228 222 298 192Q262 178 252 158Z',
  },
} as const;

/**
 * A fish that looks to the left. The sum is written on its light side, whose middle is at (176, 108) in the picture.
 */
const fish = (shape: keyof typeof bodies, face: string, shade: string, light: string, stripes = false) => {
  const { body, tail, fins } = bodies[shape];
  // The tail and fins come before the body, which hides their inner ends. The pupil sits 4 units
  // left of the middle of the eye, so the fish looks ahead.
  return cutOut(
    376,
    256,
    path(tail, shade) +
      path(fins, shade) +
      path(body, face) +
      (stripes
        ? line('M262 56Q282 100 262 146', light, 13)
        : circle(268, 76, 8, light) + circle(276, 104, 7, light) + circle(266, 130, 8, light)) +
      '<ellipse cx="164" cy="102" rx="94" ry="56" fill="#FFFDF6"/>' +
      circle(50, 86, 15, '#fff') +
      circle(46, 87, 9, color.ink) +
      circle(43, 83, 3.4, '#fff') +
      line('M34 116Q44 126 56 120', shade, 6),
    '-12 -30 376 256',
  );
};

/**
 * The outlines repeat after three fish. Those with the same outline differ in colour and also in
 * pattern: `friend-1` has dots and `friend-4` a stripe.
 */
export default {
  'friend-1': fish('round', '#FF8A66', '#E0603C', '#FFC9B5'),
  'friend-2': fish('long', '#FFC533', '#E09A1F', '#FFE9A8', true),
  'friend-3': fish('high', '#5BC2B5', '#2E9387', '#BDEBE4', true),
  'friend-4': fish('round', '#A78BEA', '#7B57D0', '#DCCFFA', true),
  'friend-5': fish('long', '#F58FBE', '#D4609A', '#FBD0E4'),
  'friend-6': fish('high', '#7CC65A', '#4F9A2E', '#CDEDBD'),
  /** Highlight behind the chosen fish. */
  halo: svg(
    400,
    270,
    `<ellipse cx="200" cy="135" rx="190" ry="126" fill="${color.gold}" fill-opacity=".5" stroke="${color.gold}" stroke-width="10"/>`,
  ),
  love: cutOut(
    134,
    124,
    path('M55 92Q4 52 10 26Q18 2 40 8Q53 13 55 26Q57 13 70 8Q92 2 100 26Q106 52 55 92Z', '#F4523F') +
      circle(34, 30, 7, '#FFB3A6'),
    '-12 -12 134 124',
  ),
};
