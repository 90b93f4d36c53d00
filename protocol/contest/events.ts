import type { SlotKind } from '../kinds';
import type { Flag, Question, QuestionTemplate } from '../records';
import type { GameType } from './games';

/** Where both contest pages connect, on the services' host; with `userId`, `role` and `roomId` in the query. */
export const socketPath = '/paperless/web/socket/msg';

/** Why the server ends a connection. After any other code the page connects again. */
export const closed = {
  /** The login isn't valid, or not any more. */
  login: 4401,
  /** No such room in this school, or an address that isn't one's own. */
  room: 4403,
  /** The same user has joined with another page. */
  elsewhere: 4409,
} as const;

/** By this code a page that is left gives up its seat; a phone that goes dark keeps it. */
export const LEFT = 4400;

/** A question template of a contest; its slots belong to a level (from 1) or to a leg of the relay. */
export interface ContestTemplate extends QuestionTemplate {
  levelIndex?: number;
  batonIndex?: number;
}

/** `count` slots of one template. On the class page with its own time (s) and lives: see `stepsOf`. */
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
  /** Level 1 first. */
  set: LevelSetting[];
  /** Seconds between two levels. */
  grassTime: number;
  /** "last": a level goes on with its last part, else with all of them. */
  loopType?: string;
}

export interface GameSettings {
  /** None: everybody alone. */
  gameType?: GameType;
  mode?: 'level';
  studentCanControlSpeed?: boolean;
  /** Seconds. */
  roleSelectWaitTime?: number;
  levelSettings?: LevelSettings;
}

/** One player as the whole room sees them. */
export interface StudentRankRow {
  /** User id; robots have ids below 0. */
  id: number;
  name: string;
  avatar: string;
  /** Team, from 1; 0 where everybody plays alone. */
  group: number;
  groupName: string;
  /** The relay legs that this player runs ("1,4"). */
  batonIndex: string;
  right: number;
  wrong: number;
  score: number;
  /** Milliseconds spent on answers. */
  usetime: number;
  /** JSON text of the last answer: [{"qi": slot, "score": points}]. */
  lastU: string;
  /** Server time in ms; empty before the first answer. */
  lastAnswerAt: number | '';
  lastModifyTime: number;
  /** The phone is connected. */
  ready: boolean;
  /** The player has tapped the start button. */
  linkAndReady: boolean;
  /** All points ever earned. */
  total: number;
  robot?: 'T';
}

/** Changed fields only, unless the row is new. `gone`: the player has left. */
export type RankChange = Partial<StudentRankRow> & { id: number; gone?: true };

/** One's own answer of a round that is over, with its question. */
export interface StoredAnswer extends Pick<Question, 't' | 'q' | 'a' | 'row' | 'col'> {
  slot: number;
  group: SlotKind;
  ua: string;
  r: Flag;
  m: number;
}

/** An entry of the finish list, which stands in ranking order. */
export interface RankFinishRow {
  userId: number;
  qright: number;
  qwrong: number;
  lastU: string;
  score: number;
  usetime: number;
  lastAnswerAt: number | '';
  /** The castle: shares of all damage, and of all time that monsters were held up. */
  damage?: number;
  control?: number;
}

export interface RoundTimes {
  roundId: number;
  /** Server time in ms; 0: not fixed yet, the clock waits. */
  starttime: number;
  /** Seconds; 0 has no clock. */
  time: number;
  /** "test": a practice round whose points don't count. */
  mode: '' | 'test';
}

/** Everything that a page needs to play a round. */
export interface RoundPlan extends RoundTimes {
  /** Lives of each player; 0: no lives. */
  heart: number;
  gameSettings: GameSettings;
  parts: RoundPart[];
  templates: ContestTemplate[];
  /** One for each slot. */
  questions: Question[];
  qparams: Record<string, string>;
  /** The class page: 1 where everybody plays alone, else the ranking stands in two groups. */
  pkType?: number;
  /** Players that each team began with; late comers aren't among them. */
  crew?: number;
  /** The children began it without a teacher. */
  byChildren?: boolean;
  pkQuery?: { timeLimit?: number; /** Players may throw roses and eggs. */ props?: boolean };
}

/** The class page's clock: what is open now. After the last step `slot` is behind the last one. */
export interface ContestStep {
  slot: number;
  /** Server time in ms. */
  from: number;
  until: number;
  /** The towers' floors so far, left and right. */
  heights?: [number, number];
}

/** One leg of a relay team; `userId` runs it or will. */
export interface BatonLeg {
  status: 'wait' | 'run' | 'finish';
  userId: number;
}

export interface TeamBatonStatus {
  group: number;
  baton: BatonLeg[];
  /** Server time in ms at which the present turn ends at the latest. */
  until: number;
  /** Server time in ms at which the last leg ended. */
  teamFinishTime?: number;
  /** Who runs now though the team is in: a lap of honour, until the others have come. */
  honoured?: number;
}

/** At time `at` it stands `s` pixels along the route and walks `v` pixels a second; before `at` it isn't there yet. */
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

