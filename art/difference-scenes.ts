// Draws the pictures with differences, and cuts each one out of a second drawing. Build time only.
import { differences, PICTURE, type Difference, type Thing } from './differences';
import { circle, cloud, group, line, picture, rect, svg } from './draw';
import { layer, smallLand, type Palette } from './landscape';

const { width, height } = PICTURE;

const country = (name: Palette, heights: readonly [number, number, number], more = '') =>
  smallLand(name, PICTURE, heights, more);

const still = (name: string, x: number, y: number, size: number) => group(picture(name), x, y, size / 32);

const shelf = (y: number) => rect(0, y, width, 34, 0, '#C98A4B') + rect(0, y + 26, width, 10, 0, '#9A6230');
const stars = Array.from({ length: 40 }, (_, i) =>
  circle((i * 197) % width, (i * 331) % 640, 2 + (i % 3), '#5F86AB'),
).join('');
const cloth =
  `<ellipse cx="445" cy="690" rx="430" ry="215" fill="#FFF7E8"/>` +
  `<ellipse cx="445" cy="690" rx="430" ry="215" fill="none" stroke="#FF9A76" stroke-width="16" stroke-dasharray="44 30"/>`;

/** What never changes. */
const grounds = [
  country(
    'meadow',
    [230, 330, 830],
    still('house-with-garden', 590, 90, 190) + line('M0 690H240M250 690H600', '#CBEBB3', 10),
  ),
  country('sea', [170, 230, 545], '') +
    still('sun-with-face', 60, 20, 150) +
    still('umbrella-on-ground', 730, 690, 170),
  country(
    'pond',
    [170, 310, 745],
    line('M70 560q30 -14 60 0t60 0M560 460q30 -14 60 0t60 0M300 690q30 -14 60 0t60 0', '#C4E8F7', 8),
  ) +
    still('deciduous-tree', 60, 90, 200) +
    still('evergreen-tree', 560, 110, 170),
  country('snow', [200, 420, 860], still('snow-capped-mountain', 150, 60, 230)),
  rect(0, 0, width, height, 0, '#FBEBD0') +
    Array.from({ length: 9 }, (_, i) => rect(i * 100, 0, 50, height, 0, '#F7E2BF')).join('') +
    [272, 548, 822].map(shelf).join(''),
  rect(0, 0, width, height, 0, '#0F2A45') +
    stars +
    layer(780, '#6C54B8', 30, height) +
    circle(150, 850, 34, '#5A44A3') +
    circle(560, 860, 24, '#5A44A3'),
  country('evening', [330, 440, 690], still('deciduous-tree', 300, 300, 170)),
  country('meadow', [250, 380, 880], still('deciduous-tree', 330, 210, 220) + still('balloon', 90, 40, 150)) + cloth,
] as const;

const longCloud = (bumps: number) =>
  Array.from({ length: 4 }, (_, i) => (i < bumps ? circle(60 + i * 85, 40 - (i % 2) * 6, 32, '#FFFFFF') : '')).join(
    '',
  ) + rect(10, 38, 361, 38, 19, '#FFFFFF');
const towel = (stripes: number) =>
  rect(0, 8, 256, 100, 18, '#FFFFFF') +
  Array.from({ length: 4 }, (_, i) => rect(24 + i * 56, 8, 30, 100, 0, i < stripes ? '#F4523F' : '#FFFFFF')).join('');

const own: Record<string, string> = {
  cloud: cloud(0, 0, 0.85),
  'long-cloud': longCloud(4),
  'long-cloud-less': longCloud(3),
  towel: towel(4),
  'towel-less': towel(3),
};

function draw({ name, flip, size = 1 }: Thing, { x, y, width: wide, height: high }: Difference): string {
  if (own[name]) return group(own[name], x, y);
  const side = Math.min(wide, high) * 0.94 * size;
  const left = x + (wide - side) / 2;
  // What is smaller still stands on the ground.
  const top = y + high - side - high * 0.03;
  const scale = side / 32;
  return flip
    ? `<g transform="translate(${left + side} ${top}) scale(${-scale} ${scale})">${picture(name)}</g>`
    : group(picture(name), left, top, scale);
}

/** One of the two pictures, numbered from 1. */
function body(set: number, side: 'left' | 'right'): string {
  const things = differences[set - 1]!.map((one) => (one[side] ? draw(one[side], one) : ''));
  return grounds[set - 1]! + things.join('');
}

export const whole = (set: number): string => svg(width, height, body(set, 'left'));

/** The right picture's part at each difference, by the patch's number. */
export const patches = (set: number): Record<string, string> => {
  const drawn = body(set, 'right');
  return Object.fromEntries(
    differences[set - 1]!.map(({ patch, x, y, width, height }) => [
      String(patch),
      svg(width, height, drawn, `${x} ${y} ${width} ${height}`),
    ]),
  );
};

/** For choosing a picture. */
export const thumbnail = (set: number): string => svg(394, 260, body(set, 'left'), '0 150 890 587');
