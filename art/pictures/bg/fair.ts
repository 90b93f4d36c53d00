/*
 * Paints an evening fair from back to front: sky, sun, clouds, flat outlines of rides, three hills
 * and two ropes.
 */
import { cloud, group, land, line, picture, rect } from '../../draw';
import { lighter, scene } from '../../draw/landscape';
import { tokens } from '../../tokens';

/**
 * ride() puts this one color in place of every fill and stroke except "none", which flattens a
 * detailed picture into a silhouette.
 */
const far = '#FFCFA6';
/** A distant ride, of which only the outline is visible. */
const ride = (name: string, x: number, y: number, size: number) =>
  group(
    picture(name)
      .replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${far}"`)
      .replace(/ (fill-)?opacity="[^"]*"/g, ''),
    x,
    y,
    size / 32,
  );
/**
 * The ends lie 20 outside the picture, so they can't be seen. The rope sags towards the middle:
 * rope(198) goes from y 154 down to 206.
 */
const rope = (y: number) => line(`M-260 ${y - 44}Q480 ${y + 26} 960 ${y + 8}T2180 ${y - 44}`, tokens.color.woodEdge, 8);
/**
 * Ordered from far to near, since each hill covers the one before. "as const" keeps every entry a
 * pair of points and fill, which the destructuring below relies on.
 */
const hills = [
  [
    [
      [-240, 790],
      [420, 750],
      [900, 810],
      [1400, 760],
      [2160, 800],
    ],
    '#FFC79E',
  ],
  [
    [
      [-240, 925],
      [500, 890],
      [1000, 940],
      [1500, 890],
      [2160, 930],
    ],
    '#E59A7A',
  ],
  [
    [
      [-240, 1020],
      [480, 1000],
      [960, 1030],
      [1500, 1000],
      [2160, 1024],
    ],
    '#8A6FAE',
  ],
] as const;

export default {
  /** A fair in the evening, with two ropes for posters. */
  fair: scene(
    rect(-240, 0, 2400, 1080, 0, '#FFE3C2') +
      '<circle cx="1240" cy="330" r="150" fill="#FFF0D6"/>' +
      cloud(700, 70, 0.9, '#FFF3E0', '#FFD5AB') +
      cloud(1030, 20, 0.7, '#FFF3E0', '#FFD5AB') +
      ride('ferris-wheel', -236, 250, 560) +
      ride('circus-tent', 1640, 380, 440) +
      hills.map(([points, fill]) => land(points, fill, lighter(fill, 0.35))).join('') +
      rope(198) +
      rope(610),
  ),
};
