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

/** The round's settings and state. One for the page; each round fills it again. */
export const $_RANK = {
  viewPoint: 'student' as 'student' | 'teacher',
  /** "test": a practice round that doesn't count. */
  mode: '' as '' | 'test',
  roundId: 0,
  /** Server time in ms; 0 while it isn't fixed. */
  starttime: 0,
  /** Seconds; 0 has no clock. */
  time: 0,
  /** The latest known server time. */
  lastServerTime: 0,
  /** Players that each team began with. */
  crew: 1,
  /** Lives of each player; 0: no lives. */
  heart: 0,
  parts: [] as RoundPart[],
  templates: [] as ContestTemplate[],
  gameSettings: {} as GameSettings,
  /** The class page: what is open now, and how its room plays. */
  step: undefined as ContestStep | undefined,
  pkType: 0,
  pkQuery: {} as NonNullable<RoundPlan['pkQuery']>,
  /** Server time at which the choice of roles began. */
  roleSelectStartTime: 0,
  pkRoundStatus: '' as '' | 'FINISHED',
};

/** What the round asks first. */
export const firstGroup = (): string => $_RANK.templates[$_RANK.parts[0]?.temIndex ?? 0]?.group ?? '';

/** The player. */
export const $_USER = { id: 0, group: 0, batonIndex: '' };

/** The state of a battle game as the server last told it. */
export let $_gameInfo: Partial<GameInfo> = {};
export function setGameInfo(info: Partial<GameInfo>): void {
  $_gameInfo = info;
}

/** Everybody in the room, robots too. */
export let StudentRankList: StudentRankRow[] = [];

/** Takes a ranking message: changed fields only, or the whole list. */
export function mergeRank(rows: readonly RankChange[], full = false): void {
  const list = new Map(full ? [] : StudentRankList.map((row) => [row.id, row]));
  for (const { gone, ...row } of rows)
    if (gone) list.delete(row.id);
    else list.set(row.id, Object.assign(list.get(row.id) ?? ({} as StudentRankRow), row));
  StudentRankList = [...list.values()];
}

export const ownRow = (): StudentRankRow | undefined => StudentRankList.find(({ id }) => id === $_USER.id);
