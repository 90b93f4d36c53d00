import { circle, cloud, group, land, line, path, rect } from '../../draw';
import { lighter, palettes, scene, strokes } from '../../landscape';

type Point = readonly [x: number, y: number];
const [sky, far, water, near] = palettes.pond;

/** A white house with a dark roof whose ends turn up; its foot is at (x, y). */
const house = (x: number, y: number, width: number, high: number) => {
  const half = width / 2;
  const top = y - high;
  const window = (at: number) =>
    rect(at - 13, top + 26, 26, 32, 4, '#8A5A3A') +
    line(`M${at} ${top + 28}v28M${at - 11} ${top + 42}h22`, '#F3DDB4', 3);
  return (
    rect(x - half, top, width, high, 0, '#FDF8F2') +
    rect(x - half, y - 16, width, 16, 0, '#E4DCCF') +
    (width > 150 ? window(x - half * 0.5) + window(x + half * 0.5) : window(x)) +
    path(
      `M${x - half - 30} ${top + 2}Q${x - half + 6} ${top - 2} ${x - half + 30} ${top - 44}H${x + half - 30}Q${x + half - 6} ${top - 2} ${x + half + 30} ${top + 2}L${x + half + 10} ${top + 12}H${x - half - 10}Z`,
      '#5C6B80',
    ) +
    line(`M${x - half + 34} ${top - 46}H${x + half - 34}`, '#3F4C60', 10)
  );
};

/** Its foot is at (x, y). */
const willow = (x: number, y: number, size: number) => {
  const strands = [-96, -70, -42, -14, 14, 42, 72, 98];
  return group(
    line('M0 0Q-8 -90 6 -150', '#8A5A3A', 20) +
      circle(0, -170, 62, '#6DB65A') +
      circle(-52, -150, 44, '#6DB65A') +
      circle(54, -152, 46, '#6DB65A') +
      strands
        .map((at, i) =>
          line(
            `M${at * 0.8} -150Q${at * 1.2} -110 ${at * 1.15} ${-42 - (i % 3) * 16}`,
            i % 2 ? '#86C96F' : '#6DB65A',
            16,
          ),
        )
        .join(''),
    x,
    y,
    size,
  );
};

/** Red lanterns on a cord between two points. */
const lanterns = (x: number, y: number, width: number) =>
  line(`M${x} ${y}Q${x + width / 2} ${y + 44} ${x + width} ${y}`, '#9A6230', 4) +
  [0.2, 0.4, 0.6, 0.8]
    .map((at) => {
      const [a, b] = [x + width * at, y + 88 * at * (1 - at) + 4];
      return (
        line(`M${a} ${b}v38`, '#FFC533', 4) +
        `<ellipse cx="${a}" cy="${b + 17}" rx="14" ry="12" fill="#F4523F"/>` +
        line(`M${a - 7} ${b + 7}h14M${a - 7} ${b + 27}h14`, '#FFC533', 4)
      );
    })
    .join('');

const town =
  rect(-240, 0, 2400, 1080, 0, sky) +
  cloud(420, 40, 0.9) +
  cloud(1430, 60, 1) +
  cloud(-170, 90, 0.8) +
  cloud(2000, 40, 0.8) +
  land(
    [
      [-240, 240],
      [160, 170],
      [620, 250],
      [1080, 186],
      [1560, 250],
      [1960, 176],
      [2160, 230],
    ],
    '#C9E8D2',
    '#E4F5E8',
  ) +
  house(-150, 330, 190, 96) +
  house(70, 326, 130, 80) +
  willow(230, 340, 0.9) +
  house(470, 326, 200, 104) +
  house(640, 328, 120, 78) +
  lanterns(700, 250, 420) +
  house(1180, 326, 130, 84) +
  house(1350, 328, 200, 106) +
  willow(1560, 340, 0.95) +
  house(1760, 326, 170, 92) +
  house(1940, 328, 130, 78) +
  willow(2090, 342, 0.9) +
  land(
    [
      [-240, 318],
      [500, 326],
      [1100, 318],
      [1700, 328],
      [2160, 320],
    ],
    far,
    lighter(far),
  ) +
  land(
    [
      [-240, 352],
      [400, 360],
      [1000, 352],
      [1600, 362],
      [2160, 354],
    ],
    water,
    '#C9ECF9',
    { rim: 8 },
  );

const bank = (points: readonly Point[]) => land(points, near, '#C2E5A5', { rim: 16 });

export default {
  /** A river through an old town. */
  river: scene(
    town +
      strokes('#B9E5F6', [
        [-160, 470],
        [180, 560],
        [640, 450],
        [1120, 540],
        [1640, 470],
        [1960, 590],
        [420, 720],
        [900, 660],
        [1400, 740],
        [60, 860],
        [1760, 830],
        [-190, 700],
      ]) +
      bank([
        [-240, 1040],
        [300, 1058],
        [960, 1066],
        [1600, 1058],
        [2160, 1040],
      ]),
  ),
  /** The same from its bank, where a boat lands. */
  landing: scene(
    town +
      strokes('#B9E5F6', [
        [-160, 450],
        [260, 420],
        [700, 470],
        [1180, 430],
        [1660, 460],
        [1980, 420],
      ]) +
      bank([
        [-240, 640],
        [400, 646],
        [1000, 640],
        [1560, 646],
        [2160, 640],
      ]),
  ),
};
