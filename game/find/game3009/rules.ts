import { pick, randomInt, shuffle } from '../../../engine';

/** The goods of each stall. Later ones are more expensive. */
const stalls = [
  ['garlic', 'onion', 'potato', 'carrot', 'cucumber', 'tomato', 'ear-of-corn', 'broccoli', 'eggplant'],
  ['tangerine', 'banana', 'red-apple', 'pear', 'peach', 'grapes', 'strawberry', 'pineapple', 'watermelon'],
  ['candy', 'cookie', 'pretzel', 'doughnut', 'cupcake', 'popcorn', 'chocolate-bar', 'shortcake', 'birthday-cake'],
  [
    'yo-yo',
    'puzzle-piece',
    'kite',
    'soccer-ball',
    'basketball',
    'roller-skate',
    'teddy-bear',
    'backpack',
    'kick-scooter',
  ],
] as const;
export const STALLS = stalls.length;

export type GoodName = (typeof stalls)[number][number];

export interface Good {
  /** For example "c2003", the third good of the second stall. */
  id: string;
  name: GoodName;
  stall: number;
  price: number;
}

const priceOf = (stall: number, place: number) => [place, 10 + place, 10 * place, 10 + 9 * place][stall - 1]!;

export const goods: readonly Good[] = stalls.flatMap((names, i) =>
  names.map((name, k): Good => ({
    id: `c${i + 1}00${k + 1}`,
    name,
    stall: i + 1,
    price: priceOf(i + 1, k + 1),
  })),
);
export const goodsOf = (stall: number) => goods.filter((good) => good.stall === stall);

interface ListRule {
  kinds: number;
  /** Largest quantity of each good. */
  most: number;
  /** Number of open stalls. */
  open: number;
  /** Highest total price. */
  limit: number;
}

/** One list for each neighbour. */
export const lists: readonly ListRule[] = [
  { kinds: 2, most: 1, open: 1, limit: 17 },
  { kinds: 3, most: 1, open: 1, limit: 24 },
  { kinds: 4, most: 1, open: 2, limit: 63 },
  { kinds: 4, most: 2, open: 2, limit: 100 },
  { kinds: 5, most: 2, open: 3, limit: 200 },
  { kinds: 6, most: 3, open: 4, limit: 500 },
];

export interface Line {
  good: Good;
  count: number;
}

export const costOf = (list: readonly Line[]): number =>
  list.reduce((sum, { good, count }) => sum + good.price * count, 0);

/** Makes a list with at least one good from every open stall. */
export function deal({ kinds, most, open, limit }: ListRule): Line[] {
  for (;;) {
    const first = Array.from({ length: open }, (_, i) => pick(goodsOf(i + 1)));
    const others = shuffle(goods.filter((good) => good.stall <= open && !first.includes(good)));
    const chosen = [...first, ...others].slice(0, kinds);
    const list = shuffle(chosen).map((good): Line => ({ good, count: randomInt(1, most) }));
    if (costOf(list) <= limit) return list;
  }
}

/** The quantity of each good in the basket. */
export type Basket = ReadonlyMap<Good, number>;

/**
 * Compares the basket with the list. `missing` has the missing quantity for each line, negative if there is too much.
 * `unwanted` has goods that aren't on the list.
 */
export function compare(list: readonly Line[], basket: Basket) {
  const missing = list.map(({ good, count }) => count - (basket.get(good) ?? 0));
  const unwanted = [...basket].filter(([good, count]) => count && !list.some((line) => line.good === good));
  return { missing, unwanted, isRight: missing.every((count) => !count) && !unwanted.length };
}
