/*
 * Draws a dinosaur family: a flyer in four wing positions, eggs, a hatched baby, its mother and
 * the nest. The flyer is one function that is called with a different wing tip for each frame,
 * while the eggs share one outline. The nest takes its scattered straw from arithmetic on the
 * index and not from chance, so the picture is the same each time.
 */
import { circle, line, path, picture, sticker, svg } from '../../draw';

const ink = '#1B3350';

/** Positions of the wing tip in the four frames, from up to down and back. */
const tips = [
  [21, 1],
  [27, 5],
  [26, 16],
  [27, 8],
] as const;

/** A flying dinosaur that moves to the left, in the icon set's units (32 wide). */
function flyer([x, y]: readonly [number, number]): string {
  // Only the tip moves; the roots at 12 and 21 stay fixed, and the control points follow the tip.
  // For the tip 21, 1 and `dx` -3 the path starts at 9, 13, bends through 11.5, 4 to 18, 1 and
  // returns through 17, 9 to 18, 15.
  const wing = (fill: string, dx: number) =>
    path(
      `M${12 + dx} 13Q${(12 + x) / 2 + dx - 2} ${(13 + y) / 2 - 3} ${x + dx} ${y}Q${x + dx - 1} ${(y + 15) / 2 + 1} ${21 + dx} 15Z`,
      fill,
    );
  // The order gives the depth: the darker wing lies behind the body and the lighter one is drawn
  // last, in front of it.
  return (
    wing('#6C54B8', -3) +
    path('M7 12.500Q12 9 19 11.500L29 14.500L20 17.500Q12 19.500 8 16Z', '#A793EA') +
    path('M9 15.500Q14 18.500 21 16.500L20 17.500Q12 19.500 8 16Z', '#D9CEFA') +
    path('M8 9.500L17 4.500L12.500 12Z', '#FF9A76') +
    circle(8.5, 12, 3.6, '#A793EA') +
    path('M7 9.500L.5 14.500Q4 16 8.500 15.200Z', '#FFC533') +
    path('M.8 14.400L7.500 13.400L7.600 15.400Q4 16 .8 14.400Z', '#FBB117') +
    circle(8.6, 11, 1.5, '#fff') +
    circle(8.2, 11.1, 0.8, ink) +
    line('M7 9.200L10 9.700', ink, 0.8) +
    line('M13 18V20.500M17 18V20.500', '#FBB117', 1.3) +
    wing('#8A72D6', 2)
  );
}

/**
 * The factor 1.22 is close to 78 / 64, the proportions of the view box, so an egg of any width
 * fills its image without visible margins.
 */
const egg = (width: number, body: string) => svg(width, width * 1.22, body, '-2 -2 64 78');
const shape = 'M30 2C46 2 58 26 58 44C58 62 46 72 30 72S2 62 2 44C2 26 14 2 30 2Z';
const spots =
  circle(13, 36, 5, '#BFE3A0') +
  circle(46, 30, 6, '#BFE3A0') +
  circle(40, 64, 5, '#BFE3A0') +
  circle(17, 60, 4, '#BFE3A0');
/**
 * A darker copy, 2 units lower, comes first and shows as a thick lower edge.
 */
const wholeEgg =
  path(shape, '#E0CFA8', 'transform="translate(0 2)"') +
  path(shape, '#FFFBEF') +
  spots +
  path('M14 22Q18 10 26 8', 'none', 'stroke="#fff" stroke-width="4"');

/** The dinosaur with a happy eye instead of the icon's own. */
const glad = picture('sauropod').replace(
  /<path fill="#1c1c1c"[^>]*>/,
  line('M5 4Q6.200 2.200 7.400 4', '#1c1c1c', 0.9),
);

const baby =
  path('M12 17Q11 8 16 6Q21 4 25 7Q27 9 25 11.500Q22 13 20 12.500Q20 15 21 18Z', '#00D26A') +
  circle(20.5, 8.3, 1.1, '#1C1C1C') +
  line('M22 10.800Q23.500 11 24.500 10.200', '#008463', 0.7) +
  path('M10 6.500Q13 1 19 2.500Q23 3.200 23.500 5.500L21 5L19 6.600L16.500 4.800L14 7L12.500 5.500Z', '#FFFBEF') +
  path('M4 17L8 20L11.500 16.500L15 20L18.500 16.500L22 20L27 16.500Q28 30 16 30T4 17Z', '#FFFBEF') +
  path('M4.400 22Q6 30 16 30T27 22Q23 27.500 16 27.500T4.400 22Z', '#E0CFA8') +
  circle(10, 24, 1.6, '#BFE3A0') +
  circle(20, 23, 1.8, '#BFE3A0');

/**
 * The remainder scatters the heights between 44 and 65: the first four straws start at 44, 57, 48
 * and 61. Odd ones bend down and even ones up, and every third one is dark.
 */
const straws = Array.from({ length: 17 }, (_, i) => {
  const x = 14 + i * 18;
  return line(`M${x} ${44 + ((i * 13) % 22)}q16 ${i % 2 ? 16 : -12} 34 6`, i % 3 ? '#E0AC72' : '#9A6230', 7);
}).join('');
const nest = svg(
  340,
  150,
  path('M6 40Q170 74 334 40Q330 132 250 142Q170 150 90 142Q10 132 6 40Z', '#9A6230') +
    path('M6 34Q170 66 334 34Q330 122 250 132Q170 140 90 132Q10 122 6 34Z', '#C98A4B') +
    straws +
    Array.from({ length: 12 }, (_, i) =>
      line(`M${40 + i * 22} ${86 + ((i * 17) % 30)}q14 -10 30 2`, i % 2 ? '#B4763A' : '#E0AC72', 6),
    ).join(''),
);

/**
 * `egg-won` and `egg-open` have the same size, so one can take the place of the other without a
 * jump. The same holds for `mom` and `mom-glad`. If the icon had no path with the fill that `glad`
 * looks for, the replacement would change nothing and both mothers would look alike.
 */
export default {
  ...Object.fromEntries(tips.map((tip, i) => [`fly-${i + 1}`, sticker(flyer(tip), { size: 250, rim: 1.1 })])),
  egg: egg(132, wholeEgg),
  'egg-won': egg(60, wholeEgg),
  'egg-open': egg(
    60,
    path(shape, '#FFF3DF', 'fill-opacity=".55" stroke="#9A6230" stroke-width="3.500" stroke-dasharray="9 7"'),
  ),
  mom: sticker('sauropod', { size: 400, rim: 1, flip: true }),
  'mom-glad': sticker(glad, { size: 400, rim: 1, flip: true }),
  baby: sticker(baby, { size: 170, rim: 1.3 }),
  nest,
};
