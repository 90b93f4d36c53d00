/*
 * Paints a circus ring as one string of SVG shapes. The cloth and the audience are built once when
 * the module loads, while helpers place the lamps and the wall at given heights. SVG has no depth,
 * so the order in the scene decides what hides what: the wall must follow the audience to cover
 * the lower ends of the bodies.
 */
import { circle, line, path, rect } from '../../draw';
import { scene } from '../../draw/landscape';

/** Horizontal position of the seesaw. */
const MIDDLE = 580;
const oval = (x: number, y: number, wide: number, high: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${wide}" ry="${high}" fill="${fill}"/>`;

/** Cloth that hangs from the top of the tent. */
const cloth = Array.from({ length: 46 }, (_, i) => {
  // The wedges share a tip above the picture and fan out to y 760. The ray through the top right
  // corner at x 2160 reaches about x 5019 down there, so the fan must run that far.
  const x = -3900 + i * 200;
  return i % 2 ? path(`M${MIDDLE} -420L${x} 760H${x + 200}Z`, '#F9C3A4') : '';
}).join('');

/** The audience, drawn only as outlines. */
const people = [0, 1]
  .map((row) =>
    Array.from({ length: 27 }, (_, i) => {
      // The second row moves half a place sideways, so its heads fill the gaps of the first.
      const x = -230 + i * 92 + row * 46;
      const y = 612 + row * 46 + ((i * 7) % 5) * 4;
      const fill = row ? '#C9776F' : '#DB927F';
      const ears = (i + row) % 3;
      return (
        circle(x, y, 31, fill) +
        rect(x - 42, y + 22, 84, 90, 34, fill) +
        (ears === 0 ? circle(x - 23, y - 24, 11, fill) + circle(x + 23, y - 24, 11, fill) : '') +
        (ears === 1 ? rect(x - 20, y - 62, 14, 44, 7, fill) + rect(x + 6, y - 62, 14, 44, 7, fill) : '')
      );
    }).join(''),
  )
  .join('');

const wall = (y: number, high: number, wide: number) =>
  rect(-240, y, 2400, high, 0, '#E8554D') +
  Array.from({ length: Math.ceil(2400 / wide) }, (_, i) =>
    i % 2 ? rect(-240 + i * wide, y, wide, high, 0, '#FFF1DC') : '',
  ).join('') +
  rect(-240, y - 14, 2400, 22, 11, '#FFC533') +
  rect(-240, y + high - 6, 2400, 10, 0, '#B93A33');

const lamps = (y: number) =>
  line(`M-240 ${y}Q170 ${y + 110} ${MIDDLE} ${y}T1400 ${y}T2200 ${y}`, '#8E5A4A', 6) +
  Array.from({ length: 21 }, (_, i) => {
    const x = -200 + i * 112;
    const swing = x < MIDDLE ? 1 : x < 1400 ? -1 : 1;
    const [from, to] = x < MIDDLE ? [-240, MIDDLE] : x < 1400 ? [MIDDLE, 1400] : [1400, 2200];
    // T mirrors the bend at each join, hence swing. A control point 110 away bends the curve by
    // 220 t (1 - t), so at x 136, t is about 0.46 and the lamp hangs about 55 lower.
    const t = (x - from) / (to - from);
    return circle(x, y + swing * 220 * t * (1 - t) + 16, 13, i % 2 ? '#FFE28F' : '#FFF6E4');
  }).join('');

export default {
  /** The ring of a circus, seen from inside the tent. */
  'classpk-circus': scene(
    rect(-240, 0, 2400, 1080, 0, '#FFE7CB') +
      cloth +
      lamps(92) +
      people +
      wall(730, 74, 120) +
      rect(-240, 804, 2400, 276, 0, '#F0CB8E') +
      oval(MIDDLE, 1010, 860, 150, '#F7DCA8') +
      oval(MIDDLE, 1016, 620, 96, '#FAE7C0') +
      [
        [60, 870],
        [1190, 880],
        [300, 1050],
        [900, 1052],
        [1500, 960],
        [1800, 900],
        [-120, 1000],
      ]
        .map(([x, y]) => line(`M${x} ${y}h46`, '#E2B873', 9))
        .join(''),
  ),
};
