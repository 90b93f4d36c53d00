/**
 * A rhyme tells how to add or subtract a digit on one rod. `type` is its key in questions, `name` is the text that
 * pupils see.
 */
export interface Rhyme {
  type: string;
  name: string;
}

const names = {
  '+1=+5-4': '+1下9',
  '+2=+5-3': '+2下8',
  '+3=+5-2': '+3下7',
  '+4=+5-1': '+4下6',
  '-1=-5+4': '-1上9',
  '-2=-5+3': '-2上8',
  '-3=-5+2': '-3上7',
  '-4=-5+1': '-4上6',
  '+1=+10-9': '+1分9进1',
  '+2=+10-8': '+2分8进1',
  '+3=+10-7': '+3分7进1',
  '+4=+10-6': '+4分6进1',
  '+5=+10-5': '+5上5进1',
  '+6=+10-4': '+6下4进1',
  '+7=+10-3': '+7下3进1',
  '+8=+10-2': '+8下2进1',
  '+9=+10-1': '+9下1进1',
  '-1=-10+9': '-1借1合9',
  '-2=-10+8': '-2借1合8',
  '-3=-10+7': '-3借1合7',
  '-4=-10+6': '-4借1合6',
  '-5=-10+5': '-5借1下5',
  '-6=-10+4': '-6借1上4',
  '-7=-10+3': '-7借1上3',
  '-8=-10+2': '-8借1上2',
  '-9=-10+1': '-9借1上1',
  '6-9:+9': '+9齐上9',
  '6-9:+8': '+8齐上8',
  '6-9:+7': '+7齐上7',
  '6-9:+6': '+6齐上6',
  '6-9:-9': '-9齐下9',
  '6-9:-8': '-8齐下8',
  '6-9:-7': '-7齐下7',
  '6-9:-6': '-6齐下6',
  '40-50:+10': '10的加法',
  '40-50:6-9:+': '6-9的组合',
  '50-40:-10': '10的减法',
  '50-40:6-9:-': '6-9的分解',
  '90-100:+10': '10的加法',
  '90-100:6-9:+': '6-9的组合',
  '100-90:-10': '10的减法',
  '100-90:6-9:-': '6-9的分解',
  '+-:0-4': '0-4下珠',
  '+-:1-5': '1-5上下珠',
  '+-:6-9': '6-9上下珠混合',
  '+': '直加',
  '-': '直减',
};

export const formulaList = {
  id: 'other',
  name: '口诀集合',
  hasSame: 'F',
  types: Object.entries(names).map(([type, name]): Rhyme => ({ type, name })),
} as const;

/** Types by name. Types with the same name are practised together. */
export const namedRhymes = new Map<string, string[]>();
for (const { name, type } of formulaList.types) namedRhymes.set(name, [...(namedRhymes.get(name) ?? []), type]);

/**
 * Returns the rhyme for adding `step` (1 to 9, or -1 to -9) on a rod that shows `digit`. The step is done directly ("+"
 * or "-"), with the upper bead, with the next rod, or with both.
 */
export function rhymeOf(digit: number, step: number): string {
  const [sign, back] = step > 0 ? '+-' : '-+';
  const n = Math.abs(step);
  // Subtracting mirrors adding, so the digit is mirrored too.
  const from = step > 0 ? digit : 9 - digit;
  if (from + n > 9) {
    const both = n > 5 && from > 4 && from % 5 < 10 - n;
    return both ? `6-9:${sign}${n}` : `${sign}${n}=${sign}10${back}${10 - n}`;
  }
  return from < 5 && n < 5 && from + n > 4 ? `${sign}${n}=${sign}5${back}${5 - n}` : sign!;
}

/**
 * Rhymes that practise a carry or a borrow between the ones and the tens, with the digit that the tens must show before
 * it.
 */
const tens: Readonly<Record<string, number>> = { '40-50': 4, '90-100': 9, '50-40': 5, '100-90': 0 };
export const tensOf = (type: string) => tens[type.slice(0, type.indexOf(':'))];

