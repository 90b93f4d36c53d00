import { sortOf, type SortOf } from '../../protocol/sorts';
import type { Ask, Made } from './ask';
import { below, shuffle, type Random } from './chance';
import { draw, fitting, least, most, shapeOf, text, type Shape } from './exact';

/** "minus" mixes additions and subtractions. "continue_minus" subtracts all further terms from the first. */
export type SumKind = SortOf<'plus'>;
export const isSumKind = (kind: string): kind is SumKind => sortOf(kind)?.family === 'plus';

const size = (shape: Shape) => shape.digits + shape.places;

export function termShapes(random: Random, ask: Ask): Shape[] {
  const given = ask.terms && shuffle(random, ask.terms);
  // In a sum such as 3.5 + 120, only some terms have a decimal. In all others, each has the same number of them.
  const isMixed = !ask.decimal && given?.some((digits) => !Number.isInteger(digits));
  const form = ask.decimal === 9 ? below(random, 3) : ask.decimal || (isMixed ? 1 : 0);
  const shapes = Array.from({ length: given?.length ?? ask.ncount }, (_, i) => {
    const digits = given?.[i] ?? ask.minBit + below(random, ask.maxBit - ask.minBit + 1);
    const shape = shapeOf(random, (i === 0 && ask.placeFirst) || Math.floor(digits), form, ask.same);
    return isMixed && Number.isInteger(digits) ? { ...shape, isWhole: true } : shape;
  });
  if (ask.biggestFirst) {
    const biggest = shapes.reduce((best, shape, i) => (size(shape) > size(shapes[best]!) ? i : best), 0);
    shapes.unshift(...shapes.splice(biggest, 1));
  }
  return shapes;
}

/**
 * Draws terms whose running total never falls below 0, so that each step can be set on an abacus. `free`: the terms may
 * change places. `room` limits what each term may subtract.
 */
function mixed(random: Random, shapes: readonly Shape[], free: boolean, room?: readonly bigint[]): bigint[] {
  const last = 1 + below(random, shapes.length - 1);
  let total = 0n;
  let taken = false;
  let before = 0n;
  const terms = shapes.map((shape, i) => {
    const low = least(shape);
    const limit = room && room[i]! < total ? room[i]! : total;
    let drawn = draw(random, shape);
    // Draws again, because 9-9 needs no calculating.
    if (drawn === before) drawn = draw(random, shape);
    before = drawn;
    // Avoids the smallest number at the start, because nothing but itself could be subtracted from it.
    if (i === 0) return (total = drawn === low ? draw(random, shape) : drawn);
    // Subtracts less than the total, because a 0 in the middle makes a dull question.
    const fits = drawn < limit;
    const take = !taken && i >= last ? low <= limit : fits && random() < 0.6;
    const term = take ? -(fits ? drawn : draw(random, shape, low < limit ? limit - 1n : limit)) : drawn;
    taken ||= take;
    total += term;
    return term;
  });
  if (taken || !free) return terms;
  // The first terms were too short to subtract anything from them, so the longest ones go first.
  return mixed(
    random,
    [...shapes].sort((a, b) => size(b) - size(a)),
    false,
  );
}

const leastOf = (shapes: readonly Shape[]) => shapes.reduce((sum, shape) => sum + least(shape), 0n);

/**
 * Shortens some of the terms, as far as is allowed, so that all can be subtracted from `high` with room to spare. Terms
 * whose sizes are given only become shorter if there is no other way.
 */
function shortened(random: Random, shapes: readonly Shape[], high: bigint, { minBit, terms }: Ask): Shape[] {
  const short = [...shapes];
  const [room, digits] = terms ? [high, 1] : [high / 2n, Math.max(1, minBit)];
  let sum = leastOf(short);
  for (const i of shuffle(random, [...short.keys()])) {
    if (sum <= room) break;
    const shape = short[i]!;
    short[i] = { ...shape, digits: Math.min(shape.digits, digits) };
    sum -= least(shape) - least(short[i]);
  }
  return short;
}

/** Draws a first term from which all others are subtracted. The total stays above 0 if the digits allow it. */
function allTaken(random: Random, shapes: readonly Shape[], ask: Ask): bigint[] {
  const [first] = shapes as [Shape];
  const high = most(first);
  const others = shortened(random, shapes.slice(1), high, ask);
  let reserve = leastOf(others);
  let total = draw(random, first);
  if (total < 2n * reserve) {
    const room = high > reserve ? high - reserve : 0n;
    total = first.same ? high : fitting(first, high - ((high - total) * room) / (4n * high));
  }
  return [
    total,
    ...others.map((shape, i) => {
      const low = least(shape);
      const spare = total - reserve - 1n;
      reserve -= low;
      // Each term may take up to twice its share of what is left, so that enough remains for the last ones.
      const term =
        spare < 0n ? draw(random, shape) : draw(random, shape, low + (2n * spare) / BigInt(others.length - i + 1));
      total -= term;
      return -term;
    }),
  ];
}

function made(kind: SumKind, terms: readonly bigint[], places: number): Made {
  return {
    t: kind === 'minus' && terms.every((term) => term > 0n) ? 'plus' : kind,
    terms: terms.map((term) => text(term, places)),
    a: text(
      terms.reduce((sum, term) => sum + term, 0n),
      places,
    ),
  };
}

const makers: Record<SumKind, (random: Random, shapes: readonly Shape[], ask: Ask) => bigint[]> = {
  plus: (random, shapes) => shapes.map((shape) => draw(random, shape)),
  minus: (random, shapes, ask) => mixed(random, shapes, !ask.placeFirst),
  continue_minus: allTaken,
};

export function makeSum(random: Random, kind: SumKind, ask: Ask): Made {
  // The first term is never shorter than the rest, because everything else is subtracted from it.
  const placeFirst = kind === 'continue_minus' && !ask.terms ? Math.max(ask.placeFirst, ask.maxBit) : ask.placeFirst;
  const biggestFirst = ask.biggestFirst || kind === 'continue_minus';
  const shapes = termShapes(random, { ...ask, placeFirst, biggestFirst });
  return made(kind, makers[kind](random, shapes, ask), shapes[0]!.places);
}

/**
 * Makes three questions for a table, where they are side by side. The running total of each row never falls below 0.
 * That also means that the first question only adds.
 */
export function makeTable(random: Random, kinds: readonly SumKind[], ask: Ask): Made[] {
  const shapes = termShapes(random, { ...ask, biggestFirst: kinds.includes('minus') && !ask.placeFirst });
  const rows = shapes.map(() => 0n);
  return [0, 1, 2].map((column) => {
    const kind = column === 0 || kinds[column] !== 'minus' ? 'plus' : 'minus';
    const terms = kind === 'minus' ? mixed(random, shapes, false, rows) : shapes.map((shape) => draw(random, shape));
    terms.forEach((term, i) => (rows[i]! += term));
    return made(kind, terms, shapes[0]!.places);
  });
}
