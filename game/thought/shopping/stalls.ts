import type { Picture } from '../../../engine';

type NameOf<P> = P extends `goods/${infer Name}` ? Name : never;

interface Stall {
  title: string;
  keeper: Picture;
  /** Number of crates in a row. */
  columns: number;
  /** Colour of the awning. */
  color: string;
  /** The container of the goods. */
  holder: 'basin' | 'none' | 'ice' | 'crate' | 'tray';
  /**
   * Id, picture and stock of each good. Ids that are equal up to "_" are pictures of one good. Ids that are equal up to
   * "." share a crate.
   */
  goods: readonly (readonly [id: string, picture: NameOf<Picture>, copies: number])[];
}

export const stalls = {
  vegetable: {
    title: '蔬菜摊',
    keeper: 'shopping/rabbit-face',
    columns: 3,
    color: '#3FA35A',
    holder: 'basin',
    goods: [
      ['1', 'carrot', 4],
      ['2', 'broccoli', 3],
      ['3', 'ear-of-corn', 3],
      ['4', 'cucumber', 3],
      ['5', 'eggplant', 3],
      ['6', 'bell-pepper', 3],
      ['7', 'leafy-green', 1],
      ['8', 'potato', 3],
      ['9', 'tomato', 5],
    ],
  },
  drink: {
    title: '饮料摊',
    keeper: 'shopping/cow-face',
    columns: 4,
    color: '#2F8FD8',
    holder: 'none',
    goods: [
      ['1', 'glass-of-milk', 3],
      ['2', 'beverage-box', 3],
      ['3', 'bubble-tea', 3],
      ['4', 'cup-with-straw', 3],
      ['5', 'hot-beverage', 3],
      ['6', 'teacup-without-handle', 3],
      ['7', 'teapot', 3],
      ['8', 'mate', 3],
      ['9', 'tropical-drink', 3],
      ['10', 'coconut', 3],
      ['11', 'honey-pot', 3],
      ['12', 'baby-bottle', 3],
    ],
  },
  fresh: {
    title: '生鲜摊',
    keeper: 'shopping/cat-face',
    columns: 3,
    color: '#1C9C9C',
    holder: 'ice',
    goods: [
      ['1', 'cut-of-meat', 1],
      ['2', 'meat-on-bone', 1],
      ['3', 'egg', 2],
      ['4', 'bacon', 1],
      ['5.1', 'cheese-wedge', 1],
      ['5.2', 'oyster', 1],
      ['6', 'poultry-leg', 1],
    ],
  },
  fruit: {
    title: '水果摊',
    keeper: 'shopping/monkey-face',
    columns: 4,
    color: '#F4523F',
    holder: 'crate',
    goods: [
      ['1', 'watermelon', 3],
      ['2', 'pineapple', 3],
      ['3', 'red-apple', 5],
      ['4', 'tangerine', 5],
      ['5', 'grapes', 3],
      ['6', 'strawberry', 5],
      ['7', 'lemon', 5],
      ['8', 'pear', 5],
    ],
  },
  snack: {
    title: '零食摊',
    keeper: 'shopping/bear',
    columns: 3,
    color: '#B45CC4',
    holder: 'tray',
    goods: [
      ['1', 'shortcake', 1],
      ['2', 'doughnut', 2],
      ['3', 'popcorn', 1],
      ['4', 'cookie', 1],
      ['5_1', 'ice-cream', 1],
      ['5_2', 'soft-ice-cream', 1],
      ['6', 'lollipop', 2],
    ],
  },
} satisfies Record<string, Stall>;

export type StallName = keyof typeof stalls;
export const stallNames = Object.keys(stalls) as StallName[];
export const stallOf = (name: StallName): Stall => stalls[name];

/** Returns the address of a good's picture, such as "snack/5_1". */
export const skinOf = (stall: StallName, id: string): string => `${stall}/${id}`;

const pictures = new Map(
  stallNames.flatMap((stall) =>
    stalls[stall].goods.map(([id, picture]) => [skinOf(stall, id), `goods/${picture}` as Picture]),
  ),
);
export const pictureOf = (skin: string): Picture => pictures.get(skin)!;
