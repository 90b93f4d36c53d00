import { isQuestionKind } from '../../protocol/kinds';
import { toPointList, type LosePoint } from '../../protocol/points';
import type { QuestionTemplate } from '../../protocol/records';
import { tensOf } from '../../protocol/rhymes';
import type { Family } from '../../protocol/sorts';

/** One kind of question to practise. */
export interface PracticePart {
  template: QuestionTemplate;
  answerMode?: string | number;
}

/** Milliseconds per item for each reading speed. -1: it stays visible. */
const readingTimes: Readonly<Record<number, number | undefined>> = {
  [-1]: -1,
  10: 11_000,
  20: 7000,
  30: 4000,
  40: 3000,
  45: 3000,
  50: 2000,
  60: 2000,
};

/** Prepares the parts' slots for the question player, which expects milliseconds instead of seconds. */
export function generateParts(parts: PracticePart[]): PracticePart[] {
  for (const { template, answerMode } of parts) {
    const { group, speed, time } = template;
    if (group === 'watch') template.time = readingTimes[speed ?? 0] ?? time;
    else if (time !== undefined) template.time = time > 0 ? time * 1000 : -1;
    if (answerMode !== undefined) template.answerMode = answerMode;
  }
  return parts;
}

/**
 * Returns the points that the analysis shows. Points with only one or two questions are left out if enough others
 * remain. Mistakes are always shown.
 */
export function shownPoints(all: readonly LosePoint[]): readonly LosePoint[] {
  const shown = all.filter(({ count, wrongCount }) => count >= 3 || wrongCount);
  return shown.length >= 3 ? shown : all;
}

/** Returns up to three points to practise. Single mistakes and points that were hardly practised come last. */
export function weakPoints(points: readonly LosePoint[]): string[] {
  const wrong = toPointList(points).filter(({ wrongCount }) => wrongCount);
  const isClear = ({ count, wrongCount }: LosePoint) => count >= 3 && wrongCount >= 2;
  const sorted = [...wrong.filter(isClear), ...wrong.filter((point) => !isClear(point))];
  return sorted.slice(0, 3).map(({ type }) => type);
}

const QUESTIONS = 12;

/** The questions for weak points that are a kind of calculation. */
const calculations: Partial<Record<string, string>> = {
  multiply: 'multiply',
  divide: 'divide',
  sqrt: 'pow2,sqrt2',
  round: 'up,down',
} satisfies Record<Exclude<Family, 'plus'>, string>;

/** Sizes of the numbers for a rhyme. Rhymes about tens need two-digit numbers. */
const sizeFor = (rhyme: string) => (tensOf(rhyme) === undefined ? { place1: [4] } : { place2: [3] });

/** Makes a paper about weak points, with the same number of questions for each. */
export function partsOfPoints(points: readonly string[]): PracticePart[] {
  return points.flatMap((type) => {
    const queType = calculations[type];
    const asked: QuestionTemplate = queType
      ? { group: 'watch', speed: -1, queType }
      : isQuestionKind(type)
        ? { group: type, time: 3, op1: [3] }
        : { group: 'watch', speed: -1, ...sizeFor(type), queFrom: 'formula', queType: type };
    return Array.from({ length: Math.ceil(QUESTIONS / points.length) }, () => ({
      template: { type: 'fill' as const, ...asked },
    }));
  });
}

/** Writes points into an address. They are separated by "|", because rhymes contain almost every other character. */
export const pointsQuery = (points: readonly string[]) => ({ catalogId: `point-${points.join('|')}` });
export const pointsIn = (catalogId: unknown) => /^point-(.+)$/.exec(String(catalogId))?.[1]?.split('|');

/** Returns how many terms of each size a setting has. Returns none if that differs between its questions. */
export function sizesOf(setting: Readonly<Record<string, unknown>>): [size: string, terms: number][] {
  const sizes = [
    ['0.#', 'place0'],
    ['00.#', 'place00'],
    ...Array.from({ length: 20 }, (_, i) => [`${i + 1}`, `place${i + 1}`]),
  ].flatMap(([size, field]): [string, number][] => {
    const terms = setting[field!];
    return !terms || Number(terms) === 0 ? [] : [[size!, Number(terms)]];
  });
  return sizes.some(([, terms]) => Number.isNaN(terms)) ? [] : sizes;
}

/** Returns how many numbers of each size a question has. */
export function sizesIn(q: string): [size: string, terms: number][] {
  const counts = new Map<string, number>();
  for (const term of q.split(',')) {
    const size = String(term.replace(/\D/g, '').length);
    counts.set(size, (counts.get(size) ?? 0) + 1);
  }
  return [...counts].sort(([a], [b]) => Number(a) - Number(b));
}

/** Whether two answers differ only a little: one digit too many, one missing, or two swapped. */
export function isPlaceholderError(first: unknown, second: unknown): boolean {
  const [a, b] = [String(first), String(second)];
  if (Math.abs(a.length - b.length) > 2) return false;
  let above = Array.from({ length: b.length + 1 }, (_, j) => j);
  for (let i = 1; i <= a.length; i++) {
    const row = [i];
    for (let j = 1; j <= b.length; j++) {
      row[j] = Math.min(above[j]! + 1, row[j - 1]! + 1, above[j - 1]! + (a[i - 1] === b[j - 1] ? 0 : 1));
      if (i === j && row[j]! > 2) return false;
    }
    above = row;
  }
  return above[b.length]! <= 2;
}

/** Returns how many rows fit on a screen of this shape. */
export function initPageSize(width: number, height: number): number {
  const ratio = width / height;
  const sizes = [1.2, 1.4, 1.6, 1.8, 2].findIndex((most) => ratio <= most);
  return [14, 12, 10, 8, 7][sizes] ?? 6;
}
