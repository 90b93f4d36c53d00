/*
 * Draws a sea with an island above the water, and fish and plants below it. The scene paints from
 * far to near, and the joins rely on this: the water comes after the island and covers its foot,
 * and the seabed in turn covers the feet of the weeds.
 */
import { circle, cloud, group, land, line, path, picture, rect } from '../../draw';
import { plants, scene } from '../../draw/landscape';

/**
 * The water and the light beams both start here. The island's ends at y 570 stay hidden only while
 * the surface lies higher than that.
 */
const SURFACE = 540;
/**
 * Draws two strands, the right one 0.7 times as high. The t command mirrors the first bend, which
 * gives an S shape. The minus signs are part of the text, so high must be positive.
 */
const weed = (x: number, y: number, high: number, fill: string) =>
  line(
    `M${x} ${y}q-26 -${high / 4} 0 -${high / 2}t0 -${high / 2}M${x + 34} ${y}q26 -${high / 5} 0 -${high * 0.35}t0 -${high * 0.35}`,
    fill,
    20,
  );
/** Light from above. */
const beams = [150, 620, 1240, 1720]
  .map((x, i) => path(`M${x} ${SURFACE}h${130 + i * 10}l-120 370h-${190 + i * 10}Z`, '#fff', 'opacity=".1"'))
  .join('');
/**
 * Pictures are 32 units wide, so size 80 means a scale of 2.5.
 */
const small = (name: string, x: number, y: number, size: number) => group(picture(name), x, y, size / 32);
const rising = [
  [-60, 700, 12],
  [-30, 640, 8],
  [820, 760, 9],
  [846, 700, 13],
  [1880, 680, 11],
  [1906, 740, 7],
]
  .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="#A9DDF2" stroke-width="5"/>`)
  .join('');

export default {
  deepsea: scene(
    rect(-240, 0, 2400, 700, 0, '#DDF0FB') +
      cloud(80, 190, 1.1) +
      cloud(1560, 150, 1.2) +
      cloud(-160, 290, 0.8) +
      cloud(2000, 260, 0.8) +
      land(
        [
          [1480, 570],
          [1640, 480],
          [1760, 430],
          [1900, 500],
          [2020, 570],
        ],
        '#F0D797',
        '#F9EBC4',
        { bottom: 580 },
      ) +
      small('palm-tree', 1690, 320, 140) +
      rect(-240, SURFACE, 2400, 640, 0, '#4FA6D8') +
      rect(-240, 680, 2400, 400, 0, '#3B8CC4') +
      rect(-240, 810, 2400, 270, 0, '#2C74AC') +
      beams +
      rising +
      small('tropical-fish', 250, 640, 80) +
      small('fish', 1560, 700, 74) +
      small('fish', 1650, 660, 54) +
      small('blowfish', -150, 620, 70) +
      small('squid', 2030, 640, 80) +
      weed(20, 960, 250, '#2E8F74') +
      weed(1840, 960, 280, '#2E8F74') +
      weed(-190, 960, 200, '#3FA35A') +
      weed(2080, 960, 220, '#3FA35A') +
      land(
        [
          [-240, 940],
          [200, 915],
          [700, 950],
          [1220, 925],
          [1740, 950],
          [2160, 920],
        ],
        '#E8CB85',
        '#F6E0AE',
      ) +
      plants([
        { name: 'coral', x: -80, y: 1000, size: 130 },
        { name: 'coral', x: 2010, y: 1010, size: 140 },
        { name: 'spiral-shell', x: 2110, y: 1060, size: 70 },
        { name: 'rock', x: -180, y: 1050, size: 110 },
      ]) +
      circle(960, 1062, 6, '#D4B468'),
  ),
};
