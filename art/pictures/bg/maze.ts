/*
 * Provides three backgrounds for mazes: under water, on a meadow and high in the sky. They share
 * one recipe, in which hill outlines, clouds and plants are handed to the landscape helper under a
 * palette name. Large decorations keep to the left and right, which leaves the centre free for
 * whatever is shown on top.
 */
import { cloud, line } from '../../draw';
import { landscape, plants } from '../../draw/landscape';

/** Seagrass that grows from (x, y). */
const grass = (x: number, y: number, high: number, color: string) =>
  line(
    [-34, -12, 10, 32]
      .map((dx, i) => `M${x + dx} ${y}q${i % 2 ? 26 : -26} ${-high * 0.4} 0 ${-high * (0.7 + 0.15 * i)}`)
      .join(''),
    color,
    18,
  );
/**
 * Rings without a fill, so the water stays visible through them. The third number is the radius,
 * to which the stroke adds 3 on the outside.
 */
const bubbles = (places: readonly (readonly [number, number, number])[]) =>
  places
    .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="#9ED6F0" stroke-width="6"/>`)
    .join('');

/**
 * Hill points run from x -240 to 2160, the full width of the widest stage; a shorter list would
 * leave a side uncovered. The kite's hills start no higher than y 770 to keep the sky open, while
 * those of the pig lie between 140 and 282 so that the meadow fills most of the height.
 */
export default {
  'maze-fish': landscape('sea', {
    sky: cloud(620, 14, 0.6) + cloud(1640, 26, 0.7),
    shapes: {
      far: [
        [-240, 130],
        [200, 118],
        [800, 140],
        [1400, 116],
        [2160, 134],
      ],
      middle: [
        [-240, 190],
        [300, 210],
        [900, 180],
        [1500, 212],
        [2160, 186],
      ],
      near: [
        [-240, 1000],
        [200, 1020],
        [700, 1000],
        [1220, 1030],
        [1740, 985],
        [2160, 1010],
      ],
    },
    middle:
      bubbles([
        [60, 640, 16],
        [110, 560, 9],
        [1840, 420, 18],
        [1790, 330, 10],
        [1980, 760, 14],
      ]) +
      grass(-120, 1020, 260, '#3C9A7A') +
      grass(90, 1030, 170, '#57B58F') +
      grass(1850, 1010, 230, '#3C9A7A') +
      grass(2050, 1020, 300, '#57B58F'),
    front: plants([{ name: 'spiral-shell', x: 690, y: 1072, size: 74 }]),
  }),
  'maze-pig': landscape('meadow', {
    shapes: {
      far: [
        [-240, 190],
        [200, 150],
        [900, 200],
        [1500, 140],
        [2160, 180],
      ],
      middle: [
        [-240, 270],
        [400, 250],
        [1100, 282],
        [1700, 246],
        [2160, 270],
      ],
    },
    sky: cloud(300, 30, 0.8) + cloud(1560, 20, 0.7),
    middle: plants([
      { name: 'deciduous-tree', x: 60, y: 520, size: 170 },
      { name: 'deciduous-tree', x: 1850, y: 500, size: 170 },
      { name: 'evergreen-tree', x: 2040, y: 600, size: 170 },
      { name: 'evergreen-tree', x: -130, y: 640, size: 180 },
    ]),
  }),
  'maze-kite': landscape('meadow', {
    sky: cloud(-170, 420, 1.1) + cloud(1740, 520, 1) + cloud(1960, 260, 0.8) + cloud(-60, 210, 0.8),
    shapes: {
      far: [
        [-240, 800],
        [200, 770],
        [900, 830],
        [1500, 780],
        [2160, 820],
      ],
      middle: [
        [-240, 880],
        [400, 866],
        [1100, 900],
        [1700, 870],
        [2160, 890],
      ],
      near: [
        [-240, 1010],
        [500, 1024],
        [1200, 1004],
        [2160, 1020],
      ],
    },
    behind: plants([
      { name: 'evergreen-tree', x: 1820, y: 850, size: 150 },
      { name: 'house-with-garden', x: 60, y: 860, size: 150 },
    ]),
  }),
};
