import { pick, randomInt, shuffle } from '../../../engine';
import { deals, type Grade } from './deals';
import { combine, findWay, GOAL, isGoal, whole, type Sign, type Value } from './exact';

/** Sums only, or four numbers with all signs. */
export const modes = ['normal', 'signs'] as const;
export type Mode = (typeof modes)[number];

/** So many win. */
export const STARS = 10;
/** So many make the goal together when it is dealt on purpose; more may. */
export const MOST = 4;
/** Milliseconds that a sum which was wrong stays in sight, by the number of mistakes in a row. */
export const restAfter = (mistakes: number): number => Math.min(3000, 600 * 2 ** mistakes);
/**
 * Sums: from so many mistakes in a row on each brings a cloud before the next star, and a right sum blows one away. One
 * slip costs nothing, but who only taps gets nowhere.
 */
const CLOUDS = { from: 2, most: 3 };
/** Lanterns rise in lanes, and not too close behind each other. */
export const LANES = 6;
export const LANE = 180;
/** Between two lanterns that belong together. */
const HASTE = 300;
/** What is to make the goal must stay for so long. */
const STAY = 5000;
/** Seconds that a lantern takes through the sky at speed 1. */
const CROSSING = 21;
/**
 * Sums: who finds none for a while has more time. Each `after` milliseconds without a star lanterns are slower by a
 * quarter, and each star makes them faster again.
 */
const EASE = { after: 10_000, slower: 0.75, faster: 1.2, least: 0.08 };
/** All signs: how long four numbers stay at first; it shrinks when they were solved, and grows when they flew away. */
const TIME = { first: 90_000, solved: 0.9, lost: 1.4, least: 30_000, most: 300_000 };
/** Who has tapped within this time is at work: four numbers don't fly away, and a rod needs no help. */
const WORK: Record<Mode, number> = { normal: 4000, signs: 10_000 };
/** All signs: they are soon up, in shares of the sky and pixels a second, and then take their time. */
const UP = { share: 0.15, speed: 300 };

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

/** Numbers that add up to the goal as they come with so many stars, or to what is missing. */
export function sumSet(stars: number, goal = GOAL): number[] {
  const { most, ...stage } = now(stages, stars);
  const count = goal === GOAL ? stage.count : Math.ceil(goal / most);
  const least = Math.min(stage.least, Math.floor(goal / count));
  const numbers: number[] = [];
  let left = goal;
  for (let rest = count - 1; rest >= 0; rest--) {
    const number = randomInt(Math.max(least, left - rest * most), Math.min(most, left - rest * least));
    numbers.push(number);
    left -= number;
  }
  return shuffle(numbers);
}

