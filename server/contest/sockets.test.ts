/*
 * Tests the contest connections over real WebSockets in two ways. Two of the tests talk to a
 * server in its own process, which keeps its data in a temporary folder, so it can be killed and
 * started again on the same data. The other two run `Contests` inside the test process, with a
 * clock that can jump ahead. The setup hook fills the folder with pupils and their logins before
 * it spawns the server. The tests of the spawned server share its address, the list of tokens and
 * the teams, and their order matters, because the first one logs a pupil out and takes that token
 * off the list.
 */
import type { ChildProcess } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import {
  socketPath,
  type ContestReply,
  type PageEvents,
  type RankFinishRow,
  type RoundPlan,
  type ServerEvents,
} from '../../protocol/contest/events';
import { operations, type OperationName, type AnswerOf } from '../../protocol/operations';
import { startServer } from '../main';
import { hashToken } from '../passwords';
import { inTurn } from '../fair-use';
import { IN_MEMORY, Store } from '../store';
import { spawnServer } from '../../tests/server/spawn';
import { steadyClock } from './clock';
import { Contests } from './sockets';

// With `spy`, both modules keep their real behaviour, but a test can replace a single call, such
// as the next `inTurn`. Without it, the `Once` methods used below wouldn't exist.
vi.mock('../fair-use', { spy: true });
vi.mock('./clock', { spy: true });

const folder = mkdtempSync(path.join(tmpdir(), 'contest-'));
const PUPILS = 100;
let url: string;
const tokens: string[] = [];
/**
 * User ids by the token in plain text. The database gets only the hash of a token.
 */
const ids = new Map<string, number>();
/** Teams by the players' ids. */
const teams = new Map<number, number>();
let process_: ChildProcess;

/** Starts the server. The tug of war lasts until the teacher ends it, however slow this machine is. */
const run = async () =>
  (await spawnServer(folder, Number(new URL(url).port), { 3: { time: 36_000, props: true } })).process;

// The first server runs only briefly. Port 0 lets the system pick a free port, and `url` keeps it,
// so that later servers listen at the same address and the phones find them again. This start must
// also have created the user `wang`, who is looked up below but not added here.
beforeAll(async () => {
  const first = await startServer({ port: 0, data: folder, quiet: true, test: true });
  url = first.url;
  await first.close();
  const store = new Store(folder);
  store.together(() => {
    // A class of a hundred pupils who are logged in.
    for (let i = 1; i <= PUPILS; i++) {
      const row = { schoolId: 1, identity: 'student', name: `p${i}`, password: '', realname: `P${i}` };
      const userId = store.add('users', row)!;
      tokens.push(`token${i}`);
      ids.set(`token${i}`, userId);
      store.add('sessions', { token: hashToken(`token${i}`), userId, deviceUuid: '', createdate: '' });
    }
    const wang = store.one<{ id: number }>(`select id from users where name = 'wang'`)!;
    store.add('sessions', { token: hashToken('teacher'), userId: wang.id, deviceUuid: '', createdate: '' });
    // Moves room 15 to another school, so that a pupil of school 1 must be turned away from it.
    store.run('update pkRooms set schoolId = ? where id = 15', store.add('schools', { name: 'other' })!);
  });
  // Closes this process's access to the data before the spawned server opens the same folder.
  store.close();
  process_ = await run();
});
afterAll(() => void process_.kill('SIGKILL'));

/**
 * Calls an operation over HTTP as a form post. The type of the reply is only asserted, not
 * checked.
 */
async function ask<Name extends OperationName>(name: Name, fields: Record<string, string>): Promise<AnswerOf<Name>> {
  const reply = await fetch(url + operations[name].path, { method: 'POST', body: new URLSearchParams(fields) });
  return (await reply.json()) as AnswerOf<Name>;
}

/** Number of questions that every phone answers for now. */
let asked = 0;

