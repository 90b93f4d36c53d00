import { questionKindOf, type QuestionKindRow } from '../../protocol/kinds';
import type { Question, QuestionTemplate } from '../../protocol/records';
import { formulaList, rhymesOf } from '../../protocol/rhymes';
import { isSort, sortOf } from '../../protocol/sorts';
import { exactSum } from '../../protocol/sums';
import { decimalsOf, plainAsk, type Ask, type Made } from './ask';
import { below, pick, shuffle, Variety, type Random } from './chance';
import { isRhyme, makeFormula } from './formula';
import {
  Allowance,
  kindsOf,
  makeKind,
  makeTabulations,
  numberKind,
  readAsk,
  tableTypeOf,
  type Request,
} from './request';
import { divisibility } from './products';
import { isSumKind, makeSum, makeTable, type SumKind } from './sums';
import { choices } from './options';

/**
 * Picks one of the template's counts, or returns `other` if none makes sense. Templates come from outside, so they may
 * contain anything.
 */
function count(random: Random, list: unknown, other: number, to = 20): number {
  const counts = Array.isArray(list) ? list.filter((n) => Number.isInteger(n) && n > 0 && n <= to) : [];
  return counts.length ? pick(random, counts as number[]) : other;
}

/**
 * Digits of the terms that each field of a template counts. `placeK` lists the possible numbers of terms with K digits,
 * of which one is drawn. `place0` and `place00` count terms such as 3.5 and 12.5.
 */
const places = [
  ['place0', 1.1] as const,
  ['place00', 2.1] as const,
  ...Array.from({ length: 20 }, (_, i) => [`place${i + 1}`, i + 1] as const),
];
const isSized = (template: QuestionTemplate) => places.some(([place]) => template[place]) || Boolean(template.op2);

function termsOf(random: Random, template: QuestionTemplate): number[] {
  if (template.op2) {
    const digits = count(random, template.op1, 1);
    return Array.from({ length: count(random, template.op2, 2, 100) }, () => digits);
  }
  const terms = places.flatMap(([place, digits]) =>
    Array.from({ length: template[place] ? count(random, template[place], 0, 100) : 0 }, () => digits),
  );
  return terms.length ? terms : [1, 1];
}

/**
 * Returns the sizes of the factors, or of dividend and divisor, if the template has any. `op1` and `op2` are the digits
 * of both numbers. Beside sums, `op2` only counts terms.
 */
function operandsOf(random: Random, template: QuestionTemplate, { op2 }: Ask, kind: string, hasSums: boolean) {
  const digits = count(random, template.op1, 0);
  if (!digits && !isSized(template)) return {};
  const sizes = digits ? [digits, hasSums ? digits : count(random, template.op2, 0)] : termsOf(random, template);
  // The dividend is never shorter than the divisor.
  if (!digits || sortOf(kind)?.family === 'divide') sizes.sort((a, b) => b - a);
  const [first, second] = [sizes[0]!, sizes[1] || Math.min(sizes[0]!, op2)];
  return {
    byFactors: false,
    factors: [first, second, ...sizes.slice(2)],
    place: Math.floor(first),
    op1: Math.floor(first),
    op2: Math.floor(second),
    decimal1: decimalsOf(first),
    decimal2: decimalsOf(second),
  };
}

const asText = ({ t, terms, a }: Made) => ({ t, q: terms.join(','), qa: terms, a });

/** Returns the total after each term, for questions in which beads are drawn after each one. */
function runningTotals({ terms }: Made): string {
  let total = '0';
  return terms.map((term) => (total = exactSum([total, term]))).join();
}

const sumRhymes = formulaList.types.filter(({ type }) => /=|^6-9/.test(type)).map(({ type }) => type);

