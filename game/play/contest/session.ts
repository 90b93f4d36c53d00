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

/** What the events of `contest` bring. */
interface News {
  /** The room's state has changed. */
  room: [];
  /** The ranking has changed. */
  rank: [];
  /** A round begins, or the page has come into one. */
  round: [plan: RoundPlan];
  /** The round's start has moved. */
  times: [];
  /** The server has these slots. */
  answered: [slots: readonly number[]];
  /** So many answers didn't count any more: without a line the page can't know. */
  late: [count: number];
  /** No answer counts any more, perhaps by a teacher's wish. */
  over: [byTeacher: boolean];
  /** The finish list is here; its rows stand in their final order. */
  finish: [rows: readonly FinishedRow[], byTeacher: boolean];
  /** All points before the round, and what it has brought; told again when late answers have brought more. */
  score: [roundId: number, score: number, gain: number];
  refused: [msg: string];
  music: [on: boolean];
  /** The line is cut, or there again. */
  line: [isThere: boolean];
  /** The page won't connect again by itself. */
  ended: [ending: Ending];
  baton: [teams: ServerEvents['SERVER_BATON']];
  game: [];
  castle: [news: ServerEvents['SERVER_CASTLE']];
  prop: [];
  /** The class page: the next part or question is open. */
  step: [step: ContestStep];
}

/** A player as the ranking knew them, with the finish list's figures. `damage` and `control`: see `RankFinishRow`. */
export type FinishedRow = StudentRankRow & Pick<RankFinishRow, 'damage' | 'control'>;

const bus = new Emitter();
// A destroyed screen hears nothing more.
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

/** Which room: what the runner has laid down, what it hands over, or the page's own address. */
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
    // The last battle is over: its map and monsters aren't this one's.
    setGameInfo({});
    void GApi.post('pkRoundStatusChange', 'RUNNING');
    beginRound();
    // After a reload the phone may still hold answers of this round.
    wsManager.sendAnswers();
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
  // What an earlier visit couldn't send: its round may be over.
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

/** What the room tells this page. Screens listen to it, and hear nothing more once they are destroyed. */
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

  /** Goes into the room that the page was opened for. Only who is there is told before the page can `begin`. */
  async enter(): Promise<void> {
    wsManager.hold();
    wsManager.onLine = (isThere) => contest.emit('line', isThere);
    wsManager.onEnded = (ending) => wsManager.inTurn(() => contest.emit('ended', ending));
    const { roomId = '', userId = '', role = '' } = await findRoom();
    wsManager.init({ roomId, userId, role, token: $_configs.token ?? '' });
  },

  /** The page can play rounds: it hears what the room has told meanwhile. */
  begin(): void {
    contest.emit('room');
    contest.emit('rank');
    wsManager.release();
  },
};
