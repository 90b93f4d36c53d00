import type {
  ContestStep,
  ContestTemplate,
  GameInfo,
  GameSettings,
  RankChange,
  RoundPart,
  RoundPlan,
  StudentRankRow,
} from '../../../protocol/contest/events';

/** Settings and state of the round. The page has only this one, and each round overwrites it. */
export const $_RANK = {
  viewPoint: 'student' as 'student' | 'teacher',
  /** "test": a practice round that doesn't count. */
  mode: '' as '' | 'test',
  roundId: 0,
  /** Server time in ms, or 0 until it is fixed. */
  starttime: 0,
  /** Length in seconds, or 0 without a clock. */
  time: 0,
  /** The latest known server time. */
  lastServerTime: 0,
  /** Number of players that each team began with. */
  crew: 1,
  /** Lives of each player, or 0 if nobody can lose any. */
  heart: 0,
  parts: [] as RoundPart[],
  templates: [] as ContestTemplate[],
  gameSettings: {} as GameSettings,
  /** Only for the class page: what is open now, and how its room plays. */
  step: undefined as ContestStep | undefined,
  pkType: 0,
  pkQuery: {} as NonNullable<RoundPlan['pkQuery']>,
  /** Server time at which the choice of roles began. */
  roleSelectStartTime: 0,
  pkRoundStatus: '' as '' | 'FINISHED',
};

/** Returns the kind of the round's first question. */
export const firstGroup = (): string => $_RANK.templates[$_RANK.parts[0]?.temIndex ?? 0]?.group ?? '';

/** The user of this page. */
export const $_USER = { id: 0, group: 0, batonIndex: '' };

/** State of a battle game, as the server last sent it. */
export let $_gameInfo: Partial<GameInfo> = {};
export function setGameInfo(info: Partial<GameInfo>): void {
  $_gameInfo = info;
}

/** Everybody in the room, including robots. */
export let StudentRankList: StudentRankRow[] = [];

/** Applies a ranking message, which contains only changed fields or the whole list. */
export function mergeRank(rows: readonly RankChange[], full = false): void {
  const list = new Map(full ? [] : StudentRankList.map((row) => [row.id, row]));
  for (const { gone, ...row } of rows)
    if (gone) list.delete(row.id);
    else list.set(row.id, Object.assign(list.get(row.id) ?? ({} as StudentRankRow), row));
  StudentRankList = [...list.values()];
}

export const ownRow = (): StudentRankRow | undefined => StudentRankList.find(({ id }) => id === $_USER.id);

/** Returns how many hearts a player has left. */
export const heartsOf = ({ wrong }: { wrong: number }): number => Math.max(0, $_RANK.heart - wrong);

export interface LastAnswer {
  qi: number;
  score: number;
}

/**
 * Returns a player's last answer, with its slot and points. Returns `undefined` if there is none or the data can't be
 * read.
 */
export function lastGiven(lastU: string): LastAnswer | undefined {
  try {
    const [last] = JSON.parse(lastU) as LastAnswer[];
    return Number.isInteger(last?.qi) ? last : undefined;
  } catch {
    return undefined;
  }
}
