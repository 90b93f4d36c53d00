/*
 * Provides four backgrounds: two use landscape and fill its slots, and two are painted from
 * scratch with scene. The fence, planks and bricks are markup made by counting, with remainders in
 * place of chance, so the result is the same each time. Paint order gives the depth, so the fence
 * follows the park's plants and the table front follows its planks.
 */
import { circle, line, rect } from '../../draw';
import { landscape, lighter, plants, scene } from '../../draw/landscape';

/**
 * Here y is the tip of the pickets, and they end 130 lower. The two rails are joined after them
 * and therefore run in front.
 */
const fence = (y: number) =>
  Array.from({ length: 31 }, (_, i) => {
    const x = -230 + i * 80;
    return `<path d="M${x} ${y + 130}V${y + 14}L${x + 20} ${y}L${x + 40} ${y + 14}V${y + 130}Z" fill="#FFF7E8"/>`;
  }).join('') + line(`M-240 ${y + 44}H2160M-240 ${y + 94}H2160`, '#F0DFC2', 16);

/** Planks of a table top. */
const planks = Array.from({ length: 7 }, (_, i) => {
  // Planks are 106 high in steps of 110, which leaves a gap of 4 where the background shows. The
  // remainders shift the grain: for i = 3 the two lines start at x 10 and 770.
  const y = 150 + i * 110;
  return (
    rect(-240, y, 2400, 106, 0, i % 2 ? '#E3B27A' : '#DDA96E') +
    line(`M${-200 + ((i * 370) % 900)} ${y + 40}q160 -14 320 0t320 0`, '#CF9658', 5) +
    line(`M${700 + ((i * 290) % 800)} ${y + 72}q140 12 280 0t280 0`, '#CF9658', 5)
  );
}).join('');

/**
 * Only one brick in four is drawn, and the pattern moves one column per row: row 0 has columns 0,
 * 4, 8 and so on, row 1 has 1, 5, 9 and 13. Odd rows also move half a step of 75, so the first
 * brick of row 1 is at (-15, 136).
 */
const bricks = Array.from({ length: 9 }, (_, row) =>
  Array.from({ length: 17 }, (_, column) =>
    (row * 7 + column * 5) % 4 ? '' : rect(-240 + column * 150 + (row % 2) * 75, 60 + row * 76, 130, 56, 10, '#F0D9B4'),
  ).join(''),
).join('');

/**
 * In the pond, the hills stay above y 290 and the near bank starts at about 990, which keeps the
 * area between free. In the yard, the lowest bricks end at 724, above the floor at 740.
 */
export default {
  'garbage-park': landscape('meadow', {
    behind:
      plants([
        { name: 'deciduous-tree', x: 120, y: 420, size: 230 },
        { name: 'evergreen-tree', x: 420, y: 400, size: 160 },
        { name: 'fountain', x: 1000, y: 400, size: 170 },
        { name: 'evergreen-tree', x: 1580, y: 390, size: 170 },
        { name: 'deciduous-tree', x: 1850, y: 420, size: 240 },
        { name: 'deciduous-tree', x: -140, y: 430, size: 200 },
        { name: 'evergreen-tree', x: 2060, y: 420, size: 190 },
      ]) + fence(300),
    middle:
      '<path d="M-240 590Q400 560 960 590T2160 580V720Q1500 740 960 720T-240 730Z" fill="#F3E2BE"/>' +
      line(
        'M-200 640q40 -10 80 0M300 620q40 -10 80 0M820 670q40 -10 80 0M1360 620q40 -10 80 0M1800 660q40 -10 80 0',
        '#E2CB9C',
        8,
      ),
  }),
  'garbage-pond': landscape('pond', {
    behind: plants([
      { name: 'deciduous-tree', x: 520, y: 262, size: 130 },
      { name: 'evergreen-tree', x: 1240, y: 262, size: 120 },
      { name: 'deciduous-tree', x: 2040, y: 262, size: 140 },
    ]),
    shapes: {
      far: [
        [-240, 225],
        [400, 190],
        [1000, 230],
        [1600, 185],
        [2160, 220],
      ],
      middle: [
        [-240, 265],
        [400, 285],
        [1000, 265],
        [1600, 290],
        [2160, 270],
      ],
      near: [
        [-240, 1000],
        [200, 990],
        [700, 1020],
        [1220, 1025],
        [1740, 1000],
        [2160, 1010],
      ],
    },
  }),
  'garbage-yard': scene(
    rect(-240, 0, 2400, 760, 0, '#F6E4C6') +
      bricks +
      rect(-240, 740, 2400, 340, 0, '#C98A4B') +
      rect(-240, 740, 2400, 14, 0, lighter('#C98A4B')) +
      rect(-240, 96, 2400, 34, 0, '#52647A') +
      rect(-240, 96, 2400, 10, 0, '#8FA3B8') +
      Array.from({ length: 13 }, (_, i) => circle(-160 + i * 190, 113, 7, '#2F4258')).join('') +
      plants([
        { name: 'potted-plant', x: 70, y: 790, size: 170 },
        { name: 'potted-plant', x: 1860, y: 790, size: 170 },
      ]),
  ),
  'garbage-table': scene(
    rect(-240, 0, 2400, 1080, 0, '#FBEBD0') +
      planks +
      rect(-240, 810, 2400, 270, 0, '#9A6230') +
      rect(-240, 810, 2400, 24, 0, '#C98A4B'),
  ),
};
