import type { SlotKind } from '../kinds';
import type { Flag, Question, QuestionTemplate } from '../records';
import type { GameType } from './games';

/** Socket path of both contest pages. The query contains `userId`, `role` and `roomId`. */
export const socketPath = '/paperless/web/socket/msg';

/** Close codes of the server. After any other code the page connects again. */
export const closed = {
  /** The login isn't valid, or is no longer valid. */
  login: 4401,
  /** The school has no such room, or the `userId` isn't the pupil's own. */
  room: 4403,
  /** The same user has joined from another page. */
  elsewhere: 4409,
} as const;

/**
 * Close code of a page that the pupil leaves, which gives up the seat. A phone that only loses its connection keeps it.
 */
export const LEFT = 4400;

/** A question template of a contest. It belongs to a level (from 1) or to a leg of the relay. */
export interface ContestTemplate extends QuestionTemplate {
  levelIndex?: number;
  batonIndex?: number;
}

/**
 * `count` slots of one template. On the class page a part can have its own time limit in seconds and its own lives, see
 * `stepsOf`.
 */
export interface RoundPart {
  temIndex: number;
  count: number;
  timeLimit?: number;
  lifes?: number;
}

export interface LevelSetting {
  levelName?: string;
  minute: number;
  second: number;
}

export interface LevelSettings {
  /** The levels, beginning with level 1. */
  set: LevelSetting[];
  /** Pause between two levels, in seconds. */
  grassTime: number;
  /**
   * Which questions follow when a level's own are used up. "last" repeats the level's last part, otherwise all its
   * parts are repeated.
   */
  loopType?: string;
}

export interface GameSettings {
  /** Without a game, everybody plays alone. */
  gameType?: GameType;
  mode?: 'level';
  studentCanControlSpeed?: boolean;
  /** Seconds for the choice of roles. */
  roleSelectWaitTime?: number;
  levelSettings?: LevelSettings;
}

/** A player's data that everybody in the room can see. */
export interface StudentRankRow {
  /** User id. Robots have negative ids. */
  id: number;
  name: string;
  avatar: string;
  /** Number of the team, from 1. 0 if everybody plays alone. */
  group: number;
  groupName: string;
  /** The relay legs that this player runs, for example "1,4". */
  batonIndex: string;
  right: number;
  wrong: number;
  score: number;
  /** Total answer time in milliseconds. */
  usetime: number;
  /** The last answer as JSON text: [{"qi": slot, "score": points}]. */
  lastU: string;
  /** Server time in milliseconds. Empty before the first answer. */
  lastAnswerAt: number | '';
  lastModifyTime: number;
  /** Whether the phone is connected. */
  ready: boolean;
  /** Whether the player has tapped the start button. */
  linkAndReady: boolean;
  /** All points that the player has ever earned. */
  total: number;
  robot?: 'T';
}

/** The changed fields of a row, or all fields of a new row. `gone` means that the player has left. */
export type RankChange = Partial<StudentRankRow> & { id: number; gone?: true };

/** One of the pupil's own answers in a finished round, with its question. */
export interface StoredAnswer extends Pick<Question, 't' | 'q' | 'a' | 'row' | 'col'> {
  slot: number;
  group: SlotKind;
  ua: string;
  r: Flag;
  m: number;
}

/** A row of the final ranking. The rows are sorted. */
export interface RankFinishRow {
  userId: number;
  qright: number;
  qwrong: number;
  lastU: string;
  score: number;
  usetime: number;
  lastAnswerAt: number | '';
  /** Castle only: the player's share of all damage, and of all time for which monsters were held up. */
  damage?: number;
  control?: number;
}

export interface RoundTimes {
  roundId: number;
  /** Start of the round in server time, in milliseconds. 0 while it isn't fixed and the clock waits. */
  starttime: number;
  /** Length in seconds, or 0 for no clock. */
  time: number;
  /** "test" is a practice round whose points don't count. */
  mode: '' | 'test';
}

