import { pick, shuffle } from '../../../engine/random';
import { kindOf, kinds, things, type Kind } from './things';

export const LEVELS = 10;

/**
 * The place of a level, which decides how it is played: dragging things from a cart, tapping bins, clearing a table, or
 * answering the bin's questions.
 */
export type Place = 'park' | 'yard' | 'table' | 'pond';
export const placeOf = (level: number): Place => (['park', 'yard', 'table'] as const)[level - 1] ?? 'pond';

/** Returns the time limit in milliseconds. */
export const limitOf = (level: number): number => ({ park: 90, yard: 90, table: 120, pond: 60 })[placeOf(level)] * 1000;

const of = (kind: Kind) => things.filter((thing) => kindOf(thing) === kind);

/** The things on the table, which has no space for more. */
const TABLE = ['1_1', '1_2', '1_3', '1_4', '1_5', '1_6', '1_7', '1_10', '2_1', '2_2', '2_3', '2_4'].concat([
  '3_1',
  '3_2',
  '3_3',
  '3_4',
  '4_1',
  '4_2',
]);

/** Chooses things so that each kind is equally common, as far as there are pictures. */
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

/** The things that are still to be sorted, and the pupil's results. */
export class Sorting {
  readonly left: string[];
  readonly total: number;
  qright = 0;
  qwrong = 0;
  /** The kind that the bin in the pond asks for. */
  wanted?: Kind;

  constructor(dealt: readonly string[]) {
    this.left = [...dealt];
    this.total = dealt.length;
  }

  get isDone(): boolean {
    return !this.left.length;
  }

  /** Sorts a thing into a bin. Returns false if the bin is wrong, and the thing then remains. */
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

  /** Moves the next thing to the end. */
  later(): void {
    this.left.push(this.left.shift()!);
  }

  /** Chooses the kind that the bin asks for. All kinds that are left are equally likely. */
  ask(): Kind | undefined {
    const there = kinds.filter((kind) => this.left.some((thing) => kindOf(thing) === kind));
    return (this.wanted = there.length ? pick(there) : undefined);
  }
}
