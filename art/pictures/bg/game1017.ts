/*
 * Builds a night fair as one string of SVG markup. The helpers return markup, and scene gets the
 * pieces joined in paint order, so a later piece covers an earlier one: sky and stars first, the
 * ground bands last. The backdrop runs from x -240 to 2160, so some positions are negative.
 */
import { circle, group, land, line, path, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const stars = [
  [70, 250],
  [210, 330],
  [420, 200],
  [560, 320],
  [720, 240],
  [1180, 300],
  [1330, 210],
  [1500, 330],
  [1690, 230],
  [1850, 330],
  [-80, 300],
  [-190, 180],
  [1990, 240],
  [2100, 320],
  [330, 60],
  [1560, 60],
] as const;

const flags = ['#F4523F', '#FFD034', '#4FA8EC', '#3DBE7B'] as const;
/** A string with small flags between two poles. */
const cord = (x: number, y: number, width: number) =>
  line(`M${x} ${y}q${width / 2} 120 ${width} 0`, '#2E2361', 6) +
  [1, 2, 3, 4, 5, 6, 7]
    .map((i) => {
      const t = i / 8;
      // This is the point at t on the curve of the cord, so the flags hang on it. A control point
      // 120 lower gives a sag of 240 * t * (1 - t): with width 540 and i = 4, t is 0.5 and the
      // flag sits 270 across and 60 down. Change 120 and 240 together.
      const [px, py] = [x + width * t, y + 240 * t * (1 - t)];
      return path(`M${px - 20} ${py}h40l-20 44Z`, flags[i % 4]!);
    })
    .join('');

const stall = (x: number, y: number, width: number, a: string) => {
  // Six strips fill the width and end in half circles of radius stripe / 2. They are drawn last so
  // that they cover the top of the back wall.
  const stripe = width / 6;
  return (
    rect(x + 16, y + 60, width - 32, 190, 0, '#4A3A86') +
    rect(x + 16, y + 150, width - 32, 100, 0, '#C98A4B') +
    rect(x + 4, y + 142, width - 8, 18, 8, '#E0AC72') +
    [0, 1, 2, 3, 4, 5]
      .map((i) =>
        path(
          `M${x + i * stripe} ${y}h${stripe}v70a${stripe / 2} ${stripe / 2} 0 0 1 ${-stripe} 0Z`,
          i % 2 ? '#FDF8F2' : a,
        ),
      )
      .join('')
  );
};

/**
 * The cords must meet the poles: -240 + 540 is 300, inside the pole from 296 to 310.
 */
export default {
  /** The fair at night. */
  game1017: scene(
    rect(-240, 0, 2400, 1080, 0, '#3E3180') +
      stars.map(([x, y], i) => circle(x, y, 4 + (i % 3) * 2, '#FFE9AE')).join('') +
      land(
        [
          [-240, 560],
          [200, 500],
          [760, 570],
          [1300, 500],
          [1800, 560],
          [2160, 510],
        ],
        '#51419A',
        '#6C5AB4',
      ) +
      group(picture('circus-tent'), -60, 400, 10) +
      group(picture('carousel-horse'), 1760, 470, 7) +
      stall(1470, 520, 260, '#F4523F') +
      group(picture('popcorn'), 1500, 590, 2.6) +
      group(picture('lollipop'), 1600, 584, 2.6) +
      rect(296, 330, 14, 440, 7, '#2E2361') +
      rect(1390, 330, 14, 440, 7, '#2E2361') +
      cord(-240, 360, 540) +
      cord(1397, 345, 560) +
      rect(-240, 740, 2400, 340, 0, '#8A72D6') +
      rect(-240, 740, 2400, 12, 0, '#B5A2EE') +
      rect(-240, 812, 2400, 268, 0, '#5B48A8') +
      rect(-240, 800, 2400, 26, 0, '#FFD034') +
      line(Array.from({ length: 31 }, (_, i) => `M${i * 80 - 230} 822l30 -20`).join(''), '#F4523F', 18),
  ),
};