/** Everything that a page needs to play a round. */
export interface RoundPlan extends RoundTimes {
  /** Lives of each player, or 0 for unlimited. */
  heart: number;
  gameSettings: GameSettings;
  parts: RoundPart[];
  templates: ContestTemplate[];
  /** One question for each slot. */
  questions: Question[];
  qparams: Record<string, string>;
  /** Class page only: 1 if everybody plays alone. Otherwise the ranking is shown in two groups. */
  pkType?: number;
  /** Size of the teams at the start. Players who joined later don't count. */
  crew?: number;
  /** Whether pupils started the round without a teacher. */
  byChildren?: boolean;
  pkQuery?: { timeLimit?: number; /** Whether players may throw props at each other. */ props?: boolean };
}

/**
 * Clock of the class page: the questions that are open now. After the last step, `slot` is one more than the last slot.
 */
export interface ContestStep {
  slot: number;
  /** Server time in milliseconds. */
  from: number;
  until: number;
  /** Floors of the left and the right tower so far. */
  heights?: [number, number];
}

/** One leg of a relay team. `userId` is the player who runs it now or later. */
export interface BatonLeg {
  status: 'wait' | 'run' | 'finish';
  userId: number;
}

export interface TeamBatonStatus {
  group: number;
  baton: BatonLeg[];
  /** Latest end of the current turn, in server time and milliseconds. 0 if nobody in the team has lives left. */
  until: number;
  /** End of the last leg, in server time and milliseconds. */
  teamFinishTime?: number;
  /** The player on the lap of honour, which lasts from the team's finish until the other teams have finished. */
  honoured?: number;
}

/**
 * At time `at`, the monster is `s` pixels along the route and walks `v` pixels per second. Before `at` it hasn't
 * appeared yet.
 */
export interface MonsterInfo {
  id: number;
  kind: string;
  name: string;
  avatar: string;
  hp: number;
  maxhp: number;
  s: number;
  v: number;
  at: number;
  arriveWall?: boolean;
}

/** The whole state of the castle game. */
export interface GameInfo {
  gameProcess: 'ROLE_SELECT' | 'BATTLE' | 'END';
  /** Start of the choice of roles, in the server's time zone: "2024-05-01 10:00:00". */
  gameStartTime: string;
  /** The server's `getTimezoneOffset()`. */
  zone: number;
  roleSelectWaitTime: number;
  /** Number of the map, 1 to 5. */
  map: number;
  /** Remaining strength of the wall, from 100 down. */
  wall: number;
  heart: number;
  /** When everybody gets another life, in server time and milliseconds. */
  heartAt?: number;
  /**
   * `skills` is the number of skills used, `waiting` the number of attacks that wait for a monster. Both are missing if
   * there are none.
   */
  gameUsers: { userId: number; pointId: number; roleId: number; skills?: number; waiting?: number }[];
  /** Living monsters that haven't reached the wall. */
  settleMonsterInfoList: MonsterInfo[];
}

/** The attacker, the attack ("hit-1"), and the remaining hit points of its targets. */
export type CastleHit = [userId: number, key: string, targets: [monster: number, hp: number][]];
/** A monster continues from another position or at another speed. */
export type CastleMove = [monster: number, s: number, v: number, at: number];

export interface ContestReply {
  slot: number;
  /** The answer as typed. */
  ua: string;
  /** Answer time in milliseconds. */
  m: number;
  /** Server time of the answer, in milliseconds. */
  at: number;
}

export interface RoomState {
  name: string;
  gameType: GameType | '';
  /**
   * Number of teams that players are assigned to before a round. 0 if everybody plays alone, or if teams are only
   * formed when the round begins.
   */
  teams: number;
  /** Whether a teacher is in the room. Then only teachers can start a round. */
  teacher: boolean;
  music: boolean;
  /** Whether a round is running. Players who enter then join it or watch. */
  isRunning: boolean;
  /** When the next round starts automatically, in server time and milliseconds. 0 if that isn't known yet. */
  readyUntil: number;
  /** Only sent to the player who is joining. */
  userId?: number;
  viewPoint?: 'student' | 'teacher';
}