/** The whole state of the castle's defence. */
export interface GameInfo {
  gameProcess: 'ROLE_SELECT' | 'BATTLE' | 'END';
  /** When the choice of roles began, "2024-05-01 10:00:00" in the server's own zone. */
  gameStartTime: string;
  /** The server's `getTimezoneOffset()`. */
  zone: number;
  roleSelectWaitTime: number;
  /** 1 to 5. */
  map: number;
  /** What is left of 100. */
  wall: number;
  heart: number;
  /** Server time in ms at which everybody gets another one. */
  heartAt?: number;
  /** `skills`: how many they have used; `waiting`: strikes that wait for a monster. If any. */
  gameUsers: { userId: number; pointId: number; roleId: number; skills?: number; waiting?: number }[];
  /** Those that are alive and haven't reached the wall. */
  settleMonsterInfoList: MonsterInfo[];
}

/** Who struck, with which attack ("hit-1"), and the HP that its targets have left. */
export type CastleHit = [userId: number, key: string, targets: [monster: number, hp: number][]];
/** A monster goes on from another place or at another pace. */
export type CastleMove = [monster: number, s: number, v: number, at: number];

export interface ContestReply {
  slot: number;
  /** As typed. */
  ua: string;
  /** Milliseconds used. */
  m: number;
  /** Server time. */
  at: number;
}

export interface RoomState {
  name: string;
  gameType: GameType | '';
  /** Teams in which the players stand before a round begins; 0: everybody alone, or the teams are made up then. */
  teams: number;
  /** A teacher is in the room: only they start. */
  teacher: boolean;
  music: boolean;
  /** A round is on: who comes in joins it, or looks on. */
  isRunning: boolean;
  /** When the next round starts by itself, in server time; 0: not yet known. */
  readyUntil: number;
  /** Only for the one who joins. */
  userId?: number;
  viewPoint?: 'student' | 'teacher';
}

/** What a page sends. `JOIN` is the first frame of every connection. */
export interface PageEvents {
  /** An empty token lets the login cookie count. `roundId`: the round that the page is in. */
  JOIN: { token: string; roundId: number | ''; isReading?: boolean };
  READY: { ready: boolean };
  /** The child looks at a result, or has seen it. */
  READING: { on: boolean };
  START: { mode: '' | 'test' };
  /** A teacher needs the room: the round ends now, and what was won in it stays. */
  END: { roundId: number };
  MUSIC: { on: boolean };
  /** At most `MOST_ANSWERS` at once. Known slots are skipped, so that sending again is harmless. */
  ANSWER: { roundId: number; answers: ContestReply[] };
  /** The castle: a place and a role there. */
  ROLE: { pointId: number; roleId: number };
  /** The castle: the nth skill that the child has earned. */
  SKILL: { n: number };
  REPORT_DEVICE_INFO: { deviceId: string; power: number; probeId: string };
}

/** What the server sends. */
export interface ServerEvents {
  SERVER_ROOM: RoomState;
  /** `full` replaces the whole list. */
  SERVER_RANK: { full?: boolean; rows: RankChange[] };
  /** 3 s before the start; the plan comes only with a round that the page doesn't know. */
  SERVER_ROUND: RoundPlan | RoundTimes;
  /** These slots are on the server's disk. `late`: so many of them came when their time was over, and don't count. */
  SERVER_ANSWERED: { roundId: number; slots: number[]; score: number; late?: number };
  SERVER_MUSIC: { on: boolean };
  SERVER_STEP: ContestStep;
  /** The relay teams that have changed; all of them after `JOIN`. */
  SERVER_BATON: TeamBatonStatus[];
  /** Somebody has thrown a prop at this player: `getRoomPropData` tells which. */
  SERVER_PROP: object;
  SERVER_GAME_INFO: GameInfo;
  SERVER_CASTLE: { hits: CastleHit[]; moves: CastleMove[]; wall: number };
  /** No answer counts any more. `byTeacher`: a teacher has ended the round. */
  SERVER_OVER: { roundId: number; byTeacher: boolean };
  /** A moment later. Who hears it late gets the `players` with it: some have left since. */
  SERVER_FINISH: [RankFinishRow[], { roundId: number; byTeacher?: boolean; players?: StudentRankRow[] }];
  /** Points before the round, and what it has brought. Told again when answers that came after its end bring more. */
  SERVER_SCORE: { roundId: number; score: number; gain: number };
  SERVER_REFUSED: { msg: string };
  SERVER_COLLECT_DEVICE_INFO: { probeId: string };
}

/** Every frame but the plain texts "PING" and "PONG"; `times` is the server's time in ms. */
export interface SocketMessage<Event = string, Data = unknown> {
  event: Event;
  data: Data;
  times?: number;
}

export const MOST_ANSWERS = 100;
export const LONGEST_ANSWER = 500;
/** Milliseconds from the sending of a round to its start. */
export const ROUND_NOTICE = 3000;

/** The teams in order. */
export const teamNames = ['蓝队', '红队', '绿队', '紫队'] as const;

/** A room as the lists show it. */
export interface PkRoom {
  roomId: number;
  name: string;
  gameType: string;
  online: number;
}

/** What an exchange into account 2, 3 or 4 takes from the one below; it brings one. */
export const replaceRatio = [0, 100, 10, 10] as const;
