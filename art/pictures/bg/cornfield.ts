/*
 * Draws a cornfield for day, evening and night from one set of plants. The rows repeat a single
 * maize plant, varied by index, and a green clearing is laid over them. The versions differ only
 * in the first palette colour, the sky, an optional shade that multiplies what lies below it, and
 * lights painted after that shade.
 */
import { circle, cloud, group, land, line, path, rect } from '../../draw';
import { landscape, lighter, palettes, plants } from '../../draw/landscape';

/** A maize plant, 200 pixels high, that grows from (x, y). */
const corn = (x: number, y: number, scale: number, dark = false) => {
  const [leaf, shade] = dark ? ['#5FA548', '#4A8A39'] : ['#79BC58', '#5FA548'];
  return group(
    line('M0 0V-170', shade, 11) +
      line('M0 -170L-14 -204M0 -170V-212M0 -170L14 -204', '#E3BE62', 6) +
      path('M0 -30Q-34 -110 -78 -84Q-44 -70 0 -30ZM0 -84Q-30 -156 -66 -140Q-36 -118 0 -84Z', leaf) +
      path('M0 -50Q36 -130 80 -100Q44 -90 0 -50ZM0 -104Q26 -168 60 -156Q34 -134 0 -104Z', shade) +
      `<ellipse cx="13" cy="-96" rx="12" ry="27" fill="#FFC93B" transform="rotate(14 13 -96)"/>` +
      path('M0 -62Q4 -92 10 -84Q22 -70 26 -92Q26 -64 10 -60Z', leaf),
    x,
    y,
    scale,
  );
};

/**
 * The plants share a width of 2400 over count - 1 gaps, so count must be at least 2. With 31 the
 * gap is 80 and with 27 about 92, which keeps the two rows from lining up.
 */
const row = (count: number, y: number, scale: number, dark: boolean, shift = 0) =>
  Array.from({ length: count }, (_, i) =>
    corn(-240 + shift + (i * 2400) / (count - 1), y + (i % 3) * 7, scale * (1 + ((i * 5) % 4) * 0.04), dark),
  ).join('');

/**
 * This edge lies above the feet of the front row, at y 404 to 418, so the land painted after the
 * rows hides them.
 */
const clearing: readonly (readonly [number, number])[] = [
  [-240, 372],
  [300, 388],
  [960, 374],
  [1560, 390],
  [2160, 372],
];

const blades = Array.from({ length: 30 }, (_, i) => {
  // The remainders spread the tufts without random numbers: tuft 6 lands at x 6, y 948.
  const [x, y] = [-220 + ((i * 431) % 2360), 470 + ((i * 173) % 560)];
  return `M${x} ${y}l-8 -20M${x + 8} ${y}V${y - 26}M${x + 16} ${y}l8 -20`;
}).join('');

const clouds = cloud(560, 60, 0.9) + cloud(1080, 40, 0.8) + cloud(1850, 90, 0.9);
const stars = [150, 330, 520, 700, 930, 1190, 1330, 1500, 1700, 1890, 2080, -90]
  .map((x, i) => circle(x, 40 + ((i * 53) % 110), 3 + (i % 3), '#FFF3C4'))
  .join('');

/** A clearing between the rows. `shade` covers everything, and `lights` is drawn over it. */
const cornfield = (air: string, sky: string, shade = '', lights = '') =>
  landscape('meadow', {
    colors: [air, ...(palettes.meadow.slice(1) as [string, string, string])],
    sky,
    shapes: {
      far: [
        [-240, 250],
        [300, 205],
        [900, 250],
        [1500, 210],
        [2160, 245],
      ],
      middle: [
        [-240, 300],
        [960, 290],
        [2160, 300],
      ],
      near: [
        [-240, 1050],
        [960, 1064],
        [2160, 1050],
      ],
    },
    middle:
      row(31, 372, 0.62, true, 30) +
      row(27, 404, 0.78, false) +
      land(clearing, '#C5E6A6', lighter('#C5E6A6')) +
      line(blades, '#A9D584', 6) +
      corn(-170, 700, 1.5) +
      corn(-60, 800, 1.7, true) +
      corn(1980, 720, 1.5, true) +
      corn(2080, 820, 1.7) +
      corn(-190, 1010, 1.9) +
      corn(2110, 1040, 1.9, true),
    front:
      plants([
        { name: 'sunflower', x: 1880, y: 1064, size: 110 },
        { name: 'tulip', x: 30, y: 1066, size: 90 },
      ]) +
      (shade && rect(-240, 0, 2400, 1080, 0, shade, 'style="mix-blend-mode:multiply"')) +
      lights,
  });

/**
 * In the evening the sun lies under the shade, where #FFF6DC times #FFDCB4 gives about #FFD49B. At
 * night the moon and the stars are passed as lights and keep their colours.
 */
export default {
  cornfield: cornfield(palettes.meadow[0], circle(460, 190, 62, '#FFD95C') + clouds),
  'cornfield-evening': cornfield('#FFE0BC', circle(460, 190, 96, '#FFF6DC') + clouds, '#FFDCB4'),
  'cornfield-night': cornfield(
    '#55709F',
    '',
    '#4C71B4',
    stars + circle(466, 180, 48, '#FFF3C4') + circle(450, 168, 10, '#EBD99A') + circle(482, 194, 8, '#EBD99A'),
  ),
};
