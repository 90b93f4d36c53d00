import { shuffle } from '../../../engine';
import { skinOf, stallNames, stallOf } from './stalls';

/** Kinds that fit on a list and into the basket. */
export const SLOTS = 8;

/** A line of the list or of the basket: a good, how many, and the looks that are shown. */
export interface ListingItem {
  key: string;
  num: number;
  skins: string[];
}

/** All looks of a good have the same key. */
export const getFoodKey = (skin: string): string => skin.replace(/_.*$/, '');

/** Every good of the market, with its stock and its looks. */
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

/** A list with these quantities. The large ones choose first, so that there is enough of everything. */
export function createListing(quantities: readonly number[]): ListingItem[] {
  const foods = shuffle(initFoods());
  const listing: ListingItem[] = [];
  for (const num of [...quantities].sort((one, other) => other - one)) {
    const food = foods.find(({ key, num: stock }) => stock >= num && !listing.some((item) => item.key === key));
    if (food) listing.push({ key: food.key, num, skins: shuffle(food.skins).slice(0, num) });
  }
  return shuffle(listing);
}

/** Whether the basket holds what a line asks for. One of a good with several looks must look as on the list. */
export function judgeResult({ key, num, skins }: ListingItem, basket: readonly ListingItem[]): boolean {
  const bought = basket.find((item) => item.key === key && item.num === num);
  return !!bought && (num > 1 || !skins[0]!.includes('_') || bought.skins[0] === skins[0]);
}

/** The shelves and the basket of one round. */
export class Market {
  /** Copies on the shelves. */
  readonly left = new Map<string, number>();
  /** Every single thing that was put in, by good. */
  private readonly bought = new Map<string, string[]>();

  constructor(readonly listing: readonly ListingItem[]) {
    for (const stall of stallNames)
      for (const [id, , copies] of stallOf(stall).goods) this.left.set(skinOf(stall, id), copies);
  }

  get basket(): ListingItem[] {
    return [...this.bought].map(([key, skins]) => ({ key, num: skins.length, skins: [...new Set(skins)] }));
  }

  /** Puts one into the basket; a ninth kind finds no room. */
  take(skin: string): boolean {
    const key = getFoodKey(skin);
    const left = this.left.get(skin) ?? 0;
    if (!left || (!this.bought.has(key) && this.bought.size === SLOTS)) return false;
    this.left.set(skin, left - 1);
    this.bought.set(key, [...(this.bought.get(key) ?? []), skin]);
    return true;
  }

  /** Takes the last one of a good out again. */
  putBack(key: string): string | undefined {
    const skins = this.bought.get(key) ?? [];
    const skin = skins.pop();
    if (skin) this.left.set(skin, this.left.get(skin)! + 1);
    if (!skins.length) this.bought.delete(key);
    return skin;
  }

  /** Whether each line of the list is bought as it says. */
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
