import { classKindOf, isClassKind, type ClassKind } from './contest/kinds';
import type { QuestionTemplate } from './records';

/** A kind of question, with everything that papers, contests, the server and the app need to know about it. */
export interface QuestionKindRow {
  /** Name that pupils see. */
  name: string;
  /** Short instruction that tells the pupil how to answer. */
  note: string;
  /** Shorter name for narrow places. */
  short?: string;
  /**
   * Data that the server generates for a question. 'likeness' is a number among similar ones, 'totals' a sum with the
   * total after each term, 'choice' rhymes or calculations to choose from, and 'column' one column of a table of sums.
   */
  asks: 'number' | 'likeness' | 'sum' | 'totals' | 'choice' | 'column' | 'operations' | 'grid';
  /**
   * How answers are compared: as numbers, as numbers on abacus boards (which have no sign), as choices in any order, or
   * as the sums of a table, which must all be right.
   */
  answer: 'number' | 'board' | 'choices' | 'table';
  /**
   * Whether all numbers are shown as beads, or only the first ones (the slot's `beadNumber`). This also applies when
   * answers are reviewed.
   */
  beads?: 'all' | 'first';
  /**
   * Typical time per answer in a contest, in milliseconds, for a child who needs 7 seconds to read and solve a sum.
   * Default: 7000.
   */
  typical?: number;
  /** Whether the question is read aloud. */
  isSpoken?: true;
  /** Whether a question with a time limit moves across the screen. Other kinds flash. */
  moves?: true;
  /** Whether it is solved in the head. Its products are shorter than those for an abacus. */
  isMental?: true;
  /** Whether the cover before the next question has no words, because pupils would read them like a part of the sum. */
  hasEmptyCover?: true;
  /** Largest number of questions that are asked together. */
  together?: 2 | 3;
}

/** All kinds, by the `group` of a paper's slots. `game/play/question-kinds/README.md` explains how to add one. */
export const questionKinds = {
  memory: { name: '数码秒记', note: '看一眼，记下来', asks: 'number', answer: 'number' },
  beadToDigit: {
    name: '数珠互译（看影像写数字）',
    note: '看算珠，写数字',
    short: '读珠',
    asks: 'number',
    answer: 'number',
    beads: 'all',
    typical: 5000,
  },
  listenBeadToDigit: {
    name: '数珠互译（听影像写数字）',
    note: '听拨珠，写数字',
    short: '听珠',
    asks: 'number',
    answer: 'number',
    isSpoken: true,
  },
  digitDrawBead: {
    name: '数珠互译（看数字画影像）',
    note: '看数字，画算珠',
    short: '画珠',
    asks: 'number',
    answer: 'board',
  },
  digitChoiceBead: {
    name: '数珠互译（看数选珠）',
    note: '找出对的算珠',
    short: '选珠',
    asks: 'likeness',
    answer: 'board',
    typical: 5000,
  },
  listenDrawBead: {
    name: '数珠互译（听数画影像）',
    note: '听数字，画算珠',
    short: '听数画珠',
    asks: 'number',
    answer: 'board',
    isSpoken: true,
  },
  listenPluckBead: {
    name: '数珠互译（听数拨珠）',
    note: '听数字，拨算盘',
    short: '听数拨珠',
    asks: 'number',
    answer: 'board',
    isSpoken: true,
  },
  beadAddDigit: {
    name: '数珠互译（影像加数字）',
    note: '算珠和数字加起来',
    short: '看珠加数',
    asks: 'sum',
    answer: 'number',
    isMental: true,
    beads: 'first',
  },
  formsDrawBead: {
    name: '画珠练习',
    note: '每一步都画出算珠',
    asks: 'totals',
    answer: 'board',
    typical: 12_000,
  },
  watchBead: { name: '看珠算', note: '看算式，打算盘', asks: 'sum', answer: 'number', moves: true },
  listenBead: { name: '听珠算', note: '听算式，打算盘', asks: 'sum', answer: 'number', isSpoken: true },
  watch: {
    name: '看心算',
    note: '看一看，算一算',
    asks: 'sum',
    answer: 'number',
    isMental: true,
    moves: true,
    hasEmptyCover: true,
  },
  listen: { name: '听心算', note: '听一听，算一算', asks: 'sum', answer: 'number', isSpoken: true, isMental: true },
  light: { name: '闪电算', note: '数字一闪，马上算', asks: 'sum', answer: 'number', isMental: true },
  listenLight: {
    name: '听闪算',
    note: '听得快，算得快',
    asks: 'sum',
    answer: 'number',
    isSpoken: true,
    isMental: true,
    together: 2,
  },
  doubleCal: {
    name: '一脑双算',
    note: '两道题一起算',
    asks: 'sum',
    answer: 'number',
    isMental: true,
    together: 2,
    typical: 5000,
  },
  formulaOpt: { name: '口诀选择', note: '选出对的口诀', asks: 'choice', answer: 'choices' },
  tabulation: { name: '表格算', note: '把表格填满', asks: 'operations', answer: 'number' },
  table: { name: '思维表格', note: '一列一列算', asks: 'column', answer: 'table', together: 3 },
  matrix: { name: '数字方阵', note: '找数字，算一算', asks: 'grid', answer: 'number', moves: true },
} satisfies Record<string, QuestionKindRow>;

