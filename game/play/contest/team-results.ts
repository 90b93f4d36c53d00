import { teamOf, teams } from '../../../art/games/contest';
import { tokens } from '../../../art/tokens';
import { teamNames } from '../../../protocol/contest/events';
import { findHighestScoreStudent } from '../../../protocol/contest/order';
import { $_configs } from '../../kit/records';
import type { Words } from '../../ui';
import type { FinishedRow } from './session';

export interface TeamResult {
  group: number;
  name: string;
  players: readonly FinishedRow[];
  score: number;
  right: number;
  wrong: number;
  /** The result, where it isn't points: the time at the finish, or how far the team has come. */
  finish?: Words;
  /** Place from 0, which equal teams share. `undefined` for teams that have achieved nothing. Each game decides it. */
  place?: number;
}

/** Returns a team's name in a form that can be translated. Relay teams have numbers, all others have names. */
export function teamWords(name: string): Words {
  const [, number] = /^第(\d+)队$/.exec(name) ?? [];
  return number ? { text: '第【-x1-】队', values: [Number(number)] } : name;
}

/** Returns the colour for a team's name that suits the round's background. */
export const nameColor = (group: number): string => teams[teamOf(group)][$_configs.bgcolorType ? 'text' : 'light'];

/** Returns the look of text on a team's colour. White alone would be hard to read there. */
export const onTeamColor = (group: number, size: number) =>
  ({
    font: 'title',
    size,
    color: tokens.color.white,
    stroke: Math.round(size / 11),
    strokeColor: teams[teamOf(group)].edge,
  }) as const;

const sum = (rows: readonly FinishedRow[], field: 'score' | 'right' | 'wrong') =>
  rows.reduce((total, row) => total + row[field], 0);

/** Returns the teams with their players, ordered by the teams' numbers. */
export function teamsOf(rows: readonly FinishedRow[]): TeamResult[] {
  const groups = [...new Set(rows.map(({ group }) => group))].filter((group) => group > 0).sort((a, b) => a - b);
  return groups.map((group) => {
    const players = rows.filter((row) => row.group === group);
    return {
      group,
      name: players.find(({ groupName }) => groupName)?.groupName ?? teamNames[group - 1] ?? '',
      players,
      score: sum(players, 'score'),
      right: sum(players, 'right'),
      wrong: sum(players, 'wrong'),
    };
  });
}

/**
 * Returns teams with their places, ordered by points. Those with equal points share a place, but the one with fewer
 * mistakes comes first. Without any points, no team has a place.
 */
export function byPoints(rows: readonly FinishedRow[]): TeamResult[] {
  const teams = teamsOf(rows).sort((a, b) => b.score - a.score || a.wrong - b.wrong);
  const placeOf = (score: number) => teams.findIndex((team) => team.score === score);
  return teams.map((team) => ({ ...team, place: teams[0]!.score ? placeOf(team.score) : undefined }));
}

/** Returns whether several teams share the first place. `teams` are in their order. */
export const isDraw = (teams: readonly TeamResult[]): boolean => teams[1]?.place === 0;

export const answersOf = ({ right, wrong }: FinishedRow): number => right + wrong;
export const accuracyOf = (row: FinishedRow): number => row.right / Math.max(1, answersOf(row));
export const paceOf = (row: FinishedRow): number => row.usetime / Math.max(1, answersOf(row));

/** Returns the best player by a measure. In a draw, the first in the list wins. */
const best = (rows: readonly FinishedRow[], measure: (row: FinishedRow) => number): FinishedRow | undefined =>
  rows.reduce<FinishedRow | undefined>((top, row) => (top && measure(top) >= measure(row) ? top : row), undefined);

const mostPoints = (rows: readonly FinishedRow[]) =>
  findHighestScoreStudent(rows.filter(({ right }) => right > 0)) ?? undefined;

/** Returns whether enough answers were right, because players who guess shouldn't win a title. */
const isGood = (row: FinishedRow) => accuracyOf(row) >= 0.6;

const surest = (rows: readonly FinishedRow[]) =>
  best(
    rows.filter((row) => answersOf(row) >= 5 && isGood(row)),
    accuracyOf,
  );

export const quickest = (rows: readonly FinishedRow[]): FinishedRow | undefined =>
  best(
    rows.filter((row) => answersOf(row) >= 3 && isGood(row)),
    (row) => -paceOf(row),
  );

/**
 * Returns who holds a side's titles: most points, surest answers, quickest answers. If two players are equally good, the
 * one without a title gets it.
 */
export function titlesOf(rows: readonly FinishedRow[]) {
  const score = mostPoints(rows);
  const others = rows.filter((row) => row !== score);
  const accuracy = surest(score ? [...others, score] : others);
  const free = others.filter((row) => row !== accuracy);
  return { score, accuracy, pace: quickest([...free, ...rows]) };
}
