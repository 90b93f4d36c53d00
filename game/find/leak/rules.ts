import { pick, random, randomInt, shuffle } from '../../../engine/random';
import type { LeakParams } from './params';

export interface FindLeakQuestion {
  /** The items of the row that are shown. */
  display: string;
  /** Four answers, one of which is right. */
  choices: readonly string[];
  /** The missing items, in the order of the range. */
  q: string;
  u?: string;
  r?: 'T' | 'F';
}

/** Indexes of items in the range, in ascending order. */
type Places = readonly number[];

/**
 * The kind of sets that may be missing: either neighbouring items only, or never neighbouring ones only. For single
 * items there is no difference.
 */
interface Kind {
  quantity: number;
  count: number;
  isConsecutive: boolean;
}

const CHOICES = 4;
/** Number of questions after which the answers look more alike. */
const EASY = 3;
/** Number of attempts to find a set of the same kind. The shortest ranges don't have four of them. */
const TRIES = 300;
/** Number of nearby items from which the replacement of a missing one is chosen. */
const NEAR = 4;

const upTo = (count: number, start = 0): number[] => Array.from({ length: count }, (_, i) => start + i);
const rising = (places: Places): Places => [...places].sort((a, b) => a - b);
const isStretch = (places: Places): boolean => places.at(-1)! - places[0]! === places.length - 1;
const fits = ({ count, isConsecutive }: Kind, places: Places): boolean =>
  count === 1 || isStretch(places) === isConsecutive;

/** Returns all items of a range, in order. */
export const itemsOf = (range: string, quantity: number): string[] =>
  upTo(quantity, range.charCodeAt(0)).map((code) => String.fromCharCode(code));

function setsOf({ quantity, count, isConsecutive }: Kind): number {
  const stretches = quantity - count + 1;
  if (count === 1 || isConsecutive) return stretches;
  return upTo(count).reduce((all, i) => (all * (quantity - i)) / (i + 1), 1) - stretches;
}

/**
 * Returns a random set, which prefers items with a low weight. If the items must not all be neighbours, the result may
 * still be, and the caller has to draw again.
 */
function draw({ quantity, count, isConsecutive }: Kind, weight: (place: number) => number = random): Places {
  const weights = upTo(quantity).map(weight);
  const sum = (places: Places) => places.reduce((all, place) => all + weights[place]!, 0);
  const byWeight = (a: Places, b: Places) => sum(a) - sum(b);
  if (isConsecutive) return upTo(quantity - count + 1).map((start) => upTo(count, start)).sort(byWeight)[0]!; // prettier-ignore
  return rising(upTo(quantity).sort((a, b) => weights[a]! - weights[b]!).slice(0, count)); // prettier-ignore
}

/** Adds wrong answers until there are four. They have as few items in common as the range allows. */
function fill(answers: Places[], kind: Kind): Places[] {
  for (let tries = 0; answers.length < CHOICES; tries++) {
    const used = answers.flat();
    const times = (place: number) => used.filter((one) => one === place).length;
    const isAny = tries > TRIES;
    const set = draw(isAny ? { ...kind, isConsecutive: false } : kind, (place) => times(place) + random() * (1 + tries / 20)); // prettier-ignore
    if ((isAny || fits(kind, set)) && !answers.some((one) => one.join() === set.join())) answers.push(set);
  }
  return answers;
}

/**
 * Returns four similar answers. Neighbouring items are shifted by one place each time. In other sets, two items are
 * either kept or replaced by a neighbour.
 */
function lookalikes(answer: Places, kind: Kind): Places[] | undefined {
  const { quantity, count, isConsecutive } = kind;
  if (count === 1 || isConsecutive) {
    const last = quantity - count + 1 - CHOICES;
    if (last < 0) return undefined;
    const first = Math.min(last, Math.max(0, answer[0]! - randomInt(0, CHOICES - 1)));
    return upTo(CHOICES, first).map((start) => upTo(count, start));
  }
  const free = upTo(quantity).filter((place) => !answer.includes(place));
  const near = (place: number) => [...free].sort((a, b) => Math.abs(a - place) - Math.abs(b - place)).slice(0, NEAR);
  const swap = (from: Places, out: number, into: number) => rising([...from.filter((one) => one !== out), into]);
  const groups = answer.flatMap((a, i) =>
    answer.slice(i + 1).flatMap((b) =>
      near(a).flatMap((c) =>
        near(b)
          .filter((d) => d !== c)
          .map((d) => ({
            far: Math.abs(a - c) + Math.abs(b - d),
            sets: [answer, swap(answer, a, c), swap(answer, b, d), swap(swap(answer, a, c), b, d)],
          })),
      ),
    ),
  );
  const good = groups.filter(({ sets }) => sets.every((set) => fits(kind, set)));
  if (!good.length) return undefined;
  const nearest = Math.min(...good.map(({ far }) => far));
  return pick(good.filter(({ far }) => far === nearest)).sets;
}

/** Returns the items in another order, if there is more than one. */
function mixed(items: readonly string[]): string[] {
  const order = shuffle([...items]);
  return items.length > 1 && order.join() === items.join() ? mixed(items) : order;
}

export const FindLeakQuestionFactory = {
  /** Makes the questions. Each set of missing items is used once before one is repeated. */
  generate({ quantity, order, missingCount, isConsecutive, range }: LeakParams, count = 10): FindLeakQuestion[] {
    const items = itemsOf(range, quantity);
    const kind = { quantity, count: missingCount, isConsecutive };
    const write = (places: Places) => places.map((place) => items[place]).join('');
    const all = setsOf(kind);
    const used = new Set<string>();
    let last = '';
    return upTo(count).map((index) => {
      if (used.size === all) used.clear();
      let missing: Places;
      do missing = draw(kind);
      while (!fits(kind, missing) || used.has(missing.join()) || missing.join() === last);
      last = missing.join();
      used.add(last);
      const left = items.filter((_, place) => !missing.includes(place));
      const answers = (index >= EASY && lookalikes(missing, kind)) || fill([missing], kind);
      return {
        display: (order === 'sequential' ? left : mixed(left)).join(''),
        choices: shuffle(answers.map(write)),
        q: write(missing),
      };
    });
  },
};