/** Messages from a page. `JOIN` is the first one of every connection. */
export interface PageEvents {
  /** With an empty token, the login cookie is used. `roundId` is the round that the page is showing. */
  JOIN: { token: string; roundId: number | ''; isReading?: boolean };
  READY: { ready: boolean };
  /**
   * Whether the child is still reading the result of the last round. Pages also answer each new round with it, because
   * the room can't know otherwise that a phone is awake.
   */
  READING: { on: boolean };
  START: { mode: '' | 'test' };
  /** Sent by a teacher who needs the room. The round ends immediately, and players keep their points. */
  END: { roundId: number };
  MUSIC: { on: boolean };
  /**
   * Many answers come in several messages, because of `LONGEST_MESSAGE`. The server skips slots that it already knows,
   * so answers can safely be sent again.
   */
  ANSWER: { roundId: number; answers: ContestReply[] };
  /** Castle only: the chosen point and the role placed there. */
  ROLE: { pointId: number; roleId: number };
  /** Castle only: uses a skill. `n` counts the skills that the child has earned. */
  SKILL: { n: number };
  REPORT_DEVICE_INFO: { deviceId: string; power: number; probeId: string };
}

/** Messages from the server. */
export interface ServerEvents {
  SERVER_ROOM: RoomState;
  /** With `full`, the rows replace the whole list. */
  SERVER_RANK: { full?: boolean; rows: RankChange[] };
  /** Sent 3 seconds before the start. The page only gets the whole plan if it doesn't know the round yet. */
  SERVER_ROUND: RoundPlan | RoundTimes;
  /** These slots are stored on the server. `late` is the number of answers that arrived too late and don't count. */
  SERVER_ANSWERED: { roundId: number; slots: number[]; score: number; late?: number };
  SERVER_MUSIC: { on: boolean };
  SERVER_STEP: ContestStep;
  /** Relay teams that have changed. After `JOIN`, all teams. */
  SERVER_BATON: TeamBatonStatus[];
  /** Somebody has thrown a prop at this player. `getRoomPropData` returns which one. */
  SERVER_PROP: object;
  SERVER_GAME_INFO: GameInfo;
  SERVER_CASTLE: { hits: CastleHit[]; moves: CastleMove[]; wall: number };
  /** Answers no longer count. `byTeacher` means that a teacher has ended the round. */
  SERVER_OVER: { roundId: number; byTeacher: boolean };
  /**
   * The final ranking, shortly after `SERVER_OVER`. A page that connects later also gets `players`, because some have
   * left since then.
   */
  SERVER_FINISH: [RankFinishRow[], { roundId: number; byTeacher?: boolean; players?: StudentRankRow[] }];
  /** Points before the round, and points earned in it. Sent again if late answers earn more points. */
  SERVER_SCORE: { roundId: number; score: number; gain: number };
  SERVER_REFUSED: { msg: string };
  SERVER_COLLECT_DEVICE_INFO: { probeId: string };
}

/** Every message except the plain texts "PING" and "PONG". `times` is the server's time in milliseconds. */
export interface SocketMessage<Event = string, Data = unknown> {
  event: Event;
  data: Data;
  times?: number;
}

/** Longest message from a page, in bytes. */
export const LONGEST_MESSAGE = 64_000;
/**
 * Longest answer, in characters. A table of a hundred rows with all its cells is shorter. Papers may have longer answers,
 * but a room keeps those of a whole class in memory when it rebuilds a round.
 */
export const LONGEST_ANSWER = 10_000;
/** Milliseconds between the announcement of a round and its start. */
export const ROUND_NOTICE = 3000;

/** Names of the teams, beginning with team 1. */
export const teamNames = ['蓝队', '红队', '绿队', '紫队'] as const;

/** A room as shown in lists. */
export interface PkRoom {
  roomId: number;
  name: string;
  gameType: string;
  online: number;
}

/** Price of one unit in accounts 2, 3 and 4, in units of the account below. Account 1 has no price. */
export const replaceRatio = [0, 100, 10, 10] as const;
