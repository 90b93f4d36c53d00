import { pick, shuffle } from '../../../engine/random';
import { kindOf, kinds, things, type Kind } from './things';

export const LEVELS = 10;

/** Where a level is played, and how: dragging, tapping a bin, clearing a table, or answering the bin. */
export type Place = 'park' | 'yard' | 'table' | 'pond';
export const placeOf = (level: number): Place => (['park', 'yard', 'table'] as const)[level - 1] ?? 'pond';

/** Milliseconds. */
export const limitOf = (level: number): number => ({ park: 90, yard: 90, table: 120, pond: 60 })[placeOf(level)] * 1000;

const of = (kind: Kind) => things.filter((thing) => kindOf(thing) === kind);

/** Lies on the table: all that fits there. */
const TABLE = ['1_1', '1_2', '1_3', '1_4', '1_5', '1_6', '1_7', '1_10', '2_1', '2_2', '2_3', '2_4'].concat([
  '3_1',
  '3_2',
  '3_3',
  '3_4',
  '4_1',
  '4_2',
]);

/** As many of each kind as there are pictures for, until all places are filled. */
function even(count: number): string[] {
  const piles = kinds.map((kind) => shuffle(of(kind)));
  const chosen: string[] = [];
  while (chosen.length < count) {
    const left = piles.filter((pile) => pile.length);
    if (!left.length) break;
    for (const pile of left) if (chosen.length < count) chosen.push(pile.pop()!);
  }
  return shuffle(chosen);
}

export function deal(level: number): string[] {
  const place = placeOf(level);
  if (place === 'table') return [...TABLE];
  return even({ park: 8, yard: 12, pond: 2 * level }[place]);
}

/** What is still to be sorted, and how it went. */
export class Sorting {
  readonly left: string[];
  readonly total: number;
  qright = 0;
  qwrong = 0;
  /** What the pond's bin wants now. */
  wanted?: Kind;

  constructor(dealt: readonly string[]) {
    this.left = [...dealt];
    this.total = dealt.length;
  }

  get isDone(): boolean {
    return !this.left.length;
  }

  /** Puts a thing into the bin of a kind; a wrong one stays. */
  put(thing: string, bin: Kind): boolean {
    const at = this.left.indexOf(thing);
    if (at < 0) return false;
    if (kindOf(thing) !== bin) {
      this.qwrong++;
      return false;
    }
    this.left.splice(at, 1);
    this.qright++;
    return true;
  }

  /** The thing that comes next is brought once more after all the others. */
  later(): void {
    this.left.push(this.left.shift()!);
  }

  /** The bin asks for one of the kinds that are still there, each as likely as the others. */
  ask(): Kind | undefined {
    const there = kinds.filter((kind) => this.left.some((thing) => kindOf(thing) === kind));
    return (this.wanted = there.length ? pick(there) : undefined);
  }
}