/** Behaves as the page does: reconnects, and resends answers that weren't acknowledged. */
class Phone {
  finish?: RankFinishRow[];
  round?: RoundPlan;
  readonly refused: string[] = [];
  /**
   * The index of an answer is its slot, because `play` takes the length as the next slot and
   * nothing is ever removed. `acknowledged` is the phone's own note and isn't sent.
   */
  readonly given: (ContestReply & { acknowledged?: boolean })[] = [];
  code?: number;
  score?: number;
  private socket?: WebSocket;
  /**
   * Server time minus this device's time. It starts at minus infinity, so that the first message
   * sets it.
   */
  private offset = -Infinity;
  private stopped = false;

  constructor(
    private readonly token: string,
    private readonly room = 3,
    private readonly query = '',
  ) {
    this.connect();
  }

  connect(): void {
    const socket = new WebSocket(`${url.replace('http', 'ws')}${socketPath}?roomId=${this.room}${this.query}`);
    this.socket = socket;
    socket.on('open', () => {
      // The login has to go first, because the server ignores other events before it. Only then do
      // the unacknowledged answers follow.
      this.send('JOIN', { token: this.token, roundId: this.round?.roundId ?? '' });
      this.sendAnswers();
    });
    const beat = setInterval(() => socket.readyState === WebSocket.OPEN && socket.send('PING'), 5000);
    socket.on('message', (text) => String(text) === 'PONG' || this.hear(JSON.parse(String(text)) as never));
    // An `error` event without a listener would throw. While the server is down, attempts to
    // connect fail here, and the `close` event that follows plans the next one.
    socket.on('error', () => {});
    socket.on('close', (code) => {
      clearInterval(beat);
      // A socket that has been replaced, or a phone that was stopped, must not connect again.
      if (this.socket !== socket || this.stopped) return;
      this.code = code;
      // Codes from 4000 are the server's decision and final, for example 4401. Lower ones, such as
      // 1006 after a cut connection, lead to a new attempt after 200 ms.
      if (code < 4000) setTimeout(() => this.connect(), 200);
    });
  }

  /** Breaks the connection. The phone notices immediately. */
  drop(): void {
    this.socket!.terminate();
  }

  stop(): void {
    // Must be set before the socket is cut, otherwise the `close` handler would reconnect.
    this.stopped = true;
    this.socket!.terminate();
  }

  /**
   * Drops the message silently while there is no open connection. Callers therefore repeat it in a
   * poll, or rely on the resending after `open`.
   */
  send<Event extends keyof PageEvents>(event: Event, data: PageEvents[Event]): void {
    if (this.socket!.readyState === WebSocket.OPEN) this.socket!.send(JSON.stringify({ event, data }));
  }

  private hear({ event, data, times }: { event: keyof ServerEvents; data: never; times: number }): void {
    // Takes the largest offset, because a message that was delayed says nothing about the clock.
    this.offset = Math.max(this.offset, times - Date.now());
    if (event === 'SERVER_REFUSED') this.refused.push((data as ServerEvents['SERVER_REFUSED']).msg);
    if (event === 'SERVER_RANK')
      for (const { id, group } of (data as ServerEvents['SERVER_RANK']).rows) if (group) teams.set(id, group);
    if (event === 'SERVER_FINISH') this.finish = (data as ServerEvents['SERVER_FINISH'])[0];
    if (event === 'SERVER_ANSWERED') {
      const { slots, score } = data as ServerEvents['SERVER_ANSWERED'];
      // An acknowledgement stays once it is set, even if a later message lists other slots.
      for (const answer of this.given) answer.acknowledged ||= slots.includes(answer.slot);
      this.score = score;
    }
    // Takes only the first round that comes with questions. After a reconnection the server may
    // send it again, and a second call of `play` would start a second chain of timers.
    if (event === 'SERVER_ROUND' && 'questions' in data && !this.round) {
      this.round = data;
      this.play();
    }
  }

