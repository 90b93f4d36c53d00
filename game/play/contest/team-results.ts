import { teamNames } from '../../../protocol/contest/events';
import { findHighestScoreStudent } from '../../../protocol/contest/order';
import type { Words } from '../../ui';
import type { FinishedRow } from './session';

export interface TeamResult {
  group: number;
  name: string;
  players: readonly FinishedRow[];
  score: number;
  right: number;
  wrong: number;
  /** Points for each player: teams may differ in size. */
  mean: number;
  /** Milliseconds, where teams race to a finish; else there is no time. */
  time?: number;
}

/** The relay's teams have numbers for names, all others names of their own. */
export function teamWords(name: string): Words {
  const [, number] = /^第(\d+)队$/.exec(name) ?? [];
  return number ? { text: '第【-x1-】队', values: [Number(number)] } : name;
}

const sum = (rows: readonly FinishedRow[], field: 'score' | 'right' | 'wrong') =>
  rows.reduce((total, row) => total + row[field], 0);

/** Everybody by their teams, in the teams' order. */
export function teamsOf(rows: readonly FinishedRow[]): TeamResult[] {
  const groups = [...new Set(rows.map(({ group }) => group))].filter((group) => group > 0).sort((a, b) => a - b);
  return groups.map((group) => {
    const players = rows.filter((row) => row.group === group);
    const score = sum(players, 'score');
    return {
      group,
      name: players.find(({ groupName }) => groupName)?.groupName ?? teamNames[group - 1] ?? '',
      players,
      score,
      right: sum(players, 'right'),
      wrong: sum(players, 'wrong'),
      mean: score / players.length,
    };
  });
}

const answers = ({ right, wrong }: FinishedRow) => right + wrong;
export const accuracyOf = (row: FinishedRow): number => row.right / Math.max(1, answers(row));
export const paceOf = (row: FinishedRow): number => row.usetime / Math.max(1, answers(row));

/** The best by a measure; who is first in the list wins a draw. */
const best = (rows: readonly FinishedRow[], measure: (row: FinishedRow) => number): FinishedRow | undefined =>
  rows.reduce<FinishedRow | undefined>((top, row) => (top && measure(top) >= measure(row) ? top : row), undefined);

/** Who holds a side's titles: most points, surest answers, quickest answers. */
export function titlesOf(rows: readonly FinishedRow[]) {
  return {
    score: findHighestScoreStudent(rows.filter(({ right }) => right > 0)) ?? undefined,
    accuracy: best(
      rows.filter((row) => answers(row) >= 5),
      accuracyOf,
    ),
    pace: best(
      rows.filter((row) => answers(row) > 0 && accuracyOf(row) >= 0.6),
      (row) => -paceOf(row),
    ),
  };
}
