import { shuffle } from '../../../engine';
import { levels, type Level } from './levels';

export const QUESTIONS = 12;
export const FLYERS = 6;
/** Wrong eggs differ from a multiple by at most this much. */
const NEAR = 2;

export interface Question {
  number: number;
  /** The numbers on the six eggs. */
  values: readonly number[];
}

const range = (from: number, to: number) => Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i);

const isRight = ({ kind }: Level, number: number, value: number) =>
  kind === 'multiple' ? value % number === 0 : number % value === 0;

/** Returns all right values for the called number, and all wrong ones. */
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

/** Makes twelve questions. The same number never comes twice in a row. */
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

/** Returns a calculation that shows why a value is wrong, for example "15 = 4 × 3 + 3". */
export function lessonOf({ kind }: Level, { number }: Question, value: number): string {
  const [whole, part] = kind === 'multiple' ? [value, number] : [number, value];
  return `${whole} = ${part} × ${Math.floor(whole / part)} + ${whole % part}`;
}

/** The twelve eggs to win back. Each call wins one when all its right eggs are tapped. */
export class Rescue {
  readonly level: Level;
  readonly questions: readonly Question[];
  /** Number of eggs that are back. */
  won = 0;
  qright = 0;
  qwrong = 0;
  /** Indexes of the flyers whose eggs were tapped. */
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

  /** Indexes of the flyers that still carry a right egg. */
  get left(): number[] {
    return [...this.question.values.keys()].filter((flyer) => this.isRight(flyer) && !this.tapped.has(flyer));
  }

  /** Records a tap on an egg. Returns whether the egg was right. */
  tap(flyer: number): boolean {
    const right = this.isRight(flyer);
    this.tapped.add(flyer);
    if (right) this.qright++;
    else this.qwrong++;
    return right;
  }

  /** Goes on to the next question after the last right egg. */
  next(): void {
    this.won++;
    this.tapped.clear();
  }

  /** Whether the last right egg of the last question was tapped. */
  get isDecided(): boolean {
    return this.won === QUESTIONS - 1 && !this.left.length;
  }

  get isDone(): boolean {
    return this.won === QUESTIONS;
  }
}
