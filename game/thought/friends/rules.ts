import { pick, random, shuffle } from '../../../engine/random';

/** Time limit in milliseconds. */
export const LIMIT = 90_000;
export const FISH = 9;
/** Number of fish at the start. The others arrive at these times, in milliseconds. */
export const FIRST = 3;
export const ARRIVALS = [750, 1250, 1750, 2250, 2750, 3250] as const;
/** Milliseconds until new fish arrive after a pair has left. */
export const AGAIN = 750;

const PAIR = { ten: 10, hundred: 20 } as const;
/** The highest possible score: every pair is found as soon as it is there. */
export const mostPoints = PAIR.hundred * Math.floor(FISH / 2) * (1 + Math.ceil(LIMIT / AGAIN));

const steps = (from: number, to: number, step: number) =>
  Array.from({ length: (to - from) / step + 1 }, (_, i) => from + i * step);

/** Returns a number. It gets harder, the more pairs were found. */
export function createNum(found: number): number {
  const easy = steps(1, 5, 1);
  if (found < 5) return pick(easy);
  if (found < 10) return pick(random() < 0.5 ? easy : steps(10, 50, 10));
  return pick(found < 16 ? steps(5, 50, 5) : steps(1, 50, 1));
}

/** Returns the partner of a number. Numbers up to 5 usually make 10 with their partner, all others 100. */
export const friendOf = (number: number): number => (number > 5 || random() < 0.2 ? 100 - number : 10 - number);

export const isPair = (one: number, other: number): boolean => one + other === 10 || one + other === 100;

/** The numbers of the fish in the sea. */
export class Sea {
  readonly fish: number[] = [];
  found = 0;
  private queue: number[] = [];

  get hasPair(): boolean {
    return this.fish.some((one, i) => this.fish.slice(i + 1).some((other) => isPair(one, other)));
  }

  /** Adds a fish. If the sea has no pair, the last fish of a group always completes one. */
  createFish(isLast = false): number {
    if (!this.queue.length)
      this.queue = shuffle(
        Array.from({ length: 5 }, () => createNum(this.found)).flatMap((number) => [number, friendOf(number)]),
      );
    let number = this.queue.shift()!;
    const before = this.fish.at(-1);
    this.fish.push(number);
    if (isLast && before !== undefined && !this.hasPair) {
      number = before < 10 && random() < 0.8 ? 10 - before : 100 - before;
      this.fish[this.fish.length - 1] = number;
    }
    return number;
  }

  /** Removes two fish if they are a pair. Returns the points, or 0 if they aren't. */
  match(one: number, other: number): number {
    if (!isPair(one, other)) return 0;
    for (const number of [one, other]) this.fish.splice(this.fish.indexOf(number), 1);
    this.found++;
    return one + other === 10 ? PAIR.ten : PAIR.hundred;
  }
}
