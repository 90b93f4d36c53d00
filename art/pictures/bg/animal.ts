/*
 * Paints a log room with three windows onto a forest. The order of the parts matters: the windows
 * cover the lines between the logs, and the floor covers the foot of the wall. Inside a window the
 * bars come last, so that they cross the trees.
 */
import { line, rect } from '../../draw';
import { palettes, plants, scene } from '../../draw/landscape';

const [, wall, wood, dark] = palettes.room;
const [sky, far, middle] = palettes.meadow;

/** A window with a view of the forest, below the screen's title. */
const pane = (x: number) =>
  rect(x - 18, 156, 396, 396, 30, dark) +
  rect(x, 174, 360, 360, 16, sky) +
  rect(x, 394, 360, 140, 12, far) +
  rect(x, 464, 360, 70, 12, middle) +
  plants([
    { name: 'evergreen-tree', x: x + 90, y: 504, size: 190 },
    { name: 'deciduous-tree', x: x + 258, y: 516, size: 210 },
  ]) +
  rect(x + 171, 168, 18, 372, 0, wood) +
  rect(x - 6, 344, 372, 18, 0, wood);

/**
 * Eight seams, 108 apart, run from y 54 to 810. A ninth would be at 918, on the floor.
 */
const logs = Array.from({ length: 8 }, (_, i) => line(`M-240 ${i * 108 + 54}H2160`, '#EBD09F', 6)).join('');

export default {
  /** The school in the forest. */
  animal: scene(
    rect(-240, 0, 2400, 860, 0, wall) +
      logs +
      pane(-180) +
      pane(780) +
      pane(1740) +
      rect(-240, 846, 2400, 234, 0, wood) +
      rect(-240, 846, 2400, 18, 0, '#E0AC72') +
      line(
        'M-240 940H2160M-240 1020H2160M100 864V940M760 864V940M1500 864V940M400 940V1020M1180 940V1020M1900 940V1020',
        '#B67A3E',
        5,
      ) +
      plants([
        { name: 'potted-plant', x: 40, y: 900, size: 190 },
        { name: 'potted-plant', x: 1880, y: 900, size: 190 },
      ]),
  ),
};
