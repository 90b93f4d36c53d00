import { digitsOf, questionLimits } from '../../protocol/limits';
import type { Question } from '../../protocol/records';
import { asksFor, isSort, sortsIn } from '../../protocol/sorts';
import { Refusal } from '../refusal';
import { plainAsk, type Ask, type Made } from './ask';
import { pick, shuffle, Variety, type Random } from './chance';
import { isRhyme, makeFormula } from './formula';
import { levelAsk } from './levels';
import { isProne, kindsAsked, makeProne } from './practice';
import { productKinds } from './products';
import { isSumKind, makeSum, makeTable } from './sums';
import { isTableType, makeTabulation, type TableAsk } from './tabulation';

export type Request = Readonly<Record<string, string | undefined>>;

const limits = {
  ...questionLimits,
  /** Cost of an operation table for each cell, in digits. A table costs at least as much as 100 cells. */
  cellDigits: 15,
};

const tooMany = () => new Refusal('题目太多了，请减少题数 !');

/** Limits what one request may ask for, so that it doesn't delay the class. */
export class Allowance {
  private left = limits.allDigits;

  constructor(questions: number) {
    if (questions > limits.questions) throw tooMany();
  }

  private spend(digits: number): void {
    this.left -= digits;
    if (this.left < 0) throw tooMany();
  }

  questions(ask: Ask, count = 1): void {
    const length = ask.terms?.reduce((sum, digits) => sum + digits, 0) ?? digitsOf(ask);
    if (length > limits.digits) throw new Refusal('题目太长了，请减少笔数或位数 !');
    this.spend(length * count);
  }

  tables({ rows, cols }: TableAsk, count = 1): void {
    this.spend(Math.max(rows * cols, 100) * limits.cellDigits * count);
  }
}

// not translated: the app's own settings never break these limits
/** Returns a whole number from the request. `name` is what pupils call the setting. */
function whole(request: Request, field: string, name: string, from: number, to: number, other: number): number {
  const value = request[field]?.trim();
  if (!value) return other;
  const number = /^-?\d{1,9}$/.test(value) ? Number(value) : NaN;
  if (!(number >= from && number <= to)) throw new Refusal(`${name}要在 ${from} 到 ${to} 之间 !`);
  return number;
}

// not translated: what settings are called where they break a limit
/** Returns the digits of each term, from the counts `place1`, `place2` and so on. */
function givenTerms(request: Request): number[] | undefined {
  const terms: number[] = [];
  for (let digits = 1; digits <= 20; digits++) {
    const count = whole(request, `place${digits}`, `${digits}位数的笔数`, 0, 500, 0);
    for (let i = 0; i < count; i++) terms.push(digits);
  }
  return terms.length ? terms : undefined;
}

// not translated: what settings are called where they break a limit
export function readAsk(request: Request): Ask {
  const bits = (field: string, name: string, other: number) => whole(request, field, name, 0, 20, other);
  const form = (field: string) => whole(request, field, '小数位', -2, 9, 0);
  const { from } = request;
  const level = from?.includes('level') ? levelAsk(from, whole(request, 'levelId', '级别', 0, 99, 1)) : undefined;
  const place = bits('place', '位数', 0);
  const decimal = form('decimal');
  const decimal1 = form('decimal1');
  const decimal2 = form('decimal2');
  if ([decimal, decimal1, decimal2].some((places) => places > 4 && places !== 9)) throw new Refusal('小数位太多 !');
  // A decimal may have no digits before its point, but a whole number has at least one.
  const fewest = decimal > 0 ? 0 : 1;
  const rounding = request.from === 'round';
  const minBit = Math.max(bits('minBit', '最小位数', place || 1), fewest);
  const type = request.type ?? '';
  const same = asksFor(type, 'multiply');
  const isChain = sortsIn(type).some(({ family, size }) => family !== 'plus' && size === 'terms');
  return {
    ...plainAsk,
    minBit,
    maxBit: Math.max(bits('maxBit', '最大位数', place || minBit), minBit),
    ncount: whole(request, 'ncount', '笔数', 0, 500, 0) || (isChain ? 3 : 2),
    ...(request.from?.includes('formula') && !request.ncount && { ncount: 5 }),
    terms: givenTerms(request),
    placeFirst: bits('placeFirst', '首笔位数', 0),
    decimal,
    op1: bits('op1', '位数', 0) || (rounding || decimal1 > 0 ? 0 : plainAsk.op1),
    op2: bits('op2', '位数', 0) || (decimal2 > 0 ? 0 : plainAsk.op2),
    decimal1,
    decimal2,
    op1Same: same && request.op1SameNumber === 'T',
    op2Same: same && request.op2SameNumber === 'T',
    nums: (request.nums ?? '')
      .split(',')
      .filter((digit) => /^[1-9]$/.test(digit))
      .map(Number),
    qorder: whole(request, 'qorder', '顺序', 0, 2, 1),
    divisible: request.divisible,
    ansDecimal: whole(request, 'ansDecimal', '保留小数位', 0, 4, 1),
    place: place || plainAsk.place,
    limit: (request.limit ?? '').split(','),
    ...level,
  };
}