  private play(): void {
    const { starttime, questions } = this.round!;
    const now = Date.now() + this.offset;
    // Waits 1050 to 1350 ms, counted from the start of the round if that is still ahead. If it
    // starts in 3000 ms, the wait is 4050 to 4350 ms.
    const next = Math.max(now, starttime) + 1050 + Math.random() * 300 - now;
    setTimeout(() => {
      if (this.stopped) return;
      const slot = this.given.length;
      // With `asked` at 1, a phone answers slot 0 and then idles, but its timer goes on, so that
      // it continues as soon as a test raises `asked`.
      if (slot < asked) {
        const ua = Math.random() < 0.8 ? questions[slot]!.a : 'x';
        this.given.push({ slot, ua, m: Math.round(next), at: Math.round(Date.now() + this.offset) });
        this.sendAnswers();
      }
      this.play();
    }, next);
  }

  private sendAnswers(): void {
    // Sends everything unacknowledged together, so an answer can reach the server several times.
    // It must still count once, which the last test checks.
    const answers = this.given.filter(({ acknowledged }) => !acknowledged).map(({ acknowledged: _, ...one }) => one);
    if (answers.length) this.send('ANSWER', { roundId: this.round!.roundId, answers });
  }

  /** Points that the answers should have earned. */
  get earned(): number {
    // Ten points for each right answer: two right ones out of three make 20.
    return 10 * this.given.filter(({ slot, ua }) => ua === this.round!.questions[slot]!.a).length;
  }
}

interface Sum {
  count: number;
  score: number;
}

/**
 * Calls `what` again every 100 ms until it returns something truthy, so messages sent inside it
 * are repeated.
 */
const until = (what: () => unknown) => expect.poll(what, { interval: 100 }).toBeTruthy();

test('pupils connect only as themselves and to their own school’s rooms, and don’t have a teacher’s rights', async () => {
  const phones = [
    new Phone('wrong', 1),
    new Phone(tokens[0]!, 15),
    new Phone(tokens[0]!, 1, '&role=teacher'),
    new Phone(tokens[0]!, 1, '&userId=1'),
  ];
  await until(() => phones.every(({ code }) => code));
  // An unknown token gives 4401. Another school's room, a false role and somebody else's user id
  // each give 4403.
  expect(phones.map(({ code }) => code)).toEqual([4401, 4403, 4403, 4403]);
  const pupil = new Phone(tokens[0]!, 1);
  pupil.send('START', { mode: '' });
  await until(() => {
    pupil.send('START', { mode: '' });
    return pupil.refused.length;
  });
  // The same pupil on a second phone, who then logs out.
  const second = new Phone(tokens[0]!, 1);
  // The older connection ends with 4409. As that code is final, the first phone doesn't come back
  // and push out the second.
  await until(() => pupil.code === 4409);
  // Removes the token from the shared list too, so that the last test doesn't create a phone whose
  // login has ended.
  await ask('logout', { token: tokens.shift()! });
  await until(() => second.code === 4401);
});

/** Opens a school in this process, with a clock that the test can move on. */
function openSchool() {
  let passed = 0;
  const now = () => Date.now() + passed;
  // Has to come before `new Contests`, whose constructor asks for the clock. Only that one call
  // gets the replacement.
  vi.mocked(steadyClock).mockReturnValueOnce(now);
  const store = new Store(IN_MEMORY);
  const schoolId = store.add('schools', { name: '' })!;
  store.add('pkRooms', { id: 3, schoolId });
  const contests = new Contests(store);
  const server = createServer().listen(0);
  contests.serve(server);
  onTestFinished(() => {
    contests.close();
    server.close();
  });
  return {
    contests,
    now,
    // Moves the contest clock only. Real timers, such as the server's tick, keep their pace.
    pass: (ms: number) => void (passed += ms),
    enrol(name: string) {
      const userId = store.add('users', { schoolId, identity: 'student', name, password: '', realname: name })!;
      store.add('sessions', { token: hashToken(name), userId, deviceUuid: '', createdate: '' });
    },
    /** Sends all frames at once, like a page that has just reconnected. */
    async connect(...frames: (string | { event: keyof PageEvents; data: object })[]) {
      const { port } = server.address() as AddressInfo;
      const line = new WebSocket(`ws://127.0.0.1:${port}${socketPath}?roomId=3`);
      const told: { event: keyof ServerEvents; data: never }[] = [];
      line.on('message', (text) => String(text) === 'PONG' || told.push(JSON.parse(String(text)) as never));
      await new Promise((resolve) => line.once('open', resolve));
      const say = (frame: (typeof frames)[0]) => line.send(typeof frame === 'string' ? frame : JSON.stringify(frame));
      frames.forEach(say);
      const heard = <Event extends keyof ServerEvents>(event: Event) =>
        told.findLast((one) => one.event === event)?.data as ServerEvents[Event] | undefined;
      return { line, say, heard };
    },
  };
}