/** Whether adding `step` on a rod that shows `digit` practises this type. The digit of the tens isn't checked here. */
export function practises(type: string, digit: number, step: number): boolean {
  const rhyme = rhymeOf(digit, step);
  const direct = rhyme.length === 1;
  const n = Math.abs(step);
  // This type covers both direct steps, "+" and "-".
  if (type === '+-') return direct;
  if (type === '+-:0-4') return direct && digit < 5 && digit + step < 5;
  if (type === '+-:1-5') return direct && n < 6;
  if (type === '+-:6-9') return direct && n > 5;
  if (tensOf(type) === undefined) return rhyme === type;
  const sign = type.endsWith('+') || type.endsWith('+10') ? 1 : -1;
  return step * sign > 0 && (type.includes('6-9') ? rhyme.startsWith('6-9') : rhyme.includes('10'));
}

const carrying = formulaList.types.filter(({ type }) => tensOf(type) !== undefined);
const direct = formulaList.types.filter(({ type }) => type.startsWith('+-'));

/**
 * Returns the rhymes for adding `term` on a board that shows `total`. Both are in units of the last rod; `places` is
 * the number of rods after the decimal point. `steps` are the rhymes of the term's digits, `carries` the rhymes for
 * carries to the rods on the left, and `ranges` the groups of the direct steps.
 */
export function rhymesOf(total: bigint, term: bigint, places = 0): Record<'steps' | 'carries' | 'ranges', string[]> {
  const sign = term < 0n ? -1 : 1;
  const digits = String(term < 0n ? -term : term);
  const found = { steps: new Set<string>(), carries: new Set<string>(), ranges: new Set<string>() };
  let board = total;
  for (const [i, text] of [...digits].entries()) {
    if (text === '0') continue;
    const step = sign * Number(text);
    const rod = digits.length - 1 - i;
    const unit = 10n ** BigInt(rod);
    const digit = Number((board / unit) % 10n);
    const isPractised = ({ type }: Rhyme) => practises(type, digit, step);
    found.steps.add(rhymeOf(digit, step));
    for (const { type } of direct.filter(isPractised)) found.ranges.add(type);
    if (digit + step > 9 || digit + step < 0) {
      const next = Number((board / unit / 10n) % 10n);
      found.carries.add(rhymeOf(next, sign));
      if (rod === places)
        for (const { type } of carrying.filter((rhyme) => tensOf(rhyme.type) === next && isPractised(rhyme)))
          found.steps.add(type);
    }
    board += BigInt(step) * unit;
  }
  return { steps: [...found.steps], carries: [...found.carries], ranges: [...found.ranges] };
}

/** Texts that children say while they move the beads, by type of rhyme. */
export const beadRules: Readonly<Record<string, string>> = {
  '+1=+5-4': '加一满五',
  '+2=+5-3': '加二满五',
  '+3=+5-2': '加三满五',
  '+4=+5-1': '加四满五',
  '-1=-5+4': '破五减一',
  '-2=-5+3': '破五减二',
  '-3=-5+2': '破五减三',
  '-4=-5+1': '破五减四',
  '+1=+10-9': '减九进一',
  '+2=+10-8': '减八进一',
  '+3=+10-7': '减七进一',
  '+4=+10-6': '减六进一',
  '+5=+10-5': '减五进一',
  '+6=+10-4': '减四进一',
  '+7=+10-3': '减三进一',
  '+8=+10-2': '减二进一',
  '+9=+10-1': '减一进一',
  '6-9:+6': '上六进一',
  '6-9:+7': '上七进一',
  '6-9:+8': '上八进一',
  '6-9:+9': '上九进一',
  '-1=-10+9': '退一加九',
  '-2=-10+8': '退一加八',
  '-3=-10+7': '退一加七',
  '-4=-10+6': '退一加六',
  '-5=-10+5': '退一加五',
  '-6=-10+4': '退一加四',
  '-7=-10+3': '退一加三',
  '-8=-10+2': '退一加二',
  '-9=-10+1': '退一加一',
  '6-9:-6': '退一下六',
  '6-9:-7': '退一下七',
  '6-9:-8': '退一下八',
  '6-9:-9': '退一下九',
};
