import type { PaperKind } from './records';

/** Right answers in percent; nearly all isn't all. */
export const rateOf = (right: number, all: number) => (all ? Math.floor((100 * right) / all) : 0);

/**
 * Stars mean one thing everywhere: how well one round or one paper was done.
 * - Papers and calculations go by right answers; three stars only when everything is right.
 * - Games with hearts or a clock bring what their end shows: the hearts that are left, or what the time allows.
 * - Games that know no stars (they count points, or teach) bring none, and their tiles show none.
 * A tile shows the most that one round has brought which was won through it, also in a game that it led to.
 */
export const starsOf = (rate: number) => (rate >= 100 ? 3 : rate >= 80 ? 2 : rate >= 60 ? 1 : 0);

/** Mistakes of a homework can be mended; those of a test that are done again don't change how it went. */
export const redoCounts = (kind: PaperKind) => kind === 'homework' || kind === 'chapter';

/** Fewer questions tell little: a mistake that is done again isn't a whole round. */
const FULL_ROUND = 5;

/** What a round of so many questions can bring, also where the hearts count. */
export const mostFor = (questions: number) => (questions < FULL_ROUND ? 1 : 3);

export const starsOfSums = (right: number, all: number) => Math.min(starsOf(rateOf(right, all)), mostFor(all));
