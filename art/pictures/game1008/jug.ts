/*
 * Draws the crow, three stones, a turtle, and the jug with its water, straw and pile of stones.
 * Jug, water and straw are separate pictures, and the glass is nearly clear, so that what lies
 * behind it can be seen.
 */
import { circle, group, line, path, rect, sticker, stickerBody, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/**
 * The dark shape is drawn first and reaches lower than the face, so a strip of it shows as the
 * shaded underside.
 */
const stone = (face: string, light: string, dark: string) =>
  svg(
    96,
    80,
    path('M6 50Q4 18 36 10Q68 -2 86 26Q100 62 70 72Q26 86 6 50Z', dark) +
      path('M6 46Q4 18 36 10Q68 -2 86 24Q96 52 68 62Q26 74 6 46Z', face) +
      line('M24 32Q32 20 48 20', light, 7),
  );
const straw = (x: number, y: number, scale: number) => group(line('M0 0L10 -7', '#F4523F', 2.2), x, y, scale);

/**
 * The white outline of the jug isn't closed, which leaves the top open. Its walls are 310 apart
 * with a stroke of 16, so 294 is free between them, and water 296 wide can reach just under both.
 * In the pile, the four lower stones come first and the upper three overlap them. Its rows mix
 * numbers and text, hence the conversions.
 */
export default {
  ...feeling('crow', 'blackbird', { size: 300 }),
  'crow-small': svg(180, 156, stickerBody('blackbird') + straw(18, 9, 1.1), '-3.2 -3.2 44 38.4'),
  'rock-1': stone('#A9B6C6', '#DCE4EC', '#7C8FA6'),
  'rock-2': stone('#C4B39A', '#E8DDCB', '#9A8870'),
  'rock-3': stone('#8E9DB3', '#BFCADA', '#6A7A92'),
  turtle: sticker('turtle', { size: 150 }),
  water: svg(
    296,
    420,
    rect(0, 0, 296, 420, 34, '#6DBBE6') +
      rect(0, 0, 296, 20, 10, '#C9EAF9') +
      circle(60, 80, 9, '#A5D9F3') +
      circle(230, 150, 7, '#A5D9F3') +
      circle(90, 250, 8, '#A5D9F3'),
  ),
  jug: svg(
    370,
    440,
    path('M26 14Q52 60 30 110V380Q30 426 78 426H292Q340 426 340 380V110Q318 60 344 14Z', '#EAF6FC', 'opacity=".3"') +
      line('M26 14Q52 60 30 110V380Q30 426 78 426H292Q340 426 340 380V110Q318 60 344 14', '#fff', 16) +
      line('M70 130V330M70 366V372', '#fff', 14, 'opacity=".85"'),
  ),
  straw: svg(
    130,
    380,
    line('M30 366V110L106 22', '#fff', 34) +
      line('M30 366V110L106 22', '#F4523F', 20) +
      line('M30 330V300M30 250V220M30 170V140M52 84L70 64', '#fff', 20),
  ),
  pile: svg(
    330,
    130,
    [
      [10, 56, '#7C8FA6'],
      [84, 60, '#9A8870'],
      [160, 56, '#6A7A92'],
      [232, 60, '#7C8FA6'],
      [48, 14, '#A9B6C6'],
      [124, 8, '#C4B39A'],
      [196, 16, '#8E9DB3'],
    ]
      .map(([x, y, fill]) =>
        group(
          path('M6 46Q4 18 36 10Q68 -2 86 24Q96 52 68 62Q26 74 6 46Z', String(fill)) +
            line('M24 32Q32 20 48 20', '#fff', 6, 'opacity=".5"'),
          Number(x),
          Number(y),
        ),
      )
      .join(''),
  ),
};
