import { Emitter, lasting } from '../../../engine/events';
import type {
  ContestStep,
  RankFinishRow,
  RoomState,
  RoundPlan,
  RoundTimes,
  ServerEvents,
  StudentRankRow,
} from '../../../protocol/contest/events';
import { GApi } from '../../kit/GApi';
import { $_configs, $_GET } from '../../kit/records';
import { beginRound, checkAndSendLocalAnswer, checkLocalAnswer, noteSent } from './answers';
import { $_RANK, $_USER, mergeRank, ownRow, setGameInfo, StudentRankList } from './records';
import { takeGameInfo, wsManager, type Ending } from './socket';

/** Events of `contest`, with their arguments. */
interface News {
  /** The room's state has changed. */
  room: [];
  /** The ranking has changed. */
  rank: [];
  /** A round begins, or the page has joined a running one. */
  round: [plan: RoundPlan];
  /** The round's times have changed. */
  times: [];
  /** The server has stored these slots. */
  answered: [slots: readonly number[]];
  /** This many answers came too late to count. A page without a connection can't know that itself. */
  late: [count: number];
  /** The round has ended, so answers no longer count. `byTeacher`: a teacher ended it. */
  over: [byTeacher: boolean];
  /** The final ranking, with its rows in order. */
  finish: [rows: readonly FinishedRow[], byTeacher: boolean];
  /** All points before the round, and what the round has earned. Sent again when late answers earn more. */
  score: [roundId: number, score: number, gain: number];
  refused: [msg: string];
  music: [on: boolean];
  /** The connection was lost, or is back. */
  line: [isThere: boolean];
  /** The page has stopped reconnecting. */
  ended: [ending: Ending];
  baton: [teams: ServerEvents['SERVER_BATON']];
  game: [];
  castle: [news: ServerEvents['SERVER_CASTLE']];
  prop: [];
  /** On the class page, the next part or question is open. */
  step: [step: ContestStep];
}

/** A player's row with the numbers of the final ranking. `damage` and `control`: see `RankFinishRow`. */
export type FinishedRow = StudentRankRow & Pick<RankFinishRow, 'damage' | 'control'>;

const bus = new Emitter();
// Removes listeners of destroyed screens.
lasting.add(bus);

export const room: RoomState = {
  name: '',
  gameType: '',
  teams: 0,
  teacher: false,
  music: true,
  isRunning: false,
  readyUntil: 0,
};

interface Address {
  roomId?: number | string;
  userId?: number | string;
  role?: 'student' | 'teacher';
}

/**
 * Returns the address of the room. The app has stored it or sends it on request, otherwise it is in the page's own
 * address.
 */
async function findRoom(): Promise<Address> {
  try {
    const kept = JSON.parse(sessionStorage.getItem('paperlessGameParam') ?? 'null') as Address | null;
    if (kept?.roomId && !GApi.alone) return kept;
  } catch (error) {
    console.warn('[contest]', error);
  }
  const given = GApi.alone ? undefined : ((await GApi.post('getParam')) as Address | undefined);
  return given?.roomId ? given : { roomId: $_GET.roomId };
}

function takeRound(told: RoundPlan | RoundTimes): void {
  if ('questions' in told && told.roundId !== $_RANK.roundId) {
    const { questions: _questions, qparams: _qparams, ...round } = told;
    Object.assign($_RANK, { pkRoundStatus: '', roleSelectStartTime: 0, step: undefined, crew: 1 }, round);
    // Removes the last battle's map and monsters.
    setGameInfo({});
    void GApi.post('pkRoundStatusChange', 'RUNNING');
    beginRound();
    // After a reload the phone may still hold answers of this round.
    wsManager.sendAnswers();
    wsManager.answerCall();
    contest.emit('round', told);
  } else if (told.roundId === $_RANK.roundId) {
    const { starttime, time, mode } = told;
    $_RANK.starttime = starttime;
    $_RANK.time = time;
    $_RANK.mode = mode;
    contest.emit('times');
  }
}

