/*
 * Collects the loose pictures for the maze games: targets, heroes, the figures that are led, and
 * small effects. Many are stickers of icons, while the kites, the float, the rock and the effects
 * are drawn here. The targets get their keys from their place in three lists, one for each theme,
 * so the order of a list decides which picture a key shows. Everything is built once, when the
 * module loads.
 */
import { circle, line, path, sticker, svg } from '../../draw';
import { sprite } from '../../figures/sprite';

/**
 * The position becomes the number in the key: 'target-fish-1' is the tropical fish and
 * 'target-fish-8' the turtle. Inserting a name in the middle shifts all the later ones, so new
 * names belong at the end.
 */
const swimmers = ['tropical-fish', 'octopus', 'blowfish', 'crab', 'fish', 'dolphin', 'jellyfish', 'turtle'] as const;
/**
 * Numbered in the same way, from 'target-pig-1' for the carrot to 'target-pig-7' for the doughnut.
 */
const food = ['carrot', 'ear-of-corn', 'strawberry', 'watermelon', 'red-apple', 'banana', 'doughnut'] as const;

/** Five kites with different colours, patterns and tails. */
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

/**
 * The pattern is finished markup around the origin, which lies close to where the two spars cross.
 * It must stay within the diamond, as nothing clips it.
 */
function kite([face, bow, pattern]: (typeof kites)[number]): string {
  const sheet = 'M0 -72L58 -4L0 66L-58 -4Z';
  // The tail begins at y 66, exactly at the lower tip of the sheet, so a change to the sheet's
  // height must be made here too.
  const tail = 'M0 66Q-16 82 0 96T-4 124';
  // One closed path makes both halves of a bow. Its long stroke crosses the middle of the tail's
  // line at x 0, at heights 88 and 112.
  const bows = [88, 112].map((y) => path(`M0 ${y}l-15 -8v16l30 -16v16Z`, bow)).join('');
  // Draws sheet and tail as one silhouette in a single colour. The stroke of 18 adds 9 on each
  // side, which becomes the white rim. The tail has no fill, since otherwise its open curve would
  // be filled as an area.
  const all = (fill: string) =>
    `<g fill="${fill}" stroke="${fill}" stroke-width="18" stroke-linejoin="round"><path d="${sheet}"/><path d="${tail}" fill="none"/></g>`;
  // The silhouette is used twice, first as a shadow 6 lower and then in white. The opacity sits on
  // the group, so overlapping strokes and fills don't make darker patches in the shadow. The view
  // leaves room for the rim: 58 + 9 is 67, and the edge is at 75.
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

/** A fishing float with an eye, and the hook below it. */
const float = svg(
  96,
  128,
  `<g stroke="#fff" stroke-width="16" stroke-linejoin="round" stroke-linecap="round" fill="#fff"><circle cx="48" cy="46" r="32"/><path fill="none" d="M48 78V98Q48 114 36 112T28 98"/></g>` +
    line('M48 76V98Q48 114 36 112T28 98', '#1B3350', 7) +
    circle(48, 46, 32, '#FFFFFF') +
    path('M16 46A32 32 0 0 1 80 46Q48 56 16 46Z', '#F4523F') +
    path('M16 46Q48 56 80 46A32 32 0 0 1 48 78A32 32 0 0 1 16 46Z', '#FFE9C9') +
    circle(34, 42, 10, '#FFFFFF') +
    circle(58, 42, 10, '#FFFFFF') +
    circle(30, 43, 6, '#1B3350') +
    circle(54, 43, 6, '#1B3350') +
    line('M36 62Q44 68 52 61', '#1B3350', 5),
  '0 0 96 128',
);

/**
 * The spread lists come first, so a fixed key with the same name would replace a target. In
 * eight-digit colours the last two digits are the opacity. The arrows of the grip turn around (56,
 * 52), the middle of its upper disc, and must move along with it.
 */
export default {
  ...Object.fromEntries(swimmers.map((name, i) => [`target-fish-${i + 1}`, sticker(name, { size: 128 })])),
  ...Object.fromEntries(food.map((name, i) => [`target-pig-${i + 1}`, sticker(name, { size: 132 })])),
  ...Object.fromEntries(kites.map((one, i) => [`target-kite-${i + 1}`, kite(one)])),
  'mode-kite': sticker('kite', { size: 132 }),
  'hero-fish': sprite('hold', 200),
  'hero-kite': sprite('hold', 200),
  'hero-kite-up': sprite('cheer', 200),
  'hero-pig': sticker('pig', { size: 176 }),
  /** A rock above the sea, from which the sprite fishes. */
  rock: svg(
    300,
    150,
    path('M0 26Q60 4 130 18T262 30Q300 46 270 78Q230 96 190 92Q150 140 80 136Q30 140 0 120Z', '#C9A06A') +
      path('M0 26Q60 4 130 18T262 30Q284 40 282 56Q200 34 130 44T0 56Z', '#E8C795') +
      line('M60 84q20 10 44 4M170 66q18 8 36 2', '#A97F4C', 6),
  ),
  /** Figures that the pupil moves through the water and the clouds. Both look to the left. */
  'lead-fish': float,
  'lead-kite': sticker('bird', { size: 100 }),
  /** Effect when the pupil runs into a wall. */
  'oops-fish': svg(44, 44, circle(22, 22, 20, '#FFFFFFB3') + circle(22, 22, 15, '#8CCFE6') + circle(16, 15, 5, '#fff')),
  'oops-pig': svg(
    44,
    44,
    path(
      'M22 3L28 16L42 17L31 27L35 41L22 33L9 41L13 27L2 17L16 16Z',
      '#FFC533',
      'stroke="#fff" stroke-width="4" stroke-linejoin="round"',
    ),
  ),
  'oops-kite': svg(56, 40, circle(16, 24, 13, '#fff') + circle(30, 17, 15, '#fff') + circle(43, 25, 11, '#fff')),
  /** A pig's footprint, which points upwards. */
  print: svg(20, 22, path('M9 1Q1 5 3 20Q9 22 9 12ZM11 1Q19 5 17 20Q11 22 11 12Z', '#C08A4A')),
  /** The place where a finger can drag the hero without covering it. */
  grip: svg(
    112,
    112,
    circle(56, 56, 50, '#1B335022') +
      circle(56, 52, 48, '#FFFFFFD9') +
      `<circle cx="56" cy="52" r="44" fill="none" stroke="#FFB52E" stroke-width="7"/>` +
      [0, 90, 180, 270]
        .map((turn) => `<path d="M56 18l11 13h-22Z" fill="#1B3350" transform="rotate(${turn} 56 52)"/>`)
        .join('') +
      circle(56, 52, 8, '#1B3350'),
  ),
  'dot-right': svg(26, 26, circle(13, 13, 12, '#12805C')),
} satisfies Record<string, string>;
