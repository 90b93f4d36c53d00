/*
 * Draws what is seen while fishing through the ice: the penguin in several moods, its rod, float
 * and line, the hole, the fish shadows and the catches. The penguin is the icon with its face
 * covered in white and redrawn from exchangeable eyes and beaks, after which `sticker` gives it
 * its final size. Its parts are therefore in the icon's small units, while the other drawings use
 * the pixels of their own pictures.
 */
import { circle, cutOut, group, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { chest } from '../../figures/treasure';

/** The fishing rod in the penguin's flipper. The line starts at its upper end. */
const rod = svg(
  230,
  190,
  line('M20 176Q90 90 212 16', '#fff', 24) +
    line('M20 176Q90 90 212 16', '#B87B45', 12) +
    circle(58, 130, 17, '#fff') +
    circle(58, 130, 12, '#F4523F'),
);

/**
 * The scarf is added last in `penguin`, so it lies over the lower edge of the beak.
 */
const scarf =
  path('M10.6 13.6Q16 17 21.6 13.6L22 16.4Q16 20 10 16.4Z', '#F4523F') +
  path('M19 15.6L23.4 22L20.4 23.2L17 17.4Z', '#C93425');
/** Returns the penguin with a friendlier face than the icon's. */
const penguin = (eyes: string, beak: string) =>
  `<g>${picture('penguin')}${rect(12.6, 6.7, 6.8, 2.3, 1, '#fff')}${rect(12.6, 9.6, 6.8, 3.8, 0, '#fff')}${eyes}${beak}${scarf}</g>`;
/**
 * The glint grows with the eye: a radius of 1.15 gives 0.41, and the surprised 1.5 gives 0.54. The
 * centres 13.2 and 18.8 lie evenly around the icon's middle at 16.
 */
const eye = (x: number, r = 1.15) => circle(x, 8, r, '#1B2230') + circle(x + 0.3, 7.6, r * 0.36, '#fff');
const blush = circle(11.6, 10.6, 1, '#F9B7B0') + circle(20.4, 10.6, 1, '#F9B7B0');
const closed =
  path('M13 10.4Q16 8.8 19 10.4Q18.4 12.9 16 12.9T13 10.4Z', '#FF822D') +
  line('M13.4 10.9Q16 12 18.6 10.9', '#C95A12', 0.45);
/**
 * The dark mouth is a smaller shape inside the orange one, which leaves an even beak around it.
 */
const wide =
  path('M13 10.2Q16 8.6 19 10.2Q19 13.8 16 13.8T13 10.2Z', '#FF822D') +
  path('M13.9 10.9Q16 10.2 18.1 10.9Q17.8 13 16 13T13.9 10.9Z', '#8C2F3A');
const calm = penguin(eye(13.2) + eye(18.8), closed);
/**
 * The closed, smiling eyes are two arcs in one line, so `eye` isn't used here. The blush goes
 * first and stays below them.
 */
const glad = penguin(blush + line('M11.9 8.6Q13.2 6.6 14.5 8.6M17.5 8.6Q18.8 6.6 20.1 8.6', '#1B2230', 0.75), wide);
const wow = penguin(eye(13.2, 1.5) + eye(18.8, 1.5), wide);
/**
 * The function is called at once, so the path is worked out a single time and `round` stays local
 * to it.
 */
const spikes = (() => {
  const round = (n: number) => Math.round(n * 10) / 10;
  return (
    Array.from({ length: 36 }, (_, i) => {
      // 36 points, 10 degrees apart, alternate between radius 17.6 and 11.6, which gives 18
      // spikes.
      const [r, a] = [i % 2 ? 11.6 : 17.6, (i * Math.PI) / 18];
      // The centre is (16, 16.5), and 0.86 makes the star narrower than it is high. The first two
      // points become 'M31.1 16.5' and 'L25.8 18.5'.
      return `${i ? 'L' : 'M'}${round(16 + Math.cos(a) * r * 0.86)} ${round(16.5 + Math.sin(a) * r)}`;
    }).join('') + 'Z'
  );
})();

/** Returns a fish below the ice, which carries an answer. It looks to the right. */
const shadow = (fill: string) =>
  svg(
    560,
    230,
    path(
      'M96 118Q150 12 300 10Q440 12 540 112Q440 216 300 218Q150 218 96 132L18 196Q30 150 28 122Q30 84 14 44Z',
      fill,
    ) +
      path('M250 16Q300 -14 372 22Q320 34 250 16Z', fill) +
      circle(478, 92, 13, '#DDF3FC') +
      circle(482, 94, 6, '#12314F') +
      line('M420 60Q396 112 420 168', '#9CCDEB', 7),
  );

/**
 * The body without the front fin. `carp` adds the fin on top, so its two pictures differ in
 * nothing else and the fish stays still when they alternate.
 */
const carpBody =
  path('M40 86Q84 20 168 24Q232 30 262 84Q226 140 164 142Q84 144 40 92L2 136Q10 104 8 88Q10 66 0 36Z', '#FFB52E') +
  path('M40 92Q120 120 262 84Q226 140 164 142Q84 144 40 92Z', '#F28C1E') +
  path('M110 28Q150 -14 196 10Q200 24 190 30Z', '#F28C1E') +
  line('M96 68q12 12 0 24M126 58q14 16 0 32M156 56q14 16 0 34M112 92q12 10 0 22M142 96q12 10 0 22', '#FFDC73', 6) +
  circle(222, 72, 13, '#fff') +
  circle(225, 73, 7, '#1B3350') +
  line('M236 100Q228 108 218 104', '#B35C0E', 6);
/** A carp that waves with its fin. */
const carp = (up: boolean) =>
  cutOut(
    290,
    190,
    carpBody +
      (up
        ? path('M168 100Q150 50 186 34Q204 66 190 104Z', '#FFDC73')
        : path('M164 100Q150 146 184 164Q206 130 190 102Z', '#FFDC73')),
    '-12 -20 290 190',
  );

/**
 * The darker belly repeats the lower part of the outline point by point. Whoever changes that edge
 * must change both paths, or the belly will stick out or leave a bright strip.
 */
const eel = cutOut(
  330,
  150,
  path(
    'M14 96Q50 20 100 66T196 70Q226 10 290 36Q316 52 296 76Q262 78 244 96Q196 146 150 106T70 110Q40 150 14 96Z',
    '#8FCB4E',
  ) +
    path(
      'M14 96Q40 70 74 92Q110 118 150 92T244 82Q270 68 296 76Q262 78 244 96Q196 146 150 106T70 110Q40 150 14 96Z',
      '#5FA32E',
    ) +
    circle(276, 48, 10, '#fff') +
    circle(279, 48, 5, '#1B3350') +
    line('M296 62Q286 70 276 66', '#3C7A1E', 5) +
    path('M110 34l20 -30l-4 22h18l-24 34l6 -26Z', '#FFD43B'),
);

/** A boot with a crab in it. */
const boot = svg(
  200,
  200,
  group(stickerBody('crab', { rim: 2 }), 44, -2, 3) +
    group(stickerBody('hiking-boot', { rim: 2.1, flip: true }), 16, 44, 4.6),
);

/**
 * For 'fuzzy', the spikes lie behind the surprised penguin within one group, so they are scaled
 * together as one sticker. The small carp is the waving one with its size attributes replaced by
 * text. That works only while the carp is 290 by 190 and the attributes are written exactly like
 * this; otherwise `replace` finds nothing and the carp keeps its full size. 122 by 80 keeps nearly
 * the same proportions.
 */
export default {
  penguin: sticker(calm, { size: 270 }),
  glad: sticker(glad, { size: 270 }),
  wow: sticker(wow, { size: 270 }),
  fuzzy: sticker(`<g>${path(spikes, '#3B3F5C')}${wow}</g>`, { size: 270 }),
  rod,
  float: cutOut(
    50,
    60,
    circle(25, 32, 18, '#fff') + path('M7 32A18 18 0 0 1 43 32Z', '#F4523F') + rect(22, 4, 6, 14, 3, '#B87B45'),
    undefined,
    5,
  ),
  line: svg(6, 40, rect(0, 0, 6, 40, 0, '#F4FAFF')),
  hole: svg(
    300,
    92,
    '<ellipse cx="150" cy="46" rx="150" ry="44" fill="#BFD9EE"/><ellipse cx="150" cy="50" rx="134" ry="35" fill="#2C74AC"/>' +
      '<ellipse cx="150" cy="58" rx="112" ry="24" fill="#3B8CC4"/>' +
      line('M90 54q16 -8 32 0M168 62q16 -8 32 0', '#8FD3EE', 6),
  ),
  'shadow-1': shadow('#5AA0D2'),
  'shadow-2': shadow('#4A90C4'),
  oyster: sticker('oyster', { size: 120 }),
  chest: chest(true, 0.72),
  carp: carp(false),
  'carp-wave': carp(true),
  eel,
  boot,
  drop: svg(40, 50, path('M20 4Q38 28 34 38Q20 54 6 38Q2 28 20 4Z', '#8FD3EE')),
  spark: svg(
    60,
    80,
    path('M34 4L8 44H26L18 76L52 30H32Z', '#FFD43B', 'stroke="#fff" stroke-width="7" stroke-linejoin="round"'),
  ),
  'small-oyster': sticker('oyster', { size: 62 }),
  'small-chest': chest(true, 0.42),
  'small-carp': carp(true).replace('width="290" height="190"', 'width="122" height="80"'),
} satisfies Record<string, string>;
