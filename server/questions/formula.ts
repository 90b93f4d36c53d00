import { formulaList, practises, rhymeOf, tensOf } from '../../protocol/rhymes';
import { below, pick, shuffle, type Random } from './chance';
import { Refusal } from '../refusal';
import type { Ask, Made } from './ask';

/** "+-" stands for both direct rhymes. */
const types = new Set([...formulaList.types.map((rhyme) => rhyme.type), '+-']);
export const isRhyme = (type: string) => types.has(type);

/** Returns whether a rhyme is direct. Then every rod moves by it, not just one. */
const isDirect = (type: string) => /^[+-]{1,2}(:|$)/.test(type);

type Sign = 1 | -1;
const digits = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
const steps = digits.slice(1);

/** Steps that practise each type, by sign and by the digit on the rod. */
const table = new Map(
  [...types].map((type) => [
    type,
    ([1, -1] as const).map((sign) => digits.map((digit) => steps.filter((n) => practises(type, digit, sign * n)))),
  ]),
);
const stepsFor = (type: string, sign: Sign, digit: number) => table.get(type)![sign === 1 ? 0 : 1]![digit]!;

/** Digits on a rod from which each type can be practised. */
const starts = new Map(
  [...types].map((type) => [
    type,
    digits.filter((digit) => stepsFor(type, 1, digit).length + stepsFor(type, -1, digit).length > 0),
  ]),
);

const rodOf = (total: number, rod: number) => Math.floor(total / 10 ** rod) % 10;

/**
 * Builds a term rod by rod from the left, as it is set on an abacus. `choose` returns the steps that a rod may take.
 */
function build(random: Random, length: number, choose: (rod: number) => readonly number[]): number | undefined {
  let term = 0;
  for (let rod = length - 1; rod >= 0; rod--) {
    const choice = rod === length - 1 ? choose(rod).filter((n) => n > 0) : choose(rod);
    if (!choice.length) return undefined;
    term = term * 10 + pick(random, choice);
  }
  return term;
}

/**
 * Returns the stage at which children learn a rhyme. First come direct steps, then those through 5, and those through
 * 10 (carrying before borrowing). Those through both follow, and finally those that also change the tens.
 */
function stage(type: string): number {
  if (tensOf(type) !== undefined) return 6;
  if (type.startsWith('6-9')) return type.includes('+') ? 4 : 5;
  if (type.includes('10')) return type.startsWith('+') ? 2 : 3;
  return type.includes('=') ? 1 : 0;
}

/** Steps that a child who learns a rhyme of each stage already knows, by sign and by the digit on the rod. */
const known = [0, 1, 2, 3, 4, 5, 6].map((learning) =>
  ([1, -1] as const).map((sign) =>
    digits.map((digit) => steps.filter((n) => stage(rhymeOf(digit, sign * n)) < Math.max(1, learning))),
  ),
);
const knownSteps = (type: string, sign: Sign, digit: number) => known[stage(type)]![sign === 1 ? 0 : 1]![digit]!;

function practice(random: Random, total: number, length: number, type: string, sign: Sign): number | undefined {
  const needed = tensOf(type);
  const target = needed === undefined ? below(random, length) : 0;
  if (needed !== undefined && length === 1 && rodOf(total, 1) !== needed) return undefined;
  const term = build(random, length, (rod) => {
    const digit = rodOf(total, rod);
    if (rod === target) return stepsFor(type, sign, digit);
    if (isDirect(type)) return [0, ...stepsFor(type, sign, digit)];
    if (rod === 1 && needed !== undefined) return [((((needed - digit) * sign) % 10) + 10) % 10];
    return [0, ...knownSteps(type, sign, digit)];
  });
  return term === undefined || (sign < 0 && term > total) ? undefined : sign * term;
}

/**
 * Returns a term of known steps. It mostly brings a rod to a digit from which the type can be practised, or nearer to
 * it. Sometimes it is any term, because there would otherwise be few different questions.
 */
