// The list of what the child has done, as an observer would write it. It contains no numbers calculated by the app.

export interface Done {
  /** Date and time, for example "2026-12-31 14:05". */
  at: string;
  /** "homework 5 part 3", "test 1", "level 1", or the address of the tapped tile. */
  what: string;
  right: number;
  wrong: number;
  /** The calculations, and whether they were right. */
  sums: { q: string; isRight: boolean }[];
  /** Whether it was a redo of mistakes. */
  isRedo?: boolean;
  /** Whether the round was left before its end. */
  isLeft?: boolean;
  /** Only for games with levels, stars or points. */
  level?: number;
  stars?: number;
  points?: number;
  /** Adaptive tests only: the score shown at the end. */
  score?: number;
  /** Time used, in milliseconds. */
  took?: number;
}

export const done: Done[] = [];
export const checkIns: string[] = [];
/** The best time that was shown at the end of the last hunt for sums. */
export const shown = { best: '' };

/** The homework from the teacher: the number of questions in each part, and the deadline. */
export const homeworks = [
  { id: 1, parts: [8, 10], deadline: '2027-01-02' },
  { id: 2, parts: [12, 10, 10, 8], deadline: '2027-01-07' },
  { id: 3, parts: [3, 3, 3, 3, 3, 3, 3, 3, 3, 3], deadline: '2027-01-09' },
  { id: 4, parts: [8, 6, 8, 8, 5], deadline: '2027-01-12' },
  { id: 5, parts: [8, 8, 6, 2, 4], deadline: '2027-01-14' },
  { id: 6, parts: [15, 8, 10, 8], deadline: '2027-01-16' },
  { id: 7, parts: [9, 6, 3, 3], deadline: '2027-01-18' },
  { id: 8, parts: [3, 3, 6, 6, 6, 8, 3, 3], deadline: '2027-01-20' },
];

export const SUMS_OF_MOLES = 'find/game3007?sourceColumn=basic';
export const MOLES = 'thought/hitmole';
export const NUMBERS = 'thought/schulte';

const two = (value: number) => String(value).padStart(2, '0');
/** Returns the time in the format of `at`, now or some days ago. */
export function moment(daysAgo = 0): string {
  const date = new Date(Date.now() - daysAgo * 86_400_000);
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-');
  return `${day} ${two(date.getHours())}:${two(date.getMinutes())}`;
}
export const dayOf = (at: string) => at.slice(0, 10);
export const today = () => dayOf(moment());
/** Returns the first day of this week. */
export function monday(): string {
  let days = 0;
  while (new Date(moment(days)).getDay() !== 1) days++;
  return dayOf(moment(days));
}

export const sum = (values: number[]) => values.reduce((all, value) => all + value, 0);
export const most = (values: number[]) => Math.max(0, ...values);

export const isRound = ({ what }: Done) => what.includes('/');
export const isHomework = ({ what }: Done) => what.startsWith('homework');
/** Returns all entries with this name, in chronological order. */
export const all = (what: string) => done.filter((one) => one.what === what).sort((a, b) => a.at.localeCompare(b.at));
export const names = (which: (one: Done) => unknown) => [...new Set(done.filter(which).map(({ what }) => what))];

export const rate = ({ right, wrong }: Done) => Math.floor((100 * right) / (right + wrong));
/** Whether an entry counts. A redo corrects homework, but it doesn't change the result of a test. */
export const counts = (one: Done) => isHomework(one) || !one.isRedo;
export function starsDone(one: Done): number {
  if (one.isLeft || !counts(one)) return 0;
  return one.stars ?? [60, 80, 100].filter((least) => rate(one) >= least).length;
}

/** Returns the latest result of each finished part. */
export const resultsOf = ({ id, parts }: (typeof homeworks)[number]) =>
  parts.flatMap((_, i) => all(`homework ${id} part ${i + 1}`).at(-1) ?? []);
export const openHomeworks = () => homeworks.filter((one) => resultsOf(one).length < one.parts.length);

/** Returns the calculations that were wrong the last time. */
export const mistakes = () =>
  [
    ...new Map(
      [...done]
        .sort((a, b) => a.at.localeCompare(b.at))
        .flatMap(({ sums }) => sums)
        .map(({ q, isRight }) => [q, isRight]),
    ),
  ].flatMap(([q, isRight]) => (isRight ? [] : [q]));
