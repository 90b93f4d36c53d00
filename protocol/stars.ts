import type { PracticeSummary } from './records';

/** Returns the percentage of right answers, rounded down, so that only 100 means that everything is right. */
export const rateOf = (right: number, all: number) => (all ? Math.floor((100 * right) / all) : 0);

/**
 * Returns the stars for a percentage of right answers. Stars always say how well one round or one paper went:
 * - Papers and calculations use the right answers. Three stars mean that everything is right.
 * - Games with hearts or a clock send the stars that their end shows: by the hearts left, or by the time used.
 * - Games without stars, which count points or teach, send none, and their tiles show none.
 *
 * A tile shows the best round that was opened through it, even if it led to another game.
 */
export const starsOf = (rate: number) => (rate >= 100 ? 3 : rate >= 80 ? 2 : rate >= 60 ? 1 : 0);

/** Whether repeated mistakes improve the result. They do for homework and chapters, but not for tests. */
const redoCounts = (kind: PracticeSummary['kind']) => kind === 'homework' || kind === 'chapter';

/**
 * Whether a paper's result counts, with its stars. Tests that were left early don't count, because a single right answer
 * would earn three stars.
 */
export const earnsStars = ({ kind, mode }: Pick<PracticeSummary, 'kind' | 'mode'>) =>
  mode !== 'part' && (mode !== 'redo' || redoCounts(kind));

/** Number of questions from which a round can earn three stars. A few repeated mistakes aren't a whole round. */
const FULL_ROUND = 5;

/**
 * Returns the most stars that a round with this many questions can earn. This also applies to games with hearts, except
 * arcade games.
 */
export const mostFor = (questions: number) => (questions < FULL_ROUND ? 1 : 3);

export const starsOfSums = (right: number, all: number) => Math.min(starsOf(rateOf(right, all)), mostFor(all));
