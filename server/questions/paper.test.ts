/*
 * Makes papers from templates with fixed seeds, so that a failure can be repeated, and checks the
 * questions against their templates. Answers are worked out again from the question's text or its
 * terms with `workOut` and `practises`, not taken from the generator. The first test goes through
 * every level table, and the others cover number sizes, rhymes, decimals, divisibility, choices
 * and tables.
 */
import { expect, test } from 'vitest';
import type { QuestionTemplate } from '../../protocol/records';
import { formulaList } from '../../protocol/rhymes';
import { levelTable, levelTableCount } from '../../protocol/levels/tables';
import { randomFrom } from './chance';
import { paper } from './index';
import { digitsOf, practises, workOut } from '../../tests/server/questions';

const numbers = /^(memory|beadToDigit|digitDrawBead|listenDrawBead)$/;

/** Returns how many terms of each length the template allows, for example "1:3 2:1". */
function allowed(template: QuestionTemplate): string[] | undefined {
  // Here `op2` holds the possible numbers of terms and `op1` their digits: `op1` [3] with `op2`
  // [9] gives "3:9".
  if (template.op2) return template.op2.map((count) => `${template.op1![0]}:${count}`);
  const places = (['place1', 'place2', 'place3', 'place4'] as const).flatMap((place, i) =>
    template[place] ? [template[place].map((count) => `${i + 1}:${count}`)] : [],
  );
  // `reduce` has no start value below and would throw on an empty list.
  if (!places.length) return undefined;
  // Combines each count of one length with each count of the next: `place1` [2, 3] and `place2`
  // [1] give "1:2 2:1" and "1:3 2:1".
  return places.reduce((all, next) => all.flatMap((some) => next.map((one) => `${some} ${one}`)));
}

/**
 * Writes the lengths in the same form and rising order as `allowed`, so that the texts can be
 * compared: 5, 12, 3 and 4 give "1:3 2:1".
 */
function sizes(terms: readonly string[]): string {
  const digits = terms.map((term) => digitsOf(term).digits);
  return [...new Set(digits)]
    .sort()
    .map((count) => `${count}:${digits.filter((other) => other === count).length}`)
    .join(' ');
}

test.each(Array.from({ length: levelTableCount }, (_, i) => i + 1))(
  'level test %i: each question matches its slot',
  (table) => {
    const { templates } = levelTable(table);
    // Templates without a `queType` of their own are checked against that of the custom template.
    const operation = templates.find(({ queFrom }) => queFrom === 'custom')?.queType ?? 'plus,minus';
    for (const seed of [table, table + 100, table + 200]) {
      const questions = paper(templates, randomFrom(seed));
      questions.forEach(({ q }, i) => {
        // Only neighbours of the same group must differ. The first slot has no neighbour before
        // it, hence the `?.`.
        if (templates[i]!.group === templates[i - 1]?.group) expect(q).not.toBe(questions[i - 1]!.q);
      });
      expect(questions.map(({ id }) => id)).toEqual(templates.map((_, i) => String(i + 1)));
      questions.forEach(({ t, q, qa, a }, i) => {
        const template = templates[i]!;
        const terms = qa!;
        const what = `slot ${i + 1}, ${template.group}: ${q}`;
        expect(terms.join(',')).toBe(q);
        if (template.isSame) for (const term of terms) expect(term, what).toMatch(/^-?(\d)\1$/);
        if (numbers.test(template.group)) {
          expect(a).toBe(q);
          // These groups show a single number, so `op1` lists the lengths that it may have.
          expect(template.op1, what).toContain(q.length);
          return;
        }

        // Total after each term: 5, 3 and -2 give 5, 8 and 6. The rhyme check below needs the
        // total before a step, not only the last one.
        const totals = terms.map((_, last) => workOut(terms.slice(0, last + 1).join(',')).toString());
        expect(a, what).toBe(template.group === 'formsDrawBead' ? totals.join(',') : totals.at(-1));
        const counts = allowed(template);
        if (counts) expect(counts, what).toContain(sizes(terms));
        const digits = terms.map((term) => digitsOf(term).digits);
        if (template.maxBitFirst) expect(digits[0], what).toBe(Math.max(...digits));
        if (template.queFrom === 'formula') {
          const used = template
            .queType!.split(',')
            .some((type) =>
              terms.some((term, step) => step > 0 && practises(type, Number(totals[step - 1]), Number(term))),
            );
          expect(used, what).toBe(true);
          if (!template.queType!.includes(':-')) expect(q).not.toContain('-');
        } else expect((template.queType ?? operation).split(','), what).toContain(t);
      });
    }
  },
);

