// The pictures that are cut into jigsaws: things of the icon set on cut paper. Build time only.
import { circle, place, rect, sticker, svg } from './draw';
import { smallLand, type Palette } from './landscape';

interface Country {
  land: Palette;
  /** Small things in the air and on the ground. */
  above: string;
  /**
   * Like the list above, eight names in every country, parted by single spaces. Pictures start
   * three places further on each time, and as 3 and 8 share no factor, eight pictures in a row
   * start at eight different names.
   */
  below: string;
  /** Each picture's hero, and the friends at its left and right. */
  pictures: readonly string[];
}

/**
 * The order here numbers the pictures, from 1 in the meadow to 39 in the evening. Inserting one
 * anywhere but at the end renumbers all that follow, and also changes their small things, which
 * are picked by number.
 */
const countries: readonly Country[] = [
  {
    land: 'meadow',
    above: 'sun-with-face kite butterfly balloon bird honeybee rainbow airplane',
    below: 'tulip mushroom sunflower snail four-leaf-clover lady-beetle basket blossom',
    pictures: [
      'elephant rabbit duck',
      'giraffe ewe pig',
      'zebra hedgehog rooster',
      'tractor rooster pig',
      'house-with-garden dog cat',
      'bus school bicycle',
      'fire-engine police-car ambulance',
      'helicopter automobile taxi',
    ],
  },
  {
    land: 'pond',
    above: 'sun-behind-cloud butterfly deciduous-tree dove honeybee kite rainbow bird',
    below: 'lotus snail fish mushroom hibiscus wood lady-beetle tulip',
    pictures: [
      'swan frog turtle',
      'hippopotamus flamingo duck',
      'beaver otter duck',
      'crocodile parrot monkey',
      'peacock flamingo parrot',
    ],
  },
  {
    land: 'sea',
    above: 'sun ship balloon bird airplane palm-tree dove rainbow',
    below: 'crab spiral-shell coral shrimp tropical-fish blowfish squid anchor',
    pictures: [
      'spouting-whale dolphin seal',
      'octopus fish turtle',
      'shark turtle fish',
      'sailboat dolphin seal',
      'lobster jellyfish octopus',
      'jellyfish octopus dolphin',
      'penguin seal spouting-whale',
    ],
  },
  {
    land: 'snow',
    above: 'snowflake evergreen-tree mountain-cableway star bird bell sun-behind-cloud balloon',
    below: 'sled ice-skate gloves scarf wrapped-gift hot-beverage christmas-tree skis',
    pictures: [
      'polar-bear seal penguin',
      'locomotive fox deer',
      'moose owl rabbit',
      'snowman-without-snow penguin skunk',
    ],
  },
  {
    land: 'space',
    above: 'full-moon-face ringed-planet comet satellite star globe-showing-asia-australia glowing-star sun-with-face',
    below: 'telescope gem-stone rock satellite-antenna flashlight battery radio key',
    pictures: [
      'rocket robot alien-monster',
      'robot flying-saucer cat',
      'flying-saucer ewe alien-monster',
      'astronaut rocket robot',
      'unicorn rocket owl',
    ],
  },
  {
    land: 'room',
    above: 'window mantelpiece-clock framed-picture light-bulb balloon red-paper-lantern bell kite',
    below: 'books teapot pencil drum alarm-clock potted-plant teacup-without-handle notebook',
    pictures: [
      'teddy-bear yo-yo nesting-dolls',
      'birthday-cake cupcake wrapped-gift',
      'cat mouse yarn',
      'hamster cookie cheese-wedge',
      'abacus robot backpack',
    ],
  },
  {
    land: 'evening',
    above: 'sun palm-tree kite bird star airplane balloon butterfly',
    below: 'cactus rock maple-leaf wood camping guitar red-paper-lantern mushroom',
    pictures: [
      'camel llama lizard',
      'sauropod t-rex hatching-chick',
      'castle unicorn crown',
      'ferris-wheel carousel-horse circus-tent',
      'kangaroo koala parrot',
    ],
  },
];

const SIZE = { width: 960, height: 720 };

/**
 * Remainders scatter the stars without chance, so every build draws the same sky. Star 5 is at x =
 * 985 % 960 = 25 and y = 655 % 520 = 135, with radius 5.
 */
