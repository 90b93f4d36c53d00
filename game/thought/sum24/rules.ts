import { pick, randomInt, shuffle } from '../../../engine';
import { deals, type Grade } from './deals';
import { combine, findWay, GOAL, isGoal, whole, type Sign, type Value } from './exact';

/** 'normal' only has sums. 'signs' has four numbers and all four operations. */
export const modes = ['normal', 'signs'] as const;
export type Mode = (typeof modes)[number];

/** Number of stars that win the game. */
export const STARS = 10;
/** Largest number of lanterns in a prepared sum. Pupils may use more. */
export const MOST = 4;
/** Milliseconds for which a wrong sum is shown, by the number of mistakes in a row. */
export const restAfter = (mistakes: number): number => Math.min(3000, 600 * 2 ** mistakes);
/**
 * Sums only: from this many mistakes in a row, each mistake adds a cloud, and a right sum removes one. So a single
 * mistake has no effect, but random tapping doesn't succeed.
 */
const CLOUDS = { from: 2, most: 3 };
/** Number of lanes in which lanterns rise, and the least distance between two lanterns in a lane. */
export const LANES = 6;
export const LANE = 180;
/** Milliseconds between two lanterns of the same set. */
const HASTE = 300;
/** Lanterns must stay for at least this many milliseconds to count for a possible sum. */
const STAY = 5000;
/** Seconds in which a lantern crosses the sky at speed 1. */
const CROSSING = 21;
/**
 * Sums only: after each `after` milliseconds without a star, lanterns get slower by a quarter. Each star makes them
 * faster again.
 */
const EASE = { after: 10_000, slower: 0.75, faster: 1.2, least: 0.08 };
/**
 * All operations only: milliseconds for which four numbers stay. The time gets shorter after a solution, and longer if
 * they have flown away.
 */
const TIME = { first: 90_000, solved: 0.9, lost: 1.4, least: 30_000, most: 300_000 };
/**
 * Milliseconds after a tap during which the pupil counts as busy. Then four numbers don't fly away, and no lanterns are
 * prepared for the rod's missing number.
 */
const WORK: Record<Mode, number> = { normal: 4000, signs: 10_000 };
/**
 * All operations only: lanterns rise quickly to this share of the sky, at this speed in pixels per second, and then
 * slowly.
 */
const UP = { share: 0.15, speed: 300 };

/** Difficulty by number of stars: the range of the numbers on new lanterns, and how many of them a prepared sum has. */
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

/** Returns numbers that add up to 24, or to `goal`. Their size depends on the number of stars. */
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

/** Mixes other numbers into the set, so that pupils who take all lanterns in order never get 24. */
function amongOthers(set: readonly number[], stars: number, others = 1): number[] {
  const { least, most } = now(stages, stars);
  const goal = set.reduce((sum, number) => sum + number);
  const all = [...set];
  while (all.length < set.length + others) {
    const mixed = [...all];
    // The last number always belongs to the set, so that all numbers together exceed the sum.
    mixed.splice(randomInt(0, all.length - 1), 0, randomInt(least, most));
    let sum = 0;
    if (mixed.every((number) => (sum += number) !== goal)) all.splice(0, all.length, ...mixed);
  }
  return all;
}

/** Whether up to four of the numbers add up to 24. */
export function addsUp(numbers: readonly number[], left = GOAL, count = MOST): boolean {
  if (!left) return true;
  if (left < 0 || !count) return false;
  return numbers.some((number, i) => addsUp(numbers.slice(i + 1), left - number, count - 1));
}

/** Returns four numbers for the mode with all operations. */
export const quartet = (stars: number): number[] =>
  shuffle([...pick(deals[now(grades, stars).grade].split(' '))].map((digit) => (digit === 'A' ? 10 : Number(digit))));

export interface Lantern {
  value: Value;
  lane: number;
  /** Height in pixels that the lantern has risen. */
  y: number;
}

/** The evening sky, into which lanterns rise. The pupil adds them up or combines them. */
export class Sky {
  btnSpeed = 1;
  /** Time between two new lanterns, in sixtieths of a second. */
  createFrequency = 90;
  stars = 0;
  /** Number of clouds that cover the places of the next stars. */
  clouds = 0;
  /** Number of mistakes in a row. */
  mistakes = 0;
  lanterns: Lantern[] = [];
  /** The lanterns on the rod, in order. */
  hung: Lantern[] = [];
  /** Numbers that rise as soon as there is space. */
  private waiting: number[];
  /** The current set of four numbers. */
  private deal: readonly number[] = [];
  /** Milliseconds for which the set stays, and the milliseconds left. */
  private time = TIME.first;
  private left = 0;
  /** Milliseconds for which the pupil still counts as busy. */
  private work = 0;
  private sinceLast = Infinity;
  private sinceStar = 0;
  private ease = 1;