test('a pupil whose request to join had to wait gets into the same room as the others', async () => {
  const { contests, enrol, connect } = openSchool();
  const join = (token: string) => {
    enrol(token);
    return connect({ event: 'JOIN', data: { token } });
  };
  // Holds up only the next turn, which is the joining of `late`, by 500 ms. At about 300 ms
  // `early` joins, after several ticks have seen the room empty. If a tick had dropped the room,
  // `late` would enter the discarded one and `online` would stay at 1.
  vi.mocked(inTurn).mockImplementationOnce(async (_, work) => {
    await new Promise((resolve) => setTimeout(resolve, 500));
    return await work();
  });
  await join('late');
  await new Promise((resolve) => setTimeout(resolve, 300));
  await join('early');
  await expect.poll(() => contests.online(3)).toBe(2);
});

test('answers given during 45 s without a network count after the phone reconnects to a busy server', async () => {
  const { enrol, connect, pass, now } = openSchool();
  enrol('eva');
  const join = { event: 'JOIN', data: { token: 'eva' } } as const;
  const before = await connect(join, { event: 'READY', data: { ready: true } }, 'PING');
  await until(() => before.heard('SERVER_ROUND'));
  const { roundId, questions } = before.heard('SERVER_ROUND') as RoundPlan;
  pass(14_000);
  before.say('PING');
  // The server pings the phone.
  await new Promise((resolve) => before.line.once('ping', resolve));
  before.line.terminate();
  const from = now();
  pass(45_000);
  // Twenty right answers, 2 seconds apart: slot 0 at 2 s and slot 19 at 40 s after the loss, so
  // all lie within the 45 s. They earn 20 × 10 = 200 points.
  const answers = questions.slice(0, 20).map(({ a }, slot) => ({ slot, ua: a, m: 2000, at: from + 2000 * (slot + 1) }));
  // Simulates a whole class that has come back, so that everybody waits for their turn.
  const work = () => {
    for (const end = performance.now() + 5; performance.now() < end;);
  };
  // Thirty blocking jobs of 5 ms keep the server busy for about 150 ms. They aren't awaited, so
  // they are still queued when the phone returns.
  for (let pupil = 1000; pupil < 1030; pupil++) void inTurn(pupil, work);
  // The server handles `PING` at once, while the answers wait for their turn. This heartbeat must
  // not make the older answers count as late.
  const after = await connect(join, { event: 'ANSWER', data: { roundId, answers } }, 'PING');
  await until(() => after.heard('SERVER_ANSWERED')?.slots.length);
  expect(after.heard('SERVER_ANSWERED')).toEqual({ roundId, slots: answers.map(({ slot }) => slot), score: 200 });
});

