/*
 * Builds SVG strings for a scarecrow in three moods, a blackbird, a lollipop broken in two and an
 * ear of corn. Small helpers return markup, which is joined with plus signs. The order of joining
 * is the order of painting, so a later shape covers an earlier one: the face goes over the head,
 * and the hat over the hair and the top of the head. The finished markup gets a sticker rim and a
 * frame, and the default export holds the results by name. The strings are made once, when the
 * module loads.
 */
import { circle, group, line, path, picture, rect, sticker, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { ink, wood, woodEdge } = tokens.color;
/**
 * The hands, legs, hair, buttons and hat share this colour; the darker one below serves for the
 * underside of the brim and the streaks on the hat.
 */
const straw = '#F5C443';
const strawShade = '#DB9E27';

/** Draws the left half twice, the second time mirrored at x = 22. */
const both = (half: string) => half + `<g transform="translate(44 0) scale(-1 1)">${half}</g>`;

/**
 * The keys of the faces. A new mood doesn't compile until it has a face, but it also needs its own
 * entry in the default export to become a picture.
 */
type Mood = 'glad' | 'sad' | 'happy';
/**
 * An ink dot with a white glint up and to the right: eye(18.2, 17.6) puts the glint at 18.7, 17.1.
 */
const eye = (x: number, y: number) => circle(x, y, 1.5, ink) + circle(x + 0.5, y - 0.5, 0.5, '#fff');
/**
 * Faces use the coordinates of the whole scarecrow, with the head's centre at x = 22, so the eyes
 * at 18.2 and 25.8 lie 3.8 to either side. As y grows downwards, a mouth smiles when its middle
 * has the larger y: glad bends from 22.2 to 25.8, sad from 24.8 up to 21.6. The happy face has
 * arcs for closed eyes and doesn't use the eye helper.
 */
const faces: Record<Mood, string> = {
  glad:
    eye(18.2, 17.6) +
    eye(25.8, 17.6) +
    line('M17.6 22.200Q22 25.800 26.4 22.200M19.4 22.600V24M22 23.400V25M24.6 22.600V24', ink, 0.7),
  sad:
    eye(18.2, 18.2) +
    eye(25.8, 18.2) +
    line('M16.2 16.300L19.4 15M27.8 16.300L24.6 15M18.4 24.800Q22 21.600 25.6 24.8', ink, 0.7) +
    path('M29 19.500Q30.8 22.400 29 23.200Q27.2 22.400 29 19.500Z', '#6EBBF5'),
  happy:
    line('M16.5 18.200Q18.2 15.700 19.9 18.200M24.1 18.200Q25.8 15.700 27.5 18.2', ink, 0.9) +
    path('M17.4 21.400H26.6Q25.6 26.200 22 26.200T17.4 21.400Z', '#8A1F3D') +
    path('M19.6 25Q22 23.200 24.4 25Q23.4 26.200 22 26.200T19.600 25Z', '#FF7D8E'),
};

/** Returns the scarecrow on its pole with open arms. */
const scarecrow = (mood: Mood) =>
  rect(20.4, 54, 3.2, 21, 1, wood) +
  rect(1, 31.4, 42, 2.2, 1, wood) +
  both(path('M8 29.400L1.600 27L3.600 30L-1 30.800L2.400 32.600L-.6 35.600L3.4 35L3 38L8 35.600Z', straw)) +
  path(
    'M12.5 56L11.5 63L14.8 59.500L17 64.500L19.400 59.500L22 64L24.6 59.500L27 64.500L29.2 59.500L32.5 63L31.5 56Z',
    straw,
  ) +
  both(
    path('M17 27.500L6.4 28.800L7 32.500L6 36.600L17 38.500Z', '#E8573F') +
      line('M9.6 28.500L9.9 37.100M13.3 28L13.5 37.8', '#FF8E75', 0.9),
  ) +
  path('M14 27H30L31.5 47H12.5Z', '#E8573F') +
  path('M15.6 35.500H28.400L33 57.500L29.6 60L26 57.600L22 60L18 57.600L14.4 60L11 57.500Z', '#3F7FC1') +
  line('M22 49.500V59', '#2C64A0', 0.8) +
  line('M17 27.800L17.600 36M27 27.800L26.4 36', '#3F7FC1', 2.2) +
  circle(17.7, 36.8, 1, straw) +
  circle(26.3, 36.8, 1, straw) +
  group(
    rect(0, 0, 5.4, 5.4, 0.8, '#FFC93B') + line('M.9 .9H4.5V4.5H.9Z', '#C98413', 0.45, 'stroke-dasharray=".9 .9"'),
    24.4,
    47,
    1,
    10,
  ) +
  line('M18.5 41H25.500V43.5Q22 46 18.5 43.5Z', '#2C64A0', 0.7) +
  path('M13.4 26.400Q22 31 30.6 26.400L31 29.600Q22 35 13 29.600Z', '#43A567') +
  path('M16.6 30.500L20.4 31.600L18.8 39L17 37.400L14.6 38.200Z', '#37925A') +
  both(path('M14 12L8.400 17L11.400 17L7.800 21.600L11.400 21L10 25L14.6 23Z', straw)) +
  circle(22, 18, 9.7, '#F4DBAC') +
  path('M12.9 21.500A9.700 9.700 0 0 0 31.1 21.500Q22 29.500 12.9 21.500Z', '#E5C184') +
  circle(15.4, 21.2, 1.7, '#FF9E7D') +
  circle(28.6, 21.2, 1.7, '#FF9E7D') +
  path('M22 17.800L20.4 21.200H23.6Z', '#F4873A') +
  faces[mood] +
  path('M5 12.400Q5 9.600 14 9.200H30Q39 9.600 39 12.400Q39 14.600 22 14.600T5 12.400Z', strawShade) +
  path('M5 11.600Q5 8.800 14 8.400H30Q39 8.800 39 11.600Q39 13 22 13T5 11.600Z', straw) +
  path('M14.200 11Q13.400 2.200 17.600 1.200Q22 -.6 26.4 1.200Q30.6 2.200 29.8 11Q22 12.400 14.2 11Z', straw) +
  line('M17.5 2.800L16.8 7M22 1.400V7M26.5 2.800L27.2 7', strawShade, 0.6) +
  path('M14 7.600Q22 9.200 30 7.600L29.800 11Q22 12.400 14.2 11Z', '#C8453B') +
  line('M20.4 66L21 71', woodEdge, 0.6);

/**
 * The frame runs from x = -4.5 to 48.5, so its middle is 22, the axis at which the arms and hair
 * are mirrored. The hands reach from -1 to 45, which leaves 3.5 on both sides for the rim. Keep
 * 400 by 608 close to the proportion of 53 to 80.5 when changing either.
 */
const standing = (mood: Mood) =>
  svg(400, 608, stickerBody(`<g>${scarecrow(mood)}</g>`, { rim: 1.3 }), '-4.5 -3 53 80.5');

/** The line along which the lollipop breaks. */
const crack = 'L20.500 10L17 14.500L13.500 10.500L10 14.500L6.500 10L3 13.500L-3 11';
/**
 * Cuts one part out of the whole lollipop. The clip sits on the outer group and the rotation on
 * the inner one, so the crack stays in the coordinates of the frame while the lollipop turns by 45
 * degrees. The name becomes the id of the clip path and must differ between parts that share a
 * page. Both parts keep the same frame, so laid over each other they fit together again.
 */
const half = (name: string, area: string) =>
  svg(
    120,
    190,
    `<clipPath id="${name}"><path d="${area}"/></clipPath><g clip-path="url(#${name})"><g transform="rotate(45 12 12)">${stickerBody('lollipop', { rim: 1.6 })}</g></g>`,
    '-0.5 -0.5 25 39.6',
  );

/** The ear of corn from a wrong box. */
const corn = `<g>${picture('ear-of-corn')}</g>`;

/**
 * Both lollipop areas start at 27, 13 and follow the same crack to the left. The stick then closes
 * below it, down to y = 42, and the piece above it, up to y = -3. These outer edges lie beyond the
 * visible frame, so only the crack shows as a cut.
 */
export default {
  scarecrow: standing('glad'),
  'scarecrow-sad': standing('sad'),
  'scarecrow-happy': standing('happy'),
  crow: sticker('blackbird', { size: 130, rim: 1.8 }),
  'lollipop-stick': half('stick', `M27 13${crack}V42H27Z`),
  'lollipop-piece': half('piece', `M27 13${crack}V-3H27Z`),
  corn: sticker(corn, { size: 150, rim: 1.8 }),
};
