import { shuffle } from '../../../engine';
import { levels, type Level } from './levels';

export const QUESTIONS = 12;
export const FLYERS = 6;
/** Wrong eggs lie this close to a multiple. */
const NEAR = 2;

export interface Question {
  number: number;
  /** On the six eggs. */
  values: readonly number[];
}

const range = (from: number, to: number) => Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i);

const isRight = ({ kind }: Level, number: number, value: number) =>
  kind === 'multiple' ? value % number === 0 : number % value === 0;

/** All values that answer the call, and all that don't. */
export function valuesOf(level: Level, number: number): { right: number[]; wrong: number[] } {
  const { kind, from, to } = level;
  if (kind === 'factor') {
    const all = range(1, number).filter((value) => number % value === 0);
    const highest = to ? number / 2 + NEAR : number - 1;
    return { right: all.slice(from, to || undefined), wrong: range(2, highest).filter((value) => number % value) };
  }
  const near = range(number + 1, number * to + NEAR).filter((value) => {
    const rest = value % number;
    return rest && Math.min(rest, number - rest) <= NEAR;
  });
  return { right: range(from, to).map((times) => times * number), wrong: near };
}

/** Twelve calls; the same number never comes twice in a row. */
export function deal(level: number): Question[] {
  const rules = levels[level - 1]!;
  const questions: Question[] = [];
  let numbers: number[] = [];
  while (questions.length < QUESTIONS) {
    numbers = numbers.length ? numbers : shuffle(rules.numbers);
    if (numbers[0] === questions.at(-1)?.number) numbers.reverse();
    const number = numbers.shift()!;
    const { right, wrong } = valuesOf(rules, number);
    const values = [...shuffle(right).slice(0, rules.right), ...shuffle(wrong).slice(0, FLYERS - rules.right)];
    questions.push({ number, values: shuffle(values) });
  }
  return questions;
}

/** Why a value is wrong: "15 = 4 × 3 + 3". */
export function lessonOf({ kind }: Level, { number }: Question, value: number): string {
  const [whole, part] = kind === 'multiple' ? [value, number] : [number, value];
  return `${whole} = ${part} × ${Math.floor(whole / part)} + ${whole % part}`;
}

/** Twelve eggs are to be won back, one with each call that is answered in full. */
export class Rescue {
  readonly level: Level;
  readonly questions: readonly Question[];
  /** Eggs that are back. */
  won = 0;
  qright = 0;
  qwrong = 0;
  /** Flyers whose egg was tapped, from 0. */
  readonly tapped = new Set<number>();

  constructor(level: number) {
    this.level = levels[level - 1]!;
    this.questions = deal(level);
  }

  get question(): Question {
    return this.questions[Math.min(this.won, QUESTIONS - 1)]!;
  }

  isRight(flyer: number): boolean {
    return isRight(this.level, this.question.number, this.question.values[flyer]!);
  }

  /** Right ones that still fly. */
  get left(): number[] {
    return [...this.question.values.keys()].filter((flyer) => this.isRight(flyer) && !this.tapped.has(flyer));
  }

  /** An egg was tapped: whether it was right. */
  tap(flyer: number): boolean {
    const right = this.isRight(flyer);
    this.tapped.add(flyer);
    if (right) this.qright++;
    else this.qwrong++;
    return right;
  }

  /** After the last right egg: one more is back, and the next call follows. */
  next(): void {
    this.won++;
    this.tapped.clear();
  }

  /** The last right egg of the last call has been tapped. */
  get isDecided(): boolean {
    return this.won === QUESTIONS - 1 && !this.left.length;
  }

  get isDone(): boolean {
    return this.won === QUESTIONS;
  }
}