test('with 100 phones, lost connections and a killed server, each answer is stored and counted exactly once', async () => {
  const phones = tokens.map((token) => new Phone(token));
  await until(() => {
    for (const phone of phones) phone.send('READY', { ready: true });
    return phones.every(({ round }) => round);
  });
  const sum = (value: (phone: Phone) => number) => phones.reduce((all, phone) => all + value(phone), 0);
  asked = 1;
  const teamOf = (token: string) => teams.get(ids.get(token)!);
  await until(() => sum(({ given }) => given.length) > 30 && tokens.every(teamOf));
  // An egg is thrown: the stock falls by one, and the other player is told. Nobody can hit their own team.
  const [thrower = ''] = tokens;
  const targets = tokens.filter((token) => teamOf(token) !== teamOf(thrower));
  // Searches from the end, because the thrower is the first token and would otherwise be found as
  // their own mate.
  const mate = tokens.findLast((token) => teamOf(token) === teamOf(thrower))!;
  const egg = { relatePkRoomId: '3', expItemId: '2', amount: '1', tradeType: '21' };
  const throwEgg = (at: string) =>
    ask('sendProp', { token: thrower, ...egg, relatePkRoomJson: JSON.stringify({ propId: 2, playerId: ids.get(at) }) });
  expect(await throwEgg(mate)).toMatchObject({ msg: '现在不能丢给这位同学' });
  const [target, second, third] = targets as [string, string, string];
  // The stock begins at two eggs: this throw leaves 1 and the one at `second` leaves 0. The
  // refused throws in between cost nothing.
  expect(await throwEgg(target)).toMatchObject({ record: { expItemBalance: 1 } });
  // The thrower keeps an egg that would bury the same blackboard.
  expect(await throwEgg(target)).toMatchObject({ msg: '这位同学刚被砸中，等一下再丢吧' });
  expect(await throwEgg(second)).toMatchObject({ record: { expItemBalance: 0 } });
  expect(await throwEgg(third)).toMatchObject({ msg: '这个道具用完了' });
  expect((await ask('getRoomPropData', { token: target, pkRoomId: '3' })).recordList).toHaveLength(1);
  expect((await ask('getRoomPropData', { token: thrower, pkRoomId: '3' })).recordList).toHaveLength(0);
  for (const phone of phones.slice(0, 10)) phone.drop();
  asked = 3;
  // The phones will give three answers each, far more than 130 in total, so the kill strikes while
  // answers are still on their way.
  await until(() => sum(({ given }) => given.length) > 130);
  process_.kill('SIGKILL');
  process_ = await run();
  // The phones reconnect by themselves and resend. This waits until each one has all three answers
  // acknowledged.
  await until(() => phones.every(({ given }) => given.filter(({ acknowledged }) => acknowledged).length === asked));
  asked = 0;
  const teacher = new Phone('teacher', 3, '&role=teacher');
  await until(() => {
    teacher.send('END', { roundId: phones[0]!.round!.roundId });
    return phones.every(({ finish }) => finish);
  });

  const store = new Store(folder);
  const stored = store.one<Sum>('select count(*) as count, sum(score) as score from pkAnswers')!;
  const booked = store.one('select sum(total) as total, sum(b1) as b1 from accounts')!;
  store.close();
  // An answer stored twice would make the count too high, and one that was acknowledged but lost
  // would make it too low. The accounts must have been credited with the same points.
  expect(stored.count).toBe(sum(({ given }) => given.length));
  expect(stored.score).toBe(sum(({ earned }) => earned));
  expect([booked.total, booked.b1]).toEqual([stored.score, stored.score]);
  for (const { finish } of phones) expect(finish).toEqual(phones[0]!.finish);
  // Rows whose user id isn't positive are left out. The scores of the others must add up to the
  // stored total.
  const own = phones[0]!.finish!.filter(({ userId }) => userId > 0);
  expect(own.reduce((all, { score }) => all + score, 0)).toBe(stored.score);

  const [row] = (await ask('pkRoundRank', { token: tokens[5]!, roomId: '3' })).payload;
  expect(row).toMatchObject(phones[0]!.finish![0]!);
  for (const phone of [...phones, teacher]) phone.stop();
});