function prepare(random: Random, total: number, length: number, type: string, signs: readonly Sign[]): number {
  const target = tensOf(type) === undefined ? below(random, length) : 0;
  const leads = (digit: number, sign: Sign) =>
    knownSteps(type, sign, digit).filter((n) => starts.get(type)!.includes((digit + sign * n + 10) % 10));
  const nears = (digit: number, sign: Sign) =>
    knownSteps(type, sign, digit).filter((n) =>
      signs.some((next) => leads((digit + sign * n + 10) % 10, next).length > 0),
    );
  const any = (digit: number, sign: Sign) => knownSteps(type, sign, digit);
  /** The target rod may be one that can't move, but there is always another one that can. */
  const other = (digit: number, sign: Sign) => [0, ...any(digit, sign)];
  for (const choose of random() < 0.3 ? [any, other] : [leads, nears, any, other]) {
    for (const sign of shuffle(random, signs)) {
      const term = build(random, length, (rod) => {
        const digit = rodOf(total, rod);
        return rod === target ? choose(digit, sign) : [0, ...knownSteps(type, sign, digit)];
      });
      if (term !== undefined && (sign > 0 || term <= total)) return sign * term;
    }
  }
  return build(random, length, (rod) => (rod === length - 1 ? steps : digits))!;
}

/** Returns the signs that a question may use. If only carries with one sign are asked, it keeps to that sign. */
const signsOf = (list: readonly string[]): readonly Sign[] =>
  list.every((type) => /^\d+-\d+:.*\+/.test(type)) ? [1] : [1, -1];

/**
 * Returns the first term. `short`: the other terms have one digit, so the tens must be right from the start. `free`:
 * the last digit may be any.
 */
function firstTerm(random: Random, length: number, type: string, short: boolean, free: boolean): number {
  const wanted = free && !isDirect(type) ? digits : starts.get(type)!;
  const needed = tensOf(type);
  const term = build(random, length, (rod) => {
    if (rod === 0 || isDirect(type)) return wanted;
    return rod === 1 && short && needed !== undefined ? [needed] : digits;
  });
  return term ?? build(random, length, () => steps)!;
}

/** Makes an addition or subtraction in which at least one step practises one of the rhymes. */
export function makeFormula(random: Random, list: readonly string[], ask: Ask): Made {
  const signs = signsOf(list);
  let terms: number[] = [];
  for (let tries = 0; tries < 50; tries++) {
    // Each try has other lengths, because nothing can be subtracted from a first term that is too short.
    const lengths = ask.terms
      ? shuffle(random, ask.terms.map(Math.floor))
      : Array.from({ length: ask.ncount }, () => Math.max(1, ask.minBit + below(random, ask.maxBit - ask.minBit + 1)));
    if (ask.placeFirst) lengths[0] = ask.placeFirst;
    if (Math.max(...lengths) > 12) throw new Refusal('口诀题的位数太多 !');
    const main = pick(random, list);
    // The first term must have tens if the rhyme borrows from them, or if one-digit terms wouldn't reach them.
    const reach = main.startsWith('100') ? 3 : tensOf(main) !== undefined || /-10|6-9:-/.test(main) ? 2 : 1;
    const open = !ask.terms && !ask.placeFirst;
    const length = open ? Math.max(lengths[0]!, reach) : lengths[0]!;
    const first = firstTerm(random, length, main, open && ask.maxBit === 1, lengths.length > 2 && random() < 0.5);
    let total = first;
    let used = false;
    terms = [first];
    for (let i = 1; i < lengths.length; i++) {
      const length = lengths[i]!;
      const next = () => {
        const type = random() < 0.7 ? main : pick(random, list);
        const isTurn: boolean = isDirect(type) || random() < 0.75 || (!used && i === lengths.length - 1);
        const found = isTurn
          ? shuffle(random, signs)
              .map((sign) => practice(random, total, length, type, sign))
              .find((term) => term !== undefined)
          : undefined;
        return { term: found ?? prepare(random, total, length, type, signs), isUsed: found !== undefined };
      };
      let { term, isUsed } = next();
      // Avoids terms such as in 5-5+5-5, which can be done without calculating. With few digits there may be nothing
      // else.
      for (let draws = 0; draws < 5 && (term === -total || term === -terms[i - 1]!); draws++)
        ({ term, isUsed } = next());
      used ||= isUsed;
      terms.push(term);
      total += term;
    }
    if (used || lengths.length < 2) break;
  }
  return {
    t: terms.some((term) => term < 0) ? 'minus' : 'plus',
    terms: terms.map(String),
    a: String(terms.reduce((sum, term) => sum + term, 0)),
  };
}
