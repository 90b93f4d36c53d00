/*
 * Draws a hairdresser's room from a striped wall, a tiled floor and furniture. FLOOR is the line
 * where wall and floor meet, and the tiles, skirting and stripes follow it. The mirror, shelves,
 * poles and plants have fixed heights and must be moved by hand if it changes.
 */
import { circle, group, line, path, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const FLOOR = 690;
const wall = Array.from({ length: 25 }, (_, i) => rect(-240 + i * 100, 0, 50, FLOOR, 0, '#F9E3C6')).join('');
const floor = Array.from({ length: 26 * 3 }, (_, i) => {
  const [column, row] = [i % 26, Math.floor(i / 26)];
  // The three rows touch, because a top is the sum of the heights before it: 70 + 120 is 190. They
  // end at FLOOR + 390, which is 1080.
  const [top, tall] = [
    [FLOOR, 70],
    [FLOOR + 70, 120],
    [FLOOR + 190, 200],
  ][row] as [number, number];
  // Nearer tiles are larger, so that all lines meet in the distance.
  const at = (n: number, y: number) => Math.round(960 + (n - 13) * (96 + (y - FLOOR) * 0.32));
  // Only odd tiles are drawn, and the pale floor shows through as the others. Column 13 of row 0
  // runs from 960 to 1056 at its top and from 960 to 1078 at its bottom. Neighbours compute shared
  // corners with the same call, so no gaps appear.
  return (column + row) % 2
    ? path(
        `M${at(column, top)} ${top}H${at(column + 1, top)}L${at(column + 1, top + tall)} ${top + tall}H${at(column, top + tall)}Z`,
        '#C2E0DF',
      )
    : '';
}).join('');

/** A round mirror with lamps, behind the chair. */
const mirror =
  circle(960, 470, 236, '#C98A4B') +
  circle(960, 470, 214, '#DDF0FB') +
  line('M838 420L920 318M850 498L1010 312', '#F3FAFE', 20) +
  Array.from({ length: 9 }, (_, i) => {
    // The angle runs from pi to 2 pi, which is the upper half because y points down: i = 4 gives
    // (960, 245). Radius 225 is the middle of the frame between 214 and 236.
    const angle = Math.PI + (i * Math.PI) / 8;
    return circle(Math.round(960 + Math.cos(angle) * 225), Math.round(470 + Math.sin(angle) * 225), 13, '#FFE28A');
  }).join('');

/**
 * A picture of 32 units at scale 2.3 is about 74 high, so starting at 590 - 74 makes it stand on
 * the board. The board grows with the number of things.
 */
const shelf = (x: number, things: readonly string[]) =>
  things.map((name, i) => group(picture(name), x + 14 + i * 76, 590 - 74, 2.3)).join('') +
  rect(x - 10, 590, things.length * 76 + 30, 16, 6, '#9A6230') +
  rect(x - 10, 586, things.length * 76 + 30, 10, 5, '#C98A4B');

/** A barber's pole. */
const pole = (x: number) =>
  group(
    rect(-34, 0, 68, 270, 14, '#fff') +
      [0, 1, 2, 3, 4]
        .map((i) =>
          path(`M-34 ${34 + i * 50}L34 ${i * 50}V${24 + i * 50}L-34 ${58 + i * 50}Z`, i % 2 ? '#5B7FD6' : '#F4523F'),
        )
        .join('') +
      rect(-44, -26, 88, 40, 14, '#93A5B6') +
      rect(-44, 256, 88, 40, 14, '#93A5B6') +
      circle(0, -40, 24, '#FFD873'),
    x,
    340,
  );

export default {
  hair: scene(
    rect(-240, 0, 2400, FLOOR, 0, '#FDEFD9') +
      wall +
      rect(-240, FLOOR - 60, 2400, 60, 0, '#7FC6C9') +
      rect(-240, FLOOR - 66, 2400, 12, 0, '#B5E0E0') +
      mirror +
      shelf(270, ['lotion-bottle', 'soap', 'sponge', 'hair-pick']) +
      shelf(1330, ['mirror', 'lotion-bottle', 'razor', 'scissors']) +
      rect(-240, FLOOR, 2400, 400, 0, '#E8F4F2') +
      floor +
      pole(60) +
      pole(1860) +
      group(picture('potted-plant'), -170, 470, 7.4) +
      group(picture('potted-plant'), 1960, 470, 7.4),
  ),
};
