import { circle, cloud, land, line, path, rect, svg } from '../../draw';
import { lighter } from '../../draw/landscape';

const [WIDE, HIGH] = [1080, 2400];
/** Colours of the evening sky, from dark at the top to light at the bottom. */
const bands = [
  [700, '#8A6FAE'],
  [1180, '#B77E9E'],
  [1560, '#E59A7A'],
  [1860, '#FFC79E'],
] as const;

const waves = (y: number, swing: number) =>
  [-60, 180, 420, 660, 900, 1140].map((x, i) => [x, y + (i % 2 ? -swing : swing)] as const);

/** A house with a curved roof and lit windows. */
const house = (x: number, y: number, width: number, wall: string, roof: string) => {
  const middle = x + width / 2;
  return (
    rect(x, y, width, 900, 0, wall) +
    path(
      `M${x - 66} ${y - 4}Q${x - 20} ${y + 8} ${x + 30} ${y - 30}Q${middle - 70} ${y - 70} ${middle - 40} ${y - 130}H${middle + 40}Q${middle + 70} ${y - 70} ${x + width - 30} ${y - 30}Q${x + width + 20} ${y + 8} ${x + width + 66} ${y - 4}Q${x + width + 20} ${y + 50} ${x + width - 20} ${y + 44}H${x + 20}Q${x - 20} ${y + 50} ${x - 66} ${y - 4}Z`,
      roof,
    ) +
    rect(middle - 54, y - 146, 108, 22, 11, lighter(roof, 0.18)) +
    line(`M${x + 50} ${y + 12}H${x + width - 50}`, lighter(roof, 0.18), 8) +
    [0.2, 0.62].map((at) => rect(x + width * at, y + 86, width * 0.18, 70, 10, '#FFE28F')).join('')
  );
};

export default {
  /** An evening sky for phones held upright. */
  sum24: svg(
    WIDE,
    HIGH,
    rect(0, 0, WIDE, HIGH, 0, '#6A5596') +
      Array.from({ length: 46 }, (_, i) => circle((i * 397) % WIDE, (i * 283) % 1150, 2 + (i % 3), '#B9A6DC')).join(
        '',
      ) +
      bands.map(([y, fill]) => land(waves(y, 26), fill, lighter(fill, 0.2), { bottom: HIGH })).join('') +
      circle(968, 1470, 82, '#FFF3CF') +
      circle(1000, 1444, 68, '#B77E9E') +
      cloud(640, 1220, 1.1, '#D9A2B4', '#C08AA6') +
      cloud(60, 1600, 1.2, '#F4B99B', '#DB9C86'),
  ),
  /** The roofs in front, from behind which the lanterns rise. */
  'sum24-roofs': svg(
    WIDE,
    760,
    house(690, 190, 420, '#5D4880', '#493769') +
      house(-40, 230, 410, '#5D4880', '#493769') +
      house(330, 330, 420, '#4B3A6B', '#392B55') +
      rect(0, 560, WIDE, 200, 0, '#392B55'),
  ),
};
