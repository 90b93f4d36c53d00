import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { advance, clock } from '../../../engine/clock';
import { LONGEST_MESSAGE } from '../../../protocol/contest/events';
import { keepUnsent } from '../../../protocol/contest/kept';
import { operations } from '../../../protocol/operations';
import { pupilKey } from '../../../protocol/outbox';
import { $_color, setGlobalColorType } from '../../kit/contest';
import { $_configs } from '../../kit/records';
import { $_http } from '../../kit/http';
import { outbox, SApi } from '../../kit/SApi';
import { beginRound, checkAndSendLocalAnswer, checkLocalAnswer, keepAnswer } from './answers';
import { serverClock } from './clock';
import { $_gameInfo, $_RANK, $_USER, mergeRank, StudentRankList } from './records';
import './session';
import { wsManager, type Ending } from './socket';

/** A fake socket, so that the test can play the server. */
class Line {
  static all: Line[] = [];
  readonly sent: string[] = [];
  onopen = () => {};
  onmessage = (_: { data: string }) => {};
  onclose = (_: { code: number }) => {};
  constructor(readonly url: string) {
    Line.all.push(this);
  }
  send = (text: string) => void this.sent.push(text);
  close() {}
  tell = (event: string, data: unknown, times?: number) =>
    this.onmessage({ data: JSON.stringify({ event, data, times }) });
  get events() {
    return this.sent
      .filter((text) => text.startsWith('{'))
      .map((text) => JSON.parse(text) as { event: string; data: never });
  }
}
const last = () => Line.all.at(-1)!;
const endings: Ending[] = [];
afterEach(() => vi.restoreAllMocks());

beforeEach(() => {
  vi.stubGlobal('WebSocket', Line);
  const store = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  endings.length = 0;
  wsManager.onEnded = (ending) => endings.push(ending);
  $_USER.id = 7;
  wsManager.init({ roomId: 3, userId: 7, role: 'student', token: 't' });
  last().onopen();
});

test('the server clock stays accurate despite slow messages and a lost connection', () => {
  const server = () => 5_000_000 + clock.now();
  last().tell('SERVER_MUSIC', { on: true }, server() - 900);
  last().tell('SERVER_MUSIC', { on: true }, server() - 40);
  advance(3000);
  last().tell('SERVER_MUSIC', { on: true }, server() - 2000);
  expect(Math.round(server() - serverClock.getDateTimeCurrent())).toBe(40);
  expect($_RANK.lastServerTime).toBe(serverClock.getDateTimeCurrent());
  // The app comes back without a network. The child plays on, so the clock must go on, too.
  wsManager.reconnect();
  advance(20_000);
  expect(Math.round(server() - serverClock.getDateTimeCurrent())).toBe(40);
});

test('a colour type without a colour scheme is ignored', () => {
  for (const type of [1, 2]) setGlobalColorType(type);
  expect([$_configs.bgcolorType, $_color.bgColor]).toEqual([1, '#F1EBD8']);
  setGlobalColorType(0);
  expect([$_configs.bgcolorType, $_color.bgColor]).toEqual([0, '#0a1f34']);
});

test('after a lost connection, the client reconnects and sends unconfirmed answers again', () => {
  $_RANK.roundId = 5;
  beginRound();
  const answer = (slot: number) => ({ slot, ua: '1', m: 1000, at: 1 });
  for (const slot of [0, 1]) keepAnswer(answer(slot));
  wsManager.sendAnswers();
  last().tell('SERVER_ANSWERED', { roundId: 5, slots: [0], score: 10 });
  last().onclose({ code: 1006 });
  keepAnswer(answer(2));
  wsManager.sendAnswers();
  const lines = Line.all.length;
  advance(2900);
  expect(Line.all).toHaveLength(lines);
  advance(200);
  last().onopen();
  expect(last().url).toContain('/paperless/web/socket/msg?userId=7&role=student&roomId=3');
  expect(last().events).toEqual([
    { event: 'JOIN', data: { token: 't', roundId: 5 } },
    { event: 'ANSWER', data: { roundId: 5, answers: [answer(1), answer(2)] } },
  ]);

  // A dead connection that still looks open.
  advance(4900);
  last().onmessage({ data: 'PONG' });
  advance(10_000);
  const silent = last();
  advance(5000 + 3000);
  expect(last()).not.toBe(silent);
  // A connection that doesn't open at all.
  const dead = last();
  advance(10_000 + 3100);
  expect(last()).not.toBe(dead);
  last().onclose({ code: 4409 });
  advance(10_000);
  expect(endings).toEqual(['elsewhere']);
});

test('the server accepts each message with answers, even if many long tables wait', () => {
  $_RANK.roundId = 6;
  beginRound();
  const answers = Array.from({ length: 100 }, (_, slot) => ({ slot, ua: '"'.repeat(4000), m: 1000, at: 1 }));
  answers.forEach(keepAnswer);
  wsManager.sendAnswers();
  const sent = last().sent.filter((text) => text.includes('ANSWER'));
  expect(Math.max(...sent.map(({ length }) => length))).toBeLessThan(LONGEST_MESSAGE);
  expect(sent.flatMap((text) => (JSON.parse(text) as { data: { answers: unknown } }).data.answers)).toEqual(answers);
});

