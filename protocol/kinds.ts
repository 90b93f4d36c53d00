import { classKindOf, isClassKind, type ClassKind } from './contest/kinds';
import type { QuestionTemplate } from './records';

/** A kind of question: everything that papers, contests, server and app have to know of it. */
export interface QuestionKindRow {
  /** As pupils know it. */
  name: string;
  /** Where there is no room for that. */
  short?: string;
  /**
   * What the server makes for it: a number, a number among similar ones, a calculation, a sum with the total after each
   * term, rhymes or calculations to choose from, columns that make one table, a table of operations, a grid of numbers.
   */
  asks: 'number' | 'likeness' | 'sum' | 'totals' | 'choice' | 'column' | 'operations' | 'grid';
  /**
   * How an answer is compared: as numbers, as numbers on boards, which show no sign, as choices in any order, or as the
   * sums of a table, which are right together.
   */
  answer: 'number' | 'board' | 'choices' | 'table';
  /** Its numbers show as beads, or the first of them (a slot's `beadNumber`): so they do where answers are looked through. */
  beads?: 'all' | 'first';
  /** Milliseconds from answer to answer in a contest, for a child who takes 7 s to read and solve a sum; 7000 without. */
  typical?: number;
  /** It is read aloud. */
  isSpoken?: true;
  /** It is worked out in the head, and has shorter products than on an abacus. */
  isMental?: true;
  /** Up to so many are asked at once. */
  together?: 2 | 3;
}

/** By the group that a paper's slots name. `game/play/question-kinds/README.md` says how to add one. */
export const questionKinds = {
  memory: { name: '数码秒记', asks: 'number', answer: 'number' },
  beadToDigit: {
    name: '数珠互译（看影像写数字）',
    short: '读珠',
    asks: 'number',
    answer: 'number',
    beads: 'all',
    typical: 5000,
  },
  listenBeadToDigit: {
    name: '数珠互译（听影像写数字）',
    short: '听珠',
    asks: 'number',
    answer: 'number',
    isSpoken: true,
  },
  digitDrawBead: { name: '数珠互译（看数字画影像）', short: '画珠', asks: 'number', answer: 'board' },
  digitChoiceBead: { name: '数珠互译（看数选珠）', short: '选珠', asks: 'likeness', answer: 'board' },
  listenDrawBead: {
    name: '数珠互译（听数画影像）',
    short: '听数画珠',
    asks: 'number',
    answer: 'board',
    isSpoken: true,
  },
  listenPluckBead: { name: '数珠互译（听数拨珠）', short: '听数拨珠', asks: 'number', answer: 'board', isSpoken: true },
  beadAddDigit: {
    name: '数珠互译（影像加数字）',
    short: '看珠加数',
    asks: 'sum',
    answer: 'number',
    isMental: true,
    beads: 'first',
  },
  formsDrawBead: { name: '画珠练习', asks: 'totals', answer: 'board' },
  watchBead: { name: '看珠算', asks: 'sum', answer: 'number' },
  listenBead: { name: '听珠算', asks: 'sum', answer: 'number', isSpoken: true },
  watch: { name: '看心算', asks: 'sum', answer: 'number', isMental: true },
  listen: { name: '听心算', asks: 'sum', answer: 'number', isSpoken: true, isMental: true },
  light: { name: '闪电算', asks: 'sum', answer: 'number', isMental: true },
  listenLight: { name: '听闪算', asks: 'sum', answer: 'number', isSpoken: true, isMental: true, together: 2 },
  doubleCal: { name: '一脑双算', asks: 'sum', answer: 'number', isMental: true, together: 2 },
  formulaOpt: { name: '口诀选择', asks: 'choice', answer: 'choices' },
  tabulation: { name: '表格算', asks: 'operations', answer: 'number' },
  table: { name: '思维表格', asks: 'column', answer: 'table', together: 3 },
  matrix: { name: '数字方阵', asks: 'grid', answer: 'number' },
} satisfies Record<string, QuestionKindRow>;

/** What the question player asks. It goes past all other slots, and they aren't wrong. */
export type QuestionKind = keyof typeof questionKinds;

/** Slots may also be played by a game, be of the class page, or ask nothing. */
export type SlotKind = QuestionKind | ClassKind | 'game' | 'match' | '';

export const isQuestionKind = (group: string): group is QuestionKind => Object.hasOwn(questionKinds, group);

export const isSlotKind = (group: string): group is SlotKind =>
  isQuestionKind(group) || isClassKind(group) || ['game', 'match', ''].includes(group);

/** Nothing for slots that the question player goes past. */
export const questionKindOf = (group = ''): QuestionKindRow | undefined =>
  isQuestionKind(group) ? questionKinds[group] : undefined;

/** For `isRight`. */
export const comparedAs = (group?: string): QuestionKindRow['answer'] | undefined => questionKindOf(group)?.answer;

/** Its slots are the columns of one table. */
export const isTable = (group?: string): boolean => questionKindOf(group)?.answer === 'table';

/** What pupils call a kind; "" for slots of none. */
export const kindName = (group?: string): string => (questionKindOf(group) ?? classKindOf(group))?.name ?? '';

/** The same for a narrow place. */
export const shortKindName = (group?: string): string => questionKindOf(group)?.short ?? kindName(group);

/** Milliseconds for a whole paper, 0 for as long as it takes. Slots have minutes. */
export const timeLimitOf = (slots: readonly Partial<QuestionTemplate>[]): number => (slots[0]?.timeLimit ?? 0) * 60_000;

/** A paper against the clock. Its time goes on while the phone is put away. */
export const isTimed = (slots: readonly Partial<QuestionTemplate>[]): boolean =>
  timeLimitOf(slots) > 0 || slots.some(({ writeTimes = 0 }) => writeTimes > 0);

/**
 * How many slots each question of a paper takes, by the groups of its slots; 0 for those that an earlier one took.
 * `isFirst`: slots that are never taken by an earlier one.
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

/** A name with something more in brackets: letters want a blank before them, Chinese signs don't. */
export const withDetail = (name: string, detail: string): string =>
  `${name}${/[\p{Script=Latin}\p{Script=Cyrillic}\d]$/u.test(name) ? ' ' : ''}(${detail})`;