// For sums and products, a `place` key gives the digits of a term and its value how many such
// terms there are. `place0` means one digit and one decimal, `place00` two digits and one decimal.
// `op1` and `op2` change their meaning with the type: in a division, `op1` is the length of the
// divisor and `op2` that of the dividend.
test.each<[Partial<QuestionTemplate>, q: RegExp]>([
  [{ queType: 'multiply', place2: [1], place3: [1] }, /^\d{3},\*\d{2}$/],
  [{ queType: 'multiply', op1: [2], op2: [3] }, /^\d{2},\*\d{3}$/],
  [{ queType: 'multiply', place0: [1], place2: [1] }, /^\d{2},\*\d\.\d$/],
  [{ queType: 'divide', place3: [1], place1: [1] }, /^\d{3},\/\d$/],
  [{ queType: 'divide', op1: [1], op2: [3] }, /^\d{3},\/\d$/],
  [{ queType: 'more_multiply', place1: [3] }, /^\d,\*\d,\*\d$/],
  [{ queType: 'pow2', op1: [3] }, /^\d{3}$/],
  [{ queType: 'plus', place0: [2] }, /^\d\.[1-9],\d\.[1-9]$/],
  [{ queType: 'plus', place00: [1], place3: [1], maxBitFirst: 'T' }, /^\d{3},\d{2}\.[1-9]$/],
  // The first term is the longest, and what is left never falls below 0.
  [{ queType: 'continue_minus', place1: [3], place3: [1] }, /^\d{3}(,-\d){3}$/],
  [{ queType: 'continue_minus', op1: [3], op2: [9] }, /^\d{3}(,-\d{3}){8}$/],
])('numbers have the sizes of their template: %j', (template, size) => {
  // One seed gives a run of 200 questions for each template, so that rare sizes have a chance to
  // show up.
  for (const { q, a } of paper(Array(200).fill({ group: 'watch', ...template }), randomFrom(1))) {
    expect(q).toMatch(size);
    expect(a, q).not.toContain('-');
  }
});

test('a question about a chosen rhyme can always be solved with it', () => {
  for (const { type } of formulaList.types.filter(({ type }) => !type.startsWith('+-'))) {
    const template = { group: 'formulaOpt', modeType: 'formula', queType: type } as const;
    // The answer is a URI-encoded JSON list of rhymes, which must include the one that was asked
    // for.
    for (const { q, a } of paper(Array(30).fill(template), randomFrom(1)))
      expect(JSON.parse(decodeURIComponent(a)), q).toContain(type);
  }
});

test('drawing beads with decimals: the answer lists the exact total after each term', () => {
  const templates = Array<QuestionTemplate>(50).fill({ group: 'formsDrawBead' });
  const request = { type: 'plus,minus', minBit: '1', maxBit: '3', ncount: '4', decimal: '2' };
  for (const { q, qa, a } of paper(templates, randomFrom(1), request)) {
    expect(q).toMatch(/^\d+\.\d\d(,-?\d+\.\d\d){3}$/);
    const totals = qa!.map((_, last) => workOut(qa!.slice(0, last + 1).join(',')));
    // Compared as numbers, so 12.5 and 12.50 count as equal. The pattern above is what demands two
    // decimals in each term.
    expect(a.split(',').map(Number), q).toEqual(totals.map(Number));
  }
});

