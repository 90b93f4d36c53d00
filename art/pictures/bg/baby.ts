/*
 * Paints the view around a nest high in a tree, as a backdrop and a separate front layer of
 * leaves. The backdrop goes from far to near: sky, clouds, a pale row of treetops, a stronger one,
 * then the hanging leaves and blossoms.
 */
import { circle, cloud, group, path, picture, rect } from '../../draw';
import { front, scene } from '../../draw/landscape';

/** A row of treetops below the nest. */
const crowns = (y: number, step: number, r: number, fill: string, light: string) => {
  // The two extra crowns carry the row past the right edge at 2160: a step of 170 gives 17 crowns,
  // the last at x 2460.
  const all = Array.from({ length: Math.ceil(2400 / step) + 2 }, (_, i) => {
    // Remainders vary height and size without chance. In the first row, crown 2 has top 600 + 46
    // and radius 110 + 28.
    const [x, top] = [-260 + i * step, y + ((i * 53) % 60)];
    return { x, top, size: r + ((i * 31) % 34) };
  });
  // The highlights wait until every crown is drawn, otherwise a neighbour would cover some of
  // them.
  return (
    all.map(({ x, top, size }) => circle(x, top, size, fill)).join('') +
    rect(-240, y + 40, 2400, 1080 - y, 0, fill) +
    all
      .map(({ x, top, size }) =>
        circle(Math.round(x - size * 0.28), Math.round(top - size * 0.36), Math.round(size * 0.4), light),
      )
      .join('')
  );
};

/**
 * These circles only form the bumpy upper edge. The export fills the space below y 850 in one of
 * their two greens and puts `tips` on top.
 */
const leaves = Array.from({ length: 34 }, (_, i) => {
  const [x, y] = [-230 + i * 74, 826 + ((i * 47) % 34)];
  return circle(x, y, 50 + (i % 3) * 8, i % 2 ? '#6DBB4B' : '#5DAA3E');
}).join('');
const tips = Array.from({ length: 30 }, (_, i) => {
  const [x, y] = [-220 + i * 82, 880 + ((i * 67) % 150)];
  return path(`M${x} ${y}q18 -20 46 -8q14 6 18 14q-26 20 -46 12q-12 -6 -18 -18Z`, '#7FCB5B');
}).join('');

/** Leaves at both sides that hang into the picture from above. */
const canopy = [
  [-190, 40, 150],
  [-40, -10, 130],
  [110, -40, 120],
  [250, -60, 100],
  [-240, 180, 110],
  [2110, 30, 150],
  [1960, -20, 130],
  [1810, -50, 110],
  [2170, 190, 120],
]
  .map(
    ([x, y, r]) =>
      circle(x!, y! + 8, r!, '#5DAA3E') +
      circle(x!, y!, r!, '#6DBB4B') +
      circle(x! - 20, y! - 10, r! * 0.55, '#7FCB5B'),
  )
  .join('');
const blossoms = [
  [-130, 150],
  [30, 90],
  [190, 30],
  [2040, 110],
  [1890, 60],
  [2110, 230],
]
  .map(([x, y]) => group(picture('cherry-blossom'), x, y, 1.7))
  .join('');

export default {
  baby: scene(
    rect(-240, 0, 2400, 1080, 0, '#DDF0FB') +
      circle(1640, 200, 70, '#FFE28A') +
      cloud(-120, 260, 1.3) +
      cloud(180, 330, 0.9) +
      cloud(1500, 170, 1.2) +
      cloud(1930, 330, 1.1) +
      cloud(520, 420, 0.7) +
      crowns(600, 170, 110, '#CDE9C2', '#DDF3D3') +
      crowns(700, 210, 126, '#AEDB90', '#C4E8AA') +
      canopy +
      blossoms,
  ),
  /** Leaves of the chick's own tree. */
  'baby-front': front('', leaves + rect(-240, 850, 2400, 230, 0, '#5DAA3E') + tips, 330),
};
