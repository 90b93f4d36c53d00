// The pictures with differences: where each of them lies and what it is. Pictures and game share it.

/** A picture of the icon set, or one drawn with the scene; mirrored or smaller than the other picture's. */
export interface Thing {
  /**
   * The type is a plain string, so the compiler accepts a misspelled name. Two different names at
   * one place make a changed thing, such as 'tulip' and 'rose'.
   */
  name: string;
  /**
   * Only `turned` sets it, and only on the right thing. Left out, it means that the picture is not
   * mirrored.
   */
  flip?: boolean;
  /**
   * A factor and not pixels: `smaller` gives the right thing 0.62 and leaves the left one without
   * a size.
   */
  size?: number;
}

/** One difference: what the left picture has there, and what the right one has. */
export interface Difference {
  /** Number of its patch. */
  patch: number;
  /**
   * Upper left corner of the patch, in the units of `PICTURE`. Read this way, every patch in the
   * tables lies inside the picture: the one furthest right ends at 495 + 381 = 876 of 890.
   */
  x: number;
  y: number;
  /**
   * One size serves both sides, so the patch has to hold the larger of the two things.
   */
  width: number;
  height: number;
  /**
   * Missing when the thing is only in the right picture, as `added` makes it.
   */
  left?: Thing;
  /**
   * Missing when the thing is only in the left picture, as `gone` makes it. The type would allow
   * both to be missing, but each helper below sets at least one.
   */
  right?: Thing;
}

/**
 * Both pictures of a pair share this size. A patch moved or enlarged in the tables must still end
 * within it: the lowest ones end at 890 of 900.
 */
export const PICTURE = { width: 890, height: 900 };

/**
 * All five are numbers, so the compiler can't notice two that are swapped. Patch numbers are
 * unique within one list but may have gaps: the seventh list goes from 6 to 11.
 */
type Place = readonly [patch: number, x: number, y: number, width: number, height: number];
/**
 * Gives the bare numbers of a table row their field names, so that the order of a `Place` is
 * unpacked only here.
 */
const at = ([patch, x, y, width, height]: Place) => ({ patch, x, y, width, height });
/**
 * For example, `gone('cloud', 1, 418, 72, 170, 110)` becomes patch 1 at x 418 and y 72, 170 wide
 * and 110 high, with a cloud on the left and no `right` at all.
 */
const gone = (name: string, ...place: Place): Difference => ({ ...at(place), left: { name } });
const added = (name: string, ...place: Place): Difference => ({ ...at(place), right: { name } });
/**
 * The order of the names matters: the first goes to the left picture and the second to the right.
 */
const other = (left: string, right: string, ...place: Place): Difference => ({
  ...at(place),
  left: { name: left },
  right: { name: right },
});
/**
 * Both sides have the same name, so the difference shows only if the picture isn't symmetrical.
 */
const turned = (name: string, ...place: Place): Difference => ({
  ...at(place),
  left: { name },
  right: { name, flip: true },
});
/**
 * The patch keeps its full size for both sides: the pig's is 170 x 160, though the right pig has
 * the factor 0.62.
 */
const smaller = (name: string, ...place: Place): Difference => ({
  ...at(place),
  left: { name },
  right: { name, size: 0.62 },
});