/** Kinds that the question player can ask. It skips all other slots, which don't count as wrong. */
export type QuestionKind = keyof typeof questionKinds;

/** A slot can also belong to a game or to the class page, or ask nothing. */
export type SlotKind = QuestionKind | ClassKind | 'game' | 'match' | '';

export const isQuestionKind = (group: string): group is QuestionKind => Object.hasOwn(questionKinds, group);

export const isSlotKind = (group: string): group is SlotKind =>
  isQuestionKind(group) || isClassKind(group) || ['game', 'match', ''].includes(group);

/** Returns `undefined` for slots that the question player skips. */
export const questionKindOf = (group = ''): QuestionKindRow | undefined =>
  isQuestionKind(group) ? questionKinds[group] : undefined;

/** Whether a slot's question flashes or is read aloud, so that the pupil must be ready when it begins. */
export function isFleeting({ group, time = -1 }: Partial<QuestionTemplate>): boolean {
  const kind = questionKindOf(group);
  return !!kind && (!!kind.isSpoken || (time > 0 && !kind.moves));
}

/** Returns how answers are compared, for `isRight`. */
export const comparedAs = (group?: string): QuestionKindRow['answer'] | undefined => questionKindOf(group)?.answer;

/** Whether the slots of this kind are the columns of one table. */
export const isTable = (group?: string): boolean => questionKindOf(group)?.answer === 'table';

/** Returns the name that pupils see, or "" if the slot has no kind. */
export const kindName = (group?: string): string => (questionKindOf(group) ?? classKindOf(group))?.name ?? '';

/** Returns the name for narrow places. */
export const shortKindName = (group?: string): string => questionKindOf(group)?.short ?? kindName(group);

/** Returns the time limit of a whole paper in milliseconds, or 0 for no limit. Slots store it in minutes. */
export const timeLimitOf = (slots: readonly Partial<QuestionTemplate>[]): number => (slots[0]?.timeLimit ?? 0) * 60_000;

/** Whether a paper has any time limit. Its time continues while the app is in the background. */
export const isTimed = (slots: readonly Partial<QuestionTemplate>[]): boolean =>
  timeLimitOf(slots) > 0 || slots.some(({ writeTimes = 0 }) => writeTimes > 0);

/**
 * Returns how many slots are asked together, for each slot. 0 means that the slot belongs to an earlier one. `isFirst`
 * marks slots that always begin a new question.
 */
export function spansOf(groups: readonly string[], isFirst: readonly (boolean | undefined)[] = []): number[] {
  const spans: number[] = groups.map(() => 0);
  for (let slot = 0; slot < groups.length; slot += spans[slot]!) {
    const most = questionKindOf(groups[slot])?.together ?? 1;
    const end = groups.findIndex((group, i) => i > slot && (i >= slot + most || group !== groups[slot] || isFirst[i]));
    spans[slot] = (end < 0 ? groups.length : end) - slot;
  }
  return spans;
}

/**
 * Adds a detail in brackets to a name. Latin and Cyrillic letters and their brackets need a space before it, Chinese
 * characters don't.
 */
export const withDetail = (name: string, detail: string): string =>
  `${name}${/[\p{Script=Latin}\p{Script=Cyrillic}\d)]$/u.test(name) ? ' ' : ''}(${detail})`;
