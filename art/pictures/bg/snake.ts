// A kitchen after baking.
import { group, line, path, rect } from '../../draw';
import { lighter, plants, scene } from '../../draw/landscape';

/**
 * Tiles of 160 by 104 lie 168 and 112 apart, which leaves joints of 8. Odd rows move left by half
 * a step, 84, and 15 tiles still reach x 2188, past the edge at 2160. The darker colour falls
 * where i * 3 + row is divisible by 5.
 */
const tiles = [0, 1, 2, 3, 4, 5]
  .flatMap((row) =>
    Array.from({ length: 15 }, (_, i) =>
      rect(-240 + i * 168 - (row % 2) * 84, row * 112, 160, 104, 14, (i * 3 + row) % 5 ? '#FBEFD9' : '#F8E6C6'),
    ),
  )
  .join('');

const board = (y: number) => rect(-240, y, 2400, 16, 0, lighter('#C98A4B', 0.35));

/** A rolling pin on the counter. */
const pin = (x: number, y: number, turn: number) =>
  group(
    rect(-190, -16, 380, 32, 16, '#9A6230') +
      rect(-126, -34, 252, 68, 26, '#E0AC72') +
      line('M-96 -14H60', '#F2CB99', 10),
    x,
    y,
    1,
    turn,
  );

/**
 * The counter starts at 660 and has to follow the tiles, whose last row ends at 664.
 */
export default {
  snake: scene(
    rect(-240, 0, 2400, 1080, 0, '#F3DFBB') +
      tiles +
      rect(-240, 660, 2400, 420, 0, '#C98A4B') +
      board(660) +
      line('M-240 780H2160M-240 900H2160M-240 1010H2160', '#B87A3D', 5) +
      path('M-240 660H2160V676H-240Z', '#E0AC72') +
      plants([
        { name: 'honey-pot', x: 40, y: 700, size: 150 },
        { name: 'egg', x: 1850, y: 730, size: 90 },
        { name: 'egg', x: 1905, y: 745, size: 90 },
        { name: 'glass-of-milk', x: -130, y: 720, size: 170 },
        { name: 'butter', x: 2040, y: 740, size: 150 },
      ]) +
      pin(40, 960, -62) +
      pin(2060, 950, 70),
  ),
};