/** Makes a question about which rhymes a step uses. One or several of the four options are right. */
function rhymeChoice(random: Random, list: readonly string[]): Omit<Question, 'id'> {
  const asked = list.length ? list : sumRhymes;
  const name = (type: string) => formulaList.types.find((rhyme) => rhyme.type === type)!.name;
  const made = makeFormula(random, asked, { ...plainAsk, minBit: 1, maxBit: 1 + below(random, 2) });
  const { steps: right, carries } = rhymesOf(BigInt(made.terms[0]!), BigInt(made.terms[1]!));
  // Leaves out rhymes that only a carry uses, because they are neither clearly right nor clearly wrong.
  const names = new Set([...right, ...carries].map(name));
  const options = [...right];
  // Prefers rhymes of the same sign, and best of the same digit, because these are easily mixed up.
  const step = (type: string) => type.replace('6-9:', '').slice(0, 2);
  const nearness = (type: string) =>
    Math.max(...right.map((other) => (step(type) === step(other) ? 2 : step(type)[0] === step(other)[0] ? 1 : 0)));
  const near = shuffle(random, sumRhymes).sort((a, b) => nearness(b) - nearness(a));
  for (const type of near) {
    if (options.length === 4) break;
    if (!names.has(name(type))) options.push(type);
    names.add(name(type));
  }
  return {
    ...asText(made),
    a: encodeURIComponent(JSON.stringify(right)),
    o: JSON.stringify(shuffle(random, options).map(encodeURIComponent)),
  };
}

/** Makes a question about which of four calculations give a number. */
function sumChoice(random: Random): Omit<Question, 'id'> {
  const value = 10 + below(random, 90);
  const rightCount = 1 + below(random, 3);
  const options = new Map<string, boolean>();
  const offs = shuffle(random, [1, -1, 10, -10, 2]);
  while (options.size < 4) {
    const right = options.size < rightCount;
    const result = right ? value : Math.max(2, value + offs[options.size]!);
    const part = 1 + below(random, result - 1);
    const sum = random() < 0.5 ? `${part},${result - part}` : `${result + part},${-part}`;
    if (!options.has(sum)) options.set(sum, right);
  }
  const all = shuffle(random, [...options.keys()]);
  return {
    t: 'plus',
    q: String(value),
    qa: [String(value)],
    a: encodeURIComponent(JSON.stringify(all.filter((sum) => options.get(sum)))),
    o: JSON.stringify(all),
  };
}

/** Question for a slot that asks nothing. */
const nothing = { t: 'match', q: '', a: '' };

