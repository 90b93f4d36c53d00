/*
 * Draws a huge washbasin as a string of SVG shapes. The tap and the brush are built in their own
 * coordinates and moved into place by the scene, which paints them before the basin so that its
 * edge hides their feet. The depth of the basin comes from a pile of ovals that shrink toward the
 * water.
 */
import { circle, group, line, path, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const oval = (x: number, y: number, wide: number, high: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${wide}" ry="${high}" fill="${fill}"/>`;

const across = Array.from({ length: 5 }, (_, i) => `M-240 ${-10 + i * 150}H2160`).join('');
/**
 * Sixteen tiles of 150 fill the width of 2400, which takes seventeen lines. They end at y 600,
 * just past the lowest cross line at 590.
 */
const down = Array.from({ length: 17 }, (_, i) => `M${-240 + i * 150} 0V600`).join('');

/** A water tap as a germ sees it, as large as a bridge. */
const tap =
  path(
    'M-150 560V330Q-150 190 -10 190Q120 190 120 320V352H48V326Q48 262 -12 262Q-72 262 -72 336V560Z',
    '#8FA6B8',
    'transform="translate(0 10)"',
  ) +
  path('M-150 560V330Q-150 190 -10 190Q120 190 120 320V352H48V326Q48 262 -12 262Q-72 262 -72 336V560Z', '#C9D8E3') +
  line('M-128 540V332Q-128 212 -12 212Q60 212 84 262', '#F2F8FC', 14) +
  rect(30, 344, 108, 26, 10, '#A9BECD');

/**
 * The cup comes after the tilted brush, so it covers the lower end and the brush seems to stand in
 * it.
 */
const brush =
  group(
    rect(-16, -250, 32, 300, 16, '#FF9A76') +
      rect(-24, -300, 48, 70, 14, '#fff') +
      rect(-24, -262, 48, 10, 4, '#DDEFFC'),
    1930,
    520,
    1,
    12,
  ) +
  path('M1850 420H2030L2014 590H1866Z', '#6DBBF2') +
  path('M1850 420H2030L2027 446H1853Z', '#A9DBFA');

/**
 * The first grey oval and the white one have the same size but lie 18 apart, so a grey rim shows
 * below the white.
 */
export default {
  /** A washbasin as a germ sees it, as large as a lake. */
  'classpk-washbasin': scene(
    rect(-240, 0, 2400, 1080, 0, '#D9F4E8') +
      line(across + down, '#BFE8D7', 6) +
      rect(-400, 842, 2760, 300, 0, '#E4EDF4') +
      group(tap, 130, 92) +
      group(brush, -20, 56) +
      oval(960, 860, 1330, 330, '#C7D6E2') +
      oval(960, 842, 1330, 330, '#FFFFFF') +
      oval(960, 872, 1240, 282, '#D5E3EE') +
      oval(960, 900, 1200, 262, '#8FD3EE') +
      oval(960, 918, 1150, 236, '#7CC6EA') +
      oval(960, 930, 1060, 210, '#8FD3EE') +
      line(
        'M300 800q40 -18 80 0t80 0M1420 820q40 -18 80 0t80 0M-60 880q40 -18 80 0t80 0M1840 880q40 -18 80 0t80 0',
        '#BCE7F7',
        9,
      ) +
      oval(960, 1004, 120, 30, '#5FA9CC') +
      oval(960, 1004, 92, 21, '#2F5E7E') +
      group(picture('soap'), 1610, 500, 5.2, -8) +
      [
        [1590, 620, 24],
        [1780, 640, 30],
        [1820, 610, 18],
      ]
        .map(([x, y, r]) => circle(x!, y!, r!, '#fff'))
        .join(''),
  ),
};
