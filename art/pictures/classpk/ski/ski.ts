/*
 * Draws the skiing penguin, the animals it meets, and the gate, snow heap and tree of the course.
 * Everything that shows a figure is composed in the small units of the icon set and goes through
 * `cut`, which enlarges it and turns it into a sticker. Each animal is described by data in
 * `animals`, and the same functions derive its standing, clapping and snowball pictures from that.
 * The coordinates there belong to the particular icon, so replacing an icon means measuring its
 * eyes, paws and height again.
 */
import { circle, group, line, path, picture, rect, stickerBody, svg } from '../../../draw';
import { bodyOf } from '../../../figures/bodies';
import { tokens } from '../../../tokens';

const { color } = tokens;
const INK = '#1C1C1C';
/**
 * Pixels for one unit of the icon set. The skier's view of 56 by 48 units becomes 358 by 307
 * pixels after rounding.
 */
const SCALE = 6.4;
type Place = readonly [x: number, y: number];

/** Returns our own drawing as a sticker, in the units of the icon set, where an animal is 32 wide. */
const cut = (drawing: string, [x, y, width, height]: readonly [number, number, number, number], scale = SCALE) =>
  svg(
    Math.round(width * scale),
    Math.round(height * scale),
    stickerBody(`<g>${drawing}</g>`, { rim: 1.5 }),
    `${x} ${y} ${width} ${height}`,
  );

const cap =
  path('M9.2 5.4Q9.4 -1.6 16 -1.8T22.8 5.4Q16 2.6 9.2 5.4Z', '#F4523F') +
  path('M8.6 4.6Q16 1.4 23.4 4.6L23.8 7.4Q16 4.4 8.2 7.4Z', '#C6E6FA') +
  circle(16, -2.6, 2.4, '#C6E6FA');
const scarf =
  path('M9.4 13.8Q16 17.6 22.6 13.8L23 17Q16 21 9 17Z', color.gold) +
  path('M10 14.6Q2 12.6 -4.6 15.8L-3.6 19.2Q2.4 17 10.4 18Z', color.gold) +
  path('M-4.6 15.8L-7 15.4L-6 19.8L-3.6 19.2Z', color.goldEdge);
/** Laughing eyes, drawn over the original ones. */
const laugh = (places: readonly Place[], fur: string, r = 1.3) =>
  places
    .map(
      ([x, y]) =>
        rect(x - r, y - r, 2 * r, 2 * r, r, fur) +
        line(`M${x - r} ${y + r * 0.5}Q${x} ${y - r * 1.2} ${x + r} ${y + r * 0.5}`, INK, 0.7),
    )
    .join('');

/**
 * The penguin's eyes, for `laugh`. The animals have their own in `animals`.
 */
const eyes: readonly Place[] = [
  [14.5, 7.9],
  [17.5, 7.9],
];
const penguin = picture('penguin') + scarf + cap;
/**
 * The laughing eyes have to lie directly on the icon, so this can't be built from `penguin`, which
 * already wears the scarf and cap.
 */
const glad = picture('penguin') + laugh(eyes, '#fff', 1.1) + scarf + cap;

const ski = (x: number, y: number, fill: string) =>
  line(`M${x} ${y}H${x + 34}Q${x + 39} ${y} ${x + 41} ${y - 3.6}`, fill, 2.2);
/**
 * Drawn hanging down from the hand at the origin, so `turn` swings it around the hand. The short
 * line near the end is the basket.
 */
const pole = (x: number, y: number, turn: number) =>
  group(line('M0 0V17', color.ink, 1.1) + line('M-2 14.6H2', '#2F8BD8', 1.1), x, y, 1, turn);

/**
 * Listed from back to front: the far ski and pole, the penguin, then the near ski and pole. The
 * far ski is darker for the same reason.
 */
const skier = cut(
  ski(-4, 30, '#A82417') + pole(1, 18, 34) + group(penguin, 1, -2, 1, 5) + ski(-8, 32.4, '#F4523F') + pole(30, 18, 26),
  [-15, -10, 56, 48],
);
/**
 * Turned by 74 and -74 degrees, the poles are almost level and stretch out to both sides. The view
 * is therefore 70 units wide and not 56.
 */
const jumper = cut(
  group(ski(-4, 31, '#A82417'), 0, 0, 1, -6) +
    pole(1, 14, 74) +
    group(glad, 1, -2, 1, -4) +
    group(ski(-8, 34, '#F4523F'), 0, 0, 1, -9) +
    pole(31, 14, -74),
  [-19, -10, 70, 50],
);

interface Animal {
  /**
   * The finished drawing as markup, not the name of an icon.
   */
  body: string;
  /** Positions of the eyes. */
  eyes: readonly Place[];
  /**
   * Colour of the patches that hide the original eyes. It has to match the face around them, or
   * the patches show.
   */
  fur: string;
  edge: string;
  /** Colour of the paws, their middle, and their distance from it. */
  paws: readonly [fill: string, at: Place, wide: number];
  /**
   * Height of the body in units. It sets the height of the standing picture, and above 40 it also
   * selects a smaller scale.
   */
  high: number;
}
/**
 * `satisfies` checks the entries and still keeps their exact keys, from which `Name` is made. A
 * new animal thus gets its pictures and its place in the type of the export.
 */