/** Yields one question at a time, so that a long paper can be made in pieces. */
export function* makePaper(
  random: Random,
  templates: readonly QuestionTemplate[],
  qparams: Request,
): Generator<Question> {
  const allowance = new Allowance(templates.length);
  const { type: _type, ...sizes } = qparams;
  const given: Ask | undefined = Object.keys(sizes).length ? readAsk(qparams) : undefined;
  // The type may belong to another template of the part, and then no table can have it.
  const tableParams = tableTypeOf(qparams.type) ? qparams : { ...qparams, type: 'plus' };
  /** Whether the request gives the sizes of factors. These count more than those of templates. */
  const hasOperands = ['op1', 'op2', 'place', 'minBit'].some((field) => qparams[field]);
  // The longest number that the paper asks for decides how long its products may be.
  const longest = Math.max(4, ...templates.map((template) => count(() => 0.999, template.op1, 0)));
  /**
   * Templates that don't say the size of their numbers use that of the last one in their group. Without an operation,
   * they use the last one in the paper.
   */
  const sized = new Map<string, QuestionTemplate>();
  let operation = qparams.type || 'plus,minus';
  let table: Made[] = [];

  const makeUp = (template: QuestionTemplate): Ask => {
    const size = isSized(template) ? template : sized.get(template.group);
    sized.set(template.group, size ?? template);
    const mental = questionKindOf(template.group)?.isMental ? 1 : 0;
    const asked: Ask = given ?? {
      ...plainAsk,
      byFactors: true,
      op1: Math.max(1, Math.ceil(longest / 2) - mental),
      op2: Math.max(1, Math.floor(longest / 2) - 1 - mental),
      terms: template.group === 'beadAddDigit' ? [3, 2, 2] : [2, 2, 2],
    };
    const ask: Ask = {
      ...asked,
      ...(size && isSized(size) && { terms: termsOf(random, size) }),
      biggestFirst: template.maxBitFirst === 'T',
      same: template.isSame === true,
    };
    allowance.questions(ask);
    return ask;
  };

  /** Returns a template's kinds of calculation, one of them at random, and the size of its numbers. */
  const calculation = (template: QuestionTemplate) => {
    if (template.queFrom !== 'formula' && template.queType) operation = template.queType;
    const kinds = kindsOf(template.queFrom === 'formula' ? (template.queType ?? operation) : operation);
    const ask = makeUp(template);
    const kind = pick(random, kinds);
    const isProduct = isSort(kind) && !isSumKind(kind) && !hasOperands;
    const operands = isProduct && operandsOf(random, template, ask, kind, kinds.some(isSumKind));
    return { kinds, ask: { ...ask, ...operands }, rhymes: kinds.filter(isRhyme), kind };
  };

  const number = (template: QuestionTemplate) => {
    const digits = count(random, template.op1, given?.maxBit ?? 2);
    const ask: Ask = { ...plainAsk, minBit: digits, maxBit: digits, same: template.isSame === true };
    // Bead pictures may follow one another. The pupil adds them up.
    const ncount = template.group === 'beadToDigit' ? count(random, template.op2, 1) : 1;
    return asText(ncount > 1 ? makeSum(random, 'plus', { ...ask, ncount }) : numberKind(random, ask));
  };

  const makers: Record<QuestionKindRow['asks'], (template: QuestionTemplate) => Omit<Question, 'id'>> = {
    number,
    likeness(template) {
      const made = number(template);
      return { ...made, o: JSON.stringify(choices(random, made.a, 4)) };
    },
    sum(template) {
      if (template.modeType === 'divisible') return asText(divisibility(random, count(random, template.op1, 2)));
      const { kind, ask, rhymes } = calculation(template);
      return asText(makeKind(random, kind, ask, rhymes));
    },
    totals(template) {
      const { kind, ask, rhymes } = calculation(template);
      const made = makeKind(random, isSumKind(kind) || isRhyme(kind) ? kind : 'plus', ask, rhymes);
      return { ...asText(made), a: runningTotals(made) };
    },
    choice({ queType = '', modeType }) {
      return modeType === 'formula' ? rhymeChoice(random, queType.split(',').filter(isRhyme)) : sumChoice(random);
    },
    column(template) {
      const { kinds, ask } = calculation(template);
      // Three slots in a row make one table.
      if (!table.length) {
        const sums = kinds.filter(isSumKind).filter((sum) => sum !== 'continue_minus');
        const columns = [0, 1, 2].map((): SumKind => (sums.length ? pick(random, sums) : 'plus'));
        table = makeTable(random, columns, ask);
      }
      return asText(table.shift()!);
    },
    operations: () => [...makeTabulations(random, tableParams, allowance)][0]!,
    grid(template) {
      const { kind, ask } = calculation(template);
      const size = (value: string | undefined, other: number) => Math.min(20, Math.max(1, Number(value) || other));
      const [row, col] = [size(qparams.row, 3), size(qparams.col, 4)];
      const digits = ask.terms ?? [ask.maxBit];
      const all: Ask = { ...ask, terms: Array.from({ length: row * col }, (_, i) => digits[i % digits.length]!) };
      allowance.questions(all);
      return {
        ...asText(makeKind(random, isSumKind(kind) ? kind : 'plus', all, [])),
        row: `${row}`,
        col: `${col}`,
      };
    },
  };

  const varieties = new Map<string, Variety<Omit<Question, 'id'>>>();
  const questionFor = (template: QuestionTemplate, i: number): Question => {
    const { group } = template;
    const id = `${i + 1}`;
    // Games ask sums.
    const asks = group === 'game' ? 'sum' : questionKindOf(group)?.asks;
    if (!asks) return { id, ...nothing };
    if (asks !== 'column') table = [];
    const make = () => makers[asks](template);
    // Repetition isn't checked here. The columns of a table belong together, and operation tables have no text to
    // compare.
    if (asks === 'column' || asks === 'operations') return { id, ...make() };
    const variety = varieties.get(group) ?? new Variety(({ q }) => q);
    varieties.set(group, variety);
    return { id, ...variety.draw(make) };
  };
  for (const [i, template] of templates.entries()) yield questionFor(template, i);
}
