import type { TeamBatonStatus } from './events';

/** A right answer is a leg. */
export const LEG_COUNT = 9;
/** Milliseconds for an answer; then the baton goes on without one. */
export const LONGEST_TURN = 20_000;

/** How many legs a team has run. */
export const legsRun = ({ baton }: TeamBatonStatus): number => baton.filter(({ status }) => status === 'finish').length;

/** Teams in their order: by finish time, then by how far they have come. */
export const raced = <Team extends TeamBatonStatus>(teams: Iterable<Team>): Team[] =>
  [...teams].sort(
    (a, b) => (a.teamFinishTime ?? Infinity) - (b.teamFinishTime ?? Infinity) || legsRun(b) - legsRun(a) || 0,
  );
