// Small helpers. The app itself doesn't use `utf8Encode`. It is kept for screens that rely on it.
import { getLang, langType } from './texts';

/** Returns a whole number from `min` to `max`, both included. With one argument, from 0 to that number. */
export function randomInt(min: number, max?: number): number {
  const [from, to] = max === undefined ? [0, min] : [min, max];
  return from + Math.floor(Math.random() * (to - from + 1));
}

/** Whether the first version is older: "1.9.2" is older than "1.10". */
export function versionLess(first: string, second: string): boolean {
  const [a, b] = [first, second].map((text) => text.split('.').map((part) => Number.parseInt(part, 10) || 0));
  for (let i = 0; i < Math.max(a!.length, b!.length); i++) {
    const difference = (a![i] ?? 0) - (b![i] ?? 0);
    if (difference) return difference < 0;
  }
  return false;
}

const two = (value: number) => String(Math.floor(value)).padStart(2, '0');

export function formatDuration(seconds: number): string {
  const [h, m, s] = [seconds / 3600, (seconds % 3600) / 60, seconds % 60];
  if (Math.floor(h) > 0) return getLang('【-x1-】时【-x2-】分【-x3-】秒', { customize: [two(h), two(m), two(s)] });
  if (Math.floor(m) > 0) return getLang('【-x1-】分【-x2-】秒', { customize: [two(m), two(s)] });
  return getLang('【-x1-】秒', { customize: [two(s)] });
}

/**
 * Returns a string with one character per byte. Each half of a surrogate pair is encoded separately, because the
 * receiver expects that.
 */
export function utf8Encode(text: string): string {
  const bytes: number[] = [];
  for (const unit of text.replace(/\r\n/g, '\n').split('')) {
    const c = unit.charCodeAt(0);
    if (c < 0x80) bytes.push(c);
    else if (c < 0x800) bytes.push(0xc0 | (c >> 6), 0x80 | (c & 63));
    else bytes.push(0xe0 | (c >> 12), 0x80 | ((c >> 6) & 63), 0x80 | (c & 63));
  }
  return String.fromCharCode(...bytes);
}

/**
 * Dan grades by the score of an adaptive test, highest first. A score of 700 needs three numbers of one digit, and 16,000
 * six numbers of five digits.
 */
export const rank_2020_stander = [16_000, 11_000, 8000, 5600, 4000, 2800, 2000, 1400, 1000, 700].map(
  (score, index) => ({
    score,
    rank: 10 - index,
    rankname: '十九八七六五四三二初'[index]!, // not translated
  }),
);

/** Returns the dan grade of an adaptive test's score, or `undefined` below the first one. */
export function scoreToDan(score = 1000): { msgText: string; level: number } | undefined {
  const row = rank_2020_stander.find((one) => one.score <= score);
  if (!row) return undefined;
  const { rank: level, rankname } = row;
  if (langType.value === 'CN') return { msgText: `${rankname}段`, level };
  return { msgText: level === 1 ? getLang('初段') : getLang('【-x1-】段', { customize: [level] }), level };
}