function handleRankFinishCallBack([
  list,
  { roundId, byTeacher = false, players = StudentRankList },
]: ServerEvents['SERVER_FINISH']): void {
  if (roundId !== $_RANK.roundId || $_RANK.pkRoundStatus === 'FINISHED') return;
  const rows = list.flatMap(
    ({ userId, qright = 0, qwrong = 0, score = 0, lastAnswerAt = '', ...more }): FinishedRow[] => {
      const row = players.find(({ id }) => id === userId);
      return row ? [Object.assign(row, { right: qright, wrong: qwrong, score, lastAnswerAt }, more)] : [];
    },
  );
  $_RANK.pkRoundStatus = 'FINISHED';
  void GApi.post('pkRoundStatusChange', 'FINISHED');
  checkLocalAnswer();
  void checkAndSendLocalAnswer();
  contest.emit(
    'finish',
    rows.map((row) => ({ ...row })),
    byTeacher,
  );
}

wsManager.on('SERVER_ROOM', ({ userId, viewPoint, ...state }) => {
  Object.assign(room, state);
  if (userId) $_USER.id = userId;
  if (viewPoint) $_RANK.viewPoint = viewPoint;
  // Sends what an earlier visit couldn't send, because that round may be over.
  if (userId && !$_RANK.roundId) void checkAndSendLocalAnswer();
  contest.emit('room');
});
wsManager.on('SERVER_RANK', ({ rows, full }) => {
  mergeRank(rows, full);
  const { group = 0, batonIndex = '' } = ownRow() ?? {};
  $_USER.group = group;
  $_USER.batonIndex = batonIndex;
  contest.emit('rank');
});
wsManager.on('SERVER_ROUND', takeRound);
wsManager.on('SERVER_ANSWERED', ({ roundId, slots, late }) => {
  noteSent(roundId, slots);
  if (roundId !== $_RANK.roundId) return;
  contest.emit('answered', slots);
  if (late) contest.emit('late', late);
});
wsManager.on('SERVER_OVER', ({ roundId, byTeacher }) => {
  if (roundId === $_RANK.roundId) contest.emit('over', byTeacher);
});
wsManager.on('SERVER_FINISH', handleRankFinishCallBack);
wsManager.on('SERVER_SCORE', ({ roundId, score, gain }) => contest.emit('score', roundId, score, gain));
wsManager.on('SERVER_REFUSED', ({ msg }) => contest.emit('refused', msg));
wsManager.on('SERVER_MUSIC', ({ on }) => {
  room.music = on;
  contest.emit('music', on);
});
wsManager.on('SERVER_BATON', (teams) => contest.emit('baton', teams));
wsManager.on('SERVER_GAME_INFO', (info) => {
  takeGameInfo(info);
  contest.emit('game');
});
wsManager.on('SERVER_CASTLE', (news) => contest.emit('castle', news));
wsManager.on('SERVER_STEP', (step) => {
  $_RANK.step = step;
  contest.emit('step', step);
});
wsManager.on('SERVER_PROP', () => contest.emit('prop'));

/** News from the contest room. Screens listen to it until they are destroyed. */
export const contest = {
  on<Name extends keyof News, O extends object>(
    name: Name,
    owner: O,
    method: (this: O, ...news: News[Name]) => unknown,
  ) {
    bus.on<string>(name, owner, method);
    return contest;
  },
  off(owner: object): void {
    bus.offAll(owner);
  },
  emit<Name extends keyof News>(name: Name, ...news: News[Name]): void {
    bus.emit<string>(name, ...news);
  },

  /** Joins the room that the page was opened for. Until `begin`, screens only learn who is in the room. */
  async enter(): Promise<void> {
    wsManager.hold();
    wsManager.onLine = (isThere) => contest.emit('line', isThere);
    wsManager.onEnded = (ending) => wsManager.inTurn(() => contest.emit('ended', ending));
    const { roomId = '', userId = '', role = '' } = await findRoom();
    wsManager.init({ roomId, userId, role, token: $_configs.token ?? '' });
  },

  /** Called when the page can play rounds. Passes on what the room has sent meanwhile. */
  begin(): void {
    contest.emit('room');
    contest.emit('rank');
    wsManager.release();
  },
};
