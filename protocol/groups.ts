import { classKinds, isClassKind } from './contest/kinds';
import type { QuestionTemplate } from './records';

/** Question kinds by the group that a paper's slots name, as pupils know them. */
export const groupNames: Readonly<Record<string, string | undefined>> = {
  memory: '记数',
  beadToDigit: '读珠',
  listenBeadToDigit: '听珠',
  digitDrawBead: '画珠',
  digitChoiceBead: '选珠',
  listenDrawBead: '听数画珠',
  listenPluckBead: '听数拨珠',
  beadAddDigit: '看珠加数',
  formsDrawBead: '连续画珠',
  watchBead: '珠算看算',
  listenBead: '珠算听算',
  watch: '看算',
  listen: '听算',
  light: '闪算',
  listenLight: '听闪算',
  doubleCal: '双算',
  formulaOpt: '口诀',
  tabulation: '表格算',
  table: '竖式表',
  matrix: '数字方阵',
  ...Object.fromEntries(Object.entries(classKinds).map(([kind, { name }]) => [kind, name])),
};

/** What the question player asks. It goes past all other slots, and they aren't wrong. */
export const isPaperKind = (group: string): boolean => Object.hasOwn(groupNames, group) && !isClassKind(group);

/** A paper against the clock. Its time goes on while the phone is put away. */
export const isTimed = (slots: readonly Partial<QuestionTemplate>[]): boolean =>
  (slots[0]?.timeLimit ?? 0) > 0 || slots.some(({ writeTimes = 0 }) => writeTimes > 0);

/** Questions of these kinds are asked several at once: the columns of a table, two calculations side by side. */
const together: Readonly<Record<string, number | undefined>> = { table: 3, doubleCal: 2, listenLight: 2 };

/**
 * How many slots each question of a paper takes, by the groups of its slots; 0 for those that an earlier one took.
 * `isFirst`: slots that are never taken by an earlier one.
 */
export function spansOf(groups: readonly string[], isFirst: readonly (boolean | undefined)[] = []): number[] {
  const spans: number[] = groups.map(() => 0);
  for (let slot = 0; slot < groups.length; slot += spans[slot]!) {
    const most = together[groups[slot]!] ?? 1;
    const end = groups.findIndex((group, i) => i > slot && (i >= slot + most || group !== groups[slot] || isFirst[i]));
    spans[slot] = (end < 0 ? groups.length : end) - slot;
  }
  return spans;
}