/** The set with others among it: who takes them all as they come never makes the goal. */
function amongOthers(set: readonly number[], stars: number, others = 1): number[] {
  const { least, most } = now(stages, stars);
  const goal = set.reduce((sum, number) => sum + number);
  const all = [...set];
  while (all.length < set.length + others) {
    const mixed = [...all];
    // The last one belongs to the set: all of them are more than the goal.
    mixed.splice(randomInt(0, all.length - 1), 0, randomInt(least, most));
    let sum = 0;
    if (mixed.every((number) => (sum += number) !== goal)) all.splice(0, all.length, ...mixed);
  }
  return all;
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
  /** Before the next stars. */
  clouds = 0;
  /** In a row. */
  mistakes = 0;
  lanterns: Lantern[] = [];
  /** Those that hang on the rod, in their order. */
  hung: Lantern[] = [];
  /** Rise as soon as there is room. */
  private waiting: number[];
  /** The four numbers that belong together. */
  private deal: readonly number[] = [];
  /** Milliseconds that they stay, and that are left of it. */
  private time = TIME.first;
  private left = 0;
  /** Milliseconds for which the last tap still counts. */
  private work = 0;
  private sinceLast = Infinity;
  private sinceStar = 0;
  private ease = 1;

  /** `height` is how far a lantern rises until it is gone. */
  constructor(
    readonly mode: Mode,
    public height: number,
  ) {
    this.waiting = mode === 'normal' ? amongOthers(sumSet(0), 0, 2) : [];
    // Some are up already.
    for (let i = 0; i < MOST && mode === 'normal'; i++) this.launch(height * (0.55 - i * 0.13));
  }

  /** Every half minute they rise faster, and come more often. */
  speedUp(): void {
    this.btnSpeed = Math.ceil((this.btnSpeed + 0.1) * 10) / 10;
    this.createFrequency = Math.max(30, this.createFrequency - 1.25);
  }

  /** Sums: pixels a second. */
  get pace(): number {
    return (this.height / CROSSING) * Math.sqrt(this.btnSpeed) * this.ease;
  }

  /** Time goes on. Gives a way to the goal that the child has missed, if four numbers have just flown away. */
  rise(ms: number): Value | undefined {
    this.sinceLast += ms;
    this.work -= ms;
    if (this.mode === 'signs') return this.riseTogether(ms);
    this.sinceStar += ms;
    if (this.sinceStar >= EASE.after) {
      this.sinceStar = 0;
      this.ease = Math.max(EASE.least, this.ease * EASE.slower);
    }
    for (const one of this.lanterns) one.y += (this.pace * ms) / 1000;
    this.lanterns = this.lanterns.filter(({ y }) => y < this.height);
    const wait = (this.createFrequency * 1000) / 60 / this.ease;
    const isDue = this.sinceLast >= (this.waiting.length ? HASTE : wait);
    if (!this.waiting.length && !this.isPossible)
      this.waiting = amongOthers(sumSet(this.stars, this.missing), this.stars);
    else if (isDue) {
      const { least, most } = now(stages, this.stars);
      if (!this.waiting.length) this.waiting = [randomInt(least, most)];
      this.launch();
    }
    return undefined;
  }

  /** How high they are says how much time is left. */
  private riseTogether(ms: number): Value | undefined {
    if (!this.lanterns.length && !this.waiting.length) {
      this.waiting = [...(this.deal = this.nextDeal())];
      this.left = this.time;
    }
    if (!this.waiting.length) this.left = Math.max(0, this.left - ms);
    else if (this.sinceLast >= HASTE) this.launch();
    if (!this.left && this.work <= 0) {
      this.time = Math.min(TIME.most, this.time * TIME.lost);
      this.lanterns = [];
      this.waiting = [];
      return findWay(this.deal);
    }
    const goal = this.height * (1 - (1 - UP.share) * (this.left / this.time)) - 1;
    for (const one of this.lanterns) one.y = Math.min(goal, one.y + (UP.speed * ms) / 1000);
    return undefined;
  }

  /** A finger is at work. */
  touch(): void {
    this.work = WORK[this.mode];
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
    const staying = this.lanterns.filter(({ y }) => y < end);
    const { missing } = this;
    const all = missing === GOAL ? [...staying, ...this.hung] : staying;
    return addsUp(
      all.map(({ value }) => value.top),
      missing,
    );
  }

  /** What is to be made: all, or what the rod lacks when the child has been looking for that for a while. */
  private get missing(): number {
    return this.work > 0 ? GOAL : GOAL - (this.sum?.top ?? 0);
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
    const { sum } = this;
    if (!sum || sum.top < GOAL) return undefined;
    return isGoal(sum);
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

  /** The same four numbers once more. After a try that went wrong they come only if there is time left. */
  again(wasWrong = false): void {
    this.lanterns = [];
    this.waiting = [...this.deal];
    if (wasWrong) this.work = 0;
  }

  /** What the lanterns came to was wrong. */
  miss(): void {
    this.mistakes++;
    if (this.mode === 'signs' || this.mistakes < CLOUDS.from) return;
    this.clouds = Math.min(CLOUDS.most, STARS - this.stars, this.clouds + 1);
  }

  /** The goal is reached: its lanterns are gone, and there is a star more or a cloud less. */
  shine(): void {
    if (this.clouds) this.clouds--;
    else this.stars++;
    this.mistakes = 0;
    this.hung = [];
    this.sinceStar = 0;
    this.ease = Math.min(1, this.ease * EASE.faster);
    if (this.mode !== 'signs') return;
    this.lanterns = [];
    this.time = Math.max(TIME.least, this.time * TIME.solved);
  }
}
