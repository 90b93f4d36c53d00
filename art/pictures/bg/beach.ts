/*
 * Paints two beaches: one looking out to sea, and one of sand seen from above. Both take their
 * colours from the sea palette by position, so reordering that palette would recolour them.
 */
import { circle, land, line, rect } from '../../draw';
import { landscape, palettes, plants, scene, strokes } from '../../draw/landscape';

const [, shallow, deep, sand] = palettes.sea;

/** Small things on the beach. */
const crumbs = Array.from({ length: 60 }, (_, i) => {
  // The smallest y is 250, which keeps the crumbs below the water along the top of the sand
  // picture.
  const [x, y] = [-220 + ((i * 397) % 2360), 250 + ((i * 211) % 810)];
  return i % 3 ? circle(x, y, 4 + (i % 3), '#E5CC8F') : line(`M${x} ${y}q22 -9 44 0t44 0`, '#E9D39B', 7);
}).join('');

/**
 * Nine points from edge to edge, alternately 12 less and 16 more than `y`, for a wavy outline.
 */
const shore = (y: number) => Array.from({ length: 9 }, (_, i) => [-240 + i * 300, y + (i % 2 ? 16 : -12)] as const);

/**
 * In `sand` the water is land turned upside down: the flip maps y to 192 - y, so it fills upwards
 * from its outline. The outlines around 16, 36 and 96 end up near 176, 156 and 96. White foam
 * therefore has to come first, then shallow and deep water, each leaving a strip of the one
 * before.
 */
export default {
  beach: landscape('sea', {
    shapes: {
      far: [
        [-240, 300],
        [2160, 300],
      ],
      middle: [
        [-240, 400],
        [400, 392],
        [1200, 404],
        [2160, 396],
      ],
      near: [
        [-240, 690],
        [300, 650],
        [900, 700],
        [1500, 640],
        [2160, 690],
      ],
    },
    middle:
      strokes(shallow, [
        [60, 480],
        [420, 560],
        [880, 500],
        [1320, 580],
        [1700, 480],
        [-160, 590],
      ]) + plants([{ name: 'sailboat', x: 1240, y: 420, size: 130 }]),
    front: plants([
      { name: 'palm-tree', x: -60, y: 860, size: 380 },
      { name: 'palm-tree', x: 1960, y: 820, size: 360 },
    ]),
  }),
  /** Sand seen from above, with the sea only at the edge. */
  sand: scene(
    rect(-240, 0, 2400, 1080, 0, sand) +
      crumbs +
      plants([
        { name: 'umbrella-on-ground', x: -60, y: 560, size: 300 },
        { name: 'bucket', x: 110, y: 900, size: 150 },
        { name: 'coral', x: -120, y: 930, size: 120 },
        { name: 'palm-tree', x: 2010, y: 620, size: 330 },
        { name: 'oyster', x: 1830, y: 930, size: 110 },
      ]) +
      `<g transform="translate(0 ${2 * 96}) scale(1 -1)">` +
      land(shore(16), '#FFFFFF', '#EAD49C', { bottom: 200, rim: 14 }) +
      land(shore(36), shallow, '#CDEBF8', { bottom: 200, rim: 8 }) +
      land(shore(96), deep, '#8FCDEB', { bottom: 200, rim: 8 }) +
      '</g>',
  ),
};
