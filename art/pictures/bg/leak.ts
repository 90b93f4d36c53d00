// A back yard at midnight.
import { circle, line, path, rect, svg } from '../../draw';
import { plants, scattered, scene } from '../../draw/landscape';

/**
 * Taken off the stage height of 1080 to give the fence picture its height of 660. Coordinates
 * inside that picture start at its own top edge, not at the top of the stage.
 */
const TOP = 420;
/**
 * Twenty boards of this width fill exactly 2400, so change the width and the number of boards
 * together.
 */
const BOARD = 120;

/** A house with one lit window. The fence hides its foot. */
const house = (x: number, top: number, wide: number, fill: string, roof: string, lit: number) =>
  rect(x, top, wide, 420, 0, fill) +
  path(`M${x - 34} ${top + 6}L${x + wide / 2} ${top - 110}L${x + wide + 34} ${top + 6}Z`, roof) +
  rect(x + wide * 0.72, top - 120, 44, 90, 6, roof) +
  [0.18, 0.58].map((at, i) => rect(x + wide * at, top + 36, 66, 76, 10, i === lit ? '#FFC533' : '#0A1F34')).join('') +
  line(`M${x + wide * (lit ? 0.58 : 0.18) + 33} ${top + 38}v72`, fill, 7);

const boards = Array.from({ length: 20 }, (_, i) => {
  // Since 7 leaves 1 when divided by 3, boards 0, 3, 6 and so on sit 10 lower than the others.
  const [x, y] = [i * BOARD, (i * 7) % 3 ? 0 : 10];
  // The same outline is painted twice, the darker one 10 lower, which leaves a light rim along the
  // top. Insets of 3 on both sides leave a gap of 6 where the dark backing shows through.
  return (
    path(
      `M${x + 3} ${y + 44}Q${x + 3} ${y + 10} ${x + BOARD / 2} ${y}Q${x + BOARD - 3} ${y + 10} ${x + BOARD - 3} ${y + 44}V500H${x + 3}Z`,
      '#2C5A84',
    ) +
    path(
      `M${x + 3} ${y + 54}Q${x + 3} ${y + 20} ${x + BOARD / 2} ${y + 10}Q${x + BOARD - 3} ${y + 20} ${x + BOARD - 3} ${y + 54}V500H${x + 3}Z`,
      '#1B4165',
    )
  );
}).join('');

/**
 * Blade 1 starts at y 454, rises 45 and falls 44. The feet vary between 446 and 454, and the
 * ground painted from 450 downwards evens them out.
 */
const grass = Array.from(
  { length: 60 },
  (_, i) => `M${i * 41} ${446 + ((i * 5) % 3) * 4}l8 -${24 + ((i * 7) % 4) * 7}l12 ${26 + ((i * 7) % 4) * 6}`,
).join('');

/**
 * The last argument of a house, 0 or 1, picks the lit window and the place of its bar.
 */
export default {
  leak: scene(
    rect(-240, 0, 2400, 1080, 0, '#0A1F34') +
      scattered(26, 330)
        .map(([x, y], i) => circle(x, y, 2.5 + (i % 3), '#5F86AD'))
        .join('') +
      circle(520, 262, 84, '#FFE7A8') +
      circle(496, 240, 15, '#F1D38A') +
      circle(546, 286, 21, '#F1D38A') +
      circle(548, 226, 9, '#F1D38A') +
      house(-150, 300, 300, '#12304D', '#1B4165', 0) +
      house(190, 350, 190, '#0F2A45', '#173A5B', 1) +
      house(1500, 318, 260, '#12304D', '#1B4165', 1) +
      house(1830, 290, 290, '#0F2A45', '#173A5B', 0),
  ),
  /** The fence with grass in front, as wide as the widest stage. */
  'leak-fence': svg(
    2400,
    1080 - TOP,
    rect(0, 50, 2400, 480, 0, '#0F2A45') +
      boards +
      line(grass, '#2C7A5C', 10) +
      rect(0, 450, 2400, 300, 0, '#1F5F4B') +
      line(
        Array.from(
          { length: 40 },
          (_, i) => `M${i * 61 + 10} ${500 + ((i * 83) % 140)}q5 -20 14 -24m2 24q2 -16 12 -18`,
        ).join(''),
        '#2C7A5C',
        7,
      ) +
      plants([
        { name: 'wastebasket', x: 600, y: 554, size: 200 },
        { name: 'fish', x: 720, y: 604, size: 80 },
        { name: 'tulip', x: 470, y: 584, size: 100 },
        { name: 'tulip', x: 340, y: 534, size: 90 },
        { name: 'potted-plant', x: 1830, y: 554, size: 180 },
        { name: 'jack-o-lantern', x: 1690, y: 614, size: 130 },
        { name: 'mushroom', x: 1960, y: 594, size: 80 },
        { name: 'mushroom', x: 110, y: 584, size: 90 },
        { name: 'tulip', x: 2200, y: 554, size: 90 },
      ]),
  ),
};