test('a result that a pupil has read stays marked as read when the app is restarted', () => {
  wsManager.seen(5);
  sessionStorage.clear();
  $_RANK.roundId = 0;
  const joins = [7, 9].map((userId) => {
    wsManager.init({ roomId: 3, userId, role: 'student', token: 't' });
    last().onopen();
    return last().events[0];
  });
  expect(joins).toEqual([5, ''].map((roundId) => ({ event: 'JOIN', data: { token: 't', roundId } })));
});

test('unsent answers are only sent for the pupil who gave them, even if another one plays now', async () => {
  const post = vi.spyOn(SApi, 'saveAnswerByHttp').mockResolvedValue({ err: 0, msg: '' });
  $_RANK.roundId = 8;
  beginRound();
  keepAnswer({ slot: 0, ua: '1', m: 1, at: 1 });
  mergeRank([{ id: 7, right: 0, wrong: 0 }], true);
  checkLocalAnswer();
  $_USER.id = 9;
  await checkAndSendLocalAnswer();
  expect(post).not.toHaveBeenCalled();
  $_RANK.roundId = 9;
  beginRound();
  expect(localStorage.getItem('outbox:7')).toContain(operations.saveAnswerByHttp.path);
  keepAnswer({ slot: 0, ua: '1', m: 1, at: 1 });
  await checkAndSendLocalAnswer();
  await checkAndSendLocalAnswer();
  expect(post).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ pkRoundId: 9, userId: 9 }));
});

test.each([0, 5])(
  'answers that the outbox has delivered or given up aren’t sent again at the next start: err %i',
  async (err) => {
    const post = vi.spyOn($_http, 'post').mockResolvedValue({ err, msg: '' });
    sessionStorage.setItem(pupilKey, '7');
    $_RANK.roundId = 20 + err;
    beginRound();
    keepAnswer({ slot: 0, ua: '1', m: 1, at: 1 });
    for (let start = 0; start < 3; start++) {
      keepUnsent(localStorage, outbox);
      while (outbox.size) await outbox.flush();
    }
    expect(post).toHaveBeenCalledTimes(err ? 5 : 1);
    // Another answer has been given since.
    keepAnswer({ slot: 1, ua: '1', m: 1, at: 2 });
    keepUnsent(localStorage, outbox);
    expect(outbox.size).toBe(1);
  },
);

test.each([
  { counted: [0, 1], isSent: true },
  { counted: [2, 3], isSent: false },
])('with slots $counted confirmed, slots 0 and 1 on the phone count as sent: $isSent', async ({ counted, isSent }) => {
  const post = vi.spyOn(SApi, 'saveAnswerByHttp').mockResolvedValue({ err: 0, msg: '' });
  $_RANK.roundId = 11 + counted[0]!;
  beginRound();
  last().tell('SERVER_ANSWERED', { roundId: $_RANK.roundId, slots: counted, score: 20 });
  for (const slot of [0, 1]) keepAnswer({ slot, ua: '1', m: 1, at: 1 });
  mergeRank([{ id: 7, right: 2, wrong: 0 }], true);
  checkLocalAnswer();
  await checkAndSendLocalAnswer();
  expect(post).toHaveBeenCalledTimes(isSent ? 0 : 1);
});

test('the ranking merges changes, and a battle keeps only the monsters that still walk', () => {
  mergeRank(
    [
      { id: 1, score: 10 },
      { id: 2, score: 5 },
    ],
    true,
  );
  mergeRank([
    { id: 1, right: 1 },
    { id: 2, gone: true },
    { id: 3, score: 0 },
  ]);
  expect(StudentRankList).toEqual([
    { id: 1, score: 10, right: 1 },
    { id: 3, score: 0 },
  ]);
  last().tell('SERVER_GAME_INFO', {
    gameProcess: 'ROLE_SELECT',
    gameStartTime: '2024-05-01 10:00:00',
    zone: -480,
    settleMonsterInfoList: [{ hp: 0 }, { hp: 5, arriveWall: true }, { hp: 5 }],
  });
  expect($_RANK.roleSelectStartTime).toBe(Date.UTC(2024, 4, 1, 2));
  expect($_gameInfo.settleMonsterInfoList).toEqual([{ hp: 5 }]);
  last().onmessage({ data: 'hello' });
  last().onmessage({ data: '{' });
  expect(console.error).toHaveBeenCalledOnce();
});

test('messages from SERVER_ROUND on are queued in order until the code of the round has loaded', () => {
  const heard: string[] = [];
  const events = ['SERVER_ROOM', 'SERVER_RANK', 'SERVER_ROUND', 'SERVER_STEP'] as const;
  for (const event of events) wsManager.on(event, () => heard.push(event));
  wsManager.hold();
  for (const event of ['SERVER_ROOM', 'SERVER_RANK', 'SERVER_ROUND', 'SERVER_RANK', 'SERVER_STEP'])
    last().tell(event, {});
  expect(heard).toEqual(['SERVER_ROOM', 'SERVER_RANK']);
  wsManager.release();
  expect(heard.slice(2)).toEqual(['SERVER_ROUND', 'SERVER_RANK', 'SERVER_STEP']);
  last().tell('SERVER_ROUND', {});
  expect(heard).toHaveLength(6);
});
