import { germ } from '../../figures/germs';
import { pangolinBall, pangolinStill, pangolinStrip } from '../../figures/pangolin';
import { circle, line, rect, svg, tile } from '../../draw';
import { tokens } from '../../tokens';

const { ink } = tokens.color;

const germs = Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((i) => [`germ-${i}`, germ(i, 360)]));

const EARTH = '#6E4527';
/** A piece of tunnel. Pieces overlap, and their ends are round, so that the tunnel looks dug. */
const tunnel = svg(
  180,
  233,
  rect(0, 0, 180, 233, 56, EARTH) +
    circle(50, 60, 7, '#80532F') +
    circle(118, 42, 5, '#80532F') +
    circle(138, 190, 8, '#5E3A20') +
    circle(64, 182, 5, '#5E3A20'),
);

const headphone = (band: string, cup: string, rim: number) =>
  line('M52 160Q44 30 180 30T308 160', band, 20 + rim) +
  [24, 276].map((x) => rect(x - rim / 2, 128 - rim / 2, 60 + rim, 100 + rim, 28 + rim / 2, cup)).join('');

const mesh = Array.from({ length: 7 }, (_, i) => {
  const x = 30 + i * 40;
  return `M${x} 150Q${x + (150 - x) * 0.3} 80 150 14`;
}).join('');

export default {
  ...germs,
  tunnel,
  pangolin: pangolinStrip(),
  'pangolin-still': pangolinStill(),
  'pangolin-large': pangolinStill(2),
  'pangolin-ball': pangolinBall(),
  /** The name above a stall. */
  sign: tile({ width: 720, height: 160, radius: 40, face: '#FFF6E4', edge: '#9A6230', border: '#C98A4B', thick: 16 }),
  /** A net that hangs on a string and is open at the bottom. */
  net: svg(
    300,
    170,
    line(mesh, '#fff', 14) +
      line('M40 112Q150 150 260 112M72 70Q150 96 228 70M26 152Q150 176 274 152', '#fff', 16) +
      line(mesh, '#C98A4B', 6) +
      line('M40 112Q150 150 260 112M72 70Q150 96 228 70', '#C98A4B', 6) +
      line('M26 152Q150 176 274 152', '#9A6230', 10),
  ),
  /** Headphones for a germ, over its knobs. */
  headphone: svg(
    360,
    250,
    `<g transform="translate(0 7)" opacity=".2">${headphone(ink, ink, 24)}</g>` +
      headphone('#fff', '#fff', 24) +
      headphone('#1F5C96', '#2F86CF', 0),
  ),
};
