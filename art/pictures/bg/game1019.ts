/*
 * Builds a workshop from flat layers, painted from the wall to the bench at the bottom. Tools and
 * jars come from small helpers that place a picture or a few rectangles, and they follow the board
 * and the shelf in the string so that they lie on top.
 */
import { circle, group, line, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/**
 * The grid has a pitch of 44 and runs from (1340, 270) to (1912, 622), which stays inside the
 * board.
 */
const holes = Array.from({ length: 9 }, (_, row) =>
  Array.from({ length: 14 }, (_, i) => circle(1340 + i * 44, 270 + row * 44, 5, '#B98250')).join(''),
).join('');

/**
 * Pictures are drawn on a square of 32 units, so size / 32 turns a wanted size into a scale: 130
 * gives about 4.06.
 */
const tool = (name: string, x: number, y: number, size: number, turn = 0) =>
  group(picture(name), x, y, size / 32, turn);

/** A jar with buttons, screws and beads. */
const jar = (x: number, fill: string) =>
  rect(x, 396, 66, 76, 14, '#F4FBFD') + rect(x + 5, 424, 56, 44, 10, fill) + rect(x + 4, 386, 58, 16, 6, '#9A6230');

/**
 * Jars have a fixed height that fits this shelf: they end at y 472, just over its top at 468. The
 * floor lines fan out from x 960, with steps of 130 at the wall and 170 at the bench.
 */
export default {
  /** A workshop with a tool board, a shelf and a tiled floor. */
  game1019: scene(
    rect(-240, 0, 2400, 1080, 0, '#BFDDE3') +
      rect(-240, 0, 2400, 700, 0, '#CDE6EA') +
      line('M-240 240H2160M-240 470H2160', '#BCD9DF', 6) +
      rect(1310, 236, 640, 418, 26, '#9A6230') +
      rect(1310, 228, 640, 414, 26, '#D9A066') +
      holes +
      tool('hammer', 1370, 290, 130) +
      tool('screwdriver', 1540, 280, 130) +
      tool('carpentry-saw', 1680, 300, 150) +
      tool('magnet', 1390, 460, 120) +
      tool('straight-ruler', 1560, 470, 120) +
      tool('gear', 1730, 480, 110) +
      rect(-240, 476, 560, 26, 8, '#9A6230') +
      rect(-240, 468, 560, 24, 8, '#C98A4B') +
      jar(-120, '#F4523F') +
      jar(-20, '#FFC533') +
      jar(80, '#4FA8EC') +
      jar(180, '#3DBE7B') +
      rect(-240, 690, 2400, 390, 0, '#7FA9B8') +
      rect(-240, 690, 2400, 14, 0, '#5F8A99') +
      line(
        Array.from({ length: 21 }, (_, i) => `M${960 + (i - 10) * 130} 704L${960 + (i - 10) * 170} 800`).join('') +
          'M-240 746H2160',
        '#92BAC8',
        5,
      ) +
      rect(-240, 800, 2400, 280, 0, '#9A6230') +
      rect(-240, 792, 2400, 30, 0, '#E0AC72') +
      rect(-240, 822, 2400, 258, 0, '#C98A4B') +
      line('M-100 900H240M420 1040H760M960 890H1300M1500 1046H1800M1900 900H2100', '#B5783C', 7),
  ),
};
