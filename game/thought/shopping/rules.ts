import { shuffle } from '../../../engine';
import { skinOf, stallNames, stallOf } from './stalls';

/** Number of kinds that fit on the list and into the basket. */
export const SLOTS = 8;

/** A line of the list or the basket: a good, its quantity, and its pictures. */
export interface ListingItem {
  key: string;
  num: number;
  skins: string[];
}

/** Returns the key of a good. All its pictures have the same key. */
export const getFoodKey = (skin: string): string => skin.replace(/_.*$/, '');

/** Returns all goods of the market with their stock and their pictures. */
export function initFoods(): ListingItem[] {
  const foods: ListingItem[] = [];
  for (const stall of stallNames)
    for (const [id, , copies] of stallOf(stall).goods) {
      const skin = skinOf(stall, id);
      const key = getFoodKey(skin);
      const known = foods.find((food) => food.key === key);
      if (known) {
        known.num += copies;
        known.skins.push(skin);
      } else foods.push({ key, num: copies, skins: [skin] });
    }
  return foods;
}

/** Makes a list with these quantities. Large quantities choose first, so that the stock is sufficient. */
export function createListing(quantities: readonly number[]): ListingItem[] {
  const foods = shuffle(initFoods());
  const listing: ListingItem[] = [];
  for (const num of [...quantities].sort((one, other) => other - one)) {
    const food = foods.find(({ key, num: stock }) => stock >= num && !listing.some((item) => item.key === key));
    if (food) listing.push({ key: food.key, num, skins: shuffle(food.skins).slice(0, num) });
  }
  return shuffle(listing);
}

/**
 * Whether the basket contains what a line asks for. If a good has several pictures and the quantity is 1, the picture
 * must match, too.
 */
export function judgeResult({ key, num, skins }: ListingItem, basket: readonly ListingItem[]): boolean {
  const bought = basket.find((item) => item.key === key && item.num === num);
  return !!bought && (num > 1 || !skins[0]!.includes('_') || bought.skins[0] === skins[0]);
}

/** The shelves and the basket of a round. */
export class Market {
  /** Stock on the shelves, by picture. */
  readonly left = new Map<string, number>();
  /** The bought pieces of each good. */
  private readonly bought = new Map<string, string[]>();

  constructor(readonly listing: readonly ListingItem[]) {
    for (const stall of stallNames)
      for (const [id, , copies] of stallOf(stall).goods) this.left.set(skinOf(stall, id), copies);
  }

  get basket(): ListingItem[] {
    return [...this.bought].map(([key, skins]) => ({ key, num: skins.length, skins: [...new Set(skins)] }));
  }

  /** Puts a piece into the basket. Returns false if it is sold out or the basket has no place for another kind. */
  take(skin: string): boolean {
    const key = getFoodKey(skin);
    const left = this.left.get(skin) ?? 0;
    if (!left || (!this.bought.has(key) && this.bought.size === SLOTS)) return false;
    this.left.set(skin, left - 1);
    this.bought.set(key, [...(this.bought.get(key) ?? []), skin]);
    return true;
  }

  /** Takes the last piece of a good out of the basket. */
  putBack(key: string): string | undefined {
    const skins = this.bought.get(key) ?? [];
    const skin = skins.pop();
    if (skin) this.left.set(skin, this.left.get(skin)! + 1);
    if (!skins.length) this.bought.delete(key);
    return skin;
  }

  /** For each line of the list, whether it was bought correctly. */
  get marks(): boolean[] {
    const { basket } = this;
    return this.listing.map((item) => judgeResult(item, basket));
  }

  get qright(): number {
    return this.marks.filter(Boolean).length;
  }

  get qwrong(): number {
    const { listing, qright, basket } = this;
    return listing.length - qright + Math.max(0, basket.length - listing.length);
  }
}
