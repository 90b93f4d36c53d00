/*
 * Builds a town at dusk from two zigzag rooflines, with trees and a cobbled ledge in front.
 */
import { circle, group, land, line, path, picture, rect } from '../../draw';
import { ledge, scattered, scene } from '../../draw/landscape';

/**
 * Four rows of 15 stones, with every other row shifted by 80. Stone 17 is in row 1, column 2, at x
 * 188 and y 912.
 */
const stones = line(
  Array.from(
    { length: 60 },
    (_, i) => `M${-220 + (i % 15) * 164 + (Math.floor(i / 15) % 2) * 80} ${850 + Math.floor(i / 15) * 62}q40 -22 80 0`,
  ).join(''),
  '#5B5590',
  9,
);
/**
 * Each roof climbs 70, 96 or 122 and returns to y. The count is rounded up so that the roofs reach
 * the right edge: a step of 380 needs 7.
 */
const town = (y: number, fill: string, step: number) =>
  path(
    `M-240 1080V${y}${Array.from({ length: Math.ceil(2400 / step) }, (_, i) => `l${step / 2} ${-70 - (i % 3) * 26}l${step / 2} ${70 + (i % 3) * 26}`).join('')}V1080Z`,
    fill,
  );

/**
 * The lower, darker town comes second and overlaps the distant one.
 */
export default {
  /** A small town at dusk. */
  game1010: scene(
    rect(-240, 0, 2400, 1080, 0, '#4A5A9C') +
      circle(300, 330, 92, '#FFF1C4') +
      circle(270, 306, 16, '#F2DFA2') +
      circle(330, 360, 22, '#F2DFA2') +
      scattered(34, 420)
        .map(([x, y], i) => circle(x, y, 4 + (i % 2) * 2, '#C9D4F5'))
        .join('') +
      town(620, '#3F4D8A', 300) +
      town(720, '#364279', 380) +
      group(picture('evergreen-tree'), 30, 560, 8) +
      group(picture('evergreen-tree'), 1690, 560, 8) +
      land(ledge, '#4B4680', '#6D67A8') +
      stones,
  ),
};