export const numberKind = (random: Random, ask: Ask): Made => {
  const { terms, a } = makeSum(random, 'plus', { ...ask, ncount: 1 });
  return { t: 'number', terms, a };
};

/** Makes one question of a kind. `rhymes`: types that it may practise. */
export function makeKind(random: Random, kind: string, ask: Ask, rhymes: readonly string[]): Made {
  if (isRhyme(kind)) return makeFormula(random, rhymes, ask);
  if (isProne(kind)) return makeProne(random, kind, ask);
  if (!isSort(kind)) return numberKind(random, ask);
  if (isSumKind(kind)) return makeSum(random, kind, ask);
  let made = productKinds[kind](random, ask);
  // Tries again if the answer is 0, because small decimals can round to that, and it needs no calculating. Some
  // requests allow nothing else.
  for (let tries = 0; made.a === '0' && tries < 20; tries++) made = productKinds[kind](random, ask);
  return made;
}

/** Returns the kinds that a type names. "plus,minus" names two, but the type for rounding contains a comma itself. */
export function kindsOf(type: string): string[] {
  if (isSort(type)) return [type];
  const kinds = [...new Set(kindsAsked(type).split(','))];
  const known = (kind: string) => isSort(kind) || isRhyme(kind) || isProne(kind) || kind === 'number';
  if (!kinds.every(known)) throw new Refusal('没有这种题型 !');
  return kinds;
}

/** Returns the type of an operation table, or `undefined` if no table can have it. */
export function tableTypeOf(type = 'plus'): TableAsk['type'] | undefined {
  const found = type === 'jiajian' ? 'plus,minus' : type;
  return isTableType(found) ? found : undefined;
}

// not translated: what settings are called where they break a limit
function tabulation(request: Request): TableAsk {
  const type = tableTypeOf(request.type);
  if (!type) throw new Refusal('没有这种题型 !');
  const bits = (operand: string, from: number, to: number): [number, number] => {
    const least = whole(request, `${operand}MinBit`, '最小位数', 1, 10, from);
    return [least, Math.max(least, whole(request, `${operand}MaxBit`, '最大位数', 1, 10, Math.max(least, to)))];
  };
  return {
    type,
    rows: whole(request, 'row', '行数', 1, 20, 5),
    cols: whole(request, 'col', '列数', 1, 20, 5),
    op1: bits('op1', 2, type === 'divide' ? 3 : 2),
    op2: bits('op2', 1, type === 'divide' ? 1 : 2),
    multiplyZero: request.multiplyZero,
    divisible: request.divisible,
  };
}

export const isTabulation = (request: Request) => Boolean(request.row || request.col) && request.mode !== 'matrix';

export function* makeTabulations(random: Random, request: Request, allowance: Allowance, count = 1) {
  const ask = tabulation(request);
  allowance.tables(ask, count);
  for (let i = 0; i < count; i++) yield makeTabulation(random, ask);
}

const numbered = ({ t, terms, a }: Made, index: number): Question => ({ id: `${index + 1}`, t, q: terms.join(), a });

/** Yields one question at a time, so that a long list can be made in pieces. */
export function* makeQuestions(random: Random, request: Request): Generator<Question> {
  // Checked first, because it is the only limit that pupils can exceed: a race may have any number of questions.
  const allowance = new Allowance(Number(request.qcount) || 0);
  const count = whole(request, 'qcount', '题数', 1, limits.questions, 12);
  if (isTabulation(request)) {
    let id = 0;
    for (const made of makeTabulations(random, request, allowance, count)) yield { id: String(++id), ...made };
    return;
  }
  const usual = request.from === 'round' ? 'up,down' : 'plus,minus';
  const type = request.type || usual;
  const kinds = kindsOf(request.from === 'round' ? usual : type);
  const ask = readAsk(request);
  allowance.questions(ask, count);

  const rhymes = kinds.filter(isRhyme);
  if (request.mode === 'table' && kinds.every((kind) => kind === 'plus' || kind === 'minus')) {
    for (let first = 0; first < count; first += 3) {
      const columns = [0, 1, 2].map(() => pick(random, kinds));
      const table = makeTable(random, columns, ask).slice(0, count - first);
      yield* table.map((made, i) => numbered(made, first + i));
    }
    return;
  }
  // The requested types take turns, however many kinds each of them has.
  const asked = kinds.length > 1 ? [...new Set(type.split(','))].map((name) => kindsAsked(name).split(',')) : [kinds];
  let turn: string[][] = [];
  const variety = new Variety<Made>(({ terms }) => terms.join());
  for (let i = 0; i < count; i++) {
    if (!turn.length) turn = shuffle(random, asked);
    const one = turn.pop()!;
    const kind = one.length > 1 ? pick(random, one) : one[0]!;
    yield numbered(
      variety.draw(() => makeKind(random, kind, ask, rhymes)),
      i,
    );
  }
}
