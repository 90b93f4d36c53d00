import { random } from '../../engine/random';
import { randomArray } from './format';

/** A number that the pupil reads, hears or sets on an abacus, with answers to choose from. */
export interface BeadQuestion {
  q: number;
  a: number;
  o: number[];
}

const shuffled = <T>(list: T[]): T[] => {
  randomArray(list);
  return list;
};

/** Returns wrong answers for a number. Each differs from it in one digit. */
export function createOptions(n: number, option: number): number[] {
  const digits = String(n);
  const places = shuffled([...digits].map((_, place) => place)).slice(0, Math.floor(option / 2));
  const candidates = places.flatMap((place) =>
    [...'123456789']
      .filter((digit) => digit !== digits[place])
      .map((digit) => Number(digits.slice(0, place) + digit + digits.slice(place + 1))),
  );
  return shuffled(candidates).slice(0, option);
}

/** Returns questions with numbers of `min` to `max` digits. */
export function createQuesions(min = 1, max = 1, option = 4, qcount = 12): BeadQuestion[] {
  const from = min || 1;
  const to = Math.max(from, max);
  const bag = shuffled(Array.from({ length: to === 1 ? 9 : to - from + 1 }, (_, i) => (to === 1 ? i + 1 : from + i)));
  return Array.from({ length: qcount }, (_, i) => {
    const drawn = bag[i % bag.length]!;
    const smallest = 10 ** (drawn - 1);
    const n = to === 1 ? drawn : smallest + Math.floor(9 * smallest * random());
    return { q: n, a: n, o: shuffled([...createOptions(n, option - 1), n]) };
  });
}
