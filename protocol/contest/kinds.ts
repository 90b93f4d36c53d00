/** A game of the class page: everything that room, pages and server have to know of it. */
export interface ClassKindRow {
  /** As pupils know it; its room has the same name. */
  name: string;
  /** Sums to type or to choose the answer of, two sums each with the same result, or numbers with their beads. */
  asks: 'sums' | 'choices' | 'friends' | 'beads';
  /** Teams that play; 0: everybody plays alone. */
  teams: 0 | 2;
  /**
   * Everybody goes on at their own pace until the clock ends it; or all get each question together, and the next one when
   * all have answered ("together") or when its time is up ("clock").
   */
  pace: 'own' | 'together' | 'clock';
  /** Right answers build the team's tower, whose height the room tells. */
  builds: boolean;
  /** Milliseconds between the end of a step and the next one. */
  pause: number;
  /** From there on, until it opens: a countdown, or what the game still shows. */
  lead: number;
  /** Milliseconds from answer to answer, for a child who takes 7 s to read and solve a sum. */
  typical: number;
}

/** A further part is announced. */
const parts = { pause: 2000, lead: 3000 };

/** By the kind of their questions. Their games are in `game/classpk/games/`, their rooms in `server/contest/settings.ts`. */
export const classKinds = {
  pK: { name: '擂台', asks: 'sums', teams: 0, pace: 'clock', builds: false, pause: 0, lead: 0, typical: 7000 },
  tower: {
    name: '双塔',
    asks: 'choices',
    teams: 2,
    pace: 'together',
    builds: true,
    pause: 2000,
    // The towers grow.
    lead: 1500,
    typical: 6000,
  },
  bigStomachKing: { name: '大胃王', asks: 'sums', teams: 0, pace: 'own', builds: false, ...parts, typical: 7000 },
  virus: { name: '抓病毒', asks: 'choices', teams: 0, pace: 'own', builds: false, ...parts, typical: 6000 },
  ski: { name: '滑雪', asks: 'sums', teams: 0, pace: 'own', builds: false, ...parts, typical: 7000 },
  link: { name: '连一连', asks: 'beads', teams: 0, pace: 'own', builds: false, ...parts, typical: 4000 },
  teamWatch: { name: '团队赛', asks: 'sums', teams: 2, pace: 'own', builds: false, ...parts, typical: 7000 },
  findFriendView: { name: '找朋友', asks: 'friends', teams: 0, pace: 'own', builds: false, ...parts, typical: 2500 },
} satisfies Record<string, ClassKindRow>;

export type ClassKind = keyof typeof classKinds;

export const isClassKind = (group: string): group is ClassKind => Object.hasOwn(classKinds, group);

/** Nothing for the kinds that papers ask, too. */
export const classKindOf = (group = ''): ClassKindRow | undefined =>
  isClassKind(group) ? classKinds[group] : undefined;

/** What belongs together is found, not calculated. Only right answers are sent. */
export const asksPairs = (group: string): boolean => ['friends', 'beads'].includes(classKindOf(group)?.asks ?? '');

/**
 * Whether somebody made no mistake. Nobody knows where only right answers are sent; and where all get the same questions,
 * none may be left out.
 */
export function isFlawless({ right, wrong }: { right: number; wrong: number }, group: string, slots: number): boolean {
  if (wrong || asksPairs(group)) return false;
  return right >= ((classKindOf(group)?.pace ?? 'own') === 'own' ? 3 : slots);
}
