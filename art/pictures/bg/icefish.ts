/*
 * Builds a winter scene in which land lies above a cut through the ice. The pieces are painted
 * from far to near: sky, northern lights, peaks, falling snow, the snowfield with its igloo and
 * plants, and at last the water, ice and fish. Snowflakes come before the snowfield, so it hides
 * those that fall too low.
 */
import { circle, group, land, line, path, picture, rect } from '../../draw';
import { plants, scene, scattered } from '../../draw/landscape';

/**
 * The water's top, the ice slab and its cracks follow this height. The sky (700 high), the deep
 * water at 880, the igloo and the plants have fixed numbers and need their own change.
 */
const ICE = 640;
/**
 * Here x is below the summit and y is the foot. The dark side and the snow cap start from the same
 * summit as the face and must be painted after it. Size 1 at (250, 590) gives a base from -10 to
 * 530 and a top at 270.
 */
const peak = (x: number, y: number, size: number, face: string, dark: string) =>
  path(`M${x - 260 * size} ${y}L${x} ${y - 320 * size}L${x + 280 * size} ${y}Z`, face) +
  path(`M${x} ${y - 320 * size}L${x + 280 * size} ${y}H${x + 60 * size}L${x - 20 * size} ${y - 170 * size}Z`, dark) +
  path(
    `M${x} ${y - 320 * size}L${x + 76 * size} ${y - 232 * size}L${x + 36 * size} ${y - 214 * size}L${x + 4 * size} ${y - 240 * size}L${x - 36 * size} ${y - 206 * size}L${x - 68 * size} ${y - 236 * size}Z`,
    '#fff',
  );

/**
 * The origin is the middle of the foot. The doorway follows the block lines so that it covers
 * them.
 */
const igloo = (x: number, y: number) =>
  group(
    path('M-150 0Q-146 -140 0 -140T150 0Z', '#fff') +
      path('M30 -136Q146 -130 150 0H70Q80 -90 30 -136Z', '#DCEBF8') +
      line('M-142 -46H142M-116 -94H116M-60 -138V-94M40 -138V-94M-90 -94V-46M90 -94V-46M0 -94V-46', '#BFD9EE', 6) +
      path('M-56 0V-40Q-54 -80 0 -80T56 -40V0Z', '#BFD9EE') +
      path('M-38 0V-36Q-36 -62 0 -62T38 -36V0Z', '#34577A'),
    x,
    y,
    1,
  );

/** Northern lights. */
const aurora =
  path(
    'M-240 120Q200 20 620 150T1400 90T2160 160V260Q1760 200 1400 220T620 290Q200 150 -240 250Z',
    '#8FE3C8',
    'opacity=".4"',
  ) +
  path(
    'M-240 200Q240 110 640 230T1420 170T2160 230V300Q1760 270 1420 270T640 340Q240 210 -240 300Z',
    '#C4A9F0',
    'opacity=".4"',
  );
const snow = scattered(70, 560)
  .map(([x, y], i) => circle(x, y, 4 + (i % 3) * 2, '#fff'))
  .join('');

/**
 * The lower edge of the ice is drawn from right to left in 24 waves of 100, exactly the width of
 * 2400. The two halves of a wave go up and down by the same 4, so the edge returns to its height.
 * For the fish, the pattern replaces fill colours but skips fill="none", which turns the picture
 * into a silhouette without filling its open outlines.
 */
export default {
  icefish: scene(
    rect(-240, 0, 2400, 700, 0, '#A9CBEA') +
      aurora +
      peak(250, 590, 1, '#D6E6F5', '#B7D0E8') +
      peak(-60, 590, 0.7, '#C8DCF0', '#AAC7E2') +
      peak(1560, 590, 1.1, '#D6E6F5', '#B7D0E8') +
      peak(1930, 590, 0.8, '#C8DCF0', '#AAC7E2') +
      snow +
      land(
        [
          [-240, 560],
          [300, 540],
          [960, 566],
          [1600, 536],
          [2160, 560],
        ],
        '#F4FAFF',
        '#FFFFFF',
      ) +
      igloo(1640, 636) +
      plants([
        { name: 'evergreen-tree', x: 40, y: 600, size: 190 },
        { name: 'evergreen-tree', x: 170, y: 620, size: 140 },
        { name: 'snowman', x: 1880, y: 650, size: 170 },
        { name: 'evergreen-tree', x: 2060, y: 610, size: 190 },
        { name: 'evergreen-tree', x: -130, y: 610, size: 220 },
      ]) +
      // A cross-section of the ice, with dark water below.
      rect(-240, ICE + 60, 2400, 500, 0, '#2C74AC') +
      rect(-240, 880, 2400, 200, 0, '#1F5A8C') +
      path(
        `M-240 ${ICE + 40}H2160V${ICE + 96}${Array.from({ length: 24 }, (_, i) => `q-26 ${i % 2 ? 34 : 16} -50 ${i % 3 ? 4 : -4}t-50 ${i % 3 ? -4 : 4}`).join('')}Z`,
        '#CFE8F7',
      ) +
      rect(-240, ICE + 36, 2400, 14, 0, '#fff') +
      line(`M-100 ${ICE + 66}l50 14M420 ${ICE + 64}l60 10M1280 ${ICE + 70}l70 -6M1780 ${ICE + 66}l50 12`, '#fff', 8) +
      group(picture('fish').replace(/fill="(?!none)[^"]*"/g, 'fill="#25649A"'), -150, 790, 2.4) +
      group(picture('fish').replace(/fill="(?!none)[^"]*"/g, 'fill="#25649A"'), 2040, 800, 2.2),
  ),
};
