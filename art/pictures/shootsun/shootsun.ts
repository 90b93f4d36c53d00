/*
 * Draws the suns, their nightcap and four sprites as SVG strings. The suns share one body, and
 * only the face and an optional nightcap on top are passed in. Head, face parts and cap all use
 * coordinates around the origin, the middle of the sun, so they fit together without being moved.
 */
import { circle, group, line, path, svg } from '../../draw';
import { sprite } from '../../figures/sprite';
import { tokens } from '../../tokens';

const { ink } = tokens.color;

const rays = (r: number, far: number) =>
  Array.from({ length: 12 }, (_, i) => {
    const angle = (i * Math.PI) / 6;
    return circle(Math.round(Math.cos(angle) * far), Math.round(Math.sin(angle) * far), r, '#FF8A3D');
  }).join('');
/**
 * Twelve circles, 30 degrees apart, overlap to form a wavy white ring that reaches 58 + 26 = 84
 * from the middle. The rays have a radius of 19 at the same distance, which leaves 7 pixels of
 * white around them.
 */
const rim = Array.from({ length: 12 }, (_, i) => {
  const angle = (i * Math.PI) / 6;
  return circle(Math.round(Math.cos(angle) * 58), Math.round(Math.sin(angle) * 58), 26, '#fff');
}).join('');
const cheeks = (r = 11) => circle(-36, 18, r, '#FF9E70') + circle(36, 18, r, '#FF9E70');
const eyes = [-20, 20].map((x) => circle(x, -8, 9, ink) + circle(x + 3, -11, 3.5, '#fff')).join('');
const shut = line('M-32 -8Q-21 2 -10 -8M10 -8Q21 2 32 -8', ink, 7);
const glad = line('M-32 -4Q-21 -16 -10 -4M10 -4Q21 -16 32 -4', ink, 7);

/** A nightcap for a head with a radius of about 50 around the origin. */
const cap =
  path(
    'M-52 -30Q-46 -84 6 -88Q58 -92 74 -44L58 -40Q44 -62 46 -30Z',
    '#fff',
    'stroke="#fff" stroke-width="14" stroke-linejoin="round"',
  ) +
  path('M-52 -30Q-46 -84 6 -88Q58 -92 74 -44L58 -40Q44 -62 46 -30Z', '#5B7FD6') +
  path('M-34 -62Q-20 -82 6 -88L20 -88Q0 -70 -2 -30H-24Q-32 -46 -34 -62Z', '#8FA9EC') +
  path('M-58 -40Q0 -58 54 -40V-22Q0 -40 -58 -22Z', '#fff') +
  circle(68, -36, 15, '#fff') +
  circle(70, -34, 9, '#DCE6FB');

/**
 * The shadow is the white rim recoloured with ink and moved down by 7, so the rim's fill must stay
 * written as '#fff' for the replacement to work. Its opacity is set on the whole group, because
 * overlapping circles would otherwise show as darker spots.
 */
const sun = (face: string, more = '') =>
  svg(
    190,
    200,
    `<g transform="translate(0 7)" opacity=".2">${rim.replaceAll('#fff', ink)}</g>${rim}${rays(19, 58)}` +
      circle(0, 0, 60, '#FFC533') +
      path('M-58 14A60 60 0 0 0 58 14Q40 44 0 44T-58 14Z', '#FFAE2B') +
      face +
      more,
    '-95 -105 190 200',
  );

/**
 * With satisfies, the exact keys stay known to the compiler, and the story pictures derive their
 * allowed names from them.
 */
export default {
  awake: sun(cheeks() + eyes + line('M-16 20Q0 36 16 20', ink, 7)),
  yawn: sun(cheeks() + shut + `<ellipse cx="0" cy="26" rx="12" ry="15" fill="${ink}"/>`, cap),
  asleep: sun(cheeks() + shut + line('M-8 24Q0 30 8 24', ink, 6), cap),
  laugh: sun(
    cheeks(17) +
      glad +
      path('M-24 12H24Q22 44 0 44T-24 12Z', ink) +
      path('M-12 34Q0 24 12 34Q8 42 0 42T-12 34Z', '#F4523F'),
  ),
  cap: svg(150, 110, group(cap), '-68 -98 150 110'),
  stand: sprite('stand', 290),
  throw: sprite('throw', 290),
  puzzled: sprite('puzzled', 290),
  cheer: sprite('cheer', 290),
} satisfies Record<string, string>;