test('divisibility: a number that is larger than its divisor can always be divided, a smaller one never', () => {
  const template = { group: 'light', queType: 'divide', modeType: 'divisible' } as const;
  const answers = new Set<string>();
  for (const digits of [1, 2, 3])
    for (const { q, a } of paper(
      Array<QuestionTemplate>(60).fill({ ...template, op1: [digits] }),
      randomFrom(digits),
    )) {
      const [value, by] = q.split(',/').map(Number) as [number, number];
      expect([value, by].map((number) => `${number}`.length)).toEqual([digits, digits]);
      // 84 and 21 must give "E", 21 and 84 "N". Equal numbers would fail, because they leave no
      // remainder but aren't larger, so they must not occur.
      expect([a, value % by === 0], q).toEqual(value > by ? ['E', true] : ['N', false]);
      answers.add(a);
    }
  // Without this, a generator that made only one kind of question would pass.
  expect(answers.size).toBe(2);
});

test('questions with choices, tables and matrices are correct', () => {
  const groups = [
    'formulaOpt',
    'formulaOpt',
    'digitChoiceBead',
    'table',
    'table',
    'table',
    'tabulation',
    'matrix',
    'match',
  ] as const;
  // Only the first `formulaOpt` asks for rhymes. The second one shows a total and offers sums to
  // choose from.
  const templates = groups.map((group, i) => ({ group, ...(i === 0 && { modeType: 'formula' }) }));
  for (let seed = 1; seed < 200; seed++) {
    const [rhyme, sum, beads, one, two, three, table, matrix, match] = paper(templates, randomFrom(seed), {
      type: 'plus,minus',
      minBit: '2',
      maxBit: '2',
      ncount: '4',
      row: '3',
      col: '5',
    });
    const list = (text: string) => JSON.parse(text) as string[];

    const rhymes = list(rhyme!.o!).map(decodeURIComponent);
    const [total, term] = rhyme!.qa!.map(Number);
    // The four options must differ by name, not just by type, because two types could share a
    // name.
    expect(new Set(rhymes.map((type) => formulaList.types.find((entry) => entry.type === type)!.name)).size).toBe(4);
    expect(rhymes.filter((type) => practises(type, total!, term!)).sort()).toEqual(
      list(decodeURIComponent(rhyme!.a)).sort(),
    );

    // The options that work out to the total must be the ones in the answer, in the same order.
    const right = list(sum!.o!).filter((option) => workOut(option).toString() === sum!.q);
    expect(right).toEqual(list(decodeURIComponent(sum!.a)));
    expect(right.length).toBeGreaterThan(0);

    expect(list(beads!.o!)).toContain(beads!.a);

    // A table's three slots are its rows, and a sum runs down each column. It must start above 0
    // and never fall below 0 on the way.
    const rows = [one, two, three].map((question) => question!.qa!.map(Number));
    for (let row = 0; row < 4; row++) {
      expect(rows[0]![row]).toBeGreaterThan(0);
      expect(rows[0]![row]! + rows[1]![row]!).toBeGreaterThanOrEqual(0);
      expect(rows[0]![row]! + rows[1]![row]! + rows[2]![row]!).toBeGreaterThanOrEqual(0);
    }

    // One answer for each cell: 3 rows of 5 columns make 15.
    expect(table!.a.split(',')).toHaveLength(15);
    expect(matrix!.qa).toHaveLength(15);
    expect(matrix!.a).toBe(workOut(matrix!.q).toString());
    expect(match!.a).toBe('');
  }
});

test('a table adds if the part’s type belongs to another template', () => {
  const templates = [{ group: 'watch', queType: 'pow2' }, { group: 'tabulation' }] as const;
  // The request's "pow2" fits the first template, but a table can't use it and has to fall back to
  // "plus".
  const asked = paper([...templates], randomFrom(1), { type: 'pow2', row: '2', col: '3' });
  expect(asked.map(({ t }) => t)).toEqual(['pow2', 'plus']);
});
