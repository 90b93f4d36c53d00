import type { ListenQuestion } from '../../../art/games/listen';
import { pick, randomInt, shuffle } from '../../../engine/random';
import type { Level } from './levels';

/** Animals with well-known calls: dog, cow, cat, rooster, duck and frog. */
const KNOWN = [2, 3, 6, 7, 9, 10];
const ALL = Array.from({ length: 15 }, (_, i) => i + 1);

export interface Task {
  /** The animals that call, in this order. */
  calls: readonly number[];
  question: ListenQuestion;
  /** The position that is asked for, counted from 0. */
  place?: number;
  answers: readonly number[];
  right: number;
}

/** Makes a row of calls and a question about it. */
export function deal({ calls: count, answers, asks, isEasy }: Level): Task {
  const animals = shuffle(isEasy ? KNOWN : ALL);
  const hasTwice = asks.includes('twice');
  const callers = animals.slice(0, hasTwice ? count - 1 : count);
  const silent = animals.slice(callers.length);
  const calls = [...callers];
  const first = randomInt(0, callers.length - 1);
  const twice = callers[first]!;
  // The animal's two calls aren't next to each other, because that would sound like one long call.
  const apart = [...callers.keys(), callers.length].filter((place) => place !== first && place !== first + 1);
  if (hasTwice) calls.splice(pick(apart), 0, twice);

  const make = (question: ListenQuestion, right: number, place?: number): Task => {
    const others = callers.filter((one) => one !== right);
    const wrong = [...shuffle(others), ...silent.filter((one) => one !== right)].slice(0, answers - 1);
    return { calls, question, place, right, answers: shuffle([right, ...wrong]) };
  };
  const ask = pick(asks);
  if (ask === 'who') return make('who', calls[0]!, 0);
  if (ask === 'silent') return make('silent', silent[0]!);
  if (ask === 'twice') return make('twice', twice);
  const place = ask === 'ends' ? pick([0, count - 1]) : randomInt(0, count - 1);
  return make(ask === 'ends' && place ? 'last' : ((place + 1) as ListenQuestion), calls[place]!, place);
}
