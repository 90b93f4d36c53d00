import type { ContestTemplate, TeamBatonStatus } from './events';

/** Legs of a team. Each right answer completes one. */
export const LEG_COUNT = 9;
/** Milliseconds for an answer. After that the next player gets the baton. */
export const LONGEST_TURN = 20_000;

/**
 * Whether a question belongs to the lap of honour, which a team runs after its finish. Its answers earn points, but they
 * don't count as right or wrong.
 */
export const isHonour = ({ batonIndex = 0 }: ContestTemplate): boolean => batonIndex > LEG_COUNT;

/** Returns the number of legs that a team has completed. */
export const legsRun = ({ baton }: TeamBatonStatus): number => baton.filter(({ status }) => status === 'finish').length;

/** Returns whether a team hasn't reached the finish, and has either lost all lives or never completed a leg. */
export const isBeaten = (team: TeamBatonStatus): boolean => !team.teamFinishTime && (!team.until || !legsRun(team));

/**
 * Compares by finish time, then by completed legs. Beaten teams come last, because robots may have run their legs before
 * the children lost all lives.
 */
const compare = (a: TeamBatonStatus, b: TeamBatonStatus): number =>
  (a.teamFinishTime ?? Infinity) - (b.teamFinishTime ?? Infinity) ||
  Number(isBeaten(a)) - Number(isBeaten(b)) ||
  legsRun(b) - legsRun(a);

/** Sorts teams by rank. */
export const raced = <Team extends TeamBatonStatus>(teams: Iterable<Team>): Team[] => [...teams].sort(compare);

/** Returns the place of each of these sorted teams, from 0. Equal teams share a place. */
export const racePlaces = (teams: readonly TeamBatonStatus[]): number[] =>
  teams.map((team) => teams.findIndex((other) => !compare(other, team)));
