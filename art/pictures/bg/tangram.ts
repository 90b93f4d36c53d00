/*
 * Builds two pictures for a shadow theatre: the way there at dusk, and the stage inside. The first
 * hands its parts to landscape as layers, the second stacks them itself for scene. Both keep their
 * main shapes at the sides in mirrored pairs, lanterns in one and curtains in the other.
 */
import { circle, group, land, line, path, picture, rect } from '../../draw';
import { landscape, lighter, palettes, plants, scene } from '../../draw/landscape';

/**
 * Taken by position: the first two colours of the palette, used behind the stage.
 */
const [sky, far] = palettes.evening;
/** A post with a lantern. */
const lantern = (x: number, side: number) =>
  line(`M${x} 1000V560H${x + side * 90}V600`, '#6C4A7E', 16) +
  group(picture('red-paper-lantern'), x + side * 90 - 65, 596, 130 / 32);
/** Distant roofs with lit windows. */
const house = (x: number, y: number, width: number) =>
  path(
    `M${x - 30} ${y}Q${x + 10} ${y - 8} ${x + width / 2} ${y - 74}Q${x + width - 10} ${y - 8} ${x + width + 30} ${y}Z`,
    '#8A5F7E',
  ) +
  rect(x, y - 2, width, 130, 0, '#B5735F') +
  [0.22, 0.62].map((at) => rect(x + width * at - 4, y + 28, 34, 44, 6, '#FFE28F')).join('');

/** A curtain in folds, tied at the side. */
function curtain(flip: boolean): string {
  const folds = ['#D8503C', '#C13F2D', '#D8503C', '#C13F2D', '#D8503C'].map((fill, i) => {
    // Folds start 74 apart at the top but 44 apart at the tie, which gathers the cloth from 372
    // wide to 222. Each is 2 wider than its step, so no gap shows between them.
    const [top, low] = [i * 74, i * 44];
    return path(
      `M${top} 0H${top + 76}Q${top + 66} 560 ${low + 46} 700Q${low + 40} 860 ${low + 64} 1080H${low - 4}Q${low - 6} 860 ${low} 700Q${top - 8} 560 ${top} 0Z`,
      fill,
    );
  });
  const body = folds.join('') + line('M-10 706Q120 742 232 690', '#FFC533', 22);
  // The flip maps x to 2160 - x, so the outer edge lands on 2160 and the inner one on 1788. The
  // other curtain is moved to -240 and ends at 132, which makes the pair symmetrical around 960.
  return flip ? `<g transform="translate(2160 0) scale(-1 1)">${body}</g>` : group(body, -240);
}

/**
 * A side of 1 hangs the lantern 90 to the right of its post, -1 to the left: the posts at 30 and
 * 1890 hold lanterns at 120 and 1800.
 */
export default {
  /** The way to the shadow theatre, at dusk. */
  tangram: landscape('evening', {
    sky: circle(1540, 190, 92, '#FFF3CF') + circle(1540, 190, 74, '#FFFBEA'),
    behind:
      house(330, 318, 170) +
      house(560, 342, 130) +
      house(1060, 330, 190) +
      house(-150, 330, 150) +
      house(1830, 310, 160),
    middle:
      line('M980 1000Q760 820 900 700Q1040 590 860 480', '#EDB392', 70) +
      line('M300 620h120M1380 700h150M420 850h90M1640 560h110', '#EDB392', 10),
    front:
      plants([
        { name: 'deciduous-tree', x: -90, y: 965, size: 260 },
        { name: 'evergreen-tree', x: 2010, y: 970, size: 260 },
      ]) +
      lantern(30, 1) +
      lantern(1890, -1),
  }),
  /** Inside the theatre, with curtains and floorboards. */
  'tangram-stage': scene(
    rect(-240, 0, 2400, 1080, 0, sky) +
      land(
        [
          [-240, 300],
          [300, 240],
          [960, 310],
          [1600, 230],
          [2160, 300],
        ],
        far,
        lighter(far),
      ) +
      rect(-240, 960, 2400, 120, 0, '#C98A4B') +
      rect(-240, 960, 2400, 10, 0, '#E0AC72') +
      line(
        'M-100 972L-190 1080M300 972L250 1080M700 972L680 1080M1220 972L1240 1080M1620 972L1670 1080M2020 972L2110 1080',
        '#B27638',
        6,
      ) +
      curtain(false) +
      curtain(true),
  ),
};
