import { pick, randomInt, shuffle } from '../../../engine';
import { deals, type Grade } from './deals';
import { combine, findWay, GOAL, isGoal, whole, type Sign, type Value } from './exact';

/** Sums only, or four numbers with all signs. */
export const modes = ['normal', 'signs'] as const;
export type Mode = (typeof modes)[number];

/** So many win. */
export const STARS = 10;
/** Lanterns that may make the goal together. */
export const MOST = 4;
/** Lanterns rise in lanes, and not too close behind each other. */
export const LANES = 6;
export const LANE = 180;
/** Between two lanterns that belong together. */
const HASTE = 300;
/** What is to make the goal must stay for so long. */
const STAY = 5000;
/** Pixels a second at speed 1. */
const PACE: Record<Mode, number> = { normal: 60, signs: 24 };

/** While there are few stars: the numbers on new lanterns, and how many of them a set has that is dealt on purpose. */
const stages = [
  { until: 3, least: 8, most: 16, count: 2 },
  { until: 6, least: 4, most: 12, count: 3 },
  { until: STARS, least: 1, most: 9, count: 4 },
] as const;
const grades: readonly { until: number; grade: Grade }[] = [
  { until: 4, grade: 'easy' },
  { until: 8, grade: 'medium' },
  { until: STARS, grade: 'hard' },
];
const now = <S extends { until: number }>(all: readonly S[], stars: number): S =>
  all.find(({ until }) => stars < until) ?? all.at(-1)!;

/** Numbers that add up to the goal, as they come with so many stars. */
export function sumSet(stars: number): number[] {
  const { least, most, count } = now(stages, stars);
  const numbers: number[] = [];
  let left = GOAL;
  for (let rest = count - 1; rest >= 0; rest--) {
    const number = randomInt(Math.max(least, left - rest * most), Math.min(most, left - rest * least));
    numbers.push(number);
    left -= number;
  }
  return shuffle(numbers);
}

/** Whether some of the numbers, four at most, add up to the goal. */
export function addsUp(numbers: readonly number[], left = GOAL, count = MOST): boolean {
  if (!left) return true;
  if (left < 0 || !count) return false;
  return numbers.some((number, i) => addsUp(numbers.slice(i + 1), left - number, count - 1));
}

/** Four numbers for all signs. */
export const quartet = (stars: number): number[] =>
  shuffle([...pick(deals[now(grades, stars).grade].split(' '))].map((digit) => (digit === 'A' ? 10 : Number(digit))));

export interface Lantern {
  value: Value;
  lane: number;
  /** Pixels that it has risen. */
  y: number;
}

/** The evening sky: lanterns rise into it, and those that the child takes are added up or put together. */
export class Sky {
  btnSpeed = 1;
  /** Sixtieths of a second between two new lanterns. */
  createFrequency = 90;
  stars = 0;
  lanterns: Lantern[] = [];
  /** Those that hang on the rod, in their order. */
  hung: Lantern[] = [];
  /** Rise as soon as there is room. */
  private waiting: number[];
  /** The four numbers that belong together. */
  private deal: readonly number[] = [];
  private sinceLast = Infinity;

  /** `height` is how far a lantern rises until it is gone. */
  constructor(
    readonly mode: Mode,
    public height: number,
  ) {
    this.waiting = mode === 'normal' ? [...sumSet(0), ...sumSet(0)] : [];
    // Some are up already.
    for (let i = 0; i < MOST && mode === 'normal'; i++) this.launch(height * (0.55 - i * 0.13));
  }

  /** Every half minute they rise faster, and come more often. */
  speedUp(): void {
    this.btnSpeed = Math.ceil((this.btnSpeed + 0.1) * 10) / 10;
    this.createFrequency = Math.max(30, this.createFrequency - 1.25);
  }

  /** Pixels a second. It grows ever more slowly: who thinks for long still gets there. */
  get pace(): number {
    return PACE[this.mode] * Math.sqrt(this.btnSpeed);
  }

