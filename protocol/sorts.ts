/**
 * Families of calculations. The family determines:
 * - the settings page, and the tile that gets the stars
 * - the weak point that mistakes count for (sums use their rhymes instead)
 * - the group in the list of mistakes
 * - the order in which digits are typed
 */
export type Family = 'plus' | 'multiply' | 'divide' | 'sqrt' | 'round';

/** A sort of calculation, with everything that papers, rounds, the server and the app need to know about it. */
export interface SortRow {
  family: Family;
  /**
   * Settings that define its size. 'terms': `minBit`, `maxBit` and `ncount`. 'operands': `op1` and `op2`. 'digit':
   * `op1` for one operand, and `nums` for the digits of the other. 'number': a single number without terms.
   */
  size: 'terms' | 'operands' | 'digit' | 'number';
  /** Power or root, written as "12²" or "³√1,728". Other calculations are written as their terms. */
  power?: number;
  root?: number;
  /** Whether only the first digit of the result is asked. */
  isBegun?: true;
}

/**
 * All sorts, by the `t` of their questions. Requests for questions name them in `type`. `server/README.md` explains how
 * to add one.
 */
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

/** Returns `undefined` for numbers, tables and everything else that isn't a single calculation. */
export const sortOf = (type = ''): SortRow | undefined => (isSort(type) ? sorts[type] : undefined);

/** Returns the sorts in a type. "plus,minus" contains two sorts, but "up,down" (rounding) is a single one. */
export const sortsIn = (type: string): SortRow[] =>
  (isSort(type) ? [type] : type.split(',')).flatMap((name) => sortOf(name) ?? []);

/** Whether any sort in the type belongs to one of these families. */
export const asksFor = (type: string, ...families: Family[]): boolean =>
  sortsIn(type).some(({ family }) => families.includes(family));

/**
 * Returns the family of a question. A paper from another source may have no `t`, so the operators are checked first.
 */
export const familyOf = ({ t, q }: { t: string; q: string }): Family | undefined =>
  /[*×]/.test(q) ? 'multiply' : /[/÷]/.test(q) ? 'divide' : sortOf(t)?.family;
