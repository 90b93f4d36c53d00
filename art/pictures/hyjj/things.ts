import { circle, line, path, sticker, svg } from '../../draw';
import { sprite } from '../../sprite';

const swimmers = ['tropical-fish', 'octopus', 'blowfish', 'crab', 'fish', 'dolphin', 'jellyfish', 'turtle'] as const;
const food = ['carrot', 'ear-of-corn', 'strawberry', 'watermelon', 'red-apple', 'banana', 'doughnut'] as const;

/** Five kites that differ in colour, pattern and tail. */
const kites = [
  ['#F4523F', '#FFC533', line('M-34 -34L34 34M-34 34L34 -34', '#FFC533', 9)],
  ['#2196F3', '#BFE6F7', [-26, 0, 26].map((x) => circle(x, x / 3, 9, '#fff')).join('')],
  ['#3FA35A', '#D8F2C4', line('M-44 -8H44M-36 14H36', '#D8F2C4', 10)],
  ['#8E5BC9', '#F6C6E8', path('M0 -30L9 -8H32L13 6L20 28L0 15L-20 28L-13 6L-32 -8H-9Z', '#FFE28A')],
  [
    '#FF9A3D',
    '#7A3E12',
    circle(-15, -6, 7, '#1B3350') + circle(15, -6, 7, '#1B3350') + line('M-14 14Q0 26 14 14', '#1B3350', 6),
  ],
] as const;

function kite([face, bow, pattern]: (typeof kites)[number]): string {
  const sheet = 'M0 -72L58 -4L0 66L-58 -4Z';
  const tail = 'M0 66Q-16 82 0 96T-4 124';
  const bows = [88, 112].map((y) => path(`M0 ${y}l-15 -8v16l30 -16v16Z`, bow)).join('');
  const all = (fill: string) =>
    `<g fill="${fill}" stroke="${fill}" stroke-width="18" stroke-linejoin="round"><path d="${sheet}"/><path d="${tail}" fill="none"/></g>`;
  return svg(
    150,
    224,
    `<g transform="translate(0 6)" opacity=".2">${all('#1B3350')}</g>${all('#fff')}` +
      line(tail, '#4F6178', 5) +
      bows +
      path(sheet, face) +
      path('M0 -72L58 -4L0 66Z', '#1B3350', 'opacity=".12"') +
      line('M0 -72V66M-58 -4H58', '#fff', 3, 'opacity=".6"') +
      pattern,
    '-75 -86 150 224',
  );
}

export default {
  ...Object.fromEntries(swimmers.map((name, i) => [`target-fish-${i + 1}`, sticker(name, { size: 128 })])),
  ...Object.fromEntries(food.map((name, i) => [`target-pig-${i + 1}`, sticker(name, { size: 132 })])),
  ...Object.fromEntries(kites.map((one, i) => [`target-kite-${i + 1}`, kite(one)])),
  'hero-fish': sprite('hold', 200),
  'hero-kite': sprite('hold', 200),
  'hero-kite-up': sprite('cheer', 200),
  'hero-pig': sticker('pig', { size: 176 }),
  /** A ledge above the sea, on which the sprite fishes. */
  rock: svg(
    300,
    150,
    path('M0 26Q60 4 130 18T262 30Q300 46 270 78Q230 96 190 92Q150 140 80 136Q30 140 0 120Z', '#C9A06A') +
      path('M0 26Q60 4 130 18T262 30Q284 40 282 56Q200 34 130 44T0 56Z', '#E8C795') +
      line('M60 84q20 10 44 4M170 66q18 8 36 2', '#A97F4C', 6),
  ),
  hook: svg(44, 60, line('M22 4V34Q22 52 10 50T6 34', '#1B3350', 7) + circle(22, 8, 7, '#F4523F')),
  dot: svg(22, 22, circle(11, 11, 10, '#F4523F')),
  'dot-right': svg(26, 26, circle(13, 13, 12, '#12805C')),
} satisfies Record<string, string>;
