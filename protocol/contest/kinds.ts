/** A game of the class page, with everything that the room, the pages and the server need to know about it. */
export interface ClassKindRow {
  /** Name that pupils see. The game's room has the same name. */
  name: string;
  /**
   * Type of the questions: sums with a typed answer, sums with answers to choose from, pairs of sums with the same
   * result, or pairs of a number and its beads.
   */
  asks: 'sums' | 'choices' | 'friends' | 'beads';
  /** Number of teams, or 0 if everybody plays alone. */
  teams: 0 | 2;
  /**
   * With "own", everybody answers at their own speed until the time is up. Otherwise all players get each question
   * together. The next one follows when all have answered ("together") or when the time of the question is up
   * ("clock").
   */
  pace: 'own' | 'together' | 'clock';
  /** Whether right answers build a tower for the team. The server sends its height. */
  builds: boolean;
  /** Milliseconds from the end of a step until the next one is announced. */
  pause: number;
  /**
   * Milliseconds from that announcement to the start of the next step. They show a countdown, or the end of the game's
   * animation.
   */
  lead: number;
  /** Typical time per answer in milliseconds, for a child who needs 7 seconds to read and solve a sum. */
  typical: number;
}

/** Games in parts announce the next part with a countdown. */
const parts = { pause: 2000, lead: 3000 };

/**
 * The games by the kind of their questions. Their code is in `game/classpk/games/`, their rooms in
 * `server/contest/settings.ts`.
 */
export const classKinds = {
  pK: { name: '擂台', asks: 'sums', teams: 0, pace: 'clock', builds: false, pause: 0, lead: 0, typical: 7000 },
  tower: {
    name: '双塔',
    asks: 'choices',
    teams: 2,
    pace: 'together',
    builds: true,
    pause: 2000,
    // The towers grow during this time.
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

/** Returns `undefined` for kinds that papers also use. */
export const classKindOf = (group = ''): ClassKindRow | undefined =>
  isClassKind(group) ? classKinds[group] : undefined;

/** Whether players search for pairs instead of calculating. Only right answers are sent then. */
export const asksPairs = (group: string): boolean => ['friends', 'beads'].includes(classKindOf(group)?.asks ?? '');

/**
 * Whether a player made no mistake. That isn't known for pairs, because only right answers are sent. If all players get
 * the same questions, every question must be answered.
 */
export function isFlawless({ right, wrong }: { right: number; wrong: number }, group: string, slots: number): boolean {
  if (wrong || asksPairs(group)) return false;
  return right >= ((classKindOf(group)?.pace ?? 'own') === 'own' ? 3 : slots);
}
