/**
 * What sorts have in common: the page with their settings, whose tile gets the stars; the weak point that they are (of
 * sums their rhymes are); their place among own mistakes; in which order an answer is typed.
 */
export type Family = 'plus' | 'multiply' | 'divide' | 'sqrt' | 'round';

/** A sort of calculation: everything that papers, rounds, server and app have to know of it. */
export interface SortRow {
  family: Family;
  /**
   * What says how large it is: `minBit`, `maxBit` and `ncount` of its terms; `op1` and `op2`; `op1`, beside one of the
   * digits `nums`. Or it has no terms, but one number.
   */
  size: 'terms' | 'operands' | 'digit' | 'number';
  /** Written so: "12²", "³√1,728". Everything else is written as its terms. */
  power?: number;
  root?: number;
  /** Only the first digit of the result is asked. */
  isBegun?: true;
}

/** By the `t` of their questions, and by the `type` of whoever asks for them. `server/README.md` says how to add one. */
export const sorts = {
  plus: { family: 'plus', size: 'terms' },
  minus: { family: 'plus', size: 'terms' },
  continue_minus: { family: 'plus', size: 'terms' },
  multiply: { family: 'multiply', size: 'operands' },
  a_clear_multiply: { family: 'multiply', size: 'digit' },
  more_multiply: { family: 'multiply', size: 'terms' },
  decimal_multiply: { family: 'multiply', size: 'operands' },
  divide: { family: 'divide', size: 'operands' },
  divide2: { family: 'divide', size: 'operands' },
  a_clear_divide: { family: 'divide', size: 'digit' },
  divide3: { family: 'divide', size: 'operands', isBegun: true },
  decimal_divide: { family: 'divide', size: 'operands' },
  pow2: { family: 'sqrt', size: 'number', power: 2 },
  pow3: { family: 'sqrt', size: 'number', power: 3 },
  sqrt2: { family: 'sqrt', size: 'number', root: 2 },
  sqrt3: { family: 'sqrt', size: 'number', root: 3 },
  'up,down': { family: 'round', size: 'number' },
} satisfies Record<string, SortRow>;

export type Sort = keyof typeof sorts;
export type SortOf<F extends Family> = { [S in Sort]: (typeof sorts)[S]['family'] extends F ? S : never }[Sort];

export const isSort = (type: string): type is Sort => Object.hasOwn(sorts, type);

/** Nothing for numbers, tables and whatever else isn't one calculation. */
export const sortOf = (type = ''): SortRow | undefined => (isSort(type) ? sorts[type] : undefined);

/** "plus,minus" asks for two sorts; rounding has a comma of its own. */
export const sortsIn = (type: string): SortRow[] =>
  (isSort(type) ? [type] : type.split(',')).flatMap((name) => sortOf(name) ?? []);

/** Whether any of the sorts belongs to one of these. */
export const asksFor = (type: string, ...families: Family[]): boolean =>
  sortsIn(type).some(({ family }) => families.includes(family));

/** What a question belongs to. A paper made elsewhere may leave `t` out: signs tell it, too. */
export const familyOf = ({ t, q }: { t: string; q: string }): Family | undefined =>
  /[*×]/.test(q) ? 'multiply' : /[/÷]/.test(q) ? 'divide' : sortOf(t)?.family;
