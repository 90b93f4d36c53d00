// Hide-and-seek in the snow: the doors, the animal that counts, and a snowman that grows.
import { circle, group, line, path, rect, stickerBody, svg } from '../../draw';

/**
 * The curves of the door are written for this width, with their middle near 127. Changing it would
 * stretch the rectangles but leave the curves where they are.
 */
const WIDTH = 255;
/**
 * The bluish lower edge is the same block as the white one, moved down by 12. Both are therefore
 * 12 less than this height, so that the edge still ends inside the picture.
 */
const HEIGHT = 335;

/** The closed door of an igloo. */
const door = svg(
  WIDTH,
  HEIGHT,
  rect(0, 12, WIDTH, HEIGHT - 12, 42, '#5F93BE') +
    rect(0, 0, WIDTH, HEIGHT - 12, 42, '#FFFFFF') +
    rect(13, 13, WIDTH - 26, HEIGHT - 38, 30, '#BFDDF3') +
    path('M24 292V170Q24 58 127 58T231 170V292Z', '#EAF5FD') +
    line(
      'M30 150H78M176 150H225M26 204H66M189 204H229M26 252H66M189 252H229M92 74V112M162 74V112M52 112H92M162 112H204',
      '#A9CBE4',
      6,
    ) +
    path('M70 296V186Q70 122 127 122T185 186V296Z', '#8A5A34') +
    path('M82 296V188Q82 134 127 134T173 188V296Z', '#B97A48') +
    line('M112 138V294M143 138V294', '#8A5A34', 5) +
    circle(160, 222, 9, '#FFC533') +
    path('M13 285H242V282Q242 297 212 297H43Q13 297 13 282Z', '#FFFFFF'),
);

/** Paws in front of the eyes, while the animal counts. */
const paws = [12.4, 19.6]
  .map(
    (x) =>
      circle(x, 15.6, 4.3, '#9B9B9B') +
      circle(x, 15.6, 3.7, '#F4F4F4') +
      line(`M${x - 1.4} 12.6V14M${x} 12.3V13.8M${x + 1.4} 12.6V14`, '#9B9B9B', 0.5),
  )
  .join('');
/**
 * `more` uses the units of the sticker, 32 across, and is drawn over it. At scale 8.4 the head is
 * about 269 wide, which leaves some 26 on either side. The paw at x 12.4 lands at 26 + 12.4 x 8.4,
 * about 130.
 */
const bear = (more = '') => svg(320, 320, group(stickerBody('polar-bear') + more, 26, 26, 8.4));

/**
 * The blue disc sits 4 lower and is 5 larger in radius, so its rim shows 1 at the top and 9 at the
 * bottom, like a shadow.
 */
const ball = (x: number, y: number, r: number) => circle(x, y + 4, r, '#A9C8E0') + circle(x, y, r - 5, '#FFFFFF');

/** Returns the snowman. It gets one more part for each animal that is found. */
const snowman = (parts: number) =>
  svg(
    220,
    330,
    (parts > 0 ? ball(110, 250, 74) : '') +
      (parts > 1 ? ball(110, 150, 56) + circle(110, 132, 6, '#1B3350') + circle(110, 160, 6, '#1B3350') : '') +
      (parts > 2
        ? ball(110, 74, 42) +
          circle(95, 66, 6, '#1B3350') +
          circle(125, 66, 6, '#1B3350') +
          path('M108 76L146 86L108 90Z', '#FF822D')
        : '') +
      (parts > 3
        ? line('M64 148L16 112M28 121L20 130M156 148L204 112M192 121L200 130', '#8A5A34', 9) +
          line('M76 108Q110 126 144 108M134 116L142 154', '#DE4B3B', 18)
        : '') +
      (parts > 4
        ? rect(66, 30, 88, 12, 6, '#1B3350') + rect(82, -2, 56, 38, 8, '#1B3350') + rect(82, 20, 56, 10, 0, '#FFC533')
        : ''),
    '0 -8 220 338',
  );

/**
 * The snowmen build on each other: number 3 has the parts of 1 and 2 plus the head, 4 adds arms
 * and scarf, 5 the hat. They share one frame, so the lower balls stay in place as it grows. The
 * frame starts at -8 because the hat reaches above 0.
 */
export default {
  door,
  bear: bear(),
  'bear-counts': bear(paws),
  ...Object.fromEntries([1, 2, 3, 4, 5].map((parts) => [`snowman-${parts}`, snowman(parts)])),
};