/** Four large ones, three changed things, three small ones: in this order in each picture. */
export const differences: readonly (readonly Difference[])[] = [
  [
    gone('cloud', 1, 418, 72, 170, 110),
    gone('rooster', 2, 50, 480, 170, 170),
    gone('tractor', 3, 650, 290, 200, 190),
    added('basket', 4, 370, 520, 150, 150),
    other('tulip', 'rose', 5, 50, 720, 130, 150),
    other('duck', 'swan', 6, 690, 720, 170, 160),
    other('evergreen-tree', 'deciduous-tree', 7, 40, 220, 200, 220),
    turned('horse', 8, 640, 500, 210, 200),
    smaller('pig', 9, 350, 310, 170, 160),
    gone('lady-beetle', 10, 422, 765, 75, 72),
  ],
  [
    gone('sailboat', 1, 80, 230, 190, 190),
    gone('crab', 2, 50, 620, 150, 130),
    gone('spiral-shell', 3, 290, 570, 120, 110),
    added('bucket', 4, 600, 590, 130, 140),
    other('soccer-ball', 'volleyball', 5, 290, 740, 120, 120),
    other('ice-cream', 'shaved-ice', 6, 70, 770, 110, 120),
    other('fish', 'tropical-fish', 7, 370, 340, 150, 130),
    turned('turtle', 8, 640, 330, 180, 160),
    other('long-cloud', 'long-cloud-less', 9, 495, 39, 381, 80),
    other('towel', 'towel-less', 10, 468, 774, 260, 116),
  ],
  [
    gone('duck', 1, 80, 370, 170, 150),
    gone('butterfly', 2, 380, 50, 120, 120),
    gone('mushroom', 3, 60, 775, 110, 115),
    added('lotus', 4, 390, 590, 140, 130),
    other('frog', 'turtle', 5, 660, 560, 160, 150),
    other('tulip', 'sunflower', 6, 280, 765, 120, 125),
    other('fish', 'tropical-fish', 7, 110, 590, 150, 130),
    turned('swan', 8, 370, 370, 190, 180),
    smaller('snail', 9, 560, 770, 130, 120),
    gone('honeybee', 10, 700, 60, 110, 110),
  ],
  [
    gone('penguin', 1, 320, 470, 160, 180),
    gone('sled', 2, 640, 710, 190, 160),
    gone('scarf', 3, 60, 540, 140, 140),
    added('gloves', 4, 340, 720, 140, 140),
    other('evergreen-tree', 'house', 5, 0, 266, 200, 210),
    other('polar-bear', 'bear', 6, 640, 470, 180, 180),
    other('ice-skate', 'roller-skate', 7, 70, 730, 150, 150),
    turned('seal', 8, 370, 270, 180, 160),
    smaller('snowman-without-snow', 9, 680, 230, 170, 200),
    gone('snowflake', 10, 420, 70, 90, 90),
  ],
  [
    gone('kite', 1, 60, 80, 180, 190),
    gone('yo-yo', 2, 670, 130, 130, 140),
    gone('teddy-bear', 3, 60, 360, 180, 185),
    added('drum', 4, 30, 650, 160, 170),
    other('automobile', 'taxi', 5, 340, 380, 200, 170),
    other('soccer-ball', 'basketball', 6, 230, 680, 140, 140),
    other('rocket', 'airplane', 7, 360, 80, 180, 190),
    turned('books', 8, 650, 370, 190, 175),
    smaller('robot', 9, 430, 635, 190, 190),
    gone('puzzle-piece', 10, 700, 680, 140, 140),
  ],
  [
    gone('flying-saucer', 1, 60, 80, 190, 160),
    gone('satellite', 2, 650, 70, 180, 180),
    gone('alien-monster', 3, 60, 620, 180, 170),
    added('ringed-planet', 4, 350, 310, 190, 180),
    other('rocket', 'helicopter', 5, 60, 330, 190, 190),
    other('full-moon-face', 'sun-with-face', 6, 360, 60, 170, 170),
    other('robot', 'panda', 7, 650, 600, 180, 190),
    gone('star', 8, 413, 717, 49, 45),
    turned('telescope', 9, 470, 540, 160, 160),
    smaller('globe-showing-asia-australia', 10, 660, 330, 180, 180),
  ],
  [
    gone('balloon', 1, 420, 60, 130, 180),
    gone('popcorn', 2, 50, 700, 150, 170),
    gone('lollipop', 3, 260, 720, 120, 150),
    added('doughnut', 4, 440, 740, 130, 130),
    other('circus-tent', 'tent', 5, 50, 410, 230, 220),
    other('lion', 'tiger-face', 6, 360, 500, 170, 170),
    other('candy', 'cookie', 11, 640, 750, 120, 120),
    turned('carousel-horse', 12, 640, 510, 190, 200),
    smaller('ferris-wheel', 13, 600, 200, 250, 250),
    turned('crescent-moon', 14, 154, 33, 130, 130),
  ],
  [
    gone('cupcake', 1, 60, 710, 140, 150),
    gone('wrapped-gift', 2, 660, 690, 170, 180),
    gone('party-popper', 3, 60, 260, 150, 160),
    added('teapot', 4, 430, 720, 160, 150),
    other('shortcake', 'watermelon', 5, 330, 480, 190, 180),
    other('fox', 'raccoon', 6, 60, 480, 180, 180),
    other('cherry-blossom', 'hibiscus', 7, 250, 730, 120, 120),
    turned('rabbit', 8, 650, 460, 180, 190),
    gone('strawberry', 11, 545, 570, 85, 85),
    smaller('kite', 12, 641, 99, 180, 180),
  ],
];