  /** `height` is the height at which a lantern disappears. */
  constructor(
    readonly mode: Mode,
    public height: number,
  ) {
    this.waiting = mode === 'normal' ? amongOthers(sumSet(0), 0, 2) : [];
    // Some lanterns have already risen at the start.
    for (let i = 0; i < MOST && mode === 'normal'; i++) this.launch(height * (0.55 - i * 0.13));
  }

  /** Makes lanterns rise faster and more often. Called every half minute. */
  speedUp(): void {
    this.btnSpeed = Math.ceil((this.btnSpeed + 0.1) * 10) / 10;
    this.createFrequency = Math.max(30, this.createFrequency - 1.25);
  }

  /** Sums only: speed in pixels per second. */
  get pace(): number {
    return (this.height / CROSSING) * Math.sqrt(this.btnSpeed) * this.ease;
  }

  /** Advances the time. If four numbers have just flown away, returns a solution that the pupil has missed. */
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

  /** Moves four numbers together. Their height shows how much time is left. */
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

  /** Notes that the pupil is busy. */
  touch(): void {
    this.work = WORK[this.mode];
  }

  /** Chooses four numbers that differ from the previous ones. */
  private nextDeal(): number[] {
    const sorted = (numbers: readonly number[]) => [...numbers].sort().join();
    for (;;) {
      const deal = quartet(this.stars);
      if (sorted(deal) !== sorted(this.deal)) return deal;
    }
  }

  /** Whether lanterns that stay long enough can make the sum. */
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

  /** The sum to prepare: 24, or the rod's missing number if the pupil hasn't tapped anything for a while. */
  private get missing(): number {
    return this.work > 0 ? GOAL : GOAL - (this.sum?.top ?? 0);
  }

  private launch(y = 0): void {
    const lowest = (lane: number) =>
      Math.min(Infinity, ...this.lanterns.filter((one) => one.lane === lane).map((one) => one.y));
    const free = [...Array(LANES).keys()].filter((lane) => lowest(lane) >= y + LANE);
    if (!free.length) return;
    // Prefers empty lanes, so that all four lanterns are side by side.
    const empty = free.filter((lane) => lowest(lane) === Infinity);
    this.lanterns.push({ value: whole(this.waiting.shift()!), lane: pick(empty.length ? empty : free), y });
    this.sinceLast = 0;
  }

  /** Hangs a lantern on the rod. */
  take(lantern: Lantern): void {
    this.lanterns = this.lanterns.filter((one) => one !== lantern);
    this.hung.push(lantern);
  }

  /** Takes lanterns off the rod. They rise again from below. */
  letGo(...lanterns: readonly Lantern[]): void {
    this.hung = this.hung.filter((one) => !lanterns.includes(one));
    this.waiting.unshift(...lanterns.map(({ value }) => value.top));
  }

  /** The sum of the lanterns on the rod. */
  get sum(): Value | undefined {
    return this.hung
      .map(({ value }) => value)
      .reduce<Value | undefined>((sum, value) => (sum ? combine(sum, '+', value) : value), undefined);
  }

  /** Whether the rod's sum is right, or `undefined` while it is still below 24. */
  get outcome(): boolean | undefined {
    const { sum } = this;
    if (!sum || sum.top < GOAL) return undefined;
    return isGoal(sum);
  }

  /** Combines two lanterns into the second one. Returns `undefined` if the calculation is impossible. */
  merge(one: Lantern, sign: Sign, other: Lantern): Value | undefined {
    const value = combine(one.value, sign, other.value);
    if (!value) return undefined;
    this.lanterns = this.lanterns.filter((lantern) => lantern !== one);
    other.value = value;
    return value;
  }

  /** Whether all four numbers are combined into one. */
  get isTogether(): boolean {
    return this.lanterns.length === 1 && !this.waiting.length;
  }

  /** Shows the same four numbers again. After a wrong attempt they only return if there is time left. */
  again(wasWrong = false): void {
    this.lanterns = [];
    this.waiting = [...this.deal];
    if (wasWrong) this.work = 0;
  }

  /** Records a mistake. */
  miss(): void {
    this.mistakes++;
    if (this.mode === 'signs' || this.mistakes < CLOUDS.from) return;
    this.clouds = Math.min(CLOUDS.most, STARS - this.stars, this.clouds + 1);
  }

  /** Records a right answer: its lanterns disappear, and a star is added or a cloud removed. */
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