const stars = Array.from({ length: 34 }, (_, i) =>
  circle((i * 197) % SIZE.width, (i * 131) % 520, 3 + (i % 3), '#5F86AB'),
).join('');
/**
 * Later shapes cover earlier ones: the floor from y = 540 hides the lower ends of the stripes,
 * which reach 560, and the two ellipses lie on the floor.
 */
const wall =
  rect(0, 0, SIZE.width, SIZE.height, 0, '#FBEBD0') +
  Array.from({ length: 10 }, (_, i) => rect(i * 100, 0, 50, 560, 0, '#F3DFBB')).join('') +
  rect(0, 236, SIZE.width, 26, 0, '#C98A4B') +
  rect(0, 258, SIZE.width, 8, 0, '#9A6230') +
  rect(0, 540, SIZE.width, 180, 0, '#C98A4B') +
  rect(0, 540, SIZE.width, 12, 0, '#E0AC72') +
  `<ellipse cx="480" cy="566" rx="330" ry="66" fill="#7CC6EA"/><ellipse cx="480" cy="566" rx="270" ry="48" fill="#BFE6F7"/>`;

function ground(land: Palette): string {
  if (land === 'room') return wall;
  const hills = smallLand(land, SIZE, [238, 372, 560]);
  // A string pattern replaces only the first match, so the stars come right after the first
  // self-closed element and beneath everything drawn later.
  return land === 'space' ? hills.replace('/>', `/>${stars}`) : hills;
}

/** So many things of a list, round and round from a place in it, without those that the picture has already. */
function some(names: string, count: number, from: number, without: readonly string[]): string[] {
  const all = names.split(' ');
  // Turns the list first and then drops the picture's own three. Whole names are compared, so
  // 'fish' does not remove 'tropical-fish'. Picture 1 starts at index 3, so its sky begins with
  // balloon, bird and honeybee.
  const left = all.map((_, i) => all[(from + i) % all.length]!).filter((name) => !without.includes(name));
  // Starts over when fewer names are left than places, so things may repeat; at least one name
  // must be left.
  return Array.from({ length: count }, (_, i) => left[i % left.length]!);
}

const ABOVE = [
  [96, 92],
  [288, 72],
  [480, 84],
  [672, 108],
  [864, 78],
  [290, 228],
  [672, 232],
] as const;
const BELOW = [
  [96, 632],
  [288, 620],
  [480, 632],
  [672, 616],
  [864, 630],
] as const;

/**
 * The cast does not check that there are exactly three names. The first is the hero, then come
 * left and right.
 */
const bodies = countries.flatMap(({ land, above, below, pictures }) =>
  pictures.map((names) => ({ land, above, below, main: names.split(' ') as [string, string, string] })),
);

const put = (name: string, x: number, y: number, size: number) => {
  // x and y are the middle of the sticker, whose box is taken as 1.2 times its size: size 110
  // gives 132, so the corner lies 66 up and left.
  const side = Math.round(size * 1.2);
  return place(sticker(name, { size, rim: size > 200 ? 1.5 : 2.1 }), x - side / 2, y - side / 2);
};
const row = (names: string[], places: readonly (readonly [number, number])[]) =>
  names.map((name, i) => put(name, ...places[i]!, 110)).join('');
/**
 * The hero comes last to stand in front. Its box spans x from 258 to 702 and overlaps those of the
 * friends, which end at 267 and begin at 693.
 */
const friends = ([hero, left, right]: readonly [string, string, string]) =>
  put(left, 135, 375, 220) + put(right, 825, 380, 220) + put(hero, 480, 385, 370);

export const jigsaws = bodies.map((_, i) => i + 1);
/**
 * Numbers start at 1. The ground must come first, and the things below come last, so that they
 * stand in front of the hero and friends.
 */
export function whole(picture: number): string {
  const { land, above, below, main } = bodies[picture - 1]!;
  const body =
    ground(land) +
    row(some(above, ABOVE.length, 3 * picture, main), ABOVE) +
    friends(main) +
    row(some(below, BELOW.length, 3 * picture, main), BELOW);
  return svg(SIZE.width, SIZE.height, body);
}

/** For choosing one: its hero and friends. */
export function thumbnail(picture: number): string {
  const { land, main } = bodies[picture - 1]!;
  // The section of 960 by 577 has the proportions of 376 by 226, about 1.66. From y = 100 to 677
  // it holds the hero's box, which spans 163 to 607.
  return svg(376, 226, ground(land) + friends(main), '0 100 960 577');
}
