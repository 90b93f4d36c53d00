import type { TeamBatonStatus } from './events';

/** Right answers that bring the baton on. */
export const LEG_NEEDS = 2;
/** Then the baton goes on without them. */
export const LONGEST_LEG = 45_000;

/** How many legs a team has run, with its part of the present one. */
export function legsRun({ baton }: TeamBatonStatus): number {
  const done = baton.filter(({ status }) => status === 'finish').length;
  const now = baton.find(({ status }) => status === 'run');
  return done + (now ? Math.min(now.right, LEG_NEEDS) / LEG_NEEDS : 0);
}

const rights = ({ baton }: TeamBatonStatus) => baton.reduce((sum, { right }) => sum + right, 0);

const isTrying = (team: TeamBatonStatus) => Number(rights(team) > 0);

/** Teams in their order: by finish time, then by legs, then by right answers. Who has none of these comes last. */
export const raced = <Team extends TeamBatonStatus>(teams: Iterable<Team>): Team[] =>
  [...teams].sort(
    (a, b) =>
      isTrying(b) - isTrying(a) ||
      (a.teamFinishTime ?? Infinity) - (b.teamFinishTime ?? Infinity) ||
      legsRun(b) - legsRun(a) ||
      rights(b) - rights(a) ||
      0,
  );