  /** Time goes on. Gives a way to the goal that the child has missed, if four numbers have just flown away. */
  rise(ms: number): Value | undefined {
    this.sinceLast += ms;
    const far = (this.pace * ms) / 1000;
    // Four that belong together are soon up, and then take their time.
    for (const one of this.lanterns) one.y += this.mode === 'signs' && one.y < this.height / 3 ? far * 12 : far;
    const isGone = this.lanterns.some(({ y }) => y >= this.height);
    this.lanterns = this.lanterns.filter(({ y }) => y < this.height);
    if (this.mode === 'signs') return this.riseTogether(isGone);
    const isDue = this.sinceLast >= (this.waiting.length ? HASTE : (this.createFrequency * 1000) / 60);
    if (!this.waiting.length && !this.isPossible) this.waiting = sumSet(this.stars);
    else if (isDue) {
      const { least, most } = now(stages, this.stars);
      if (!this.waiting.length) this.waiting = [randomInt(least, most)];
      this.launch();
    }
    return undefined;
  }

  private riseTogether(isGone: boolean): Value | undefined {
    if (isGone) {
      this.lanterns = [];
      this.waiting = [];
      return findWay(this.deal);
    }
    if (!this.lanterns.length && !this.waiting.length) this.waiting = [...(this.deal = this.nextDeal())];
    if (this.waiting.length && this.sinceLast >= HASTE) this.launch();
    return undefined;
  }

  /** Never the same numbers twice in a row. */
  private nextDeal(): number[] {
    const sorted = (numbers: readonly number[]) => [...numbers].sort().join();
    for (;;) {
      const deal = quartet(this.stars);
      if (sorted(deal) !== sorted(this.deal)) return deal;
    }
  }

  /** Whether what is there for some time makes the goal. */
  get isPossible(): boolean {
    const end = this.height - (this.pace * STAY) / 1000;
    const staying = [...this.lanterns.filter(({ y }) => y < end), ...this.hung];
    return addsUp(staying.map(({ value }) => value.top));
  }

  private launch(y = 0): void {
    const lowest = (lane: number) =>
      Math.min(Infinity, ...this.lanterns.filter((one) => one.lane === lane).map((one) => one.y));
    const free = [...Array(LANES).keys()].filter((lane) => lowest(lane) >= y + LANE);
    if (!free.length) return;
    // In signs mode all lanterns are seen beside each other.
    const empty = free.filter((lane) => lowest(lane) === Infinity);
    this.lanterns.push({ value: whole(this.waiting.shift()!), lane: pick(empty.length ? empty : free), y });
    this.sinceLast = 0;
  }

  /** Onto the rod. */
  take(lantern: Lantern): void {
    this.lanterns = this.lanterns.filter((one) => one !== lantern);
    this.hung.push(lantern);
  }

  /** Off the rod: it rises again from below. */
  letGo(...lanterns: readonly Lantern[]): void {
    this.hung = this.hung.filter((one) => !lanterns.includes(one));
    this.waiting.unshift(...lanterns.map(({ value }) => value.top));
  }

  /** What the rod comes to. */
  get sum(): Value | undefined {
    return this.hung
      .map(({ value }) => value)
      .reduce<Value | undefined>((sum, value) => (sum ? combine(sum, '+', value) : value), undefined);
  }

  /** Whether the rod has come to an end, and a good one. */
  get outcome(): boolean | undefined {
    const { sum, hung } = this;
    if (!sum) return undefined;
    return isGoal(sum) || (sum.top > GOAL || hung.length === MOST ? false : undefined);
  }

  /** Puts two lanterns together: the second one holds what they make. Nothing where that can't be calculated. */
  merge(one: Lantern, sign: Sign, other: Lantern): Value | undefined {
    const value = combine(one.value, sign, other.value);
    if (!value) return undefined;
    this.lanterns = this.lanterns.filter((lantern) => lantern !== one);
    other.value = value;
    return value;
  }

  /** All four have become one. */
  get isTogether(): boolean {
    return this.lanterns.length === 1 && !this.waiting.length;
  }

  /** The same four numbers once more. */
  again(): void {
    this.lanterns = [];
    this.waiting = [...this.deal];
  }

  /** The goal is reached: its lanterns are gone. */
  shine(): void {
    this.stars++;
    this.hung = [];
    if (this.mode === 'signs') this.lanterns = [];
  }
}