const animals = {
  seal: {
    body: picture('seal'),
    eyes: [
      [6.06, 13.2],
      [11.07, 13.2],
    ],
    fur: '#9B9B9B',
    edge: '#636363',
    paws: ['#9B9B9B', [9, 23], 7],
    high: 29,
  },
  bear: {
    body: bodyOf('polar-bear', { fur: '#D3DBE6' }),
    eyes: [
      [12.03, 16.4],
      [20.03, 16.4],
    ],
    fur: '#F4F4F4',
    edge: '#9B9B9B',
    paws: ['#E4E9F0', [16, 38], 12],
    high: 51.6,
  },
  snowman: {
    body: picture('snowman-without-snow'),
    eyes: [
      [14.5, 9],
      [17.5, 9],
    ],
    fur: '#fff',
    edge: '#A82417',
    paws: ['#F4523F', [15.6, 22], 11],
    high: 30.2,
  },
} as const satisfies Record<string, Animal>;
type Name = keyof typeof animals;
const names = Object.keys(animals) as Name[];
const laughing = ({ body, eyes: places, fur }: Animal) => body + laugh(places, fur, 1.2);

/** Returns the animal with its paws apart, or together in front of its chest. */
function clapping(animal: Animal, isTogether: boolean): string {
  // The paws are given by the point between them, so both arms come from one formula with `side`
  // as -1 or 1.
  const [fill, [x, y], wide] = animal.paws;
  const arm = (side: number) => {
    // For the seal, with its middle at (9, 23) and a distance of 7, the right hand is at (16, 18)
    // when apart and at about (10.7, 22) when together.
    const hand = isTogether ? `${x + side * 1.7} ${y - 1}` : `${x + side * wide} ${y - 5}`;
    const d = `M${x + side * wide * 0.7} ${y + 2.6}Q${x + side * wide} ${y} ${hand}`;
    // The wider line below leaves an outline of 0.5 units on both sides of the arm.
    return line(d, animal.edge, 4.2) + line(d, fill, 3.2);
  };
  // Three short strokes above the hands, used only when they meet.
  const sparks = `M${x} ${y - 4.6}V${y - 7}M${x - 3.4} ${y - 4}L${x - 5} ${y - 6}M${x + 3.4} ${y - 4}L${x + 5} ${y - 6}`;
  return laughing(animal) + arm(-1) + arm(1) + (isTogether ? line(sparks, color.gold, 1.1) : '');
}

/** Returns the animal standing. Its feet are 3 units above the lower edge of the picture. */
const standing = (animal: Animal, drawing: string) =>
  cut(drawing, [-4, -4, 40, animal.high + 7], animal.high > 40 ? 5 : SCALE);

/** Returns a snowball from which both animals look out. */
const ball = (animal: Animal) =>
  cut(
    group(glad, -1, 4, 1, -20) +
      group(laughing(animal), 30, animal.high > 40 ? -4 : 2, 1, 18) +
      line('M12 52L0 60M15 55L5 63', '#F4523F', 2.2) +
      circle(30, 40, 21, '#F4FAFF') +
      path('M10 46Q18 58 30 58.4T50 45.6Q47 60.6 30 61T10 46Z', '#D3E6F5') +
      line('M26 43Q19 35 27 30T42 35T37 49T18 50', '#C3DBEE', 1.6),
    [-9, -8, 78, 73],
    5.6,
  );

/** A heap of snow, on which the right number is shown. */
const heap = svg(
  470,
  210,
  path('M6 206Q14 120 90 92Q130 20 236 22Q350 20 384 96Q456 120 464 206Z', '#B5D2E8') +
    path('M12 206Q22 128 96 102Q138 34 236 34Q342 34 376 104Q446 130 456 206Z', '#FFFFFF') +
    line('M70 178q16 -10 32 0M380 182q16 -10 32 0', '#D3E6F5', 7),
);

const squares = Array.from({ length: 24 }, (_, i) => {
  const row = Math.floor(i / 12);
  // Adding the row shifts the pattern by one: square 0 is black, while square 12, right below it,
  // is empty. With twelve squares in a row, `i` alone would give columns and not a chequered sign.
  return (i + row) % 2 ? '' : rect(20 + (i % 12) * 40, 40 + row * 42, 40, 42, 0, color.ink);
}).join('');
/**
 * The posts come first, so the sign covers their upper ends. The squares fill 20 to 500 and leave
 * a white border of 10 around them.
 */
const gate = svg(
  520,
  470,
  rect(16, 60, 22, 400, 11, '#F4523F') +
    rect(482, 60, 22, 400, 11, '#F4523F') +
    rect(10, 30, 500, 104, 22, '#fff') +
    squares +
    circle(27, 40, 24, color.gold) +
    circle(493, 40, 24, color.gold),
);

/**
 * `Object.fromEntries` loses the exact keys, so the type at the end states them by hand. The
 * compiler doesn't notice when a key built below no longer matches it.
 */
export default {
  skiing: skier,
  jump: jumper,
  ...Object.fromEntries(
    names.flatMap((name) => {
      const animal: Animal = animals[name];
      // Both clapping pictures have the same view as the standing one, so they can take turns
      // without the animal moving.
      return [
        [name, standing(animal, animal.body)],
        [`${name}-clap-1`, standing(animal, clapping(animal, false))],
        [`${name}-clap-2`, standing(animal, clapping(animal, true))],
        [`${name}-ball`, ball(animal)],
      ];
    }),
  ),
  heap,
  gate,
  pine: svg(150, 170, group(picture('evergreen-tree'), -5, 6, 5) + path('M54 40L75 8L96 40Q75 28 54 40Z', '#fff')),
} as Record<'skiing' | 'jump' | `${Name}${'' | '-clap-1' | '-clap-2' | '-ball'}` | 'heap' | 'gate' | 'pine', string>;
