type Value = string | number | null;

/** The data file, as far as updates need it. */
export interface Data {
  all<Row extends object>(sql: string, ...values: Value[]): Row[];
  run(sql: string, ...values: Value[]): unknown;
}

/** Earlier versions kept whatever a phone had sent. One record that can't be read must not keep a school from starting. */
export type Sent = Readonly<Record<string, unknown>>;
export const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

function read(text: unknown): unknown {
  try {
    return JSON.parse(textOf(text));
  } catch {
    return undefined;
  }
}
const sent = (value: unknown) => Object(value ?? {}) as Sent;

export const recordIn = (text: unknown): Sent => sent(read(text));
export function listIn(text: unknown): Sent[] {
  const list = read(text);
  return Array.isArray(list) ? list.map(sent) : [];
}

/** What a sort of calculation belongs to, by the name that questions give it. */
export function familyOf(sort: string): 'plus' | 'multiply' | 'divide' | 'sqrt' | 'round' | undefined {
  if (sort === 'up,down') return 'round';
  if (/^(pow|sqrt)[23]$/.test(sort)) return 'sqrt';
  if (/^((a_clear|more|decimal)_)?multiply$/.test(sort)) return 'multiply';
  if (/^((a_clear|decimal)_)?divide$|^divide[23]$/.test(sort)) return 'divide';
  return /^(plus|(continue_)?minus)$/.test(sort) ? 'plus' : undefined;
}
