/*
 * Paints a warehouse from the back wall forward, with the gate and two shelves before the floor,
 * so that the floor covers their feet. The gate is a frame with a landscape clipped to its
 * opening: the hills run from -260 to 640, and the clip cuts them at -240 and 576. The shutter
 * follows the closing group tag and is therefore not clipped. The clip path is found by its id, so
 * the id and the url must change together.
 */
import { circle, group, land, line, path, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const slats = Array.from({ length: 8 }, (_, i) => `M-240 ${120 + i * 74}H2160`).join('');
/**
 * The dashes are 96 wide with gaps of 94, and fit in the dark strip from 736 to 786.
 */
const marks = Array.from({ length: 14 }, (_, i) => rect(i * 190 - 240, 748, 96, 26, 6, '#FFC533')).join('');

/** The open gate, with a view of the land that the parcels go to. */
const gate =
  rect(-262, 168, 860, 580, 16, '#B98A4F') +
  '<clipPath id="out"><rect x="-240" y="190" width="816" height="546"/></clipPath><g clip-path="url(#out)">' +
  rect(-240, 190, 816, 546, 0, '#DDF0FB') +
  circle(420, 330, 50, '#FFE08A') +
  path('M-40 330q-6 -44 42 -44q20 -44 66 -24q52 -12 56 34q44 0 40 34Z', '#fff') +
  land(
    [
      [-260, 560],
      [-60, 470],
      [200, 530],
      [420, 460],
      [640, 540],
    ],
    '#CDE9C2',
    '#E0F3D8',
    { bottom: 740 },
  ) +
  land(
    [
      [-260, 610],
      [60, 580],
      [320, 620],
      [640, 590],
    ],
    '#AEDB90',
    '#C6E8B0',
    { bottom: 740 },
  ) +
  group(picture('house-with-garden'), 300, 470, 4.4) +
  group(picture('deciduous-tree'), 40, 480, 3.8) +
  group(picture('evergreen-tree'), -170, 490, 3.4) +
  rect(-240, 690, 816, 60, 0, '#A9B6C6') +
  '</g>' +
  // The rolled-up shutter of the gate.
  rect(-262, 140, 860, 62, 20, '#9FB2C4') +
  line('M-240 162H576M-240 182H576', '#C3D0DC', 7);

/** A stored box. */
const box = (x: number, foot: number, width: number, height: number) =>
  rect(x, foot - height, width, height, 8, '#E6C594') +
  rect(x + width * 0.4, foot - height, width * 0.2, height, 0, '#D8B27C');
/**
 * Boxes are placed by their foot, which must equal the y of a board: 330, 500 or 670. A board is
 * 18 thick, so 152 is free between two of them, and the tallest box is 110.
 */
const shelf = (x: number) =>
  [330, 500, 670].map((y) => rect(x, y, 560, 18, 6, '#C9A069')).join('') +
  [x + 10, x + 534].map((post) => rect(post, 210, 18, 530, 6, '#B98A4F')).join('') +
  box(x + 50, 330, 110, 80) +
  box(x + 180, 330, 80, 56) +
  box(x + 400, 330, 120, 92) +
  box(x + 60, 500, 150, 96) +
  box(x + 300, 500, 90, 70) +
  box(x + 410, 500, 100, 110) +
  box(x + 50, 670, 90, 70) +
  box(x + 170, 670, 150, 110) +
  box(x + 380, 670, 130, 84);

export default {
  /** A warehouse with an open gate and a ramp in front of it. */
  game3003: scene(
    rect(-240, 0, 2400, 1080, 0, '#F6E7CB') +
      line(slats, '#EFDCB8', 8) +
      rect(-240, 0, 2400, 70, 0, '#D9B177') +
      rect(-240, 64, 2400, 12, 0, '#B98A4F') +
      gate +
      shelf(760) +
      shelf(1440) +
      rect(-240, 736, 2400, 344, 0, '#8FA3B5') +
      rect(-240, 736, 2400, 50, 0, '#5A6E86') +
      marks +
      rect(-240, 786, 2400, 10, 0, '#A9BACA'),
  ),
};
