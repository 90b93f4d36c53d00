/** A rhyme tells how one digit is set on a rod. `type` is its key in questions, `name` what a pupil reads. */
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

/**
 * The rhyme by which `step` (1 to 9, or -1 to -9) is set on a rod that shows `digit`: directly ("+", "-"), through
 * the upper bead, through the next rod, or through both.
 */
export function rhymeOf(digit: number, step: number): string {
  const [sign, back] = step > 0 ? '+-' : '-+';
  const n = Math.abs(step);
  // Taking away mirrors adding: every bead that is up counts as down.
  const from = step > 0 ? digit : 9 - digit;
  if (from + n > 9) {
    const both = n > 5 && from > 4 && from % 5 < 10 - n;
    return both ? `6-9:${sign}${n}` : `${sign}${n}=${sign}10${back}${10 - n}`;
  }
  return from < 5 && n < 5 && from + n > 4 ? `${sign}${n}=${sign}5${back}${5 - n}` : sign!;
}
